/*
 * Turns the window's mouse and key messages into calls on the part of the list under the mouse, on
 * the key handling and on the host's notifications. A press is aimed as it arrives, then acted on
 * at once or queued behind keys that still wait. ActOnPress tells the host, closes the editor and
 * hands the press to its part; Release finishes it and tells of the click. m_pressed, m_clicking,
 * m_followed and m_hasEnded carry the press between these steps. Handlers may destroy the window
 * or the list meanwhile, so a CWindowWatch is asked before work goes on.
 */
#include "listwindow/input/list_input.h"

#include <cstdlib>
#include <utility>

#include "cells/hit_test.h"
#include "chartpane/chart_room.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/input/row_dragging.h"
#include "listwindow/list_band.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/track/drag_detection.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_release.h"

namespace {

MouseButton ButtonOf(UINT message) {
    switch (message) {
        case WM_RBUTTONDOWN:
        case WM_RBUTTONUP:
        case WM_RBUTTONDBLCLK:
            return MouseButton::Secondary;
        case WM_MBUTTONDOWN:
        case WM_MBUTTONUP:
        case WM_MBUTTONDBLCLK:
            return MouseButton::Middle;
        // Moves come here too, though no button belongs to them.
        default:
            return MouseButton::Primary;
    }
}

}  // namespace

CListInput::CListInput(CWindowList& list)
    : m_list(list), m_notifications(list.Notifications()), m_input(list.MouseAndKeys()) {}

// An empty result leaves the message to the caller. WM_CANCELMODE ends the press and is still
// passed on that way.
std::optional<LRESULT> CListInput::OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_MOUSEWHEEL:
        case WM_MOUSEHWHEEL: {
            const bool isSideways = message == WM_MOUSEHWHEEL;
            const int delta = GET_WHEEL_DELTA_WPARAM(wParam);  // sideways, to the right is above 0
            POINT point = PointFromParam(lParam);
            // Wheel messages carry screen coordinates, unlike the other mouse messages.
            ScreenToClient(m_list.GetWindow(), &point);
            // A turn of the wheel towards the user is below 0, so the sideways sign is reversed to
            // match: 120 to the right becomes -120, and below 0 means onwards in both directions.
            OnWheel({point, isSideways ? -delta : delta, isSideways, KeysOf(wParam)});
            return 0;
        }
        case WM_MOUSELEAVE:
            OnLeave();
            return 0;
        case WM_CANCELMODE:  // the user gave up a drag, or the window was disabled
            EndPress();
            return std::nullopt;
        case WM_SETCURSOR: {
            if (LOWORD(lParam) != HTCLIENT) return std::nullopt;
            POINT point = m_input.Cursor();
            ScreenToClient(m_list.GetWindow(), &point);
            const Target target = TargetAt(point);
            const HCURSOR cursor = target.part->CursorAt(target.Moved(point));
            if (!cursor) return std::nullopt;
            SetCursor(cursor);
            return TRUE;
        }
    }
    if (message >= WM_MOUSEFIRST && message <= WM_MBUTTONDBLCLK) {
        // A double click of the middle button isn't marked, and so runs as another single press.
        const bool isSecond = message == WM_LBUTTONDBLCLK || message == WM_RBUTTONDBLCLK;
        OnMouse(message, {PointFromParam(lParam), ButtonOf(message), KeysOf(wParam), isSecond});
        return 0;
    }
    if (message >= WM_KEYFIRST && message <= WM_SYSKEYUP) {
        const MSG key = {m_list.GetWindow(), message, wParam, lParam};
        const CTypedAhead::CTurn turn(m_typedAhead, key);
        if (!turn.HasCome() || GiveToEditor(key) || OnKey(message, wParam)) return 0;
    }
    if (message == message::TypedAhead) {
        m_typedAhead.TakeNext();
        return 0;
    }
    return std::nullopt;
}

// Somebody is still writing in a cell whose editor the list has closed to scroll: it opens again, and gets the key.
bool CListInput::GiveToEditor(const MSG& key) {
    ICellEditing& editing = m_editor.Editing();
    const HeldKeys keys = m_input.KeysOfMessage();
    const bool isForText = (key.message == WM_KEYDOWN && IsForText(key.wParam, keys, editing.WritesLines())) ||
                           (key.message == WM_CHAR && IsText(static_cast<wchar_t>(key.wParam), keys));
    // GoOn comes last because it reopens the editor, which mustn't happen for a key that the text
    // has no use for. Once it is open, the key is put back instead of being handled here.
    if (!isForText || !editing.GoOn()) return false;
    m_typedAhead.PutBack(key);
    return true;
}

