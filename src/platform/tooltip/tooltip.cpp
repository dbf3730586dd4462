#include "platform/tooltip/tooltip.h"

#include <algorithm>
#include <utility>

#include "platform/accessibility/accessible.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/theme.h"
#include "platform/window/map_rect.h"
#include "platform/window/messages.h"
#include "typelib/ovtrovel.h"

namespace {

constexpr int FontPoints = 8;
constexpr int Margin = 2;  // around the content
constexpr UINT_PTR Timer = 1;
constexpr UINT TimerPeriod = 30;
constexpr int ShortestDelayWithShadow = 250;  // who wants tooltips at once wants them light
constexpr const wchar_t* ThemeClass = L"TOOLTIP";
constexpr int ThemePart = 1;
constexpr int ThemeState = 1;

RECT ToScreen(HWND window, RECT rect) {
    if (IsRectEmpty(&rect)) {
        GetWindowRect(window, &rect);
    } else {
        rect = OnScreen(window, rect);
    }
    return rect;
}

bool IsSamePlace(const ToolTip& one, const ToolTip& other) {
    return EqualRect(&one.hotRect, &other.hotRect) && one.position.x == other.position.x &&
           one.position.y == other.position.y && one.alignment == other.alignment;
}

}  // namespace

class CWindow_Comment::CToolTipElement final : public CRootElement {
public:
    explicit CToolTipElement(const CWindow_Comment& toolTip) : CRootElement(toolTip), m_toolTip(toolTip) {}

    ElementState State() override {
        ElementState state = CRootElement::State();
        state.role = ROLE_SYSTEM_TOOLTIP;
        return state;
    }
    std::wstring Name() override { return m_toolTip.m_picture ? m_toolTip.m_picture->PlainText() : L""; }

private:
    const CWindow_Comment& m_toolTip;
};

CWindow_Comment::CWindow_Comment(IInput& input) : m_input(input) {
    m_look.font = CreateFontObject(L"Arial", FontPoints);
}

bool CWindow_Comment::Create(HWND owner, std::function<bool()> mayShow) {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.CommentWindow",
                                    .style = CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS,
                                    .background = COLOR_WINDOW + 1});
    m_owner = owner;
    m_mayShow = std::move(mayShow);
    return CUnkWindowImpl::Create(kind, owner, {}, WS_POPUP | WS_CLIPSIBLINGS | WS_CLIPCHILDREN,
                                  WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE);
}

void CWindow_Comment::SetDelays(const ToolTipDelays& delays) {
    m_delays = delays;
    if (!delays.AreOn()) Hide();
}

bool CWindow_Comment::IsShown() const { return IsWindowVisible(GetWindow()); }

bool CWindow_Comment::IsOwnerActive() const {
    const HWND active = GetForegroundWindow();
    for (HWND window = m_owner; window; window = GetParent(window)) {
        if (window == active) return true;
    }
    return false;
}

ToolTipMoment CWindow_Comment::Now() const {
    const std::function<bool()>& mayShow = m_holds ? m_holds : m_mayShow;
    return {.now = m_input.Ticks(),
            .cursor = m_input.Cursor(),
            .isAllowed = (!m_needsActiveOwner || IsOwnerActive()) && (!mayShow || mayShow()),
            .isHeldOpen = m_input.IsKeyDown(VK_CONTROL)};
}

void CWindow_Comment::Update(const ToolTip& toolTip) {
    if (GetWindow() && !m_holds) Request(toolTip);
}

void CWindow_Comment::Hold(const ToolTip& toolTip, std::function<bool()> mayShow) {
    if (!GetWindow() || toolTip.content.IsEmpty() || !m_delays.AreOn()) return;
    m_holds = std::move(mayShow);
    const ToolTipMoment moment = Now();
    if (!moment.isAllowed) {
        m_holds = nullptr;
        return;
    }
    m_toolTip = toolTip;
    m_timing.ShowAtOnce(ToScreen(m_owner, toolTip.hotRect), moment.now);
    SetTimer(GetWindow(), Timer, TimerPeriod, nullptr);
    Show();
}

