/*
 * Shows the hidden columns as a scrolling stack of headers in a popup window, from where they can
 * be pressed or dragged like those of the list. Update compares what is wanted with the window
 * there is, and opens, closes or repaints it. Entries, sizes and layout are worked out anew from
 * the model, the typed filter and m_top, so painting, mouse and screen reader go by the same
 * rules. A press on an entry goes to TrackHeader, which can start DragColumn. The window may
 * vanish during the bar's own mouse loops, so CWindowWatch is asked before going on.
 */
#include "listwindow/header/columns_float_bar.h"

#include <algorithm>
#include <utility>

#include "cells/list_look.h"
#include "listwindow/header/column_drag.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/header/header_press.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/list_layout.h"
#include "model/column_tree.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/dpi.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/brightness.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/system_colour.h"
#include "platform/drawing/theme.h"
#include "platform/refresh.h"
#include "platform/tooltip/placement.h"
#include "platform/track/push_button.h"
#include "platform/window/map_rect.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"
#include "platform/window/window_text.h"

namespace {

// Before scaling to the screen's DPI, which happens where they are used.
constexpr long ScrollButtonHeight = 14, CaptionHeight = 16;
constexpr DWORD Style = WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_CLIPCHILDREN;

// Lines of 1, 3, 5 and more pixels, from the tip on.
void DrawTriangle(HDC dc, const RECT& rect, bool isUp, COLORREF colour) {
    const long lines = DPIScaleY(4);
    // With 4 lines the triangle is 7 wide, and the last line spans all of it.
    const RECT place = CentredIn(rect, {2 * lines - 1, lines});
    const long middle = place.left + lines - 1;
    for (long i = 0; i < lines; i++) {
        // The tip is at the top when it points up and at the bottom when it points down, so the
        // lines grow from there.
        const long y = isUp ? place.top + i : place.bottom - 1 - i;
        FillSolid(dc, {middle - i, y, middle + i + 1, y + 1}, colour);
    }
}

}  // namespace

void CWindowListFloatBar::Want(bool isWanted) {
    m_isWanted = isWanted;
    Update();
}

void CWindowListFloatBar::SetOrder(SortOrderEnum order) {
    m_order = order;
    Update();
}

void CWindowListFloatBar::Update() {
    // The popup belongs to the list's window. While there is none, the wish stays in m_isWanted
    // and a later Update can open the bar.
    const bool shallShow = m_isWanted && m_list.window.GetWindow();
    if (shallShow && !GetWindow()) return Open();
    if (!shallShow) return DestroyWindow();
    ShowTitle();
    InvalidateRect(GetWindow(), nullptr, FALSE);
}

void CWindowListFloatBar::ShowTitle() {
    std::wstring title = m_list.floatBarTitle();
    // What was typed as a filter has no field of its own and is shown behind the title.
    if (!m_typed.empty()) title += L" (" + m_typed + L")";
    // Compared first, so that repeated updates leave the caption alone.
    if (TextOfWindow(GetWindow()) != title) SetWindowTextW(GetWindow(), title.c_str());
}

void CWindowListFloatBar::Open() {
    static const CWindowClass kind({.name = L"Kimbaret.WindowList.FloatBar", .style = CS_HREDRAW | CS_VREDRAW});
    // After the first time the bar opens where it was last closed; WM_DESTROY keeps that place.
    if (!Create(kind, m_list.window.GetWindow(), m_place.value_or(FirstPlace()), Style, WS_EX_TOOLWINDOW)) return;
    ShowTitle();
    // With a frame of its own the bar paints its caption itself, so the one of the system is taken
    // away.
    if (Frame().SetFrame(m_list.look.Elements(), m_list.look.BackgroundOf(ovColumnsFloatAppearance))) {
        SetWindowLongPtrW(GetWindow(), GWL_STYLE, GetWindowLongPtrW(GetWindow(), GWL_STYLE) & ~WS_CAPTION);
    }
    // Shown without being activated, so the keyboard stays where it was.
    ShowWindow(GetWindow(), SW_SHOWNOACTIVATE);
}

