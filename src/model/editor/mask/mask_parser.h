// Reads a mask, such as (###) 000-0000, into its elements.
#pragma once

#include <string_view>
#include <vector>

#include "model/editor/mask/mask_element.h"

struct ParsedMask {
    std::vector<CMaskElement> elements;
    bool fillsFromEnd = false;  // "!": a text that is shorter than the mask stands at its end
    std::wstring_view options;  // what follows the ";", in the text that was read
};
ParsedMask ParseMask(std::wstring_view mask);
