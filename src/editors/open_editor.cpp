/*
 * Keeps one editor open over a cell and stands between its field, the program and the list. Open
 * shows the frame and notes in m_shown and m_firstText what was there at first, and HasNewValue
 * later judges by the former. A key goes through TellKey, where the program hears of it, and then
 * on to the list, to a button or back to the field. FindTyping describes an unfinished text with
 * its caret, and GoOn puts such a text back. Calls to the program or the session may close the
 * editor, so the cell is held as a handle that Close sets to zero, and is looked up anew after
 * them.
 */
#include "editors/open_editor.h"

#include <algorithm>
#include <utility>

#include "editors/closed_cells.h"
#include "editors/edit_session.h"
#include "editors/editor_input.h"
#include "editors/editor_types.h"
#include "editors/text/field_keys.h"
#include "editors/text/number_check.h"
#include "listwindow/input/key_command.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "model/editor/mask/number_entry.h"
#include "model/list_model.h"
#include "platform/characters.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/colour.h"
#include "platform/flag_scope.h"
#include "platform/window/map_rect.h"
#include "platform/window/message_pump.h"
#include "platform/window/window_text.h"

namespace {

// The key that ends the editing (Enter, Escape, Tab) is a character too, which would be lost with the editor's window:
// hosts wait for its KeyPress.
void PassCharacter(HWND editor, HWND list) {
    MSG key;
    // Enter, Escape and Tab give the characters 13, 27 and 9, all below the space.
    if (editor && TakeCharacter(editor, key) && key.wParam < L' ') {
        // Posted, not sent, so that the list doesn't handle it in the middle of Close.
        PostMessageW(list, WM_CHAR, key.wParam, key.lParam);
    }
}

// Fields tell where the selection begins and ends, but where their caret is only without one. What has no caret doesn't
// answer: all of it is selected.
TypingPlace PlaceIn(HWND field) {
    TypingPlace place = {.text = TextOfWindow(field),
                         .hasLines = (GetWindowLongPtrW(field, GWL_STYLE) & ES_MULTILINE) != 0};
    // A window that leaves EM_GETSEL unanswered leaves this at the end of the text, which then
    // counts as wholly selected.
    auto end = static_cast<DWORD>(place.text.size());
    SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&place.anchor), reinterpret_cast<LPARAM>(&end));
    // A text that is selected as a whole is about to be typed over and doesn't count as begun;
    // neither does an empty one, as 0 < 0 is false.
    place.isBegun = end - place.anchor < place.text.size();
    // Taking the selection away shows at which end the caret was. In "abcd", selected backwards
    // from 3 to 1, EM_GETSEL gives 1 and 3 and the caret is then found at 1. That equals the
    // anchor, so the anchor becomes 3, and the last EM_SETSEL selects from 3 back to 1 as before.
    SendMessageW(field, EM_SETSEL, static_cast<WPARAM>(-1), 0);
    SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&place.caret), 0);
    if (place.caret == place.anchor) place.anchor = end;
    SendMessageW(field, EM_SETSEL, place.anchor, place.caret);
    return place;
}

// Typing and most pasting come as characters; Delete and Shift+Insert give none, so they are
// recognised by the key itself.
bool ChangesText(UINT message, WPARAM key, HeldKeys keys) {
    constexpr wchar_t Copy = 3;  // the character of Ctrl+C
    if (message == WM_CHAR) return key != Copy && IsText(static_cast<wchar_t>(key), keys);
    return message == WM_KEYDOWN && (key == VK_DELETE || (key == VK_INSERT && keys.shift));
}

// Asks as if no modifier were held. A key that the text itself needs, depending on whether it has
// lines, doesn't end it.
bool EndsText(WPARAM key, bool hasLines) {
    const bool isLeaving = LeavesCell(key) || key == VK_TAB || key == VK_RETURN || key == VK_ESCAPE;
    return isLeaving && !IsForText(key, {}, hasLines);
}

}  // namespace

// Takes the handle of the cell, not its address, since the cell may vanish while the editor is
// open. The editor gets this object as its host.
COpenEditor::COpenEditor(CWindowList& list, CEditSession& session, bool& isBusy, CWindowListCell& cell)
    : m_list(list),
      m_session(session),
      m_isBusy(isBusy),
      m_cell(cell.GetHandle()),
      m_settings(cell.GetEditor()),
      m_editor(TypeOfEditor(cell)->make(*this)) {}