void CWindow_Comment::Request(const ToolTip& toolTip) {
    const bool isEmpty = toolTip.content.IsEmpty();
    if (IsShown() && IsSamePlace(toolTip, m_toolTip) && !isEmpty) {
        if (toolTip.content == m_toolTip.content) return;
        m_toolTip = toolTip;
        return Show();
    }
    // One that went by itself stays away from its place.
    if (IsShown() || toolTip.content != m_toolTip.content) m_timing.Cancel();
    if (!HideWindow()) return;
    m_toolTip = toolTip;
    if (isEmpty) return;
    m_timing.Request(ToScreen(m_owner, toolTip.hotRect), Now());
    SetTimer(GetWindow(), Timer, TimerPeriod, nullptr);
}

void CWindow_Comment::ShowNow(const ToolTip& toolTip) {
    if (!GetWindow()) return;
    KillTimer(GetWindow(), Timer);
    m_timing.Cancel();
    m_toolTip = toolTip;
    Show();
}

void CWindow_Comment::Hide() {
    if (!GetWindow()) return;
    if (!m_timing.IsIdle()) KillTimer(GetWindow(), Timer);  // else it ends by itself
    m_holds = nullptr;
    m_timing.Dismiss(m_input.Cursor());
    HideWindow();
}

// The windows below paint what they show again: whoever hides a tooltip often starts something long. They may delete
// this object as they do: then the answer is false.
bool CWindow_Comment::HideWindow() {
    if (!IsShown()) return true;
    const CWindowWatch watch(*this);
    ShowWindow(GetWindow(), SW_HIDE);
    RedrawWindow(GetAncestor(m_owner, GA_ROOT), nullptr, nullptr, RDW_UPDATENOW | RDW_ALLCHILDREN);
    return !watch.IsGone();
}

LRESULT CWindow_Comment::OnTimer() {
    const ToolTipAction action = m_timing.Step(Now(), m_delays);
    if (m_timing.IsIdle()) {
        KillTimer(GetWindow(), Timer);
        m_holds = nullptr;
    }
    if (action == ToolTipAction::Show) Show();
    if (action == ToolTipAction::Hide) HideWindow();
    return 0;
}

bool CWindow_Comment::IsThemed() const {
    RECT content;
    return !m_look.BackgroundOf(ovToolTipBackColor) && !Frame().HasFrame() &&
           Themes().GetThemePartContentRect(nullptr, ThemeClass, ThemePart, ThemeState, {0, 0, 32, 32}, content);
}

bool CWindow_Comment::HasShadow() const {
    return m_look.hasShadow && !Frame().HasFrame() && !IsThemed() && !m_input.IsButtonDown(MouseButton::Primary) &&
           m_delays.show > ShortestDelayWithShadow;
}

SIZE CWindow_Comment::Measure(const ToolTipContent& content) {
    return SizeAround(CToolTipPicture(content, m_look).Measure());
}

SIZE CWindow_Comment::SizeAround(SIZE size) {
    Frame().SetFrame(m_look.elements, m_look.BackgroundOf(ovToolTipAppearance));
    Frame().SetBorders({.hasShadow = HasShadow()});
    constexpr int Any = 128;  // what stands around the content is as wide in every size
    const SIZE client = Frame().GetClientSize(Any, Any);
    RECT inner = {0, 0, client.cx, client.cy};
    if (IsThemed()) {
        Themes().GetThemePartContentRect(nullptr, ThemeClass, ThemePart, ThemeState, inner, inner);
    }
    size.cx += Any - Width(inner) + 2 * Margin;
    size.cy += Any - Height(inner) + 2 * Margin;
    return size;
}

