// How high a row is: as high as the texts of its cells need, unless the user may size it.
#pragma once

class CCellTexts;
class CWindowListItem;
struct ColumnAreas;

// Measures the item's cells at the widths of their columns, where any of them wraps, and stores the result as the
// item's height.
void FitRowHeight(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item);