bool COpenEditor::Open(EditorPlace place, const CVariant& value, std::wstring_view typed) {
    SetOwnColours(place.look);
    m_value = value;
    // Opening the frame can run code that closes the editor again, which shows in m_cell.
    if (!m_frame.Open(place, *m_editor, value) || !m_cell) return false;
    WatchInputOf(m_frame.GetWindow(), m_list);
    if (m_editor->GetControl()) {
        m_list.Input().AwaitRelease();
    } else {
        WatchInputInside(m_frame.GetWindow(), m_list);
    }
    // An editor that proposes a value is compared with what the cell held, so that its proposal
    // counts as new. For others it is the value as the editor words it, or a mere difference in
    // wording would look like a change.
    m_shown = m_editor->ProposesValue() ? value : m_editor->GetValue();
    m_firstText = TextOfWindow(m_editor->GetWindow());
    // Reset after the field has been filled and before the typed text goes in: filling it is no
    // change by the user.
    m_isChanged = false;
    if (!typed.empty()) m_editor->Replace(typed);
    if (!m_cell) return false;
    if (!m_editor->HasWindow(GetFocus())) SetFocus(m_editor->GetWindow());
    return true;
}

void COpenEditor::TellOpen() {
    const CWindowWatch window(m_list);
    const bool hadFocus = GetFocus();
    // While the program hears of the opening, OnFocusLost does nothing, so a focus that wanders
    // meanwhile doesn't end the editing. Where it has ended up is dealt with afterwards: from the
    // list it is fetched back, elsewhere it counts as lost.
    m_isTelling = true;
    m_list.Notifications().OnEditOpen();
    m_isTelling = false;
    if (window.IsGone() || !GetWindow() || !hadFocus) return;
    const HWND focus = GetFocus();
    focus == m_list.GetWindow() ? TakeFocus() : OnFocusLost(GetWindow(), focus);
}

void COpenEditor::SetOwnColours(EditorLook& look) const {
    if (const auto& colour = FindEditorType(m_settings->editType)->textColour) look.text = *colour;
    // Comes second, so that the colours of a locked editor win over the text colour of its type.
    if (IsLocked() || m_editor->IsReadOnly()) {
        look.back = ColourValue(m_settings->options.GetLong(ovEditLockedBackColor));
        look.text = ColourValue(m_settings->options.GetLong(ovEditLockedForeColor));
    }
}

void COpenEditor::Move(EditorPlace place) {
    SetOwnColours(place.look);
    m_frame.Move(place);
}

void COpenEditor::Close() {
    // First of all, so that whatever is called during the closing finds no cell, takes the editor
    // for locked and gives it no more keys.
    m_cell = 0;
    PassCharacter(m_editor->GetWindow(), m_list.GetWindow());
    const HWND focus = GetFocus();
    const bool hasFocus = focus && (IsChild(m_frame.GetWindow(), focus) || m_editor->HasWindow(focus));
    // Before the window is destroyed, while it can still be told whether the focus was inside.
    if (m_list.GetWindow() && hasFocus) SetFocus(m_list.GetWindow());
    m_editor->Leave(m_frame.GetWindow());
    m_frame.DestroyWindow();
}

CWindowListCell* COpenEditor::FindCell() const { return m_cell ? m_list.Model().items.FindCell(m_cell) : nullptr; }

bool COpenEditor::ChooseRow() {
    const CWindowWatch window(m_list);
    if (CWindowListCell* cell = FindCell()) CCellFocus(m_list).ChooseTyped(*cell);
    // Choosing the row may let the program remove the list, the editor or the cell, hence the
    // checks and the second search.
    if (window.IsGone() || !GetWindow()) return false;
    const CWindowListCell* cell = FindCell();
    const bool isLocked = m_list.Look().settings.readOnly == ovReadOnly || (cell && !cell->CanEdit());
    if (m_isChanged || !isLocked) return true;  // what was typed before counts
    m_session.Discard();
    return false;
}

// The result points into m_typed and holds until the next call. It is null as long as nothing was
// changed.
const VARIANT* COpenEditor::GetTypedValue() {
    if (!m_isChanged) return nullptr;
    m_typed = TakeValue();
    return &m_typed.Get();
}

