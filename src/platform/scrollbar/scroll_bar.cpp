/*
 * The window of a scroll bar: it turns messages into changes of the model, painting and presses.
 * Most changes go through Change, which invalidates the window first; SetPos repaints only what
 * the thumb's move touches. Mouse presses run in a loop of their own, and a notifier passes their
 * results on to the parent, which is expected to set the new position. The parent may destroy the
 * bar while it is being told, so the functions that call it hold the model themselves and touch no
 * member afterwards.
 */
#include "platform/scrollbar/scroll_bar.h"

#include <algorithm>
#include <climits>
#include <utility>

#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/gdi.h"
#include "platform/scrollbar/bar_elements.h"
#include "platform/scrollbar/floating_thumb.h"
#include "platform/scrollbar/layout.h"
#include "platform/scrollbar/painter.h"
#include "platform/scrollbar/press.h"
#include "platform/scrollbar/thumb_tooltip.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"

namespace OVSCROLLBAR {
namespace {

constexpr int CaptionPoints = 7;

const CWindowClass& ScrollBarClass() {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.ScrollBar",
                                    .style = CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS,
                                    .background = COLOR_WINDOW + 1});
    return kind;
}

// Tells the parent. Either window may be destroyed while it hears.
class CParentNotifier : public IScrollListener, public IPartPainter {
public:
    // The parent is looked up once, so a notifier is made for one press, painting or request. The
    // model is only referred to: the caller must keep it alive.
    CParentNotifier(HWND bar, const ScrollBarModel& model) : m_bar(bar), m_parent(GetParent(bar)), m_model(model) {}

    void OnScroll(WORD code) override {
        const bool hasPosition = code == SB_THUMBTRACK || code == SB_THUMBPOSITION;
        SendScroll(code, hasPosition ? m_model.range.Position() : 0);
    }
    void SendScroll(WORD code, long position) {
        // MAKEWPARAM keeps the low 16 bits of the position, so 70000 arrives as 4464. During a
        // drag the full value can be had with SBM_GETSCROLLINFO and SIF_TRACKPOS.
        Send(m_model.IsHorizontal() ? WM_HSCROLL : WM_VSCROLL, MAKEWPARAM(code, position),
             reinterpret_cast<LPARAM>(m_bar));
    }
    void OnClicking(unsigned part) override { Send(message::ScrollClicking, part, reinterpret_cast<LPARAM>(m_bar)); }
    void OnClick(unsigned part) override { Send(message::ScrollClick, part, reinterpret_cast<LPARAM>(m_bar)); }
    void OnLookChanged() override { InvalidateRect(m_bar, nullptr, FALSE); }

    bool DrawPart(unsigned part, HDC dc) override {
        return Send(message::ScrollDrawStart, part, reinterpret_cast<LPARAM>(dc)) != 0;
    }
    void DrawOverPart(unsigned part, HDC dc) override {
        Send(message::ScrollDrawEnd, part, reinterpret_cast<LPARAM>(dc));
    }

private:
    LRESULT Send(UINT message, WPARAM wParam, LPARAM lParam) {
        // Once the bar is gone nothing more is sent. The 0 then reads as a part that the parent
        // didn't draw.
        return IsWindow(m_bar) ? SendMessageW(m_parent, message, wParam, lParam) : 0;
    }

    HWND m_bar;
    HWND m_parent;
    const ScrollBarModel& m_model;
};

POINT ToClient(HWND window, POINT screen) {
    ScreenToClient(window, &screen);
    return screen;
}

}  // namespace

CWindowScrollBar::CWindowScrollBar(Kind kind, IInput& input) : m_input(input) {
    m_model->kind = kind;
    m_model->font = CreateFontObject(L"Arial", CaptionPoints);
}

bool CWindowScrollBar::Create(HWND parent, UINT_PTR identifier) {
    return CUnkWindowImpl::Create(ScrollBarClass(), parent, {},
                                  WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, 0, identifier);
}

// Painting waits for the message loop, so the bar can be invalidated before it is changed.
ScrollBarModel& CWindowScrollBar::Change() {
    if (GetWindow()) InvalidateRect(GetWindow(), nullptr, FALSE);
    return *m_model;
}

