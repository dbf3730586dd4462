// Cells of a row that are shown elsewhere than in its columns, arranged by a format level.
#pragma once

#include <windows.h>

#include <string>

#include "cells/hit_test.h"

class CWindowListColumns;
struct FormatLevel;
struct RowSpan;

struct RowStrip {
    RECT rect;  // as high as the row
    std::wstring format;
};

// What the sizes in the format level and the widths of its columns need, in pixels.
long WidthOfStrip(const FormatLevel& level, const CWindowListColumns& columns);

void PaintRowStrip(CCellTexts& texts, HDC dc, const RowSpan& row, const RowStrip& strip);
HitInfo HitTestRowStrip(CCellTexts& texts, const RowSpan& row, const RowStrip& strip, POINT point);
