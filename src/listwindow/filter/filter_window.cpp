/*
 * Runs a drop-down filter as a modal pop-up: Show opens the parts, pumps messages until the pop-up
 * is closed and returns the answer. Take sees the messages first and sends clicks on the rows, the
 * wheel and tooltips their way; keys arrive in OnKey, which offers them to the calendar and the
 * rows before the field. Text and chosen rows exclude each other, so choosing in one empties the
 * other, and a calendar is kept in step with the text. Accept decides what counts, and Answer
 * stores it and closes the pop-up. With filterAsTyped set, the callback filters during the typing
 * and no answer is given.
 */
#include "listwindow/filter/filter_window.h"

#include <algorithm>

#include "appearance/caption/plain_text.h"
#include "appearance/skin/themed_parts.h"
#include "cells/glyphs.h"
#include "listwindow/accessibility/list_tree.h"
#include "listwindow/filter/filter_calendar.h"
#include "listwindow/filter/filter_colours.h"
#include "listwindow/filter/filtering.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/popup_look.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/dpi.h"
#include "platform/drawing/colour_sample.h"
#include "platform/drawing/text_alignment.h"
#include "platform/window/message_pump.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"
#include "timescale/month_calendar/select_date.h"

namespace {

constexpr int ToolTipGap = 4;  // pixels at 96 DPI

// The second press of a quick pair arrives as a double click in place of a button going down, so
// both count as presses.
bool IsPress(UINT message) {
    return message == WM_LBUTTONDOWN || message == WM_LBUTTONDBLCLK || message == WM_RBUTTONDOWN ||
           message == WM_RBUTTONDBLCLK || message == WM_MBUTTONDOWN || message == WM_MBUTTONDBLCLK ||
           message == WM_NCLBUTTONDOWN || message == WM_NCRBUTTONDOWN;
}

bool IsRelease(UINT message) {
    return message == WM_LBUTTONUP || message == WM_RBUTTONUP || message == WM_MBUTTONUP || message == WM_NCLBUTTONUP ||
           message == WM_NCRBUTTONUP;
}

}  // namespace

// The sizes known without a window are set here. Open adds the line's height, the caption's width
// and the calendar's size, and Place needs them all.
CFilterWindow::CFilterWindow(CWindowList& owner, FilterWindowContent content)
    : m_owner(owner), m_content(std::move(content)), m_toolTip(owner.MouseAndKeys()) {
    m_answer.excludes = m_content.excludes;
    m_sizes = {.rightToLeft = owner.Look().settings.rightToLeft,
               .hasExclude = m_content.hasExclude,
               .hasField = m_content.hasField,
               .isDate = m_content.isDate,
               .entryCount = static_cast<int>(m_content.captions.size()),
               .specialCount = static_cast<int>(m_content.list.specialCount),
               .gripWidth = m_grip.GetWidth()};
}

const std::wstring& CFilterWindow::Caption(DescriptionTypeEnum which) const {
    return m_owner.Model().filter.captions[which];
}

const std::wstring& CFilterWindow::FieldCaption() const {
    return Caption(m_content.isDate ? ovFilterBarDate : ovFilterBarFilterForCaption);
}

FilterAnswer CFilterWindow::Show(const RECT& place, Side side) {
    m_side = side;
    // If opening fails, the answer goes back as it was set up, without any choice.
    if (!m_popup.Open(ShadowApp) || !Open()) return m_answer;
    // The rows have to have their size before Start scrolls to the current value.
    Place(place);
    // Above a calendar there may be room for the special entries alone.
    if (m_rows) m_rows->Start(m_content.chosen, m_calendar ? L"" : m_content.current);
    // Written through WriteText, so the text that the filter opens with doesn't count as typed or
    // changed.
    WriteText(m_content.text);
    m_field.SelectAll();
    ShowDates();
    AnnounceFocus();
    CMessagePump pump(m_owner.GetWindow(), m_owner.MouseAndKeys());
    constexpr DWORD Moment = 50;
    // The loop outlives the pop-up while the button that closed it is still down. Otherwise its
    // release would go to whatever lies beneath.
    while (m_popup.IsOpen() || m_isClosingPress) {
        MSG message;
        // While a release is awaited, 50 milliseconds without a message are taken to mean that it
        // went to another window. Without this limit Show might not return.
        const Pumped pumped = pump.Next(message, m_isClosingPress ? Moment : INFINITE);
        if (pumped == Pumped::Message) {
            Take(message);
        } else {
            m_isClosingPress = false;  // the button went up somewhere else
            if (pumped == Pumped::Ended) m_popup.Close();
        }
    }
    // Also after Escape: the answer tells how the check box was left, whatever its kind.
    m_answer.excludes = m_content.excludes;
    if (m_owner.GetWindow() && m_owner.Look().HasFocus()) ::AnnounceFocus(m_owner);  // the keys lead there again
    return m_answer;
}

