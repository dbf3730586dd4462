/*
 * Runs a small modal loop around a popup list that completes the word at a field's caret. Choose
 * selects that word, opens the popup and pumps messages until the popup goes, the focus leaves the
 * field or the program ends. Take diverts the field's keys and the list's mouse messages, so the
 * field keeps the focus while its text and selection stay as they are. Both ways lead to Accept,
 * which stores the name and closes the popup. List rows carry no data: a row's number is the index
 * into m_members.All() throughout.
 */
#include "template/editor/member_list.h"

#include "appearance/caption/html_caption.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/window/map_rect.h"
#include "platform/window/message_pump.h"
#include "platform/window/messages.h"
#include "platform/window/window_text.h"

namespace {

constexpr SIZE ListSize = {288, 164};  // at 96 DPI
constexpr DWORD Moment = 100;

HFONT Font() { return static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)); }

// Pixels for one line of text. The metrics are those of the font selected in the context, so it
// has to be selected before they are read.
int LineHeight(HFONT font) {
    const CScreenContext dc;
    const CSelectObject selected(dc, font);
    TEXTMETRICW metrics;
    GetTextMetricsW(dc, &metrics);
    return metrics.tmHeight;
}

// Its caret stands at the beginning then.
std::wstring SelectWordAtCaret(HWND field) {
    constexpr std::wstring_view Blanks = L"\r\n\t ";
    const std::wstring text = TextOfWindow(field);
    DWORD caret = 0;
    // Gives the start of the selection, which is the caret itself when nothing is selected.
    SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&caret), 0);
    // At caret 0 there is nothing before it, and caret - 1 would wrap round and search the whole
    // text. In "Chart Zoom" with the caret at 8, the blank before is at 5, so the word runs from 6
    // to 10 and is "Zoom".
    const size_t before = caret ? text.find_last_of(Blanks, caret - 1) : text.npos;
    const size_t start = before == text.npos ? 0 : before + 1;
    const size_t end = std::min(text.find_first_of(Blanks, caret), text.size());
    // End comes before start on purpose: the second position is where the caret goes. CaretLine
    // then finds the beginning of the word, and the selection is what the choice later replaces.
    SendMessageW(field, EM_SETSEL, end, start);
    return text.substr(start, end - start);
}

// Where the caret's line stands on the screen.
RECT CaretLine(HWND field) {
    POINT caret = {};
    GetCaretPos(&caret);
    ClientToScreen(field, &caret);
    const auto font = reinterpret_cast<HFONT>(SendMessageW(field, WM_GETFONT, 0, 0));
    // A rectangle without width, one line high. A field that was never given a font answers
    // WM_GETFONT with null, hence the fallback.
    return {caret.x, caret.y, caret.x, caret.y + LineHeight(font ? font : Font())};
}

}  // namespace

// Returns only when the list is finished with, though messages of other windows are dispatched
// meanwhile. The caller must therefore expect that its own window may have gone by then.
std::wstring CMemberList::Choose(HWND field) {
    m_typed.clear();
    m_chosen.clear();
    if (m_members.All().empty() || !Open(field)) return {};
    const CWindowWatch watch(m_popup);
    CMessagePump pump(m_popup.GetWindow());
    MSG message;
    // The focus is looked at on every round, so that a click or a switch to another window ends
    // the choice without a name.
    while (!watch.IsGone() && GetFocus() == field) {
        const Pumped pumped = pump.Next(message, Moment);
        if (pumped == Pumped::Ended || m_popup.WasClosedByThisPress()) break;
        if (pumped == Pumped::Message && !Take(message)) Dispatch(message);
    }
    // The popup is a member, so if it was deleted this object went with it, and nothing of it may
    // be touched any more, not even m_chosen.
    if (watch.IsDeleted()) return {};  // with the page
    m_description.DestroyWindow();
    m_popup.Close();
    return m_chosen;
}