HeldKeys CListInput::KeysOf(WPARAM wParam) const {
    // The wParam of a mouse message has no bit for Alt, so that comes from the key state.
    return {(wParam & MK_SHIFT) != 0, (wParam & MK_CONTROL) != 0, m_input.KeysOfMessage().alt};
}

void CListInput::OnMouse(UINT message, const MousePress& press) {
    switch (message) {
        case WM_MOUSEMOVE:
            return OnMove(press.point);
        case WM_LBUTTONUP:
        case WM_RBUTTONUP:
        case WM_MBUTTONUP:
            return OnButtonUp(press);
        default:
            return OnButtonDown(press);
    }
}

CListInput::Target CListInput::TargetAt(POINT point) {
    CListLayout& layout = m_list.Layout();
    if (PtInRect(&layout.Areas().chart, point)) return PlaceOf(m_list.Chart().Mouse());
    for (const ListBand& band : layout.Bands()) {
        if (PtInRect(&(layout.Areas().*band.place), point)) return PlaceOf(&band.strip.Mouse());
    }
    return {&m_rows};
}

// Parts of the chart count from the corner of the chart's area, the others from that of the list.
// Callers ask again at each step of a press, since the layout may have changed since the one
// before.
CListInput::Target CListInput::PlaceOf(IMouseTarget* part) const {
    IChartRoom& chart = m_list.Chart();
    const RECT& place = m_list.Layout().Areas().chart;
    const bool isOfChart = part == chart.Mouse() || part == chart.Overview() || part == chart.ScalesBelowList();
    return {part, isOfChart ? POINT{place.left, place.top} : POINT()};
}

CListInput::Pressed CListInput::AimAt(const MousePress& press) {
    // The second press of a double click keeps the target of the first, even if that click has
    // scrolled or changed what lies under the mouse.
    if (press.isSecond && m_aimed.part) return m_aimed;
    const Target target = TargetAt(press.point);
    return m_aimed = {target.part, target.part->AimAt(target.Moved(press))};
}

void CListInput::OnMove(POINT point) {
    const CWindowWatch window(m_list);
    const Target target = TargetAt(point);
    if (target.part != m_hovered) {
        OnLeave();
        // Windows tells of a leave once per request. OnLeave empties m_hovered, so the next move
        // finds a different part and asks again.
        m_hovered = target.part;
        // The chart has a window of its own, which tells when the mouse leaves it.
        TRACKMOUSEEVENT leave = {sizeof(leave), TME_LEAVE, m_list.GetWindow(), 0};
        if (target.part != m_list.Chart().Mouse()) TrackMouseEvent(&leave);
    }
    target.part->OnHover(target.Moved(point));
    if (!window.IsGone()) m_notifications.OnMouseMove(point);
}

void CListInput::OnLeave() {
    // Emptied before the call, so that a nested OnLeave finds nothing to tell twice.
    if (IMouseTarget* left = std::exchange(m_hovered, nullptr)) left->OnLeave();
}

void CListInput::OnButtonDown(const MousePress& press) {
    const CWindowWatch window(m_list);
    // Aimed before the press may be queued: keys that wait ahead of it can scroll the list, and
    // the press still means what was under the mouse when it came.
    const Pressed pressed = AimAt(press);
    if (window.IsGone()) return;
    m_typedAhead.HoldsUpPresses() ? ActLater(press, pressed) : ActOnPress(press, pressed);
}

void CListInput::ActLater(const MousePress& press, const Pressed& pressed) {
    // Captured by value, as the action runs after the caller has returned.
    m_typedAhead.AddPress(press, [this, press, pressed] { ActOnPress(press, pressed); });
}

// The press is queued even where no key is waiting, and its release right behind it, so the two
// run as a pair.
void CListInput::ClickSoon(POINT point) {
    const CWindowWatch window(m_list);
    const MousePress press = {point};
    const Pressed pressed = AimAt(press);
    if (window.IsGone()) return;
    ActLater(press, pressed);
    m_typedAhead.AddRelease(press);
}

