// The line of a row that divides the list: below, above or beside the caption that runs across all columns.
#pragma once

#include <windows.h>

#include <vector>

struct CWindowListRowInfo;

long DividerThickness(const CWindowListRowInfo& row);
// What the line leaves of the row for the caption.
RECT DividerCaptionRoom(const CWindowListRowInfo& row, const RECT& rect);
// The strips to fill, each a pixel high. The line in the middle leaves out the caption.
std::vector<RECT> LayOutDividerLine(const CWindowListRowInfo& row, const RECT& rect, const RECT& caption);
bool HasDottedLine(const CWindowListRowInfo& row);