// Doesn't use Change, which would repaint the whole bar. The thumb's place must be taken before
// the range changes, to compare it with the new one. A position that is clamped to the present one
// returns false, with no painting and no announcement.
bool CWindowScrollBar::SetPos(long long position) {
    const RECT before = CScrollLayout(*m_model).Thumb();
    if (!m_model->range.SetPosition(position)) return false;
    const RECT changed = ChangedByThumb(*m_model, before, CScrollLayout(*m_model).Thumb());
    if (GetWindow() && !IsRectEmpty(&changed)) InvalidateRect(GetWindow(), &changed, FALSE);
    Announce(GetWindow(), EVENT_OBJECT_VALUECHANGE);
    return true;
}

// Asks the parent for a position as if the thumb had been dropped there; the bar doesn't move by
// itself. While the parent hears it, trackingPosition holds the full value.
void CWindowScrollBar::AskFor(long position) {
    const std::shared_ptr<ScrollBarModel> model = m_model;
    CParentNotifier parent(GetWindow(), *model);
    model->press.trackingPosition = position;
    parent.SendScroll(SB_THUMBPOSITION, position);
    model->press.trackingPosition.reset();
    parent.OnScroll(SB_ENDSCROLL);
}

void CWindowScrollBar::SetEnabled(bool enabled) {
    // The model is set directly because there may be no window yet; with one, EnableWindow leads
    // to WM_ENABLE, which sets the same value.
    Change().isEnabled = enabled;
    if (GetWindow()) EnableWindow(GetWindow(), enabled);
}

std::optional<LRESULT> CWindowScrollBar::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_PAINT:
            UpdateFloatingThumb();  // every change of the parts leads here
            return OnPaint();
        case WM_DESTROY:
            // The member is emptied before End runs, so nothing that End sets off can find the old
            // thumb there.
            if (m_floatingThumb) std::exchange(m_floatingThumb, nullptr)->End();
            return std::nullopt;
        case WM_ERASEBKGND:
            // Claims the background as erased: OnPaint copies a finished picture over it, and
            // erasing first would flicker.
            return 1;
        case WM_SIZE:
            return OnSize(LOWORD(lParam), HIWORD(lParam));
        case WM_LBUTTONDOWN:
        // With CS_DBLCLKS the second of two quick presses comes as a double click; it has to
        // scroll like the first.
        case WM_LBUTTONDBLCLK:
            return OnPress(PointFromParam(lParam), MouseButton::Primary);
        case WM_RBUTTONDOWN:
            return OnPress(PointFromParam(lParam), MouseButton::Secondary);
        case WM_LBUTTONUP:
        case WM_RBUTTONUP:
        case WM_KEYUP:
        case WM_CHAR:
            return 0;
        case WM_MOUSEMOVE:
            return OnMouseMove(PointFromParam(lParam));
        case WM_MOUSELEAVE:
            return SetHotPart(ovPartNone), 0;
        case WM_KEYDOWN:
            return OnKeyDown(wParam);
        case WM_SETFOCUS:
        case WM_KILLFOCUS:
            return Change(), 0;
        case WM_GETDLGCODE:
            // In a dialog the arrow keys would otherwise move the focus.
            return DLGC_WANTARROWS | DLGC_WANTCHARS;
        case WM_ENABLE:
            return Change().isEnabled = wParam != 0, 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return MakeBarElement(*this); });
        case WM_GETFONT:
            return reinterpret_cast<LRESULT>(FontHandle(m_model->font.Get()));
    }
    return ProcessScrollBarMessage(message, wParam, lParam);
}

std::optional<LRESULT> CWindowScrollBar::ProcessScrollBarMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    const CScrollRange& range = m_model->range;
    switch (message) {
        case SBM_GETPOS:
            return range.Position();
        case SBM_SETPOS: {
            const int before = range.Position();
            // The cast to int restores the sign of a negative position. The old position is
            // returned only if it changed, otherwise 0.
            return SetPos(static_cast<int>(wParam)) ? before : 0;
        }
        case SBM_GETRANGE:
            if (wParam) *reinterpret_cast<int*>(wParam) = range.Minimum();
            if (lParam) *reinterpret_cast<int*>(lParam) = range.Maximum();
            return 0;
        case SBM_SETRANGE:
            return Change().range.SetRange(static_cast<int>(wParam), static_cast<int>(lParam)), 0;
        case SBM_ENABLE_ARROWS:
            return EnableArrows(wParam);
        case SBM_SETSCROLLINFO:
            return SetScrollInfo(reinterpret_cast<const SCROLLINFO*>(lParam));
        case SBM_GETSCROLLINFO:
            return GetScrollInfo(reinterpret_cast<SCROLLINFO*>(lParam));
    }
    return std::nullopt;
}

