/*
 * Keeps the filter bar's edit field, the text in the list's model and the filtering of the list in
 * step. Typing arrives through OnParentMessage and goes to SetText, as does text set from outside;
 * a change starts a pause, and FilterNow applies it when that ends or when a key leads back to the
 * list. Place opens, moves and destroys the window to match the model, so the other methods have
 * to cope with no window. The flag m_isLeft remembers whether the focus went away for a short
 * time, which decides if the field takes it back and keeps its selection.
 */
#include "listwindow/filter/filter_prompt.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/html_caption.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/filter/filtering.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/accessibility/accessible.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/colour_sample.h"
#include "platform/drawing/text_alignment.h"
#include "platform/window/map_rect.h"
#include "platform/window/select_all.h"
#include "platform/window/window_text.h"

namespace {

constexpr UINT_PTR Identifier = 0x8010;
constexpr int Margin = 2;  // left of the text
// Pixels at 96 DPI
constexpr int Spacing = 6;  // above and below the field, together
constexpr int FarEdge = 3;  // on the side without the button

bool LeadsToList(WPARAM key) {
    return key == VK_RETURN || key == VK_PRIOR || key == VK_NEXT || key == VK_UP || key == VK_DOWN;
}

}  // namespace

// What it looks for can be read and set.
class CFilterPrompt::CPromptElement final : public CRootElement {
public:
    explicit CPromptElement(CFilterPrompt& prompt) : CRootElement(prompt), m_prompt(prompt) {}

    ElementState State() override {
        ElementState state = CRootElement::State();
        state.role = ROLE_SYSTEM_TEXT;
        return state;
    }
    std::wstring Name() override { return L"FilterBarPrompt"; }
    std::wstring Value() override { return m_prompt.m_list.Model().filter.prompt.GetText(); }
    // Takes the same way as typed text, so the list follows after the pause and not at once.
    bool SetValue(const std::wstring& value) override {
        m_prompt.SetText(value);
        return true;
    }

private:
    CFilterPrompt& m_prompt;
};

void CFilterPrompt::Show(bool show) {
    CListFilter& filter = m_list.Model().filter;
    // The exchange yields the former state. Filtering is due when the field appears or goes while
    // it has words, since showing it again or hiding it changes what they do.
    if (std::exchange(filter.isPromptShown, show) != show && filter.prompt.HasWords()) FilterLater();
}

// Serves both directions. Setting the window's text raises EN_CHANGE, which leads back here; by
// then the window has the same text, and the comparison ends the circle. It also keeps the caret
// in place while the user types.
void CFilterPrompt::SetText(std::wstring_view text) {
    CPromptFilter& filter = m_list.Model().filter.prompt;
    if (filter.SetText(text)) FilterLater();
    if (GetWindow() && TextOfWindow(GetWindow()) != text) SetWindowTextW(GetWindow(), filter.GetText().c_str());
}

void CFilterPrompt::FilterLater() {
    m_hasChange = true;
    m_pause.Start(TypingPause);
}

void CFilterPrompt::ForgetChange() {
    m_hasChange = false;
    m_pause.Stop();
}

// Called by the timer and by ReturnToList; whichever is first does the work, the other finds no
// change.
void CFilterPrompt::FilterNow() {
    if (!m_hasChange) return;
    // No message of the list holds it meanwhile.
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    // Before the filtering, so that a change made while it runs starts a new pause and isn't
    // forgotten.
    ForgetChange();
    ApplyFilter(m_list);
}

// Measured on the screen's context, so the bar can be laid out before the field has a window.
int CFilterPrompt::GetTextHeight() const {
    const CScreenContext dc;
    const CSelectObject font(dc, FontHandle(m_bar.settings.font.Get()));
    TEXTMETRICW metrics = {};
    GetTextMetricsW(dc, &metrics);
    return metrics.tmHeight;
}

int CFilterPrompt::GetHeight() const {
    return m_list.Model().filter.isPromptShown ? GetTextHeight() + DPIScaleY(Spacing) : 0;
}