// At the upper right corner of the list.
RECT CWindowListFloatBar::FirstPlace() const {
    constexpr long Width = 128, Entries = 7;
    const RECT corner = OnScreen(m_list.window.GetWindow(), m_list.layout.Areas().list);
    RECT rect = {corner.right - DPIScaleX(Width), corner.top, corner.right, corner.top + Entries * Sizes().entry};
    // So far the rectangle is the client area with room for seven entries. The frame is added
    // around it, and then the whole is moved into the work area.
    AdjustWindowRectEx(&rect, Style, FALSE, WS_EX_TOOLWINDOW);
    return KeepWithin(rect, WorkAreaAt({corner.right, corner.top}));
}

std::vector<CWindowListColumnInfo*> CWindowListFloatBar::Entries() const {
    return HiddenColumns(m_list.look.Items(), m_order, m_typed);
}

// Empty while the system draws the caption.
RECT CWindowListFloatBar::CaptionBand() const {
    RECT rect;
    GetClientRect(GetWindow(), &rect);
    rect.bottom = Frame().HasFrame() ? DPIScaleY(CaptionHeight) : 0;
    return rect;
}

RECT CWindowListFloatBar::CloseButton() const {
    RECT rect = CaptionBand();
    // The button takes a square at the right end, a little smaller than the band: for a band of
    // 200 by 16 it spans 186 to 197 and 2 to 13.
    rect.left = std::max(rect.left, rect.right - Height(rect));
    return {rect.left + 2, rect.top + 2, rect.right - 3, rect.bottom - 3};
}

FloatBarSizes CWindowListFloatBar::Sizes() const {
    // A header height below 1 counts as 1, so entries keep some height.
    FloatBarSizes sizes = {.count = static_cast<long>(Entries().size()),
                           .entry = DPIScaleY(std::max(m_header.settings.height, 1L)),
                           .button = DPIScaleY(ScrollButtonHeight)};
    // FirstPlace asks before there is a window. It needs only the height of an entry, and the area
    // stays empty.
    if (!GetWindow()) return sizes;
    GetClientRect(GetWindow(), &sizes.area);
    sizes.area.top = CaptionBand().bottom;
    return sizes;
}

void CWindowListFloatBar::HideColumn(CWindowListColumnInfo& column) {
    const CRefreshScope refresh(m_list.refresh, Refresh::Order);
    ExpandColumn(m_list.look.Items().GetColumns(), column.GetIndex(), false);  // what stands for it goes with it
    column.visible = false;
    m_marked = Share(m_list, column);
    // Brings the keyboard to the bar, and the mark is painted only while the bar is in the
    // foreground.
    SetForegroundWindow(GetWindow());
}

std::optional<LRESULT> CWindowListFloatBar::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_LBUTTONDOWN:
            OnPress(PointFromParam(lParam));
            return 0;
        // The right button jumps to the first or the last entries. The count is too far as a top,
        // and ScrollTo has it corrected by the layout.
        case WM_RBUTTONDOWN: {
            const POINT point = PointFromParam(lParam);
            const FloatBarLayout layout = Layout();
            if (PtInRect(&layout.up, point)) ScrollTo(0);
            if (PtInRect(&layout.down, point)) ScrollTo(Sizes().count);
            return 0;
        }
        case WM_MOUSEWHEEL:
            // Three entries for each message, however far the wheel was turned.
            ScrollTo(Layout().top + (GET_WHEEL_DELTA_WPARAM(wParam) > 0 ? -3 : 3));
            return 0;
        case WM_KEYDOWN:
            OnKey(wParam);
            return 0;
        case WM_CHAR:
            OnChar(static_cast<wchar_t>(wParam));
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] {
                return MakeWindowElement(*this, TextOfWindow(GetWindow()), [this] { return Elements(); });
            });
        case WM_ACTIVATE:
            // The mark of an entry comes and goes with the activation.
            InvalidateRect(GetWindow(), nullptr, FALSE);
            return std::nullopt;
        case WM_CLOSE:
            // Goes through Want so that the wish ends as well. If only the window went, the next
            // Update would open it again.
            Want(false);
            return 0;
        case WM_DESTROY:
            // The last moment at which the window still has a place to remember for the next
            // opening.
            GetWindowRect(GetWindow(), &m_place.emplace());
            return std::nullopt;
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