LRESULT CWindowScrollBar::SetScrollInfo(const SCROLLINFO* info) {
    if (!info) return 0;
    CScrollRange& range = Change().range;
    const int before = range.Position();
    // The range and page come before the position, which is clamped by them. To go from 0 to 100
    // to a range up to 500 and position 300 in one call, the range has to grow first.
    if (info->fMask & SIF_RANGE) range.SetRange(info->nMin, info->nMax);
    // nPage is unsigned; a value above INT_MAX would turn negative in the cast and end as a page
    // of 0.
    if (info->fMask & SIF_PAGE) range.SetPage(static_cast<int>(std::min<UINT>(info->nPage, INT_MAX)));
    if (info->fMask & SIF_POS) range.SetPosition(info->nPos);
    if (range.Position() != before) Announce(GetWindow(), EVENT_OBJECT_VALUECHANGE);
    return before;
}

LRESULT CWindowScrollBar::GetScrollInfo(SCROLLINFO* info) const {
    if (!info) return 0;
    const CScrollRange& range = m_model->range;
    if (info->fMask & SIF_RANGE) {
        info->nMin = range.Minimum();
        info->nMax = range.Maximum();
    }
    if (info->fMask & SIF_PAGE) info->nPage = static_cast<UINT>(range.Page());
    if (info->fMask & SIF_POS) info->nPos = range.Position();
    // Outside a drag there is no tracking position, and the present one is given.
    if (info->fMask & SIF_TRACKPOS) info->nTrackPos = m_model->press.trackingPosition.value_or(range.Position());
    return 1;
}

LRESULT CWindowScrollBar::EnableArrows(WPARAM disabled) {
    // ESB_ENABLE_BOTH is 0 and can't be tested as a bit. Disabling one arrow leaves the other as
    // it was, so only this value enables them again.
    if (disabled == ESB_ENABLE_BOTH) Change().EnablePart(MainButtons, true);
    if (disabled & ESB_DISABLE_LTUP) Change().EnablePart(ovLeftBPart, false);
    if (disabled & ESB_DISABLE_RTDN) Change().EnablePart(ovRightBPart, false);
    return 0;
}

// New memory costs as much time as the drawing. While the parent draws its parts, the bar may be painted again.
std::shared_ptr<CMemoryContext> CWindowScrollBar::TakePicture() {
    const RECT& area = m_model->area;
    // A count of 1 means that only the member holds the picture. It is 0 before the first painting
    // and 2 while an outer OnPaint is drawing; both lead to a new picture, and the outer one keeps
    // its own.
    const bool isFree = m_picture.use_count() == 1;
    if (!isFree || m_picture->Width() != area.right || m_picture->Height() != area.bottom) {
        m_picture = std::make_shared<CMemoryContext>(area.right, area.bottom);
    }
    return m_picture;
}

// The parent may draw parts, and destroy the bar while it does: only what this function holds is used after that.
LRESULT CWindowScrollBar::OnPaint() {
    const HWND window = GetWindow();
    const std::shared_ptr<ScrollBarModel> model = m_model;
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(window, &paint);
    const RECT& part = paint.rcPaint;
    const std::shared_ptr<CMemoryContext> picture = TakePicture();
    // Without a context or a picture nothing is drawn, but EndPaint must still follow BeginPaint.
    if (dc && *picture) {
        // Only the invalid part is drawn and copied; the rest of the kept picture may be out of
        // date.
        const CIntersectClipRect onlyPart(*picture, part);
        CParentNotifier parent(window, *model);
        PaintScrollBar(*model, *picture, &parent);
        BitBlt(dc, part.left, part.top, Width(part), Height(part), *picture, part.left, part.top, SRCCOPY);
    }
    EndPaint(window, &paint);
    return 0;
}

LRESULT CWindowScrollBar::OnSize(int width, int height) {
    Change().area = {0, 0, width, height};
    return 0;
}

LRESULT CWindowScrollBar::OnPress(POINT point, MouseButton button) {
    Press(point, button, {}, {});
    return 0;
}