// Selecting the word comes first, since CaretLine depends on the caret that it moves. False leaves
// the word selected but nothing on the screen.
bool CMemberList::Open(HWND field) {
    m_field = field;
    const std::wstring word = SelectWordAtCaret(field);
    if (!m_popup.Open(ShadowApp)) return false;
    const int line = LineHeight(Font()) + 2;
    // Whole lines only, so that no row is cut off: with lines of 15 pixels at 96 DPI, 164 / 15
    // gives 10 lines, and the list is 150 high.
    const int lines = std::max(1, DPIScaleY(ListSize.cy) / line);
    // With LBS_NODATA the box knows just a count, and asks its parent, the popup, to draw each
    // row. It needs LBS_OWNERDRAWFIXED for that.
    m_list =
        CreateWindowExW(0, L"LISTBOX", L"", WS_CHILD | WS_VISIBLE | WS_VSCROLL | LBS_NODATA | LBS_OWNERDRAWFIXED, 0, 0,
                        DPIScaleX(ListSize.cx), lines * line, m_popup.GetWindow(), nullptr, nullptr, nullptr);
    SendMessageW(m_list, LB_SETITEMHEIGHT, 0, line);
    SendMessageW(m_list, LB_SETCOUNT, m_members.All().size(), 0);
    m_description.Create(m_popup.GetWindow());
    m_description.ShowOverInactiveOwner();
    m_description.Look().captionMaker = &m_captions;
    m_popup.Show(m_list, CaretLine(field), LeftAlignment);
    // The word is replayed as if typed, which scrolls to the first match. It may contain a
    // character such as "(" that accepts and closes the popup; the rest is then skipped.
    for (const wchar_t character : word) {
        if (m_popup.IsOpen()) OnCharacter(character);
    }
    return true;
}

// True means the message is used up. Keys for the field never reach it, so the selected word
// survives until it is replaced. Clicks on the list's scroll bar are non-client messages outside
// the tested range and go their usual way.
bool CMemberList::Take(const MSG& message) {
    if (message.hwnd == m_field) {
        switch (message.message) {
            case WM_KEYDOWN:
                OnKey(message);
                return true;
            case WM_KEYUP:
                return true;
            case WM_CHAR:
                OnCharacter(static_cast<wchar_t>(message.wParam));
                return true;
            case WM_MOUSEWHEEL:
                // The wheel reaches the window with the focus, which is the field, so it is passed
                // on to the list.
                SendMessageW(m_list, message.message, message.wParam, message.lParam);
                return true;
        }
    }
    // The list box itself would take the keyboard.
    if (message.hwnd != m_list || message.message < WM_MOUSEFIRST || message.message > WM_MOUSELAST) return false;
    if (message.message != WM_MOUSEWHEEL) OnPointer(message);
    return message.message != WM_MOUSEWHEEL;
}

void CMemberList::OnKey(const MSG& message) {
    // The codes from VK_PRIOR to VK_DOWN are contiguous: page up and down, end, home and the four
    // arrows.
    const bool isOfList = message.wParam >= VK_PRIOR && message.wParam <= VK_DOWN;
    if (!isOfList) {
        TranslateMessage(&message);  // the character comes next
        return;
    }
    SendMessageW(m_list, message.message, message.wParam, message.lParam);
    // After moving by arrow keys, the next character begins a new name instead of continuing the
    // old one.
    m_typed.clear();
    Describe();
}

void CMemberList::OnCharacter(wchar_t character) {
    constexpr std::wstring_view Choosing = L"\r (),+-={}";
    // As characters, Escape and Backspace have the same values as their key codes. Both close the
    // list with m_chosen still empty.
    if (character == VK_ESCAPE || character == VK_BACK) return m_popup.Close();
    if (Choosing.find(character) != Choosing.npos) return Accept(character);
    const int found = m_members.Find(m_typed + character);
    // A character that leads to no member is dropped: after "Zo", an "x" without a match leaves
    // m_typed at "Zo" and the selection where it was.
    if (found < 0) return;
    m_typed += character;
    SendMessageW(m_list, LB_SETTOPINDEX, found, 0);
    Select(found);
    Describe();
}