// The columns come first.
std::vector<CElement::Ptr> CWindowListFloatBar::Elements() const {
    const std::vector<CWindowListColumnInfo*> entries = Entries();
    const FloatBarLayout layout = Layout();
    std::vector<CElement::Ptr> elements;
    for (size_t i = 0; i < layout.entries.size(); i++) {
        // The layout holds only the entries in view, so its index counts from the top one.
        const CWindowListColumnInfo& column = *entries[layout.top + i];
        // The state is copied into the element and describes the entry as it is now.
        ElementState state = {ROLE_SYSTEM_COLUMNHEADER, 0, layout.entries[i], L"Press"};
        if (!column.enabled) state.state |= STATE_SYSTEM_UNAVAILABLE;
        if (&column == m_marked.get()) state.state |= STATE_SYSTEM_FOCUSED;
        elements.push_back(MakeElement(PlainCaption(column), [state] { return state; }));
    }
    const auto add = [&](const wchar_t* name, const RECT& rect) {
        // A scroll button that isn't shown has an empty rectangle.
        if (!IsRectEmpty(&rect)) elements.push_back(MakeButton(name, rect));
    };
    add(L"Up", layout.up);
    add(L"Down", layout.down);
    if (Frame().HasFrame()) add(L"Close", CloseButton());
    return elements;
}

void CWindowListFloatBar::Paint(HDC dc, const RECT& client) {
    SetBkMode(dc, TRANSPARENT);
    const OLE_COLOR back = m_list.look.BackgroundOf(ovColumnsFloatBackColor);
    // White lies beneath everything. A back colour of 0 counts as not set and leaves it so.
    FillSolid(dc, client, RGB(255, 255, 255));
    if (back) DrawColour(m_list.look.Elements(), back, dc, client);

    const std::vector<CWindowListColumnInfo*> entries = Entries();
    const FloatBarLayout layout = Layout();
    for (size_t i = 0; i < layout.entries.size(); i++) {
        const CWindowListColumnInfo& column = *entries[layout.top + i];
        m_header.PaintAlone(dc, layout.entries[i], column, &column == m_pressed.get());
        // The mark means the keyboard, so it is left out while another window is in the
        // foreground.
        if (&column != m_marked.get() || GetForegroundWindow() != GetWindow()) continue;
        constexpr BYTE HardlySeen = 32;
        const CAlphaBlend blend(dc, layout.entries[i], HardlySeen);
        FillSolid(blend.Context(), blend.Rect(), GetSysColor(COLOR_HIGHLIGHT));
    }
    PaintScrollButton(dc, layout.up, true);
    PaintScrollButton(dc, layout.down, false);
    PaintCaptionBand(dc);
}

void CWindowListFloatBar::PaintCaptionBand(HDC dc) const {
    RECT band = CaptionBand();
    if (IsRectEmpty(&band)) return;
    const IListLook& look = m_list.look;
    const OLE_COLOR back = look.BackgroundOf(ovColumnsFloatCaptionBackColor);
    // Here a colour of 0 gives way to the window colour of the system.
    DrawColour(look.Elements(), back ? back : SystemColour(COLOR_WINDOW), dc, band);
    const std::wstring title = TextOfWindow(GetWindow());
    const CSelectObject font(dc, static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)));
    const COLORREF before = SetTextColor(dc, ColourValue(look.BackgroundOf(ovColumnsFloatCaptionForeColor)));
    DrawTextW(dc, title.c_str(), -1, &band, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
    SetTextColor(dc, before);

    RECT close = CloseButton();
    constexpr int SmallCloseButton = 19, Normal = 1;
    // A colour that was set for the button comes first, then the theme, and the classic button
    // where the theme can't draw it.
    if (const OLE_COLOR button = look.BackgroundOf(ovColumnsFloatCloseButton)) {
        DrawColour(look.Elements(), button, dc, close);
    } else if (!Themes().DrawThemePart(dc, close, L"WINDOW", SmallCloseButton, Normal)) {
        DrawFrameControl(dc, &close, DFC_CAPTION, DFCS_CAPTIONCLOSE | DFCS_FLAT);
    }
}