// One part is announced: the calendar before the rows, and the field where neither is there.
void CFilterWindow::AnnounceFocus() {
    if (m_calendar) return m_calendar->AnnounceFocus();
    if (!m_rows) return Announce(m_field.GetWindow(), EVENT_OBJECT_FOCUS);
    if (WindowWithKeys() != m_rows->GetWindow()) m_rows->AnnounceFocus();  // else it has told of the chosen value
}

// Opens the parts in the order in which they need each other: the measures first, since the rows
// take their line height from the settings as they are made. A part that fails makes Show give up.
bool CFilterWindow::Open() {
    static const CWindowClass content({.name = L"Kimbaret.Trovel.FilterWindow"});
    if (!Create(content, m_popup.GetWindow(), {}, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN)) return false;
    const CWindowLook& look = m_owner.Look();
    {
        const CScreenContext dc;
        const CSelectObject font(dc, look.Font());
        // A text of 14 makes a line of 18 with the edges. The rows get it at 96 DPI, the layout in
        // pixels, which is 27 at 144 DPI.
        m_content.list.lineHeight = GetTextHeight(m_owner) + FilterLineEdges;
        m_sizes.line = DPIScaleY(m_content.list.lineHeight);
        const std::wstring& caption = FieldCaption();
        SIZE size = {};
        // Measured in the font that Paint selects, or the field would cover the end of its
        // caption.
        GetTextExtentPoint32W(dc, caption.c_str(), static_cast<int>(caption.size()), &size);
        m_sizes.captionWidth = size.cx;
    }
    const OLE_COLOR back = ColoursOfFilter(look).back;
    // The edit control takes a plain colour, so one is picked from the middle of the ground as it
    // would be drawn.
    m_backColour = ColourInMiddle(
        [&](HDC dc, const RECT& rect) { DrawGround(look.elements, back, look.settings.backColor, dc, rect); });
    m_back.Reset(CreateSolidBrush(m_backColour));
    if (m_content.hasField && !m_field.Open(GetWindow(), look.Font(), m_sizes.rightToLeft)) return false;
    if (!m_content.captions.empty()) {
        m_rows = std::make_unique<CFilterList>(m_owner, m_content.captions, m_content.list);
        if (!m_rows->Open(GetWindow())) return false;
    }
    if (m_content.showsCalendar) {
        m_calendar = std::make_unique<CCalendarWindow>(m_owner.Look(), m_owner.MouseAndKeys());
        SetUpCalendar(*m_calendar, m_owner);
        // A click writes the dates into the field and leaves the pop-up open; a double click
        // accepts them as well.
        m_calendar->onPicked = [this](PickedBy how) {
            OnDatesPicked(*m_calendar);
            if (how == PickedBy::DoubleClick) Answer(FilterAnswer::Kind::Text);
        };
        if (!m_calendar->Create(GetWindow(), {})) return false;
        m_sizes.month = m_calendar->GetSizeOfOneMonth();
    }
    if (m_content.hasToolTips) {
        m_toolTip.Look() = m_owner.ToolTip().Window().Look();
        m_toolTip.ShowOverInactiveOwner();
        m_toolTip.Create(GetWindow());
    }
    return m_grip.Open(GetWindow());
}