// What is typed where only numbers can be typed is one: formulas and sorting rely on it. A code such as 007 keeps its
// zeros, but in a column of numbers it is none.
CVariant COpenEditor::TakeValue() const {
    CVariant value = m_editor->GetValue();
    if (value.Type() != VT_BSTR) return value;
    const std::wstring text = VariantToText(value);
    if (m_editor->HoldsNumber()) {
        const auto number = ReadLocalNumber(text);
        return number ? CVariant(*number) : value;
    }
    const CWindowListCell* cell = FindCell();
    const CWindowListColumnInfo* column = cell ? cell->GetSplitRoot().GetColumn() : nullptr;
    const bool holdsNumbers = column && column->sortType == SortNumeric;
    // "007" is a code and stays text unless the column sorts by number, where it becomes 7. "0" is
    // too short to be one and "0.5" has a character that is no digit, so both are read as numbers.
    const bool isCode = text.size() > 1 && text.starts_with(L'0') && std::ranges::all_of(text, IsDigit);
    if (isCode && !holdsNumbers) return value;
    const auto number = ReadNumber(text, m_settings->numeric, m_settings->options.GetCharacter(ovEditDecimalSymbol));
    // What can't be read as a number is kept as it was typed.
    return number ? CVariant(*number) : value;
}

bool COpenEditor::HasNewValue() const {
    if (!m_isChanged || IsLocked()) return false;
    // Compared as texts. With "abc" before, "abc" and "abc" with a line break after it are nothing
    // new, while "abcd" is, since a character other than a line break follows.
    const std::wstring now = VariantToText(m_editor->GetValue()), before = VariantToText(m_shown);
    // Whoever presses Enter as in other cells, and goes on, has only begun a line.
    if (!now.starts_with(before) || now.find_first_not_of(L"\r\n", before.size()) != now.npos) return true;
    // The text is as before, yet something typed was refused: the beep tells the user that it
    // won't be stored.
    if (m_editor->DropsTyped()) MessageBeep(MB_OK);
    return false;
}

// Makes the present content the one that later changes are measured by, as Open does.
void COpenEditor::Settle() {
    m_shown = m_editor->GetValue();
    m_firstText = TextOfWindow(m_editor->GetWindow());
    m_isChanged = false;
}

// What was selected to be typed over still is.
void COpenEditor::Reload(const VARIANT& value) {
    m_value = CVariant(value);
    const HWND field = m_editor->GetWindow();
    DWORD start = 0, end = 0;
    SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
    // Also true for an empty field, where both ends are 0.
    const bool isAllSelected = start == 0 && end == TextOfWindow(field).size();
    m_editor->SetValue(value);
    // Setting the value may have closed the editor.
    if (!m_cell) return;
    if (isAllSelected) SendMessageW(field, EM_SETSEL, 0, -1);
    Settle();
}

HWND COpenEditor::FindField() const {
    const HWND focus = GetFocus();
    return m_editor->HasWindow(focus) ? focus : m_editor->GetWindow();
}

std::optional<TypingPlace> COpenEditor::FindTyping() const {
    if (m_isPassing || m_editor->GetControl()) return {};
    // Once the focus has left a field, the place noted at that moment is used instead of asking
    // the window.
    TypingPlace place = m_below ? *m_below : PlaceIn(m_editor->GetWindow());
    place.cell = m_cell;
    place.first = m_firstText;
    place.stored = VariantToText(m_value);
    place.isTyped = m_isChanged;
    place.isBegun |= m_isChanged;
    place.isBelow = m_below.has_value();
    return place;
}

// The cell may have worded it anew.
void COpenEditor::GoOn(const TypingPlace& place) {
    if (place.isBelow) {
        m_editor->SetValue(CVariant(place.text));
        m_editor->DropDown();
    } else if (place.isTyped) {
        const HWND field = m_editor->GetWindow();
        SetWindowTextW(field, place.first.c_str());  // which Ctrl+Z gives back, as before
        m_editor->Replace(place.text);
        // The field may have altered or refused part of the text as it was replaced; then it is
        // set as a whole.
        if (TextOfWindow(field) != place.text) SetWindowTextW(field, place.text.c_str());
    } else if (TextOfWindow(m_editor->GetWindow()) != place.text) {
        m_editor->Replace(place.text);
    }
    m_isChanged |= place.isTyped;
    // The anchor goes first, so that a selection made backwards keeps its caret at the front.
    SendMessageW(FindField(), EM_SETSEL, place.anchor, place.caret);
}

void COpenEditor::TakeTold(UINT message, WPARAM key) {
    // TellKey clears this again at its next call and skips the program, which has heard of this
    // key already.
    m_isTold = true;
    SendMessageW(FindField(), message, key, 0);
}

