#include "editors/popup/popup_list.h"

#include <algorithm>
#include <utility>

#include "cells/cell_texts.h"
#include "cells/hit_test.h"
#include "cells/row_parts.h"
#include "cells/shown_cell.h"
#include "cells/tree_layout.h"
#include "editors/editor_types.h"
#include "listwindow/direction.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/popup_look.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/flag_scope.h"
#include "platform/refresh.h"

namespace {

long ValueOf(const CWindowListItem& row) { return VariantToLong(row.GetData()); }

// That of the rows which it drops down from, unless these hold several lines.
long RowHeightBelow(CWindowList& list) {
    constexpr long Edges = 5;  // above and below a text, together
    const long usual = list.Look().settings.defaultItemHeight;
    CWindowListItem* edited = list.Model().items.Focus().GetItem();
    const bool hasParts = edited && !CRowParts(list.Look(), *edited).IsEmpty();
    return hasParts ? std::min(usual, GetTextHeight(list) + Edges) : usual;
}

}  // namespace

CPopupWindowList::CPopupWindowList(IDropDownHost& host)
    : CPopupWindowList(host, {std::shared_ptr<void>(), &host.Editor().Settings()}) {}

CPopupWindowList::CPopupWindowList(IDropDownHost& host, std::shared_ptr<const CEditorSettings> settings)
    : m_host(host), m_given(std::move(settings)), m_settings(*m_given) {
    m_list.Look().closedCells = this;
    m_list.Input().Search().beginsAnew = true;
}

CPopupWindowList::~CPopupWindowList() { m_list.DestroyWindow(); }

// It looks like the list that the cell is in.
void CPopupWindowList::TakeLook() {
    CWindowLook& from = m_host.Editor().LookOfList();
    LookAsPopup(m_list, m_host.Editor().List());
    ListSettings& settings = m_list.Look().settings;
    settings.defaultItemHeight = RowHeightBelow(m_host.Editor().List());
    const bool isTree = m_settings.items.HasParents();
    settings.linesAtRoot = isTree ? ovLinesAtRoot : ovNoLinesAtRoot;
    settings.indent = from.settings.indent;
    settings.hasLines = isTree ? from.settings.hasLines : ovNoLine;
    settings.hasButtons = from.settings.hasButtons;
    std::ranges::copy(from.settings.hasButtonsCustom, settings.hasButtonsCustom);
    settings.treeLineColor = from.settings.treeLineColor;

    const CEditorOptions& options = m_settings.options;
    settings.expandOnSearch = options.GetBool(ovExpandOnSearch);
    if (const long colour = options.GetLong(ovDropDownBackColor)) settings.backColor = colour;
    if (const long colour = options.GetLong(ovDropDownForeColor)) settings.foreColor = colour;
}

HWND CPopupWindowList::Open(HWND frame, long width) {
    TakeLook();
    Fill();
    if (m_list.Look().settings.rightToLeft) TurnColumns(m_list.Model().columns, true);
    const long count = static_cast<long>(m_settings.items.Order().size());
    const long rows = std::max(std::min(m_settings.dropDownRows, count), 1L);
    const long height = rows * DPIScaleY(m_list.Look().settings.defaultItemHeight);
    return m_list.Open(frame, {0, 0, GetWidth(width), height}) ? m_list.GetWindow() : nullptr;
}

void CPopupWindowList::SetUp(CWindowListColumnInfo& column) {
    constexpr long AlignmentOfEntries = 15;  // the other bits place the frame
    column.alignment = m_settings.dropDownAlignment & AlignmentOfEntries;
    column.drawPartsOrder.SetReversed(column.alignment == RightAlignment);
    column.autoSearch = m_settings.options.GetLong(ovAutoSearch);
    column.defaults.Set(ovCellValueFormat, CVariant(static_cast<long>(ovHTML)));
}

void CPopupWindowList::Fill() {
    const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Layout);
    SetUp(*m_list.Model().columns.NewColumn(L""));
    const CEditorItems& entries = m_settings.items;
    m_rows.reserve(entries.Order().size());
    for (const long value : entries.Order()) Add(value, *entries.Get(value));
    for (const auto& [value, row] : m_rows) {
        if (entries.Get(value)->isExpanded) m_list.Model().items.Expand(*row, true);
    }
}