// The right edge stays, and the one towards its column.
void CFilterWindow::Place(RECT place) {
    const int border = m_popup.GetBorderWidth();
    const SIZE least = GetLeastFilterSize(m_sizes);
    // With neither rows nor a calendar there is nothing that could use more height, so the least
    // one is taken whatever was asked for.
    const int height = border + (m_rows || m_calendar ? std::max<int>(Height(place) - border, least.cy) : least.cy);
    place.left = std::min(place.left, place.right - least.cx - border);
    (m_side == Side::Above ? place.top : place.bottom) =
        m_side == Side::Above ? place.bottom - height : place.top + height;
    // Kept on the screen's coordinates, with the border: resizing, the dropped calendar and the
    // tooltips start from it.
    m_place = place;

    const SIZE room = {Width(place) - border, height - border};
    m_layout = LayOutFilter(m_sizes, room);
    MoveWindow(GetWindow(), 0, 0, room.cx, room.cy, FALSE);
    const auto move = [](HWND part, const RECT& to) { MoveWindow(part, to.left, to.top, Width(to), Height(to), TRUE); };
    move(m_field.GetWindow(), m_layout.field);
    if (m_rows) move(m_rows->GetWindow(), m_layout.rows);
    if (m_calendar) move(m_calendar->GetWindow(), m_layout.calendar);
    m_grip.Place();
    InvalidateRect(GetWindow(), nullptr, FALSE);
    m_popup.Show(GetWindow(), {place.left, place.top, place.right, place.top}, LeftAlignment);
}

// Follows the mouse with the left edge and the height while the grip is held. Once the loop ends,
// the new size goes into the answer; if it is broken off, the old place returns.
void CFilterWindow::Resize(POINT press) {
    // A shadow falls on what was there when the window opened.
    m_popup.Frame().SetBorders({.outer = LTGRAY_BRUSH, .inner = WHITE_BRUSH});
    const RECT before = m_place;
    // As high as all entries need; more would show blank lines.
    const int highest = GetFilterHeight(m_sizes, m_sizes.entryCount) + m_popup.GetBorderWidth();
    const bool hasValues = m_sizes.entryCount > m_sizes.specialCount;
    const auto pull = [&](POINT cursor) {
        // Reckoned from the place at the start, not from the last step, so limits that were
        // reached on the way leave no error behind.
        RECT place = before;
        place.left += cursor.x - press.x;
        const int height = Height(before) + cursor.y - press.y;
        // A calendar may grow freely. Without one the height follows just where there are values
        // beside the special entries, and up to the highest.
        if (m_calendar) place.bottom = place.top + height;
        if (!m_calendar && hasValues) place.bottom = place.top + std::min(height, highest);
        if (!EqualRect(&place, &m_place)) Place(place);
        return false;
    };
    const MouseLoopResult result =
        CaptureMouseLoop({.window = m_grip.GetWindow(), .step = pull}, m_owner.MouseAndKeys());
    if (result.windowGone) return;
    if (!result.completed) return Place(before);
    m_answer.width = Width(m_place);
    // A pull that changes nothing but the width reports no height.
    if (Height(m_place) != Height(before)) m_answer.height = Height(m_place);
}

// Decides for a message before its window sees it. What returns without Dispatch is used up here.
void CFilterWindow::Take(MSG& message) {
    const UINT kind = message.message;
    if (!m_popup.IsOpen()) {
        // The press that closed it does nothing else, nor does its release.
        const bool isOfPress = IsPress(kind) || IsRelease(kind);
        // A press starts the wait for its release, and the release ends it, and with it the loop
        // in Show.
        if (isOfPress) m_isClosingPress = IsPress(kind);
        if (!isOfPress) Dispatch(message);
        return;
    }
    const HWND rows = m_rows ? m_rows->GetWindow() : nullptr;
    // The wheel goes to the window under the mouse as far as it can: to the rows by default, to a
    // calendar unless the mouse is over the rows. Without rows IsOver gets no window, its
    // rectangle stays empty and the calendar is taken.
    if (kind == WM_MOUSEWHEEL && rows) message.hwnd = rows;
    if (kind == WM_MOUSEWHEEL && m_calendar && !IsOver(rows)) message.hwnd = m_calendar->GetWindow();
    if (kind == WM_MOUSEMOVE) ShowToolTip(message.hwnd);
    if (rows && message.hwnd == rows && (kind == WM_LBUTTONDOWN || kind == WM_LBUTTONUP || kind == WM_LBUTTONDBLCLK)) {
        // The list window isn't given these clicks, so its own selecting doesn't interfere with
        // the choice.
        return TakeRowsMouse(kind, PointFromParam(message.lParam));
    }
    // In an empty field there is no word to select, so the double click accepts.
    if (message.hwnd == m_field.GetWindow() && kind == WM_LBUTTONDBLCLK && m_field.GetText().empty()) return Accept();
    Dispatch(message);
}

