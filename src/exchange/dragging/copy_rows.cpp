#include "exchange/dragging/copy_rows.h"

#include <algorithm>

#include "cells/format_levels/format_levels.h"
#include "exchange/dragging/copy_out.h"
#include "exchange/dragging/data_blocks.h"
#include "exchange/dragging/drag_data.h"
#include "exchange/dragging/object_description.h"
#include "exchange/pictures/metafile.h"
#include "exchange/pictures/view_picture.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/dragging/drag_start.h"
#include "listwindow/dragging/rows_picture.h"
#include "listwindow/header/header_levels.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "listwindow/window_look.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "model/row_block.h"
#include "platform/com/error.h"
#include "platform/drawing/gdi.h"
#include "platform/flag_scope.h"
#include "platform/window/window.h"

namespace {

// The pressed row with the others that are selected, or with all that is shown below it.
std::vector<HITEM> RowsToCopy(CWindowListItems& items, const CWindowListItem& pressed) {
    const CWindowListSelection& selection = items.Selection();
    long row = items.Rows().RowOf(pressed), end = LastRowOf(items, pressed);
    std::vector<HITEM> copied;
    if (row < 0) copied.push_back(pressed.GetHandle());  // a locked one
    const bool isBlock = selection.GetCount() > 1;
    if (isBlock) row = 0, end = items.Rows().Count() - 1;
    for (; row >= 0 && row <= end; row++) {
        const CWindowListItem* item = items.Rows().At(row);
        if (!isBlock || item == &pressed || selection.IsSelected(*item)) copied.push_back(item->GetHandle());
    }
    return copied;
}

std::wstring InOneField(std::wstring text) {
    std::replace_if(
        text.begin(), text.end(), [](wchar_t c) { return c == L'\t' || c == L'\r' || c == L'\n'; }, L' ');
    return text;
}

// The one whose header stands over the column on that level, counted from the lowest; -1 for none.
long ColumnAbove(const CHeaderLevels& levels, long column, long level) {
    const long above = level - levels.RaiseOf(column);
    if (above <= 0) return above ? -1 : column;
    const std::vector<long> parents = levels.Families().ParentsOf(column);
    return above <= std::ssize(parents) ? parents[above - 1] : -1;
}

// Those whose texts the user sees: where a column's cells show others as their parts, these.
std::vector<std::shared_ptr<CWindowListColumnInfo>> ColumnsToCopy(CWindowList& list) {
    const CWindowListColumns& all = list.Model().columns;
    std::vector<std::shared_ptr<CWindowListColumnInfo>> columns;
    for (const auto* column = all.NextVisible(nullptr); column; column = all.NextVisible(column)) {
        const auto parts = list.Look().FormatLevels().Parse(column->defaults.GetText(ovCellFormatLevel));
        for (const long index : parts ? FieldsOf(*parts) : std::vector{column->GetIndex()}) {
            if (all.IsValidIndex(index)) columns.push_back(all.Share(index));
        }
    }
    return columns;
}

// Reading cells may fire events, whose handlers may remove rows and columns.
std::wstring TextOf(CListWithChart& view, const std::vector<HITEM>& rows) {
    CListModel& model = view.List().Model();
    const std::vector<std::shared_ptr<CWindowListColumnInfo>> columns = ColumnsToCopy(view.List());
    std::wstring text;
    const auto addLine = [&](const auto& fieldOf) {
        for (const auto& column : columns) {
            if (&column != &columns.front()) text += L'\t';
            text += InOneField(fieldOf(*column));
        }
        text += L'\n';
    };
    const RECT header = view.List().Layout().Areas().header;
    if (!IsRectEmpty(&header)) {
        // Those that others have opened into stand below them, each on its level.
        const ListSettings& settings = view.List().Look().settings;
        const CHeaderLevels levels(model.columns, view.List().Look().FormatLevels(), settings.rightToLeft);
        const bool hasFamilies = !levels.Families().IsEmpty();
        for (long level = hasFamilies ? levels.Count() - 1 : 0; level >= 0; level--) {
            long before = -1;
            addLine([&](const CWindowListColumnInfo& column) {
                const long there = hasFamilies ? ColumnAbove(levels, column.GetIndex(), level) : column.GetIndex();
                const bool isNew = there >= 0 && std::exchange(before, there) != there;
                return isNew ? PlainCaption(*model.columns.GetColumn(there)) : std::wstring();
            });
        }
    }
    for (const HITEM row : rows) {
        if (!model.items.FindItem(row)) continue;
        addLine([&](const CWindowListColumnInfo& column) {
            const CWindowListItem* item = model.items.FindItem(row);
            CWindowListCell* cell = item ? item->GetCell(column.GetIndex()) : nullptr;
            return cell ? GetCaptionText(*cell) : std::wstring();
        });
    }
    return text;
}

class CSheetPicture final : public IViewPicture {
public:
    explicit CSheetPicture(CSheet& sheet) : m_sheet(sheet) {}

