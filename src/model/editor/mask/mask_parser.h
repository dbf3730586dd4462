// Reads a mask, such as (###) 000-0000, into its elements.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "model/editor/mask/mask_element.h"
#include "model/editor/mask/mask_options.h"

struct ParsedMask {
    std::wstring text;  // that was read
    size_t length = 0;  // of what stands before the options
    std::vector<CMaskElement> elements = {};
    bool fillsFromEnd = false;  // "!": a text that is shorter than the mask stands at its end
    MaskOptions options = {};
};
ParsedMask ParseMask(std::wstring_view mask);