// What isn't for the rows or the calendar goes to the field.
void CFilterWindow::OnKey(UINT message, WPARAM key, LPARAM details) {
    // Ctrl alone is held to choose several rows and leaves the tooltip where it is.
    if (message == WM_KEYDOWN && key != VK_CONTROL) m_toolTip.Hide();
    // Remembered beyond the key press: the character and the release that follow belong to the
    // same key. A blank that has toggled a row would otherwise be typed into the field too.
    if (message == WM_KEYDOWN) m_isKeyTaken = TakeKey(key);
    if (m_isKeyTaken) return;
    if (m_field.GetWindow()) {
        SendMessageW(m_field.GetWindow(), message, key, details);
    } else if (message == WM_CHAR && m_rows) {
        // Without a field, characters look for a value among the rows.
        m_rows->Type(static_cast<wchar_t>(key));
    }
}

// Tells whether the key is used up here. If not, the caller passes it on to the field or uses its
// character to find a value.
bool CFilterWindow::TakeKey(WPARAM key) {
    const std::wstring text = m_field.GetText();
    if (m_calendar && IsForCalendar(key)) {
        SendMessageW(m_calendar->GetWindow(), WM_KEYDOWN, key, 0);
        return true;
    }
    switch (key) {
        case VK_ESCAPE:
            m_popup.Close();
            return true;
        case VK_RETURN:
            Accept();
            return true;
        case VK_SPACE:
            return m_rows && TakeSpace();
        case VK_HOME:
        case VK_END:
            // With text in the field these two move the caret.
            if (!text.empty()) return false;
            [[fallthrough]];
        case VK_UP:
        case VK_DOWN:
        case VK_PRIOR:
        case VK_NEXT:
            // Here the list below is filtered already, so the keys that lead through rows close
            // the pop-up.
            if (m_content.filterAsTyped) {
                Accept();
            } else if (m_rows) {
                MoveMark(key);
            }
            return true;
    }
    return false;
}

// A blank belongs to what is typed, in the field or to find a value. Otherwise it chooses the marked row.
bool CFilterWindow::TakeSpace() {
    const HeldKeys keys = m_owner.MouseAndKeys().KeysOfMessage();
    if (m_field.GetWindow()) {
        // Where a single value can be chosen and there are no boxes, a blank in an empty field
        // begins the text, unless Ctrl is held.
        const bool mayToggle = m_content.list.isMultiple || m_content.list.hasCheckBoxes || keys.ctrl;
        if (!m_field.GetText().empty() || !mayToggle) return false;
    } else if (!keys.Any() && m_rows->Type(L' ')) {
        return true;
    }
    const std::optional<size_t> marked = m_rows->GetMarked();
    if (!marked) return false;
    // Rows and text exclude each other, and Accept would prefer the text.
    WriteText({});
    m_rows->Toggle(*marked);
    m_isChanged = true;
    return true;
}

// The keys that lead from day to day, unless the mouse is on the rows. Left and Right also move in what is typed.
bool CFilterWindow::IsForCalendar(WPARAM key) const {
    const bool isSideways = key == VK_LEFT || key == VK_RIGHT;
    const bool isArrow = isSideways || key == VK_UP || key == VK_DOWN || key == VK_PRIOR || key == VK_NEXT;
    return isArrow && !(isSideways && m_isTyped) && !(m_rows && IsOver(m_rows->GetWindow()));
}

