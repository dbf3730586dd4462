// Draws the whole list: its bands from top to bottom, and the rows over each area of columns.
#pragma once

#include <windows.h>

class CCellTexts;
class CListLayout;
class CPictureDisplay;
class CRowGeometry;
class CWindowLook;
struct ColumnArea;
struct HeaderSettings;
struct IListLook;
struct ListAreas;
struct ListSettings;

// The scroll bars and the chart are windows of their own. What the context's clipping leaves out costs nothing.
// Dotted lines between the rows stand `scrolledBy` pixels lower, as those do that were scrolled on the screen.
void PaintList(HDC dc, CListLayout& layout, CWindowLook& look, CCellTexts& texts, int scrolledBy = 0);

// Rows over an area of columns, with the ground behind them and what goes on below the last one.
void PaintRowsOver(HDC dc, CCellTexts& texts, const CRowGeometry& rows, ColumnArea area,
                   CPictureDisplay* picture = nullptr);
// Rows locked at the bottom have no line of another row above them.
void PaintEdgeAbove(HDC dc, const ListSettings& settings, const RECT& lockedBottom);
// The chart begins below the sort bar, whose ground runs on there.
void PaintAboveChart(HDC dc, const ListAreas& areas, const IListLook& look, const HeaderSettings& header);