// The shift leads from the mouse to where it seems to be on the bar.
void CWindowScrollBar::Press(POINT point, MouseButton button, POINT shift, const Follow& follow) {
    const HWND window = GetWindow();
    const std::shared_ptr<ScrollBarModel> model = m_model;
    CParentNotifier parent(window, *model);
    CScrollPress press(model, parent, m_input);
    if (!press.Begin(point, button)) return;
    CThumbToolTip toolTip(window, model, m_input);
    const auto step = [&](POINT cursor) {
        const POINT inBar = ToClient(window, cursor);
        const bool isOver = press.Step({inBar.x + shift.x, inBar.y + shift.y});
        toolTip.Follow();
        if (follow) follow(cursor);
        return isOver;
    };
    const MouseLoopResult result = CaptureMouseLoop({.window = window, .step = step, .button = button}, m_input);
    if (result.windowGone) {
        // With the window gone End isn't called, but the model must not keep a pressed part.
        model->press = {};  // the bar may get another window
    } else {
        press.End(result.completed);
    }
}

// Starts a press from a cursor that may be outside the bar. If the mouse is at (-30, 50) and the
// middle of the thumb at (8, 70), the shift is (38, 20), and a move to (-30, 60) counts as (8,
// 80). The secondary button starts at the nearest point of the bar instead.
void CWindowScrollBar::PullThumb(POINT cursor, MouseButton button, const Follow& follow) {
    const RECT thumb = CScrollLayout(*m_model).Thumb(), area = m_model->area;
    if (IsRectEmpty(&thumb)) return;
    const POINT mouse = ToClient(GetWindow(), cursor);
    const POINT onThumb = {(thumb.left + thumb.right) / 2, (thumb.top + thumb.bottom) / 2};
    // std::clamp needs an upper bound that isn't below the lower one, which an empty area would
    // give without std::max.
    const POINT nearest = {std::clamp(mouse.x, area.left, std::max(area.right - 1, area.left)),
                           std::clamp(mouse.y, area.top, std::max(area.bottom - 1, area.top))};
    const POINT point = button == MouseButton::Primary ? onThumb : nearest;
    Press(point, button, {point.x - mouse.x, point.y - mouse.y}, follow);
}

void CWindowScrollBar::ScrollByLine(unsigned button) {
    if (!m_model->IsPartEnabled(button)) return;
    const std::shared_ptr<ScrollBarModel> model = m_model;
    CParentNotifier(GetWindow(), *model).OnScroll(button == ovLeftBPart ? SB_LINEUP : SB_LINEDOWN);
}

void CWindowScrollBar::UpdateFloatingThumb() {
    const bool isOn = m_model->kind != Kind::SizeBox && Contains(m_model->visibleParts, ovExtentThumbPart);
    // Called with each painting, so it does nothing while the floating thumb is already as wanted.
    if (isOn == (m_floatingThumb != nullptr)) return;
    if (isOn) {
        m_floatingThumb = std::make_shared<CFloatingThumb>(*this, m_input);
    } else {
        std::exchange(m_floatingThumb, nullptr)->End();
    }
}

LRESULT CWindowScrollBar::OnMouseMove(POINT point) {
    if (m_input.IsButtonDown(MouseButton::Primary)) return 0;
    TRACKMOUSEEVENT leave = {sizeof(leave), TME_LEAVE, GetWindow(), 0};
    // Windows reports the leaving once per request, so each move asks again; without it the last
    // part would stay hot.
    TrackMouseEvent(&leave);
    SetHotPart(CScrollLayout(*m_model).PartAt(point));
    return 0;
}

void CWindowScrollBar::SetHotPart(unsigned part) {
    // During a press the hot part stays as it is, and an unchanged one causes no painting.
    if (m_model->press.pressedPart || m_model->press.hotPart == part) return;
    Change().press.hotPart = part;
}

LRESULT CWindowScrollBar::OnKeyDown(WPARAM key) {
    const CScrollRange& range = m_model->range;
    // As long long, the position plus or minus a page can't overflow before SetPos clamps it.
    const long long position = range.Position();
    const int step = m_input.KeysOfMessage().ctrl ? range.Page() : range.Line();
    switch (key) {
        case VK_PRIOR:
            SetPos(position - range.Page());
            break;
        case VK_NEXT:
            SetPos(position + range.Page());
            break;
        case VK_LEFT:
        case VK_UP:
            SetPos(position - step);
            break;
        case VK_RIGHT:
        case VK_DOWN:
            SetPos(position + step);
            break;
        case VK_HOME:
            SetPos(range.Minimum());
            break;
        case VK_END:
            // Is clamped to the last position: 91 for 0 to 100 with a page of 10.
            SetPos(range.Maximum());
            break;
    }
    return 0;
}

}  // namespace OVSCROLLBAR