// What was chosen stays only where the user adds to it.
void CFilterWindow::MoveMark(WPARAM key) {
    const bool adds =
        m_content.list.isMultiple && (m_content.list.hasCheckBoxes || m_owner.MouseAndKeys().KeysOfMessage().ctrl);
    if (!adds) {
        WriteText({});
        m_rows->Choose({});
        m_isChanged = true;
    }
    m_rows->Move(key);
}

// A plain click is complete when the button goes up: it chooses the row and closes the pop-up.
// With Ctrl the row is toggled on the press and the release does nothing; a box is toggled on the
// release, and the pop-up stays open for more.
void CFilterWindow::TakeRowsMouse(UINT message, POINT point) {
    const std::optional<size_t> entry = m_rows->EntryAt(point);
    const HeldKeys keys = m_owner.MouseAndKeys().KeysOfMessage();
    if (!entry) return;
    // The first click of the pair has toggled the row already, so the choice is complete.
    if (message == WM_LBUTTONDBLCLK) return Answer(FilterAnswer::Kind::Entries);
    const bool isPress = message == WM_LBUTTONDOWN;
    if (isPress) WriteText({});
    // Ctrl adds as the button goes down, a box as it goes up. All others choose one and are done.
    if (keys.ctrl ? isPress : !isPress && m_rows->HasBox(*entry)) {
        m_rows->Toggle(*entry);
        m_isChanged = true;
    } else if (!isPress && !keys.ctrl && !m_rows->HasBox(*entry)) {
        // With Shift the choice is answered as it stands, without this row.
        if (!keys.shift) m_rows->Choose({*entry});
        Answer(FilterAnswer::Kind::Entries);
    }
}

bool CFilterWindow::IsOver(HWND part) const {
    RECT rect = {};
    GetWindowRect(part, &rect);
    return PtInRect(&rect, m_owner.MouseAndKeys().CursorOfMessage());
}

// Also where its field isn't shown.
std::wstring CFilterWindow::GetText() const { return m_field.GetWindow() ? m_field.GetText() : m_content.text; }

// Replaces the text on behalf of the program. A copy is kept for GetText, which needs it where
// there is no field.
void CFilterWindow::WriteText(std::wstring_view text) {
    m_content.text = text;
    m_isTyped = false;
    // EN_CHANGE arrives during SetText, and OnTyped ignores it while the flag is set. Otherwise
    // writing a picked date would set the calendar again and count as typing.
    m_isWriting = true;
    m_field.SetText(text);
    m_isWriting = false;
}

// Text to calendar; OnDatesPicked goes the other way.
void CFilterWindow::ShowDates() {
    if (m_calendar) ShowInterval(*m_calendar, ReadDateInterval(m_field.GetText(), Caption(ovFilterBarDateTo)));
}

void CFilterWindow::OnDatesPicked(const CCalendarWindow& calendar) {
    WriteText(WriteDateInterval(GetPickedInterval(calendar), Caption(ovFilterBarDateTo)));
    LeaveRows();
}

// For a date field without a calendar of its own. The calendar is modal and starts with the dates
// in the text; closing it without a pick changes nothing.
void CFilterWindow::DropCalendar() {
    CSelectDate calendar(m_owner.Look(), m_owner.MouseAndKeys());
    SetUpCalendar(calendar, m_owner);
    ShowInterval(calendar, ReadDateInterval(m_field.GetText(), Caption(ovFilterBarDateTo)));
    const long width = calendar.GetSizeOfOneMonth().cx + m_popup.GetBorderWidth();
    // The button stands at the left when the lines begin at the right, so there the calendar's
    // left edge meets that of the pop-up.
    const long right = m_sizes.rightToLeft ? m_place.left + width : m_place.right;  // below its button
    if (calendar.TrackPopup(m_popup.GetWindow(), {right, m_place.bottom})) OnDatesPicked(calendar);
}

