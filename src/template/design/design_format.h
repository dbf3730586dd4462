// What was designed of a control's looks, as the line of text that a form stores: skins, and colours of its parts.
#pragma once

#include <windows.h>
#include <ole2.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/com/variant.h"

struct Design {
    static constexpr long LastSkin = 127;  // they begin at 1

    std::map<long, OLE_COLOR> colours;  // by the part, negative for its text
    std::map<long, CVariant> skins;     // what each was added with

    bool IsEmpty() const { return colours.empty() && skins.empty(); }
};

std::wstring WriteDesign(const Design& design);  // an empty one is an empty text
// Nothing for a text that isn't a whole design.
std::optional<Design> ReadDesign(std::wstring_view text);