void CListInput::ActOnPress(MousePress press, Pressed pressed) {
    const CWindowWatch window(m_list);
    m_isReleasedLater = false;
    // A release that was set aside belongs to the press before, and has to end that one before
    // m_pressed and m_clicking are filled anew.
    if (const auto before = std::exchange(m_release, {})) Release(*before);
    if (window.IsGone()) return;
    const bool isExploring = press.button == MouseButton::Secondary && press.keys.ctrl && press.keys.shift;
    // Taken before the host hears of the press, since its handlers may change what lies there.
    const std::wstring object = isExploring && dragging ? dragging->DescribeObjectAt(press.point) : std::wstring();
    if (window.IsGone()) return;
    if (press.isSecond) {
        // Who clicks something and pulls it at once means no double click.
        POINT place = press.point;
        ClientToScreen(m_list.GetWindow(), &place);
        const auto rested = track::AwaitDrag({m_list.GetWindow(), place, press.button}, m_input);
        if (window.IsGone()) return;
        // A drag makes this a first press again. AimAt then looks under the mouse instead of
        // returning the target of the earlier click.
        press.isSecond = !rested;
        press.rested = rested.value_or(0);
        if (rested) pressed = AimAt(press);
        if (window.IsGone()) return;
    }
    const bool isDblClick = press.isSecond && press.button == MouseButton::Primary;  // as hosts hear of it
    m_first.reset();
    m_hasEnded = false;
    // The second press of a double click isn't told as a button going down. The first release has
    // emptied m_clicking, so the second release isn't told as a click either.
    if (!isDblClick) {
        if (press.button == MouseButton::Primary) m_first = {press.point, static_cast<DWORD>(GetMessageTime())};
        m_clicking = press.button;
        m_notifications.OnMouseDown(press.button, press.point);
        // m_hasEnded is set here when a handler has called EndPress; the press then goes no
        // further.
        if (window.IsGone() || m_hasEnded) return;
    }
    m_list.ToolTip().Hide();
    {
        // Closing the editor can run handlers and let the release in before the press is set up.
        // It is held until this block ends, then posted, so it comes after the press. If the
        // editor refuses to close, the press is dropped.
        const CReleaseLater later(m_list);
        if (!m_editor.Finish()) return;
    }
    if (window.IsGone()) return;
    m_list.FilterBar().Prompt().BeginAnew();
    if (m_list.Look().settings.takesFocus) SetFocus(m_list.GetWindow());
    if (window.IsGone()) return;
    // Set only now, so that nothing above can release or click a part that hasn't had its press
    // yet.
    m_pressed = pressed;
    m_followed = press.point;
    const bool isPulled = isExploring && dragging && dragging->DragObject(press, object);
    // From here only deletion of the list stops the work. If just its window is gone, the members
    // still have to be tidied up.
    if (window.IsDeleted()) return;
    const bool isLeft = !isPulled && m_pressed.aim;  // no handler has ended it
    // The local copy is used for the call, because the part may end the press and so clear
    // m_pressed while it runs.
    if (isLeft) pressed.aim->OnPress(PlaceOf(pressed.part).Moved(press));
    if (window.IsDeleted()) return;
    if (isPulled) EndPress();
    KeepGivenUpPress();
    // While OnPress runs, a release counts as a click only near this point. Afterwards a release
    // of the same button anywhere in the client area will do.
    m_followed.reset();
    if (isDblClick && !window.IsGone()) m_notifications.OnDblClick(press.point);
}

// The system pairs the presses on one window, but the first one of a double click may have opened the editor that gets
// the second.
UINT CListInput::KindOfPress(POINT point) {
    const Press press = {point, static_cast<DWORD>(GetMessageTime())};
    const auto first = std::exchange(m_first, press);
    // The system's measures span the whole rectangle around the first press, hence the doubled
    // distance: with a width of 4, 2 pixels aside still count and 3 don't. The unsigned difference
    // of times stays right when the tick count wraps.
    const bool isSecond = first && press.time - first->time <= GetDoubleClickTime() &&
                          2 * std::abs(point.x - first->point.x) <= GetSystemMetrics(SM_CXDOUBLECLK) &&
                          2 * std::abs(point.y - first->point.y) <= GetSystemMetrics(SM_CYDOUBLECLK);
    // Forgotten after a pair, so that a third quick press starts a new one.
    if (isSecond) m_first.reset();
    return isSecond ? WM_LBUTTONDBLCLK : WM_LBUTTONDOWN;
}

