// One element of the visual appearance: a skin, a part of the system's theme or a copy of another element.
#pragma once

#include <windows.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "appearance/skin/skin_object.h"
#include "platform/bytes/text_origin.h"
#include "platform/com/variant.h"

namespace APPEARANCE {

// As the system names its parts: "HEADER", 1, 1.
struct ThemePart {
    std::wstring className;  // empty for none
    int part = 0;
    int state = 0;
};

struct CSkinApp {
    CVariant data;  // what the host gave
    std::shared_ptr<const COvSkinObjectRoot> skin;
    ThemePart theme;
    RECT offsets = {};  // added to the sides of the rectangle that is drawn

    using Lookup = std::function<const CSkinApp*(long)>;
    // From the path of a file, its text form or its bytes, from "XP:class part state", or from "CP:identifier left top
    // right bottom", a copy of an element that `others` finds. Nothing when there is no such thing.
    static std::optional<CSkinApp> Load(const VARIANT& data, TextOrigin origin, const Lookup& others);

    RECT Grown(const RECT& rect) const {
        return {rect.left + offsets.left, rect.top + offsets.top, rect.right + offsets.right,
                rect.bottom + offsets.bottom};
    }
};

}  // namespace APPEARANCE