void CWindowListFloatBar::PaintScrollButton(HDC dc, const RECT& rect, bool isUp) const {
    if (IsRectEmpty(&rect)) return;
    const IListLook& look = m_list.look;
    // m_heldButton is empty while neither button is held, and an empty optional equals neither
    // true nor false.
    const bool isHeld = m_heldButton == isUp;
    OLE_COLOR back = look.BackgroundOf(ovColumnsFloatScrollBackColor);
    // The colour for the held button replaces the usual one only if it is set.
    if (const OLE_COLOR held = look.BackgroundOf(ovColumnsFloatScrollPressBackColor); isHeld && held) back = held;
    constexpr int ArrowButton = 1, Down = 4, Pressed = 2;  // the states of the theme, from 1
    // Up gives 1, or 3 when held; down gives 5, or 7 when held.
    const int state = 1 + (isUp ? 0 : Down) + (isHeld ? Pressed : 0);
    // The theme is tried only without a back colour, which would otherwise be painted over it.
    const bool isThemed = !back && Themes().DrawThemePart(dc, rect, L"SCROLLBAR", ArrowButton, state);
    if (back) DrawColour(look.Elements(), back, dc, rect);
    if (const OLE_COLOR sign = look.BackgroundOf(isUp ? ovColumnsFloatScrollUp : ovColumnsFloatScrollDown)) {
        DrawColour(look.Elements(), sign, dc, rect);
    } else if (back) {
        // Only a plain colour can be judged by its brightness. With an identifier in it the
        // triangle is black.
        const bool isDark = !ColourIdentifier(back) && IsDark(ColourValue(back));
        DrawTriangle(dc, rect, isUp, isDark ? RGB(255, 255, 255) : RGB(0, 0, 0));
    } else if (!isThemed) {
        RECT button = rect;
        DrawFrameControl(dc, &button, DFC_SCROLL,
                         (isUp ? DFCS_SCROLLUP : DFCS_SCROLLDOWN) | DFCS_FLAT | (isHeld ? DFCS_PUSHED : 0));
    }
}

void CWindowListFloatBar::OnPress(POINT point) {
    const RECT close = CloseButton();
    if (Frame().HasFrame() && PtInRect(&close, point)) {
        // The list can be closed while the button is held, so the window is checked before Want
        // uses it.
        const CWindowWatch window(*this);
        const auto result =
            track::TrackPushButton({.window = GetWindow(), .rect = close, .show = [](bool) {}}, m_list.input);
        if (!window.IsGone() && result == track::PushResult::Clicked) Want(false);
        return;
    }
    const FloatBarLayout layout = Layout();
    const bool isUp = PtInRect(&layout.up, point);
    if (isUp || PtInRect(&layout.down, point)) {
        // A square of three by three pixels around the click, for the check that follows below.
        m_scrolledAt = {point.x - 1, point.y - 1, point.x + 2, point.y + 2};
        return HoldScrollButton(isUp ? layout.up : layout.down, isUp);
    }
    // Fast clicks go on when the last entry has come and the button is gone: they don't mean the entry there.
    if (PtInRect(&m_scrolledAt, point)) return;
    const std::vector<CWindowListColumnInfo*> entries = Entries();
    for (size_t i = 0; i < layout.entries.size(); i++) {
        if (PtInRect(&layout.entries[i], point)) return PressEntry(*entries[layout.top + i], layout.entries[i]);
    }
    // Everywhere else it is moved, as by its caption.
    SendMessageW(GetWindow(), WM_NCLBUTTONDOWN, HTCAPTION, 0);
}

void CWindowListFloatBar::PressEntry(CWindowListColumnInfo& column, RECT rect) {
    if (!column.enabled) return;
    // TrackHeader and DragColumn work in client pixels of the list, not of the bar.
    rect = MapRect(GetWindow(), m_list.window.GetWindow(), rect);
    // Shared ownership keeps the column alive during the tracking, even if the host removes it.
    const SharedColumn pressed = Share(m_list, column);
    m_marked.reset();
    const auto show = [&](bool isPressed) {
        m_pressed = isPressed ? pressed : nullptr;
        InvalidateRect(GetWindow(), nullptr, FALSE);
        // Painted at once, so that the pressed look shows while the mouse is still being tracked.
        UpdateWindow(GetWindow());
    };
    const auto drag = [&] { DragColumn(m_list, m_header, {pressed, rect, GrabbedHeader::Whole}); };
    // Read at the start, so Shift counts as it was when the entry was pressed.
    const bool addsKey = m_list.input.KeysOfMessage().shift;
    TrackHeader(m_list, {pressed, rect, addsKey, show, drag, m_header.settings.sortBar.isVisible});
}