// An entry whose parent comes later in the list stands at the top.
void CPopupWindowList::Add(long value, const EditorItem& entry) {
    const auto parent = entry.parent ? m_rows.find(*entry.parent) : m_rows.end();
    CWindowListItem* above = parent == m_rows.end() ? nullptr : parent->second;
    CWindowListItem* row = m_list.Model().items.InsertItem(above, CVariant(value));
    if (!row) return;
    CWindowListCell& cell = *row->GetCell(0);
    cell.PutValue(CVariant(entry.caption));
    if (entry.image) cell.EditAttributes().image = entry.image;
    if (!entry.toolTip.empty()) cell.EditAttributes().toolTip = entry.toolTip;
    m_rows[value] = row;
}

// Of the captions without markup only the widest is measured as a cell: there may be thousands.
long CPopupWindowList::GetWidthOfEntries() {
    CTreeLayout tree(m_list.Look());
    const CListMeasure dc(m_list.Texts());
    const auto measure = [&](CWindowListItem& row) {
        return MeasureCellWidth(m_list.Texts(), dc, *row.GetCell(0)) + tree.GetIndentWidth(row);
    };
    CWindowListItem* plain = nullptr;
    long widest = 0, widestText = 0;
    for (const auto& [value, row] : m_rows) {
        const EditorItem& entry = *m_settings.items.Get(value);
        if (entry.image || entry.caption.find_first_of(L"<&") != std::wstring::npos) {
            widest = std::max(widest, measure(*row));
            continue;
        }
        SIZE size = {};
        GetTextExtentPoint32W(dc, entry.caption.data(), static_cast<int>(entry.caption.size()), &size);
        const long width = size.cx + tree.GetIndentWidth(*row);
        if (width > widestText || !plain) widestText = width, plain = row;
    }
    return plain ? std::max(widest, measure(*plain)) : widest;
}

long CPopupWindowList::GetWidth(long widthOfCell) {
    const long ofEditor = std::max(widthOfCell, m_settings.dropDownMinWidth);
    if (m_settings.dropDownAutoWidth == ovDropDownEditorWidth || m_rows.empty()) return ofEditor;
    long widest = GetWidthOfEntries();
    if (m_settings.dropDownRows < static_cast<long>(m_rows.size())) widest += GetSystemMetrics(SM_CXVSCROLL);
    return m_settings.dropDownAutoWidth == ovDropDownAutoEditorWidth ? std::max(widest, ofEditor) : widest;
}

void CPopupWindowList::Select(CWindowListItem* row) {
    CWindowListItems& items = m_list.Model().items;
    if (!row) return items.Selection().Clear();
    m_list.EnsureVisible(*row);
    SelectRow(items, *row, SelectionStep::Only);
}

void CPopupWindowList::ShowEntry(std::optional<long> value) {
    const CFlagScope showing(m_isShowing);
    const auto found = value ? m_rows.find(*value) : m_rows.end();
    Select(found == m_rows.end() ? nullptr : found->second);
}

void CPopupWindowList::Show(const VARIANT& value) { ShowEntry(m_settings.FindEntry(value)); }

void CPopupWindowList::OnTyped(const VARIANT& value) {
    ShowEntry(m_settings.ShowsValue() ? m_settings.items.FindByPrefix(VariantToText(value))
                                      : m_settings.FindEntry(value));
}

bool CPopupWindowList::OnKey(UINT message, WPARAM key, LPARAM data) {
    if (message == WM_KEYDOWN) {
        const bool isSideways = (key == VK_LEFT || key == VK_RIGHT) && GetKeyState(VK_CONTROL) < 0;
        const bool movesRows = key == VK_UP || key == VK_DOWN || key == VK_PRIOR || key == VK_NEXT || isSideways;
        const bool endsIt = key == VK_RETURN || key == VK_ESCAPE || key == VK_F4;
        if (endsIt || (!movesRows && m_settings.ShowsValue())) return false;  // a text field keeps the others
        CWindowListItems& items = m_list.Model().items;
        if (movesRows && !items.Selection().GetCount()) {
            Select(items.Rows().At(0));
            return true;
        }
    }
    SendMessageW(m_list.GetWindow(), message, key, data);
    return true;
}

