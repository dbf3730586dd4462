// Reads the markup of a caption into lines of runs. What it doesn't know as markup is text.
#pragma once

#include <string_view>
#include <vector>

#include "appearance/caption/html_element.h"

// What follows is not shown.
constexpr size_t LongestCaption = 2048;

struct CaptionReading {
    bool dropBreaks = false;  // everything on one line
    bool fields = false;      // "<%name%>" stands for a text that is known later
};

std::vector<HTMLLine> ParseCaption(std::wstring_view text, CaptionReading reading = {});

// True for texts that show as they stand, which needs no parser.
bool IsPlainCaption(std::wstring_view text);
