// What only few rows are given: colours, limits of their height, a divider, a hosted control.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "model/hosted_control.h"
#include "platform/drawing/text_font_info.h"

struct CWindowListRowInfo {
    TextFontInfo textFont;

    long minHeight = 0;
    long maxHeight = -1;  // no limit below 1
    std::optional<bool> allowSizing;
    bool isShut = false;  // without height since the user pulled it so: he can open it again

    long divider = -1;  // the column whose cell spans the row
    long dividerLine = 1;
    long dividerLineAlignment = 0;

    std::wstring controlID;
    std::shared_ptr<IHostedControl> control;
    long width = -1;                    // of the hosted control; negative values choose its cell
    long hostCreateStyle = 0x56000000;  // WS_CHILD, WS_VISIBLE, WS_CLIPSIBLINGS, WS_CLIPCHILDREN

    long appearance = 0;

    // Formulas of the dates that nobody works on in this row.
    std::wstring nonworkingUnits;
    std::wstring nonworkingUnitsInsideZoom;
};
