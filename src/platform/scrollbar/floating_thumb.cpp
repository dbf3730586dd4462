#include "platform/scrollbar/floating_thumb.h"

#include <algorithm>
#include <cwchar>
#include <utility>

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/flag_scope.h"
#include "platform/scrollbar/painter.h"
#include "platform/scrollbar/scroll_bar.h"
#include "platform/window/map_rect.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"

namespace OVSCROLLBAR {

// The thumbs of a thread, and the hook that tells them of its mouse. Nothing with a destructor: that would keep the
// module loaded as long as the thread lives.
struct MouseWatch {
    CFloatingThumb* first;
    HHOOK hook;

    void Add(CFloatingThumb& thumb) {
        thumb.m_next = std::exchange(first, &thumb);
        if (!hook) hook = SetWindowsHookExW(WH_MOUSE, &OnMouse, nullptr, GetCurrentThreadId());
    }
    void Remove(CFloatingThumb& thumb) {
        for (CFloatingThumb** at = &first; *at; at = &(*at)->m_next) {
            if (*at != &thumb) continue;
            *at = thumb.m_next;
            break;
        }
        if (!first && hook) UnhookWindowsHookEx(std::exchange(hook, nullptr));
    }

    static LRESULT CALLBACK OnMouse(int code, WPARAM message, LPARAM data);
};
static thread_local MouseWatch mouseWatch;

LRESULT CALLBACK MouseWatch::OnMouse(int code, WPARAM message, LPARAM data) {
    const LRESULT result = CallNextHookEx(nullptr, code, message, data);
    if (code != HC_ACTION) return result;
    const POINT cursor = reinterpret_cast<const MOUSEHOOKSTRUCT*>(data)->pt;  // the mouse may have gone on already
    for (CFloatingThumb* thumb = mouseWatch.first; thumb;) std::exchange(thumb, thumb->m_next)->Follow(cursor);
    return result;
}

bool BarSurroundings::IsLeading() const {
    return isHorizontal ? bar.top - parent.top < parent.bottom - bar.bottom
                        : bar.left - parent.left < parent.right - bar.right;
}

RECT PlaceFloatingThumb(const BarSurroundings& around, SIZE size, POINT centre) {
    const auto [bar, parent, screen, isHorizontal] = around;
    const auto beside = [&](long before, long behind, long first, long last) {
        const bool isBefore = around.IsLeading() ? before >= first : behind > last;
        return isBefore ? before : behind;
    };
    const auto along = [](long wanted, long first, long last) { return std::min(std::max(wanted, first), last); };
    const long x = isHorizontal ? along(centre.x - size.cx / 2, bar.left, bar.right - size.cx)
                                : beside(bar.left - size.cx, bar.right, screen.left, screen.right - size.cx);
    const long y = isHorizontal ? beside(bar.top - size.cy, bar.bottom, screen.top, screen.bottom - size.cy)
                                : along(centre.y - size.cy / 2, bar.top, bar.bottom - size.cy);
    return {x, y, x + size.cx, y + size.cy};
}

RECT BandAlong(const BarSurroundings& around, SIZE usualBar) {
    RECT band = around.bar;
    if (around.isHorizontal) {
        (around.IsLeading() ? band.bottom : band.top) =
            around.IsLeading() ? band.top + usualBar.cy : band.bottom - usualBar.cy;
    } else {
        (around.IsLeading() ? band.right : band.left) =
            around.IsLeading() ? band.left + usualBar.cx : band.right - usualBar.cx;
    }
    return band;
}

CFloatingThumb::CFloatingThumb(CWindowScrollBar& bar, IInput& input) : m_bar(bar), m_input(input) {
    static const CWindowClass thumb({.name = L"Kimbaret.Trovel.FloatingThumb", .style = CS_HREDRAW | CS_VREDRAW});
    constexpr DWORD Floating = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
    if (Create(thumb, bar.GetWindow(), {}, WS_POPUP, Floating)) mouseWatch.Add(*this);
}

void CFloatingThumb::End() {
    mouseWatch.Remove(*this);
    m_leaving.Stop();
    DestroyWindow();
}

BarSurroundings CFloatingThumb::Around(POINT cursor) const {
    BarSurroundings around = {.isHorizontal = m_bar.Model().IsHorizontal()};
    const HWND bar = m_bar.GetWindow(), parent = GetParent(bar);
    GetWindowRect(bar, &around.bar);
    GetClientRect(parent, &around.parent);
    around.parent = OnScreen(parent, around.parent);
    MONITORINFO monitor = {};
    monitor.cbSize = sizeof(monitor);
    if (GetMonitorInfoW(MonitorFromPoint(cursor, MONITOR_DEFAULTTONEAREST), &monitor))
        around.screen = monitor.rcMonitor;
    return around;
}

// The skin may give it another size.
SIZE CFloatingThumb::Size() const {
    const ScrollBarModel& model = m_bar.Model();
    SIZE size = model.IsHorizontal() ? SIZE{64, 24} : SIZE{24, 64};
    const int part = model.IsHorizontal() ? ovHSThumbExt : ovVSThumbExt;
    const OLE_COLOR skin = model.backgroundOf ? model.backgroundOf(part) : 0;
    if (skin && model.elements && model.elements->HasElement(skin)) {
        const auto pixels = [](const std::wstring& text) {
            return text.find(L'%') == text.npos ? std::wcstol(text.c_str(), nullptr, 10) : 0;
        };
        const SIZE own = {pixels(model.elements->WidthOf(skin)), pixels(model.elements->HeightOf(skin))};
        if (own.cx > 0 && own.cy > 0) size = own;
    }
    return DPIScaleSize(size.cx, size.cy);
}

bool CFloatingThumb::IsUnder(POINT cursor) const {
    RECT place;
    return IsShown() && GetWindowRect(GetWindow(), &place) && PtInRect(&place, cursor);
}

bool CFloatingThumb::CanOpen() const {
    const HWND bar = m_bar.GetWindow();
    const bool isPressed = m_input.IsButtonDown(MouseButton::Primary) || m_input.IsButtonDown(MouseButton::Secondary) ||
                           m_input.IsButtonDown(MouseButton::Middle);
    return IsWindowVisible(bar) && IsWindowEnabled(bar) && IsChild(GetForegroundWindow(), bar) && !isPressed;
}

void CFloatingThumb::Follow(POINT cursor) {
    if (m_isPulled || !m_bar.GetWindow()) return;
    const BarSurroundings around = Around(cursor);
    const RECT band = BandAlong(around, {GetSystemMetrics(SM_CXVSCROLL), GetSystemMetrics(SM_CYHSCROLL)});
    const bool isNear = PtInRect(&around.bar, cursor) || PtInRect(&band, cursor);
    if (!IsUnder(cursor)) {
        if (!isNear) return Hide();
        if (!IsShown() && !CanOpen()) return;
        MoveTo(cursor);
    }
    if (Look() != m_look) InvalidateRect(GetWindow(), nullptr, FALSE);
    constexpr DWORD Moment = 100;
    m_leaving.Start(Moment);
}

void CFloatingThumb::MoveTo(POINT centre) {
    const RECT place = PlaceFloatingThumb(Around(centre), Size(), centre);
    RECT before;
    if (IsShown() && GetWindowRect(GetWindow(), &before) && EqualRect(&before, &place)) return;
    SetWindowPos(GetWindow(), HWND_TOPMOST, place.left, place.top, Width(place), Height(place),
                 SWP_NOACTIVATE | SWP_SHOWWINDOW);
}

void CFloatingThumb::Hide() {
    m_leaving.Stop();
    if (IsShown()) ShowWindow(GetWindow(), SW_HIDE);
}

std::optional<LRESULT> CFloatingThumb::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const std::shared_ptr<CFloatingThumb> keep = weak_from_this().lock();
    POINT point = PointFromParam(lParam);
    ClientToScreen(GetWindow(), &point);
    switch (message) {
        case WM_MOUSEACTIVATE:
            return MA_NOACTIVATE;
        case WM_LBUTTONDOWN:
        case WM_LBUTTONDBLCLK:
            OnPress(point);
            return 0;
        case WM_RBUTTONDOWN:
            if (m_bar.Model().IsPartEnabled(ovExtentThumbPart)) Pull(point, MouseButton::Secondary);
            return 0;
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

void CFloatingThumb::OnPress(POINT cursor) {
    if (!m_bar.Model().IsPartEnabled(ovExtentThumbPart)) return;
    InvalidateRect(GetWindow(), nullptr, FALSE);
    const CWindowWatch bar(m_bar);
    bool hasMoved = false;
    const auto step = [&](POINT now) { return hasMoved = now.x != cursor.x || now.y != cursor.y; };
    const MouseLoopResult press = CaptureMouseLoop({.window = GetWindow(), .step = step}, m_input);
    if (press.windowGone || bar.IsGone() || !press.completed) return;
    hasMoved ? Pull(cursor, MouseButton::Primary) : Click(cursor);
}

void CFloatingThumb::Pull(POINT cursor, MouseButton button) {
    const CWindowWatch bar(m_bar);
    {
        const CFlagScope pulled(m_isPulled);
        RECT place;
        GetWindowRect(GetWindow(), &place);
        const POINT grip = {(place.left + place.right) / 2 - cursor.x, (place.top + place.bottom) / 2 - cursor.y};
        m_bar.PullThumb(cursor, button, [&](POINT now) {
            if (!bar.IsGone()) MoveTo({now.x + grip.x, now.y + grip.y});
        });
    }
    if (!bar.IsGone()) Follow(m_input.Cursor());
}

// Its middle third does nothing.
void CFloatingThumb::Click(POINT cursor) {
    RECT place;
    GetWindowRect(GetWindow(), &place);
    const bool isHorizontal = m_bar.Model().IsHorizontal();
    const long length = isHorizontal ? Width(place) : Height(place);
    const long third = 3 * (isHorizontal ? cursor.x - place.left : cursor.y - place.top) / std::max(length, 1L);
    if (third != 1) m_bar.ScrollByLine(third < 1 ? ovLeftBPart : ovRightBPart);
}

unsigned CFloatingThumb::Look() const {
    if (!m_bar.Model().IsPartEnabled(ovExtentThumbPart)) return DFCS_INACTIVE;
    if (!IsUnder(m_input.Cursor())) return 0;
    const bool others = m_input.IsButtonDown(MouseButton::Secondary) || m_input.IsButtonDown(MouseButton::Middle);
    return others ? 0 : m_input.IsButtonDown(MouseButton::Primary) ? DFCS_PUSHED : DFCS_HOT;
}

void CFloatingThumb::Paint(HDC dc, const RECT& client) {
    m_look = Look();
    const OLE_COLOR skin = PaintFloatingThumb(m_bar.Model(), dc, client, m_look);
    IColourElements* elements = m_bar.Model().elements;
    SetWindowRgn(GetWindow(), skin && elements ? elements->RegionOf(skin, client) : nullptr, FALSE);
}

}  // namespace OVSCROLLBAR