void COpenEditor::KeepOption(EditorOptionEnum option, CVariant value) {
    m_settings->options.Set(option, std::move(value));
}

CWindowLook& COpenEditor::LookOfList() const { return m_list.Look(); }

RECT COpenEditor::CellOnScreen() const {
    const CWindowListCell* cell = FindCell();
    return OnScreen(m_list.GetWindow(), cell ? FindCellRoom(m_list, *cell) : RECT());
}

// A closed editor counts as locked, so HasNewValue finds nothing to store in it.
bool COpenEditor::IsLocked() const { return !m_cell || m_settings->locked || m_list.AreEditorsLocked(); }

TextOrigin COpenEditor::OriginOfTexts() const { return m_list.OriginOfTexts(); }

ComPtr<IUnknown> COpenEditor::Keep() { return m_list.Notifications().Holder(); }

void COpenEditor::Ask(const std::function<void(HWND owner)>& dialog) {
    // The dialog takes the focus. While this is set, OnFocusLost doesn't end the editing, and End
    // doesn't discard it.
    const CFlagScope busy(m_isBusy);
    dialog(GetAncestor(m_list.GetWindow(), GA_ROOT));
    TakeFocus();
}

void COpenEditor::TakeFocus() {
    const CFlagScope busy(m_isBusy);
    if (!GetWindow()) return;
    // Noted before the focus moves, for FindTyping.
    if (const HWND field = FindField(); field != GetWindow()) m_below = PlaceIn(field);
    SetFocus(GetWindow());
}

void COpenEditor::End(bool cancel) {
    if (cancel) {
        if (!m_isBusy) m_session.Discard();
    } else {
        // A proposed value is stored even if the user has typed nothing.
        m_isChanged |= GetWindow() && m_editor->ProposesValue();
        m_session.Finish();
    }
}

// To the list it goes and comes back, but whoever clicks a field or a control in it goes on there.
void COpenEditor::OnFocusLost(HWND field, HWND next) {
    const HWND frame = GetWindow();
    if (!frame || m_isBusy || m_isTelling || next == m_list.GetWindow()) return;
    if (IsChild(frame, next) || m_editor->HasWindow(next)) return;
    if (m_editor->HasWindow(GetAncestor(next, GA_ROOTOWNER))) return;  // a message that would go with what dropped down
    if (field != frame) m_below = PlaceIn(field);
    CListInput& input = m_list.Input();
    const CWindowWatch window(m_list);
    // The session may remove the list here, so it is watched before input is used again.
    input.ComesBackFrom(next) ? m_session.Interrupt() : m_session.Finish();
    if (!window.IsGone()) input.TellFocus(next);
}

// Gives the key as the program left it, or 0 when it is used up and the field shall not have it.
// The program may change told or set it to 0.
WPARAM COpenEditor::TellKey(UINT message, WPARAM key) {
    IListNotifications& host = m_list.Notifications();
    short told = static_cast<short>(key);
    // Made before the program hears of the key, which might change the list. PassToList hands it
    // on.
    CKeyAim aim(m_list.Model().items);
    const CWindowWatch window(m_list);
    switch (std::exchange(m_isTold, false) ? WM_NULL : message) {
        case WM_KEYDOWN:
        case WM_SYSKEYDOWN:
            m_below.reset();
            host.OnKeyDown(told);
            break;
        case WM_KEYUP:
        case WM_SYSKEYUP:
            host.OnKeyUp(told);
            break;
        case WM_CHAR:
            host.OnKeyPress(told);
            break;
    }
    if (!GetWindow()) {
        // The editor was closed while the program heard of the character. From the space upwards
        // it is text, and the session writes it on.
        const bool isLetter = message == WM_CHAR && static_cast<WORD>(told) >= L' ';
        if (isLetter && !window.IsGone()) m_session.WriteOn(message, static_cast<WORD>(told));
        // Whoever has pressed Enter begins a new text, also where the program's message has closed the editor.
        const bool isKey = message == WM_KEYDOWN && !window.IsGone();
        if (isKey && EndsText(key, m_session.WritesLines())) m_session.BeginAnew();
        return static_cast<WORD>(told);
    }
    if (!told) return 0;
    // The list has taken the key down, so the character that follows from it goes there too.
    if (message == WM_CHAR && m_isKeyOfList) {
        m_list.Input().TakeCharacter(static_cast<wchar_t>(told));
        return 0;
    }
    const HeldKeys keys = m_list.MouseAndKeys().KeysOfMessage();
    // The first change has to choose the row before it reaches the field, and BeginWith may refuse
    // it.
    const bool isFirst = !m_isChanged && ChangesText(message, static_cast<WORD>(told), keys);
    if (isFirst && !BeginWith(message, static_cast<WORD>(told))) return 0;
    if (message != WM_KEYDOWN) return static_cast<WORD>(told);
    m_aim = std::move(aim);
    // The key is in the low word, and the high word adds 1 for Shift, 2 for Ctrl and 4 for Alt:
    // Ctrl+F4 (key 0x73) gives 0x20073.
    const long shortcut = MAKELONG(told, keys.shift | keys.ctrl << 1 | keys.alt << 2);
    const auto& buttons = m_settings->buttons.All();
    const auto found = std::ranges::find(buttons, shortcut, &EditorButton::shortcutKey);
    // A button's shortcut comes before the list's own use of the same key.
    m_isKeyOfList = found == buttons.end() && LeadsOn(static_cast<WORD>(told));
    if (m_isKeyOfList) {
        PassToList(message, static_cast<WORD>(told), 0);
        return 0;
    }
    if (found == buttons.end()) return static_cast<WORD>(told);
    ClickButton(static_cast<int>(found - buttons.begin()));
    return 0;
}