bool CListInput::ComesBackFrom(HWND window) const {
    // The focus is expected back when no window is named as its new owner, or while the root
    // window is disabled, as it is under a modal dialog.
    return !window || !IsWindowEnabled(GetAncestor(m_list.GetWindow(), GA_ROOT));
}

void CListInput::TellFocus(HWND window) {
    const HWND list = m_list.GetWindow();
    ICellEditing& editing = m_editor.Editing();
    if (window != list && !(editing.HasBegun() && ComesBackFrom(window))) editing.BeginAnew();
    // A child window with the focus, such as an open editor, counts as the list having it.
    m_notifications.OnFocus(list && (window == list || IsChild(list, window)));
}

// Tells the host of mouse messages without handing them to a part of the list. A press only
// prepares the click, and a release skips OnRelease, though the part that was pressed still gets
// its OnClick.
void CListInput::TellMouse(UINT message, POINT point) {
    const MouseButton button = ButtonOf(message);
    const CWindowWatch window(m_list);
    switch (message) {
        case WM_MOUSEMOVE:
            return m_notifications.OnMouseMove(point);
        case WM_LBUTTONDBLCLK:
            return m_notifications.OnDblClick(point);
        case WM_LBUTTONDOWN:
        case WM_RBUTTONDOWN:
        case WM_MBUTTONDOWN:
            m_clicking = button;
            m_followed = point;
            m_editor.Editing().OnPress();
            return m_notifications.OnMouseDown(button, point);
        case WM_LBUTTONUP:
        case WM_RBUTTONUP:
        case WM_MBUTTONUP: {
            const bool isClick = EndsClick(button, point);
            const Pressed pressed = std::exchange(m_pressed, {});  // the editor opened under the press
            m_notifications.OnMouseUp(button, point);
            if (isClick && !window.IsGone()) TellClick(button, point, pressed);
        }
    }
}

void CListInput::AwaitRelease() {
    MSG release;
    // The button may be up already with its message still queued. PM_NOREMOVE leaves that message
    // there, and the capture brings it to the list. With neither, no release would come to end the
    // capture.
    const bool isOnItsWay = m_input.IsButtonDown(MouseButton::Primary) ||
                            PeekMessageW(&release, nullptr, WM_LBUTTONUP, WM_LBUTTONUP, PM_NOREMOVE);
    if (m_pressed.part && isOnItsWay) SetCapture(m_list.GetWindow());
}

void CListInput::EndPress() {
    m_pressed = {};
    m_clicking.reset();
    m_first.reset();
    // Tells an ActOnPress further up the stack to stop. The cleared m_first keeps the next press
    // from completing a double click.
    m_hasEnded = true;
}

void CListInput::KeepGivenUpPress() {
    const bool isDown = m_input.IsButtonDown(MouseButton::Primary) || m_input.IsButtonDown(MouseButton::Secondary);
    // The capture keeps the rest of the gesture with the list until the button goes up. IsGivenUp
    // recognises this state by it, and Release ends it.
    if (m_hasEnded && isDown && m_list.GetWindow()) SetCapture(m_list.GetWindow());
}

bool CListInput::IsGivenUp() const {
    const HWND window = m_list.GetWindow();
    return m_hasEnded && window && GetCapture() == window;
}

bool CListInput::EndsClick(MouseButton button, POINT point) {
    RECT client;
    GetClientRect(m_list.GetWindow(), &client);
    // Emptied whatever the outcome: if the right button goes up while the left is held, neither
    // release is a click.
    const bool isClick = std::exchange(m_clicking, {}) == button && PtInRect(&client, point);
    const auto followed = std::exchange(m_followed, {});
    return isClick && (!followed || track::IsClick(*followed, point));
}

CListInput::CReleaseLater::CReleaseLater(CWindowList& list) : m_list(list), m_window(list) {
    list.Input().m_isReleasedLater = true;
}

CListInput::CReleaseLater::~CReleaseLater() {
    if (m_window.IsDeleted()) return;
    CListInput& input = m_list.Input();
    input.m_isReleasedLater = false;
    const auto release = std::exchange(input.m_release, {});
    // Posted and not called, since this destructor runs in the middle of ActOnPress.
    if (release && !m_window.IsGone()) PostRelease(m_list.GetWindow(), ReleaseMessage(release->button), release->point);
}