    SIZE Size() const override { return m_sheet.Size(); }
    bool Paint(HDC dc, const RECT& part) override { return m_sheet.Paint(dc, part); }

private:
    CSheet& m_sheet;
};

void Give(CDragData& data, CLIPFORMAT kind, STGMEDIUM medium) {
    FORMATETC format = {kind, nullptr, DVASPECT_CONTENT, -1, static_cast<DWORD>(medium.tymed)};
    const HRESULT result = data.SetData(&format, &medium, FALSE);
    ReleaseStgMedium(&medium);
    Check(result);
}

void GivePicture(CDragData& data, CListWithChart& view, const std::vector<HITEM>& rows) {
    CSheet sheet(view, {.items = rows});
    CSheetPicture picture(sheet);
    STGMEDIUM medium = {};
    medium.tymed = TYMED_ENHMF;
    medium.hEnhMetaFile = CMetafile(picture).Detach();
    Give(data, CF_ENHMETAFILE, medium);
}

void GiveSnapshot(CDragData& data, CListWithChart& view) {
    const auto painted = PaintControl(view);
    const SIZE size = {painted->Width(), painted->Height()};
    const CScreenContext screen;
    STGMEDIUM medium = {};
    medium.tymed = TYMED_GDI;
    medium.hBitmap = CreateCompatibleBitmap(screen, size.cx, size.cy);
    const HDC target = CreateCompatibleDC(screen);
    const HGDIOBJ before = SelectObject(target, medium.hBitmap);
    BitBlt(target, 0, 0, size.cx, size.cy, *painted, 0, 0, SRCCOPY);
    SelectObject(target, before);
    DeleteDC(target);
    Give(data, CF_BITMAP, medium);
}

// Shrunk where it would hide more than half of the screen.
HeldPicture PictureOf(CRowsPicture& rows, const MousePress& press) {
    constexpr BYTE NearlyOpaque = 232;
    const SIZE whole = rows.Size();
    const long most = std::min(GetSystemMetrics(SM_CXFULLSCREEN) / 2, GetSystemMetrics(SM_CYFULLSCREEN) / 2);
    const long longest = std::max(whole.cx, whole.cy);
    const double scale = most > 0 && longest > most ? static_cast<double>(most) / longest : 1;
    const auto shrunk = [&](long length) { return std::max(static_cast<long>(length * scale), 1L); };
    return {.size = {shrunk(whole.cx), shrunk(whole.cy)},
            .paint = [&rows](HDC dc, const RECT& rect) { rows.Draw(dc, rect); },
            .grip = shrunk(press.point.x - rows.Place().left),
            .alpha = NearlyOpaque};
}

}  // namespace

bool CCopyRows::Drag(CWindowListItem& row, const MousePress& press) {
    const AutoDragEnum mode = ModeOf(m_view.AutoDrag().setting, PressKindOf(press.button));
    if (mode < ovAutoDragCopy || mode > ovAutoDragCopySnapShot) return m_view.AutoDrag().Drag(row, press);

    CWindowListItems& items = m_view.List().Model().items;
    const HITEM pressed = row.GetHandle();
    const std::vector<HITEM> rows = RowsToCopy(items, row);
    CWindowList& list = m_view.List();
    const CWindowWatch window(list);
    if (!m_view.AutoDrag().BeginsOnRow(press)) return false;
    const ComPtr<IUnknown> holder = list.Notifications().Holder();  // handlers may let go of the control
    const CFlagScope dragging(m_isDragging);
    const auto data = MakeObject<CDragData>();
    // What can't be made is left out, and the rest is dragged.
    const auto offer = [&](AutoDragEnum kind, auto give) {
        if (!window.IsGone() && (mode == ovAutoDragCopy || mode == kind)) Guarded(give);
    };
    offer(ovAutoDragCopyText, [&] { WriteText(*data.Get(), TextOf(m_view, rows)); });
    offer(ovAutoDragCopyImage, [&] { GivePicture(*data.Get(), m_view, rows); });
    offer(ovAutoDragCopySnapShot, [&] { GiveSnapshot(*data.Get(), m_view); });
    if (window.IsGone() || data->IsEmpty()) return true;
    if (mode == ovAutoDragCopySnapShot) {
        DragCopy(list, *data.Get());
        return true;
    }
    CRowsPicture picture(m_view, rows, pressed, press.keys.ctrl, HeldRows::Copied);
    picture.ShowDeeper(0);
    if (!window.IsGone()) DragCopy(list, *data.Get(), PictureOf(picture, press));
    return true;
}

bool CCopyRows::DragChart(const MousePress& press) { return m_view.AutoDrag().DragChart(press); }

bool CCopyRows::DragObject(const MousePress& press) {
    CWindowList& list = m_view.List();
    if (!m_describe || !AwaitRowDrag(list, press, true)) return false;
    const ComPtr<IUnknown> holder = list.Notifications().Holder();
    const CFlagScope dragging(m_isDragging);
    DragDescription(m_view, m_describe(press.point));
    return true;
}
