// Lays out the parts of a skin: each lies at a place of its own or takes one side of what its parent has left.
#pragma once

#include <windows.h>

#include "appearance/skin/size_expression.h"

namespace APPEARANCE {

enum class Dock : DWORD { None, Left, Right, Client, Top, Bottom };

// The rectangle that a part asks for; a docked part uses its width or its height only.
struct COvSkinClient {
    CExpression x, y, w, h;
};

// Places the children of one parent, in their order.
class CDocking {
public:
    explicit CDocking(const RECT& parent) : m_parent(parent), m_free(parent) {}

    RECT Place(Dock dock, const COvSkinClient& client);

private:
    RECT m_parent;
    RECT m_free;
};

}  // namespace APPEARANCE