void CListInput::OnButtonUp(const MousePress& press) {
    if (m_typedAhead.AddRelease(press)) return;
    // Only one release can be held; a further one is handled at once.
    if (!m_isReleasedLater || m_release) return Release(press);
    m_release = press;
}

void CListInput::Release(const MousePress& press) {
    if (GetCapture() == m_list.GetWindow()) ReleaseCapture();
    const CWindowWatch window(m_list);
    const bool isClick = EndsClick(press.button, press.point);
    // Emptied before the handlers run, so that they find no press under way. The copy serves
    // OnRelease first and OnClick after the host has heard of the button.
    const Pressed pressed = std::exchange(m_pressed, {});
    if (pressed.aim) pressed.aim->OnRelease(PlaceOf(pressed.part).Moved(press));
    if (!window.IsGone()) m_notifications.OnMouseUp(press.button, press.point);
    if (isClick && !window.IsGone()) TellClick(press.button, press.point, pressed);
}

void CListInput::TellClick(MouseButton button, POINT point, const Pressed& pressed) {
    const CWindowWatch window(m_list);
    if (button == MouseButton::Secondary) m_notifications.OnRClick();
    if (button != MouseButton::Primary) return;
    m_notifications.OnClick();
    if (!window.IsGone() && pressed.aim) pressed.aim->OnClick(PlaceOf(pressed.part).Moved(point));
}

void CListInput::OnWheel(const WheelTurn& turn) {
    const Target target = TargetAt(turn.point);
    if (target.part->OnWheel(target.Moved(turn))) return;
    // Ctrl turns the wheel sideways, except where columns resize themselves to fit.
    const bool isSideways = turn.isSideways || (turn.keys.ctrl && !m_list.Look().settings.columnAutoResize);
    const CWindowWatch window(m_list);
    m_list.ToolTip().Hide();
    if (!m_editor.Interrupt() || window.IsGone()) return;
    m_list.Scroller().OnWheel(turn.delta, isSideways);
    if (!window.IsGone() && m_hovered == &m_rows) m_rows.OnHover(turn.point);  // on the row that came there
}

// For a key that the host isn't told of: it goes straight to ActOnKey with the caller's aim.
void CListInput::TakeKey(WPARAM key, CKeyAim aim) {
    m_list.ToolTip().Hide();
    m_list.Chart().OnKey(true);
    ActOnKey(key, std::move(aim));
}

bool CListInput::ActOnKey(WPARAM key, CKeyAim aim) {
    // False leaves Tab unhandled, so that it can still move the focus between windows.
    if (key == VK_TAB && !m_notifications.UsesTabKey()) return false;
    m_keys.OnKeyDown(key, m_input.KeysOfMessage(), std::move(aim));
    return true;
}

bool CListInput::OnKey(UINT message, WPARAM key) {
    const CWindowWatch window(m_list);
    const HeldKeys keys = m_input.KeysOfMessage();
    // Tested again after each notification: 0 means that the key is to have no effect, and any
    // other value is what gets acted on. The casts back to 16 unsigned bits keep a value above
    // 0x7FFF from being sign-extended.
    short told = static_cast<short>(key);
    switch (message) {
        case WM_KEYDOWN: {
            // Made before OnKeyDown, whose handlers may sort or remove the rows that the key was
            // meant for.
            CKeyAim aim(m_list.Model().items);
            m_list.ToolTip().Hide();
            m_list.Chart().OnKey(true);
            m_notifications.OnKeyDown(told);
            return window.IsGone() || !told || ActOnKey(static_cast<WORD>(told), std::move(aim));
        }
        case WM_KEYUP:
            m_list.Chart().OnKey(false);
            m_notifications.OnKeyUp(told);
            if (!window.IsGone() && told) m_keys.OnKeyUp(static_cast<WORD>(told), keys);
            return true;
        case WM_CHAR:
            m_notifications.OnKeyPress(told);
            if (!window.IsGone() && told) m_keys.OnChar(static_cast<wchar_t>(told), keys);
            return true;
        // Keys with Alt go on to the system, so that menus keep working. Only Alt with Up or Down
        // may be taken, by the filter bar.
        case WM_SYSKEYDOWN:
            m_notifications.OnKeyDown(told);
            if (window.IsGone() || (told != VK_UP && told != VK_DOWN)) return false;
            return m_list.FilterBar().Prompt().TakeFocus();
        case WM_SYSKEYUP:
            m_notifications.OnKeyUp(told);
            return false;
    }
    return false;
}