bool CFilterPrompt::TakeFocus() {
    if (GetWindow()) SetFocus(GetWindow());
    return GetWindow() != nullptr;
}

// Whoever comes from a field beside the list has left this one.
bool CFilterPrompt::TakeFocusBack(HWND from) {
    const bool isInForm = GetAncestor(from, GA_ROOT) == GetAncestor(GetWindow(), GA_ROOT);
    if (isInForm && !IsChild(from, GetWindow())) BeginAnew();
    return m_isLeft && TakeFocus();
}

// The field is created hidden and without a size; Place shows it. The text comes from the model,
// so what was typed outlives the window.
bool CFilterPrompt::Open() {
    static const CWindowClass field({.name = L"Kimbaret.Trovel.FilterPrompt", .cursor = IDC_IBEAM, .basedOn = L"EDIT"});
    BeginAnew();
    m_isRightToLeft = m_list.Look().settings.rightToLeft;
    const DWORD style =
        WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN | ES_AUTOHSCROLL | (m_isRightToLeft ? ES_RIGHT : 0);
    const std::wstring& text = m_list.Model().filter.prompt.GetText();
    const DWORD reading = m_isRightToLeft ? WS_EX_RTLREADING : 0;
    if (!Create(field, m_list.GetWindow(), {}, style, reading, Identifier, text.c_str())) return false;
    SendMessageW(GetWindow(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MAKELONG(Margin, 0));
    return true;
}

void CFilterPrompt::Place() {
    const bool isShown = m_list.Model().filter.isPromptShown;
    // Alignment and reading order are given when the window is created, so a change of direction
    // needs a new one.
    if (!isShown || m_isRightToLeft != m_list.Look().settings.rightToLeft) DestroyWindow();
    if (!isShown || (!GetWindow() && !Open())) return;

    const HFONT font = FontHandle(m_bar.settings.font.Get());
    if (reinterpret_cast<HFONT>(SendMessageW(GetWindow(), WM_GETFONT, 0, 0)) != font) {
        SendMessageW(GetWindow(), WM_SETFONT, reinterpret_cast<WPARAM>(font), FALSE);
        // An edit control may set its margins anew for a font, so they are sent once more after
        // it.
        SendMessageW(GetWindow(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MAKELONG(Margin, 0));
    }
    // Before the redraw below, which asks for the colour and the brush.
    TakeColour();
    const RECT place = FindPlace();
    SetWindowPos(GetWindow(), nullptr, place.left, place.top, Width(place), Height(place),
                 SWP_NOZORDER | SWP_NOACTIVATE | SWP_SHOWWINDOW);
    InvalidateRect(GetWindow(), nullptr, TRUE);
}

// In the middle of the bar, or above the words in it.
RECT CFilterPrompt::FindPlace() const {
    RECT place = m_list.Layout().Areas().filterBar;
    m_bar.TakeButton(place);
    (m_isRightToLeft ? place.left : place.right) += DPIScaleX(m_isRightToLeft ? FarEdge : -FarEdge);
    // A bar too narrow for the button and the edge gives a width of 0, not a negative one.
    place.right = std::max(place.left, place.right);
    const std::wstring words = m_bar.GetDescription();
    const bool isAlone = words.empty() || words == L" ";
    const int room = isAlone ? Height(place) : std::min(GetHeight(), Height(place));
    const int height = std::min(GetTextHeight(), room);
    place.top += (room - height) / 2;
    place.bottom = place.top + height;
    return place;
}

// The field goes on with the bar, also where that shows a skin.
void CFilterPrompt::TakeColour() {
    m_backColour = ColourInMiddle([this](HDC dc, const RECT& rect) { m_bar.PaintBackground(dc, rect); });
    m_background.Reset(CreateSolidBrush(m_backColour));
}

// Meant for WM_COMMAND and the colour message alone: whatever else came with the field's handle
// would be answered with a brush. The brush remains the property of m_background.
std::optional<LRESULT> CFilterPrompt::OnParentMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (!GetWindow() || reinterpret_cast<HWND>(lParam) != GetWindow()) return std::nullopt;
    if (message == WM_COMMAND) {
        if (HIWORD(wParam) == EN_CHANGE) SetText(TextOfWindow(GetWindow()));
        return 0;
    }
    const HDC dc = reinterpret_cast<HDC>(wParam);
    SetTextColor(dc, ColourValue(m_bar.settings.foreColor));
    SetBkColor(dc, m_backColour);
    return reinterpret_cast<LRESULT>(m_background.Get());
}

std::optional<LRESULT> CFilterPrompt::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (SelectsAll(GetWindow(), message, wParam)) return 0;
    switch (message) {
        case WM_PAINT:
            // With text in it or with the focus, the control paints itself.
            if (!ShowsCaption()) return std::nullopt;
            PaintCaption();
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] { return std::make_shared<CPromptElement>(*this); });
        case WM_SETFOCUS:
        case WM_KILLFOCUS:
            // The order counts: the control handles its focus first, so that the selection can be
            // set; OnFocus then reads m_isLeft as the last loss of focus left it; after that it is
            // set anew.
            DefaultProcessing(message, wParam, lParam);
            OnFocus(message == WM_SETFOCUS);
            m_isLeft = message == WM_KILLFOCUS && m_list.Input().ComesBackFrom(reinterpret_cast<HWND>(wParam));
            m_list.Input().TellFocus(message == WM_SETFOCUS ? GetWindow() : reinterpret_cast<HWND>(wParam));
            return 0;
        case WM_KEYDOWN:
        case WM_SYSKEYDOWN:
            // Return, the arrows up and down and the page keys mean nothing in a single line, so
            // they bring the user into the filtered list.
            if (!LeadsToList(wParam)) return std::nullopt;
            ReturnToList();
            return 0;
        case WM_CHAR:
            if (wParam != VK_RETURN) return std::nullopt;
            return 0;  // or it beeps
    }
    return std::nullopt;
}

