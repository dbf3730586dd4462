/*
 * Joins the drag and drop of the system to the events of the host. As a drop target it passes each
 * move and drop on as an event and returns the effect that stands afterwards; as a source it lets
 * the host fill a data object and then drags that out. Handlers may destroy the window or release
 * the control, so the methods hold a reference to it and look at the window again after an event.
 */
#include "control/members/dragging.h"

#include "exchange/dragging/data_object.h"
#include "exchange/dragging/drag_data.h"
#include "listwindow/dragging/data_picture.h"
#include "listwindow/input/list_input.h"
#include "platform/flag_scope.h"

namespace {

// As the events of the control tell buttons and keys.
short ButtonsOf(DWORD keys) {
    // The left and middle buttons together, 0x01 and 0x10, give 1 | 4 = 5.
    return (keys & MK_LBUTTON ? 1 : 0) | (keys & MK_RBUTTON ? 2 : 0) | (keys & MK_MBUTTON ? 4 : 0);
}
short ShiftOf(DWORD keys) {
    constexpr DWORD Alt = 0x20;
    // Ctrl with Alt, 0x08 | 0x20, gives 2 | 4 = 6.
    return (keys & MK_SHIFT ? 1 : 0) | (keys & MK_CONTROL ? 2 : 0) | (keys & Alt ? 4 : 0);
}

}  // namespace

HRESULT CTrovelDragging::AcceptDrops() {
    // Made once and kept for later windows, because the input holds its address.
    if (!m_copying)
        List().Input().dragging = &m_copying.emplace(View(), [this](POINT point) { return DescribeObjectAt(point); });
    // The old registration ends first, so that changing the mode to none leaves the window without
    // one.
    m_drops.Revoke();
    return m_dropMode == ovOLEDropNone || !List().GetWindow() ? S_OK : m_drops.Register(List().GetWindow());
}

void CTrovelDragging::SetDropMode(ovOLEDropModeEnum mode) {
    // Stored first, since AcceptDrops reads it. Without a window that is all that happens, and the
    // mode counts when the next window is made.
    m_dropMode = mode;
    Check(AcceptDrops());
}

DWORD CTrovelDragging::OnDragOver(IOvDataObject& data, ovOLEDragOverEnum state, const DragPoint& at, DWORD allowed) {
    const ComPtr<IUnknown> alive(Controlling());
    if (state == ovOLEDragEnter) List().Input().Editor().Finish();
    // Starts as everything the source allows, so a host that doesn't touch it accepts that.
    long effect = static_cast<long>(allowed);
    Events().Raise(event::OLEDragOver, &data, effect, ButtonsOf(at.keys), ShiftOf(at.keys), at.point.x, at.point.y,
                   static_cast<short>(state));
    if (state == ovOLEDragOver && List().GetWindow()) m_scroll.Follow(View(), at.point, GetTickCount());
    if (state == ovOLEDragLeave || !List().GetWindow()) {
        m_marks.Hide();
    } else {
        // The host may answer with an effect that the source doesn't offer: with copy and move
        // allowed (3) and link (4) answered, 4 & 3 is 0, and the marks are shown with false.
        m_marks.Show(View(), at.point, (static_cast<DWORD>(effect) & allowed) != 0);
    }
    return static_cast<DWORD>(effect);
}

DWORD CTrovelDragging::OnDrop(IOvDataObject& data, const DragPoint& at, DWORD chosen) {
    const ComPtr<IUnknown> alive(Controlling());
    m_marks.Hide();
    long effect = static_cast<long>(chosen);
    Events().Raise(event::OLEDragDrop, &data, effect, ButtonsOf(at.keys), ShiftOf(at.keys), at.point.x, at.point.y);
    return static_cast<DWORD>(effect);
}

bool CTrovelDragging::ShowsCursorFor(DWORD effect) {
    // A host that leaves this alone gets the cursors of the system.
    bool isSystems = true;
    Events().Raise(event::OLEGiveFeedback, static_cast<long>(effect), isSystems);
    return !isSystems;
}

HRESULT CTrovelDragging::OLEDrag() {
    return Call([&] {
        if (m_isDragging || (m_copying && m_copying->IsDragging()))
            throw ComError(DISP_E_EXCEPTION, L"Data is being dragged already.");
        if (List().Input().IsGivenUp()) return;  // hosts that drag as the mouse moves ask at once again
        const ComPtr<IUnknown> alive(Controlling());
        const CFlagScope dragging(m_isDragging);
        const auto data = MakeObject<CDragData>();
        long effects = DROPEFFECT_NONE;
        Events().Raise(event::OLEStartDrag, MakeObject<COM::COvDataObject>(ComPtr<IDataObject>(data.Get())).Get(),
                       effects);
        // The host cancels the drag by putting no data into the object.
        if (data->IsEmpty() || !List().GetWindow()) return;
        List().Input().EndPress();  // its release goes to whoever takes the data
        auto picture = ShowDraggedData(View());
        if (!List().GetWindow()) return;
        // A host that gave data but named no effect offers copying. The call returns when the drag
        // is over, so the picture goes and the press is settled before the host hears of the end.
        const DWORD effect = DragOut(*data.Get(), effects ? static_cast<DWORD>(effects) : DROPEFFECT_COPY, *this);
        picture.reset();
        List().Input().KeepGivenUpPress();
        Events().Raise(event::OLECompleteDrag, static_cast<long>(effect));
    });
}
