// How a whole picture is fitted onto printed pages.
#pragma once

#include <windows.h>

#include <optional>
#include <string_view>

struct PageGrid {
    int columns = 1;
    int rows = 1;
    double scale = 1;  // of the picture, which begins on the first page's corner
};

// "On" asks for one page, "75%" for as many as the scaled picture takes, and "2x3" for at most 2 pages across and 3
// down, where 0 is as many as the other number needs. None for all else: the picture isn't fitted. It is never enlarged
// but by a percentage. Throws for a mad number of pages.
std::optional<PageGrid> FitToPages(std::wstring_view option, SIZE picture, SIZE page);