void CFilterWindow::OnTyped() {
    if (m_isWriting) return;
    m_isTyped = true;
    ShowDates();
    LeaveRows();
}

// The text counts now.
void CFilterWindow::LeaveRows() {
    Changed();
    if (!m_rows) return;
    m_rows->Choose({});
    const bool marksFirst = m_field.GetText().empty() && m_content.list.specialCount > 0;
    m_rows->Mark(marksFirst ? std::optional<size_t>(0) : std::nullopt);
}

// If rows are chosen, the mark is taken away: Accept would add the marked row to them otherwise.
// With none chosen the mark stays and can still be accepted.
void CFilterWindow::ToggleExclude() {
    m_content.excludes = !m_content.excludes;
    // It is for what is chosen, not for a row that the mouse has passed.
    if (m_rows && !m_rows->GetChosen().empty()) m_rows->Mark(std::nullopt);
    InvalidateRect(GetWindow(), nullptr, FALSE);
    Changed();
}

// Accept reads the flag to tell a changed choice from none. Filtering during the typing waits for
// a pause, so that it doesn't run for each letter.
void CFilterWindow::Changed() {
    m_isChanged = true;
    if (m_content.filterAsTyped) m_pause.Start(TypingPause);
}

// Calls filterAsTyped without asking, so it has to be set. The pause is stopped first, or the same
// text would be filtered by twice when Accept comes before its end.
void CFilterWindow::FilterNow() {
    m_pause.Stop();
    m_content.filterAsTyped(m_field.GetText(), m_content.excludes);
}

// Return, a double click in the empty field and, with filterAsTyped, the keys for moving end here.
// Text goes before rows; without text the marked row joins the choice; with neither text nor a
// change the answer is Nothing.
void CFilterWindow::Accept() {
    if (m_content.filterAsTyped) {
        // A change that still waits for the pause is applied before the pop-up goes.
        if (m_isChanged) FilterNow();
        return m_popup.Close();
    }
    if (!GetText().empty()) return Answer(FilterAnswer::Kind::Text);
    if (m_rows && m_rows->GetMarked()) {
        m_rows->ChooseMarked();
        m_isChanged = true;
    }
    Answer(m_isChanged ? FilterAnswer::Kind::Entries : FilterAnswer::Kind::Nothing);
}

// Text and entries are gathered while the parts are still open, and closing comes last.
void CFilterWindow::Answer(FilterAnswer::Kind kind) {
    m_answer.kind = kind;
    m_answer.text = GetText();
    if (m_rows) m_answer.entries = m_rows->GetChosen();
    // A double click answers while the button is down, so Show has to wait for its release and
    // swallow it.
    m_isClosingPress = m_owner.MouseAndKeys().IsButtonDown(MouseButton::Primary);
    m_popup.Close();
}

std::optional<LRESULT> CFilterWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_KEYDOWN:
        case WM_KEYUP:
        case WM_CHAR:
            OnKey(message, wParam, lParam);
            return 0;
        case WM_LBUTTONDOWN: {
            const POINT point = PointFromParam(lParam);
            if (PtInRect(&m_layout.exclude, point)) ToggleExclude();
            // The rectangle is empty where there is no button, and an empty one contains no point.
            if (PtInRect(&m_layout.button, point)) DropCalendar();
            return 0;
        }
        case WM_GETOBJECT:
            // The parts are listed anew when they are asked for. Check box and caption read their
            // state through a function, so a toggled box is told correctly.
            return AnswerScreenReader(wParam, lParam, [this] {
                return MakeWindowElement(*this, L"Filter", [this] {
                    std::vector<CElement::Ptr> parts;
                    if (m_content.hasExclude) {
                        parts.push_back(MakeElement(PlainTextOf(Caption(ovFilterBarExclude)), [this] {
                            const long state = m_content.excludes ? STATE_SYSTEM_CHECKED : 0;
                            return ElementState{ROLE_SYSTEM_CHECKBUTTON, state, m_layout.exclude, L"Press"};
                        }));
                    }
                    if (m_content.hasField) {
                        parts.push_back(MakeElement(PlainTextOf(FieldCaption()), [this] {
                            return ElementState{ROLE_SYSTEM_STATICTEXT, 0, m_layout.fieldCaption};
                        }));
                    }
                    if (!IsRectEmpty(&m_layout.button)) parts.push_back(MakeButton(L"Calendar", m_layout.button));
                    return parts;
                });
            });
        case WM_COMMAND:
            if (HIWORD(wParam) == EN_CHANGE) OnTyped();
            return 0;
        case WM_CTLCOLOREDIT: {
            const HDC dc = reinterpret_cast<HDC>(wParam);
            SetTextColor(dc, ColourValue(ColoursOfFilter(m_owner.Look()).fore));
            SetBkColor(dc, m_backColour);
            // Ownership stays with m_back; the system just borrows the brush.
            return reinterpret_cast<LRESULT>(m_back.Get());
        }
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

