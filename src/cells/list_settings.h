// How a list looks and behaves, as its host set it. Sizes are pixels at 96 DPI. What its data depends on too, such as
// the tree column, stands in ItemsSettings.
#pragma once

#include <optional>

#include "cells/typed_text.h"
#include "platform/drawing/system_colour.h"
#include "typelib/ovtrovel.h"

struct ListSettings {
    // Rows
    long defaultItemHeight = 18;
    long indent = 22;
    LinesAtRootEnum linesAtRoot = ovNoLinesAtRoot;
    HierarchyLineEnum hasLines = ovDotLine;
    ExpandButtonEnum hasButtons = ovPlus;
    long hasButtonsCustom[2] = {0, 0};  // icons from 1: collapsed, expanded
    long checkImage[3] = {0, 0, 0};     // icons from 1, by CheckStateEnum; 0 is the usual look
    long radioImage[2] = {0, 0};
    bool showLockedItems = true;
    ItemsAllowSizingEnum itemsAllowSizing = ovNoSizing;

    // Colours
    OLE_COLOR backColor = SystemColour(COLOR_WINDOW);
    OLE_COLOR foreColor = SystemColour(COLOR_WINDOWTEXT);
    OLE_COLOR backColorLock = SystemColour(COLOR_WINDOW);
    OLE_COLOR foreColorLock = SystemColour(COLOR_WINDOWTEXT);
    OLE_COLOR backColorAlternate = 0;  // 0 is none
    OLE_COLOR selBackColor = SystemColour(COLOR_HIGHLIGHT);
    OLE_COLOR selForeColor = SystemColour(COLOR_HIGHLIGHTTEXT);
    BackModeEnum selBackMode = ovOpaque;
    std::optional<OLE_COLOR> hotBackColor;
    std::optional<OLE_COLOR> hotForeColor;
    OLE_COLOR hyperLinkColor = 0x00FF6531;
    OLE_COLOR treeLineColor = SystemColour(COLOR_BTNSHADOW);
    GridLinesEnum drawGridLines = ovNoLines;
    GridLinesStyleEnum gridLineStyle = ovGridLinesDot;
    OLE_COLOR gridLineColor = SystemColour(COLOR_BTNSHADOW);
    bool HasColumnLines() const { return drawGridLines != ovNoLines && drawGridLines != ovHLines; }
    bool HasRowLines() const { return drawGridLines != ovNoLines && drawGridLines != ovVLines; }

    // Selecting and finding
    CellSelectEnum fullRowSelect = ovItemSel;
    long selectColumnInner = 0;
    bool selectColumn = false;  // the user may select in the column of the selection only
    bool selectByDrag = true;
    bool rClickSelect = false;
    bool showFocusRect = true;
    bool takesFocus = true;  // or stands in a pop-up, and gets its keys from whoever has the focus
    bool hideSelection = false;
    bool markSearchColumn = false;
    bool autoSearch = true;
    SameLetters sameLetters;  // for typing that finds rows

    // Editing
    bool autoEdit = true;  // a click or a key opens the editor of its cell
    ReadOnlyEnum readOnly = ovReadWrite;

    // Expanding
    bool expandOnDblClick = true;
    bool expandOnKeys = true;
    bool expandOnSearch = false;

    // Columns
    long countLockedColumns = 0;
    bool columnAutoResize = true;
    bool columnsAllowSizing = false;
    SortOnClickEnum sortOnClick = ovDefaultSort;
    bool ensureOnSort = true;

    // Scrolling
    ScrollBarsEnum scrollBars = ovBoth;
    long scrollWidth = -1;   // of the vertical bar; -1 is the system's
    long scrollHeight = -1;  // of the horizontal bar
    bool scrollBySingleLine = false;
    bool continueColumnScroll = true;

    // Marks of cells with a tooltip
    bool markTooltipCells = false;
    long markTooltipCellsImage = 0;
    OLE_COLOR tooltipCellsColor = 0x00FF6531;

    bool rightToLeft = false;
    bool chartOnLeft = false;
    long appearance = None2;  // AppearanceEnum, or a colour value that names an element
    long borderStyle = 0;     // other than 0, a list without an appearance has a thin border
};