void CMemberList::OnPointer(const MSG& message) {
    const POINT point = PointFromParam(message.lParam);
    RECT client;
    GetClientRect(m_list, &client);
    // The low word is the nearest row, the high word is nonzero outside the client area. The
    // coordinates in lParam already belong to the list, as Take lets only its messages through.
    const LRESULT item = SendMessageW(m_list, LB_ITEMFROMPOINT, 0, message.lParam);
    if (!PtInRect(&client, point) || HIWORD(item)) return;
    switch (message.message) {
        case WM_LBUTTONDOWN:
            return Select(LOWORD(item));
        case WM_LBUTTONUP:
            Select(LOWORD(item));
            return Accept(0);
        case WM_MOUSEMOVE:
            // Hovering describes the row under the mouse but leaves the selection alone.
            m_description.Update(DescriptionOf(LOWORD(item)));
    }
}

void CMemberList::Select(int index) { SendMessageW(m_list, LB_SETCURSEL, index, 0); }

void CMemberList::Describe() { m_description.ShowNow(DescriptionOf(Selected())); }

void CMemberList::Accept(wchar_t typed) {
    // Without a selection LB_GETCURSEL gives -1, and the popup closes with nothing chosen.
    if (const int selected = Selected(); selected >= 0) {
        m_chosen = m_members.All()[selected].name;
        // With ZoomOnFly selected, "(" gives "ZoomOnFly(", while "+" gives "ZoomOnFly" and is
        // itself lost. A click passes 0 and adds nothing.
        if (typed == L' ' || typed == L'(') m_chosen += typed;
    }
    m_popup.Close();
}

ToolTip CMemberList::DescriptionOf(int index) const {
    if (index < 0) return {};
    const TemplateMember& member = m_members.All()[index];
    RECT popup, item;
    GetWindowRect(m_popup.GetWindow(), &popup);
    SendMessageW(m_list, LB_GETITEMRECT, index, reinterpret_cast<LPARAM>(&item));
    // The row is first mapped from the list to the popup, whose coordinates the hot rectangle
    // uses, and then to the screen for the position beside the popup.
    item = MapRect(m_list, m_popup.GetWindow(), item);
    const RECT hot = item;
    item = OnScreen(m_popup.GetWindow(), item);
    return {.content = {.title = member.classes + L'.' + member.name, .caption = member.description},
            .hotRect = hot,
            .position = {popup.right + 2, item.top}};
}

// The list box sends WM_DRAWITEM to its parent, which is why the drawing arrives here. TRUE says
// that it is done.
std::optional<LRESULT> CMemberList::OnPopupMessage(UINT message, WPARAM, LPARAM lParam) {
    if (message != WM_DRAWITEM) return std::nullopt;
    Draw(*reinterpret_cast<const DRAWITEMSTRUCT*>(lParam));
    return TRUE;
}

void CMemberList::Draw(const DRAWITEMSTRUCT& item) const {
    // An empty list box asks with an itemID of -1, which as an unsigned number is beyond any size
    // and is caught here, too.
    if (item.itemID >= m_members.All().size()) return;
    const bool isSelected = item.itemState & ODS_SELECTED;
    const CSavedContext saved(item.hDC);
    SelectObject(item.hDC, Font());
    SetBkMode(item.hDC, TRANSPARENT);
    FillSolid(item.hDC, item.rcItem, GetSysColor(isSelected ? COLOR_HIGHLIGHT : COLOR_WINDOW));
    SetTextColor(item.hDC, GetSysColor(isSelected ? COLOR_HIGHLIGHTTEXT : COLOR_WINDOWTEXT));
    CHTMLCaption caption;
    caption.SetText(m_members.All()[item.itemID].Caption());
    RECT place = item.rcItem;
    InflateRect(&place, -2, -1);
    // The caption brings colours of its own, which are switched off on a selected row so that the
    // highlight's text colour holds.
    caption.Draw(item.hDC, place, {.ownColours = !isSelected});
}
