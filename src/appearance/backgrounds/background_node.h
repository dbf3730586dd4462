// A background composed of rectangles within each other, each with a colour, a hatch, a frame or a text of its own.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "appearance/skin/docking.h"
#include "platform/com/variant.h"

namespace APPEARANCE {

struct CSkinObjectExt {
    static constexpr DWORD LeftInMiddle = 0x10;
    enum PatternBits : DWORD { Hatch = 0xFF, Frame = 0x100, ThickFrame = 0x300 };

    Dock dock = Dock::None;
    COvSkinClient client = {L"25%", L"25%", L"50%", L"50%"};
    std::optional<OLE_COLOR> fill;
    bool hidesFill = false;

    std::wstring text;  // a caption with markup
    bool wrapsWords = false;
    DWORD align = LeftInMiddle;  // across in the low four bits, down above them: 0 begins, 1 is the middle, 2 the end
    DWORD pattern = 0;
    OLE_COLOR patternColour = 0;
    OLE_COLOR frameColour = 0;
    CVariant data;  // the host's own

    std::vector<CSkinObjectExt> children;  // the later ones lie on top

    bool HasFrame() const { return pattern & Frame; }
    bool HasThickFrame() const { return (pattern & ThickFrame) == ThickFrame; }
};

}  // namespace APPEARANCE
