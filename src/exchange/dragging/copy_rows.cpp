#include "exchange/dragging/copy_rows.h"

#include <algorithm>

#include "exchange/dragging/copy_out.h"
#include "exchange/dragging/data_blocks.h"
#include "exchange/dragging/drag_data.h"
#include "exchange/dragging/object_description.h"
#include "exchange/dragging/rows_as_text.h"
#include "exchange/pictures/metafile.h"
#include "exchange/pictures/view_picture.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/dragging/rows_picture.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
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

class CSheetPicture final : public IViewPicture {
public:
    explicit CSheetPicture(CSheet& sheet) : m_sheet(sheet) {}

    SIZE Size() const override { return m_sheet.Size(); }
    bool Paint(HDC dc, const RECT& part) override { return m_sheet.Paint(dc, part); }

private:
    CSheet& m_sheet;
};

void GivePicture(CDragData& data, CListWithChart& view, const std::vector<HITEM>& rows) {
    CSheet sheet(view, {.items = rows});
    CSheetPicture picture(sheet);
    STGMEDIUM medium = {};
    medium.tymed = TYMED_ENHMF;
    medium.hEnhMetaFile = CMetafile(picture).Detach();
    WriteMedium(data, CF_ENHMETAFILE, medium);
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
    WriteMedium(data, CF_BITMAP, medium);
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
    offer(ovAutoDragCopyText, [&] { WriteText(*data.Get(), RowsAsText(m_view, rows)); });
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

bool CCopyRows::DragChart(const MousePress& press, bool restsFirst) {
    return m_view.AutoDrag().DragChart(press, restsFirst);
}

bool CCopyRows::DragObject(const MousePress& press, const std::wstring& description) {
    CWindowList& list = m_view.List();
    if (description.empty() || !AwaitRowDrag(list, press, true)) return false;
    const ComPtr<IUnknown> holder = list.Notifications().Holder();
    const CFlagScope dragging(m_isDragging);
    DragDescription(m_view, description);
    return true;
}