void CWindow_Comment::Show() {
    if (HasShadow() && !HideWindow()) return;  // a shadow needs to see what lies behind
    m_picture = std::make_unique<CToolTipPicture>(m_toolTip.content, m_look);
    const RECT wanted = PlaceToolTip(m_toolTip.position, SizeAround(m_picture->Measure()), m_toolTip.alignment);
    const RECT place = KeepWithin(wanted, MonitorRectAt({wanted.left, wanted.top}));
    SetWindowPos(GetWindow(), HWND_TOPMOST, place.left, place.top, Width(place), Height(place),
                 SWP_NOACTIVATE | SWP_SHOWWINDOW | SWP_FRAMECHANGED);
    InvalidateRect(GetWindow(), nullptr, FALSE);
}

std::optional<LRESULT> CWindow_Comment::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_TIMER:
            return OnTimer();
        case WM_PAINT:
            return OnPaint();
        case WM_ERASEBKGND:
            return 1;
        case WM_GETFONT:
            return reinterpret_cast<LRESULT>(FontHandle(m_look.font.Get()));
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return std::make_shared<CToolTipElement>(*this); });
        case WM_MOUSEACTIVATE:
            return MA_NOACTIVATE;
        case WM_MOUSEMOVE:
            m_timing.StayOpen(m_input.Ticks());
            return PassOn(message, wParam, PointFromParam(lParam)), 0;
        case WM_LBUTTONDOWN:
        case WM_RBUTTONDOWN:
            PassOn(message, wParam, PointFromParam(lParam));
            return Hide(), 0;
        case WM_LBUTTONUP:
        case WM_RBUTTONUP:
            return PassOn(message, wParam, PointFromParam(lParam)), 0;
        case WM_SETCURSOR:
            if (!IsOverAnchor()) break;
            return SetCursor(LoadCursorW(nullptr, IDC_HAND)), TRUE;
    }
    return CUnkWindowImpl::ProcessWindowMessage(message, wParam, lParam);
}

bool CWindow_Comment::IsOverAnchor() const {
    POINT point = m_input.Cursor();
    ScreenToClient(GetWindow(), &point);
    return m_picture && !m_picture->AnchorAt(point).empty();
}

// The mouse means what lies under the tooltip.
void CWindow_Comment::PassOn(UINT message, WPARAM wParam, POINT point) {
    ClientToScreen(GetWindow(), &point);
    RECT owner;
    if (!GetWindowRect(m_owner, &owner) || !PtInRect(&owner, point)) return;
    ScreenToClient(m_owner, &point);
    const HWND child = ChildWindowFromPointEx(m_owner, point, CWP_SKIPINVISIBLE);
    const HWND target = child ? child : m_owner;
    MapWindowPoints(m_owner, target, &point, 1);
    PostMessageW(target, message, wParam, MAKELPARAM(point.x, point.y));
}

LRESULT CWindow_Comment::OnPaint() {
    RECT rect;
    GetClientRect(GetWindow(), &rect);
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    const CMemoryContext canvas(rect.right, rect.bottom);
    if (dc && canvas && m_picture) {
        DrawBackground(canvas, rect);
        InflateRect(&rect, -Margin, -Margin);
        m_picture->Draw(canvas, rect);
        BitBlt(dc, 0, 0, canvas.Width(), canvas.Height(), canvas, 0, 0, SRCCOPY);
    }
    EndPaint(GetWindow(), &paint);
    return 0;
}

// The rectangle shrinks to what is left for the content.
void CWindow_Comment::DrawBackground(HDC dc, RECT& rect) const {
    const OLE_COLOR back = m_look.BackgroundOf(ovToolTipBackColor);
    FillSolid(dc, rect, back ? ColourValue(back) : GetSysColor(COLOR_INFOBK));
    if (Frame().HasFrame() && !back) {
        RECT window;
        GetWindowRect(GetWindow(), &window);
        window = MapRect(nullptr, GetWindow(), window);
        Frame().DrawFrame(dc, window);
    } else if (IsThemed()) {
        Themes().DrawThemePart(dc, rect, ThemeClass, ThemePart, ThemeState);
        Themes().GetThemePartContentRect(dc, ThemeClass, ThemePart, ThemeState, rect, rect);
    }
}