// The program may close the editor as it hears that the row is selected: the key then goes on where the user was, or
// where the program has led him.
bool COpenEditor::BeginWith(UINT message, WPARAM key) {
    const CWindowWatch window(m_list);
    const CWindowListCell* cell = FindCell();
    const bool isChosen = !cell || m_list.Look().IsSelected(cell->GetItem());
    // Noted before ChooseRow, after which the editor may be gone and its text with it.
    const auto typing = isChosen ? std::nullopt : FindTyping();
    if (ChooseRow()) return true;
    if (window.IsGone() || m_session.WriteOn(message, key, typing)) return false;
    if (message == WM_CHAR) m_list.Input().TakeCharacter(static_cast<wchar_t>(key));
    return false;
}

// Somebody who walks through the list doesn't edit the cells on the way.
bool COpenEditor::LeadsOn(WPARAM key) {
    const bool choosesRow = key == VK_SPACE && GetKeyState(VK_CONTROL) < 0;  // also where he has clicked the cell
    if ((!m_isPassing && !choosesRow) || m_isChanged || m_editor->IsDroppedDown()) return false;
    if (m_list.Input().LeadsOn(key) && LeavesLabel(key, m_settings->options)) return true;
    const bool isHeld = key == VK_SHIFT || key == VK_CONTROL || key == VK_MENU || GetKeyState(VK_CONTROL) < 0;
    // A modifier alone, or a key with Ctrl, leaves the user walking. Another key that doesn't lead
    // on ends this, and from then on the arrows belong to the field.
    m_isPassing &= isHeld;
    return false;
}

bool COpenEditor::GiveKey(UINT message, WPARAM key, LPARAM data) {
    // A key down must also be wanted by the editor; other messages go to it unasked, as long as it
    // is open.
    return m_cell && (message != WM_KEYDOWN || IsWanted(key)) && m_editor->OnKey(message, key, data);
}

// The list ends the editing and moves on.
void COpenEditor::PassToList(UINT message, WPARAM key, LPARAM data) {
    // The aim is moved out, so it serves for one key; TellKey has set it just before.
    if (message == WM_KEYDOWN) return m_list.Input().TakeKey(key, std::move(m_aim));
    SendMessageW(m_list.GetWindow(), message, key, data);
}

bool COpenEditor::TellOleEvent(IDispatch* control, IDispatch* event) {
    CWindowListCell* cell = FindCell();
    bool close = false;
    if (cell) m_list.Notifications().OnUserEditorOleEvent(control, event, close, NameOf(*cell));
    return close;
}

void COpenEditor::ClickButton(int button) { TellButtonClick(m_list, m_cell, *m_settings, button); }

void COpenEditor::HoverButton(int button, const RECT& place) {
    CWindowListCell* cell = FindCell();
    // Without a cell, or where the button has no tip to show, a tip that still stands is taken
    // away.
    if (!cell || !ShowButtonToolTip(m_list, *cell, *m_settings, button, place)) m_list.ToolTip().Leave();
}