void CFilterWindow::Paint(HDC dc, const RECT& client) {
    FillSolid(dc, client, GetSysColor(COLOR_WINDOW));
    // The colour behind the text matters: PaintExclude relies on text that covers what is beneath
    // it.
    SetBkColor(dc, GetSysColor(COLOR_WINDOW));
    SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
    const CSelectObject font(dc, m_owner.Look().Font());
    if (m_content.hasExclude) PaintExclude(dc);
    if (m_content.hasField) PaintField(dc);
}

void CFilterWindow::PaintText(HDC dc, const std::wstring& text, RECT rect) const {
    // An ampersand in a caption is shown as it is, and text that is too long ends in dots.
    constexpr UINT Flags = DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_WORD_ELLIPSIS;
    DrawTextW(dc, text.c_str(), -1, &rect, Flags | BeginningFlags(m_sizes.rightToLeft));
}

// As the title of what stands below it.
void CFilterWindow::PaintExclude(HDC dc) const {
    FillSolid(dc, m_layout.excludeRule, GetSysColor(COLOR_3DLIGHT));
    FillSolid(dc, m_layout.excludeBox, GetSysColor(COLOR_WINDOW));
    DrawCheckGlyph(dc, m_layout.excludeBox, m_content.excludes, true, m_owner.Look());
    PaintText(dc, L' ' + Caption(ovFilterBarExclude) + L' ', m_layout.excludeCaption);
}

void CFilterWindow::PaintField(HDC dc) const {
    FillSolid(dc, m_layout.fieldRule, GetSysColor(COLOR_3DLIGHT));
    PaintText(dc, FieldCaption(), m_layout.fieldCaption);
    RECT button = m_layout.button;
    // The themed part is tried first, and the classic arrow is drawn where that gives false.
    if (!IsRectEmpty(&button) &&
        !DrawThemedPart(m_owner.Look().VisualThemes(), ThemedPart::DropDownButton, dc, button)) {
        DrawFrameControl(dc, &button, DFC_SCROLL, DFCS_SCROLLDOWN | DFCS_FLAT);
    }
}

// Below the whole pop-up, where it covers nothing to choose from.
void CFilterWindow::ShowToolTip(HWND window) {
    ToolTip toolTip = {.position = {(m_place.left + m_place.right) / 2, m_place.bottom + DPIScaleY(ToolTipGap)},
                       .alignment = ToolTipAlignment::Below};
    // Windows inside the rows count as rows. Over everything but the rows and the field the
    // content stays empty, and the update is made with that.
    if (m_rows && (window == m_rows->GetWindow() || IsChild(m_rows->GetWindow(), window))) {
        toolTip.content = {.title = Caption(ovFilterBarFilterTitle), .caption = Caption(ovFilterBarTooltip)};
        toolTip.hotRect = m_layout.rows;
    } else if (window == m_field.GetWindow()) {
        toolTip.content = {.title = Caption(m_content.isDate ? ovFilterBarDateTitle : ovFilterBarPatternFilterTitle),
                           .caption = Caption(m_content.isDate ? ovFilterBarDateTooltip : ovFilterBarFilterForTooltip)};
        toolTip.hotRect = m_layout.fieldLine;
    }
    m_toolTip.Update(toolTip);
}
