// What the mouse does on the rows.
#pragma once

#include "platform/window/mouse_target.h"

class CWindowList;

class CRowMouse final : public IMouseTarget {
public:
    explicit CRowMouse(CWindowList& list) : m_list(list) {}

    void OnPress(const MousePress& press) override;

private:
    CWindowList& m_list;
};
