#include "exchange/dragging/copy_rows.h"

#include <algorithm>

#include "appearance/caption/plain_text.h"
#include "exchange/dragging/data_blocks.h"
#include "exchange/dragging/drag_data.h"
#include "exchange/dragging/drag_out.h"
#include "exchange/pictures/metafile.h"
#include "exchange/pictures/view_picture.h"
#include "listwindow/dragging/drag_start.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/error.h"
#include "platform/drawing/gdi.h"

namespace {

// The pressed row with the others that are selected, or with all that is shown below it.
std::vector<HITEM> RowsToCopy(CWindowListItems& items, const CWindowListItem& pressed) {
    std::vector<HITEM> copied;
    const bool isSingle = items.Selection().GetSingleSel();
    for (long row = isSingle ? items.Rows().RowOf(pressed) : 0; const CWindowListItem* item = items.Rows().At(row); ++row) {
        const CWindowListItem* above = item;
        while (isSingle && above && above != &pressed) above = above->GetParent();
        if (isSingle && !above) break;
        if (isSingle || item == &pressed || items.Selection().IsSelected(*item)) copied.push_back(item->GetHandle());
    }
    return copied;
}

std::wstring InOneField(std::wstring text) {
    std::replace_if(text.begin(), text.end(), [](wchar_t c) { return c == L'\t' || c == L'\r' || c == L'\n'; }, L' ');
    return text;
}

// Reading cells may fire events, whose handlers may remove rows and columns.
std::wstring TextOf(CListWithChart& view, const std::vector<HITEM>& rows) {
    CListModel& model = view.List().Model();
    std::vector<std::shared_ptr<CWindowListColumnInfo>> columns;
    for (const auto* column = model.columns.NextVisible(nullptr); column; column = model.columns.NextVisible(column)) {
        columns.push_back(model.columns.Share(column->GetIndex()));
    }
    std::wstring text;
    const auto addLine = [&](const auto& fieldOf) {
        for (const auto& column : columns) {
            if (column != columns.front()) text += L'\t';
            text += InOneField(fieldOf(*column));
        }
        text += L'\n';
    };
    const RECT header = view.List().Layout().Areas().header;
    if (!IsRectEmpty(&header)) {
        addLine([](const CWindowListColumnInfo& column) {
            return column.htmlCaption.empty() ? column.caption : PlainTextOf(column.htmlCaption);
        });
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
    const SIZE size = view.List().Layout().GetClient();
    const CMemoryContext painted(size.cx, size.cy);
    if (!painted) throw std::bad_alloc();
    CSheet(view, {.size = size, .showsSelection = true}).Paint(painted, {0, 0, size.cx, size.cy});
    const CScreenContext screen;
    STGMEDIUM medium = {};
    medium.tymed = TYMED_GDI;
    medium.hBitmap = CreateCompatibleBitmap(screen, size.cx, size.cy);
    const HDC target = CreateCompatibleDC(screen);
    const HGDIOBJ before = SelectObject(target, medium.hBitmap);
    BitBlt(target, 0, 0, size.cx, size.cy, painted, 0, 0, SRCCOPY);
    SelectObject(target, before);
    DeleteDC(target);
    Give(data, CF_BITMAP, medium);
}

class CWhileOpen final : public IDragProgress {
public:
    explicit CWhileOpen(const CWindowWatch& window) : m_window(window) {}

    bool MayGoOn() override { return !m_window.IsGone(); }
    bool ShowsCursorFor(DWORD) override { return false; }

private:
    const CWindowWatch& m_window;
};

}  // namespace

bool CCopyRows::Drag(CWindowListItem& row, const MousePress& press) {
    const AutoDragEnum mode = ModeOf(m_view.AutoDrag().setting, PressKindOf(press.button));
    if (mode < ovAutoDragCopy || mode > ovAutoDragCopySnapShot) return m_view.AutoDrag().Drag(row, press);

    CWindowListItems& items = m_view.List().Model().items;
    const std::vector<HITEM> rows = RowsToCopy(items, row);
    const bool selects = press.button == MouseButton::Primary && !items.Selection().GetSingleSel();
    const CWindowWatch window(m_view.List());
    if (!AwaitRowDrag(m_view.List(), press, selects)) return false;
    const auto data = MakeObject<CDragData>();
    const auto offers = [&](AutoDragEnum kind) { return !window.IsGone() && (mode == ovAutoDragCopy || mode == kind); };
    if (offers(ovAutoDragCopyText)) WriteText(*data.Get(), TextOf(m_view, rows));
    if (offers(ovAutoDragCopyImage)) GivePicture(*data.Get(), m_view, rows);
    if (offers(ovAutoDragCopySnapShot)) GiveSnapshot(*data.Get(), m_view);
    CWhileOpen progress(window);
    if (!window.IsGone()) DragOut(*data.Get(), DROPEFFECT_COPY, progress);
    return true;
}

bool CCopyRows::DragChart(const MousePress& press) { return m_view.AutoDrag().DragChart(press); }
