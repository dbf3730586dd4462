#include "editors/colour/system_colours.h"

#include "listwindow/window_look.h"
#include "model/cell.h"
#include "model/column.h"
#include "model/editor/editor_settings.h"
#include "model/item.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/system_colour.h"

namespace {

constexpr long SampleSize = 12, RowHeight = SampleSize + 2;

constexpr const wchar_t* Names[] = {
    L"Scroll Bar",
    L"Desktop",
    L"Active Title Bar",
    L"Inactive Title Bar",
    L"Menu Bar",
    L"Window Background",
    L"Window Frame Bar",
    L"Menu Text",
    L"Window Text",
    L"Active title bar text",
    L"Active border",
    L"Inactive border",
    L"Application workspace",
    L"Highlight",
    L"Highlight text",
    L"Button Face",
    L"Button shadow",
    L"Disabled text",
    L"Button text",
    L"Inactive title bar text",
    L"Button highlight",
    L"Button dark shadow",
    L"Button light shadow",
    L"Tooltip text",
    L"Tooltip",
};

std::shared_ptr<const CEditorSettings> NamedColours() {
    auto settings = std::make_shared<CEditorSettings>();
    settings->editType = ColorType;
    settings->dropDownRows = 8;
    settings->dropDownMinWidth = 128;
    OLE_COLOR colour = SystemColour(0);
    for (const wchar_t* name : Names) settings->items.Add(static_cast<long>(colour++), name);
    return settings;
}

}  // namespace

CSystemColorListBox::CSystemColorListBox(IDropDownHost& host) : CPopupWindowList(host, NamedColours()) {}

// As small as the palette beside it, whatever the font of the cell.
void CSystemColorListBox::SetUp(CWindowListColumnInfo& column) {
    CPopupWindowList::SetUp(column);
    List().Look().font = CreateFontObject(L"MS Shell Dlg", 8);
    List().Look().settings.defaultItemHeight = RowHeight;
}

void CSystemColorListBox::DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) {
    constexpr int Margin = 3, BeforeText = 1;  // and the text has a margin of its own
    const SIZE size = DPIScaleSize(SampleSize, SampleSize);
    const bool isAtRight = List().Look().settings.rightToLeft || cell.GetColumn()->alignment == RightAlignment;
    const long left = isAtRight ? room.right - Margin - size.cx : room.left + Margin;
    const long top = room.top + (Height(room) - size.cy) / 2;
    const RECT sample = {left, top, left + size.cx, top + size.cy};
    isAtRight ? room.right = sample.left - BeforeText : room.left = sample.right + BeforeText;
    if (!dc) return;
    FillSolid(dc, sample, ColourValue(VariantToLong(cell.GetItem().GetData())));
    FrameRect(dc, &sample, GetSysColorBrush(COLOR_WINDOWTEXT));
}