// One entry at once, the next after a while, then faster and faster.
void CWindowListFloatBar::HoldScrollButton(const RECT& rect, bool isUp) {
    constexpr DWORD FirstPause = 512, Pause = 128;
    constexpr int StepsOfOneSpeed = 4;
    const CWindowWatch window(*this);
    m_heldButton = isUp;
    int steps = 0;
    ULONGLONG next = 0;
    const auto scroll = [&](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        const ULONGLONG now = m_list.input.Ticks();
        // Off the button nothing scrolls, but the loop goes on, and scrolling resumes when the
        // mouse returns.
        if (now < next || !PtInRect(&rect, cursor)) return false;
        // The first pause is 512 ms, the next three are 128, and then it halves every four steps:
        // 64 from step 4, 32 from step 8, down to 1 from step 28.
        next = now + (steps == 0 ? FirstPause : Pause >> std::min(steps / StepsOfOneSpeed, 7));
        steps++;
        ScrollTo(Layout().top + (isUp ? -1 : 1));
        return false;
    };
    CaptureMouseLoop({.window = GetWindow(), .step = scroll}, m_list.input);
    // When the window is gone the members must not be touched any more.
    if (window.IsGone()) return;
    m_heldButton.reset();
    InvalidateRect(GetWindow(), nullptr, FALSE);
}

void CWindowListFloatBar::OnKey(WPARAM key) {
    const FloatBarSizes sizes = Sizes();
    // The targets below may lie outside the range, as ScrollTo corrects them.
    const long top = Layout().top, page = FloatBarPage(sizes);
    switch (key) {
        case VK_UP:
            return ScrollTo(top - 1);
        case VK_DOWN:
            return ScrollTo(top + 1);
        case VK_PRIOR:
            return ScrollTo(top - page);
        case VK_NEXT:
            return ScrollTo(top + page);
        case VK_HOME:
            return ScrollTo(0);
        case VK_END:
            return ScrollTo(sizes.count);
        case VK_F3:
            return MarkNext(m_list.input.KeysOfMessage().shift);
    }
}

// What would leave no column isn't taken.
void CWindowListFloatBar::OnChar(wchar_t character) {
    // Works on a copy, so a character that is refused leaves the filter as it was.
    std::wstring typed = m_typed;
    if (character == L'\b') {
        if (!typed.empty()) typed.pop_back();
    } else if (character >= L' ') {
        // Control characters other than backspace fall through and change nothing.
        typed += character;
    }
    if (typed == m_typed || (!typed.empty() && HiddenColumns(m_list.look.Items(), m_order, typed).empty())) return;
    m_typed = std::move(typed);
    ShowTitle();
    // The filter changes the number of entries, so the old top no longer fits.
    ScrollTo(0);
}

void CWindowListFloatBar::ScrollTo(long top) {
    // m_top takes only what the layout makes of the wish, which keeps callers free to ask for too
    // much.
    m_top = LayOutFloatBar(Sizes(), top).top;
    InvalidateRect(GetWindow(), nullptr, FALSE);
}

void CWindowListFloatBar::MarkNext(bool backwards) {
    const std::vector<CWindowListColumnInfo*> entries = Entries();
    if (entries.empty()) return;
    const long count = static_cast<long>(entries.size());
    // If nothing is marked, or the marked one is filtered out, this equals the count, and marking
    // begins at the first entry in either direction.
    const long marked = std::ranges::find(entries, m_marked.get()) - entries.begin();
    // Going back adds count - 1 instead of taking 1 away, so the remainder can't be negative: of 5
    // entries, 0 leads to 4.
    const long next = marked == count ? 0 : (marked + (backwards ? count - 1 : 1)) % count;
    m_marked = Share(m_list, *entries[next]);
    const FloatBarLayout layout = Layout();
    const long last = layout.top + static_cast<long>(layout.entries.size()) - 1;
    // Scrolls only as far as needed. With entries 2 to 6 in view, marking 8 moves the top to 4,
    // and marking 1 moves it to 1.
    ScrollTo(next < layout.top ? next : layout.top + std::max(next - last, 0L));
    // The place among the entries in view serves as the number of the element, which works because
    // Elements lists the columns first. Layout is asked again, as the top may just have changed.
    AnnouncePart(GetWindow(), EVENT_OBJECT_FOCUS, next - Layout().top);
}