void CPopupWindowList::OnSelectionChanged() {
    if (!m_isShowing) ChooseSelected();
}

void CPopupWindowList::ChooseSelected() {
    const CWindowListItem* row = m_list.Model().items.Selection().At(0);
    const bool isThere = row && m_settings.items.Get(ValueOf(*row));  // the host may have cleared them meanwhile
    if (isThere) m_host.Choose(m_settings.ValueOfEntry(ValueOf(*row)));
}

HitInfo CPopupWindowList::UnderMouse() {
    POINT point = m_list.MouseAndKeys().CursorOfMessage();
    ScreenToClient(m_list.GetWindow(), &point);
    return m_list.HitTest(point);
}

// While the button is down the selection follows the mouse.
void CPopupWindowList::OnMouseMove(POINT point) {
    if (!m_list.MouseAndKeys().IsButtonDown(MouseButton::Primary)) return;
    CWindowListItem* row = m_list.HitTest(point).item;
    if (row && !m_list.Model().items.Selection().IsSelected(*row)) Select(row);
}

// The button may have gone down on the one that dropped the list down.
void CPopupWindowList::OnMouseUp(MouseButton button, POINT point) {
    if (button != MouseButton::Primary) return;
    const HitInfo hit = m_list.HitTest(point);
    const bool isOnBox = (hit.code & ovHTCellCheck) == ovHTCellCheck;
    if (!hit.item || isOnBox || !(hit.code & ovHTCellInside)) return;
    if (!m_list.Model().items.Selection().IsSelected(*hit.item)) return;
    ChooseSelected();  // typing may have selected it
    m_host.Accept();
}

// Beside the list, not over its entries.
void CPopupWindowList::OnToolTip(CellName cell, bool& visible, POINT& place, SIZE size) {
    RECT list;
    GetWindowRect(m_list.GetWindow(), &list);
    constexpr long AtRight = 6, AtLeft = 2;
    place.x = list.right + AtRight;
    MONITORINFO monitor = {};
    monitor.cbSize = sizeof(monitor);
    if (!GetMonitorInfoW(MonitorFromWindow(m_list.GetWindow(), MONITOR_DEFAULTTONEAREST), &monitor)) return;
    if (place.x + size.cx > monitor.rcWork.right) place.x = list.left - AtLeft - size.cx;
}

void CPopupCheckList::SetUp(CWindowListColumnInfo& column) {
    CPopupWindowList::SetUp(column);
    column.defaults.Set(ovCellHasCheckBox, CVariant(true));
}

void CPopupCheckList::Show(const VARIANT& value) {
    m_mask = VariantToLong(value);
    for (const auto& [bits, row] : Rows()) row->GetCell(0)->PutState((m_mask & bits) == bits);
    List().Change(Refresh::Paint);
}

// Space ticks, also after the letters that led to the entry.
bool CPopupCheckList::OnKey(UINT message, WPARAM key, LPARAM data) {
    if (message == WM_CHAR && key == L' ') List().Input().Search().End();
    return CPopupWindowList::OnKey(message, key, data);
}

void CPopupCheckList::Toggle(const CWindowListItem& row) {
    const long bits = ValueOf(row);
    const long mask = (m_mask & bits) == bits ? m_mask & ~bits : m_mask | bits;
    if (!Host().Editor().IsLocked()) Host().Choose(CVariant(m_mask = mask));
    Show(CVariant(m_mask));
}

void CPopupCheckList::OnCellStateChanged(CellName cell) {
    if (const CWindowListItem* row = List().Model().items.FindItem(cell.item)) Toggle(*row);
}

void CPopupCheckList::OnRClick() {
    if (const CWindowListItem* row = UnderMouse().item) Toggle(*row);
}

void CPopupWindowList::DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) {
    const EditorType* type = FindEditorType(m_settings.editType);
    if (!type || !type->hasSample) return;
    const CVariant value = m_settings.ValueOfEntry(ValueOf(cell.GetItem()));
    const bool isAtRight = cell.GetColumn()->alignment == RightAlignment;
    type->drawBeside({.list = m_list.Look(), .settings = m_settings, .value = value, .hasSampleAtRight = isAtRight}, dc,
                     room);
}