// Filtering can end with this window destroyed, so nothing here is touched until the watch has
// been asked.
void CFilterPrompt::ReturnToList() {
    const CWindowWatch window(*this);
    FilterNow();
    if (window.IsGone()) return;
    BeginAnew();
    SetFocus(m_list.GetWindow());
}

// In the look of the selection the field is a part of the list.
void CFilterPrompt::OnFocus(bool hasFocus) {
    // Whoever comes anew can type over the old text; whoever comes back finds the caret and the
    // selection as before.
    if (hasFocus && !m_isLeft) SendMessageW(GetWindow(), EM_SETSEL, 0, -1);
    InvalidateRect(GetWindow(), nullptr, TRUE);
    m_list.RefreshState().Changed(Refresh::Paint);
}

// Shown in place of the text, and so just while the field is empty and the user is elsewhere.
bool CFilterPrompt::ShowsCaption() const {
    return !m_bar.settings.promptCaption.empty() && !GetWindowTextLengthW(GetWindow()) && GetFocus() != GetWindow();
}

void CFilterPrompt::PaintCaption() {
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    {
        const CSavedContext saved(dc);
        // The ground of the entire bar is painted, shifted into the field's coordinates, so that a
        // pattern or skin goes on without a seam.
        m_bar.PaintBackground(dc, MapRect(m_list.GetWindow(), GetWindow(), m_list.Layout().Areas().filterBar));

        SelectObject(dc, FontHandle(m_bar.settings.font.Get()));
        SetTextColor(dc, ColourValue(m_bar.settings.foreColor));
        SetBkMode(dc, TRANSPARENT);
        CHTMLCaption caption = CaptionOf(m_list.Look(), m_bar.settings.promptCaption, BeginningFlags(m_isRightToLeft));
        caption.ShowOnOneLine();
        RECT place;
        GetClientRect(GetWindow(), &place);
        // One pixel more than the margin that the typed text has.
        place.left += Margin + 1;
        place.right -= 1;
        caption.Draw(dc, place);
    }
    EndPaint(GetWindow(), &paint);
}
