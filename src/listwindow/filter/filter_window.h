// The pop-up in which a user chooses what a column shows: values to pick from, a field for a pattern or for dates, and
// whether all but these shall be shown.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "listwindow/filter/filter_field.h"
#include "listwindow/filter/filter_layout.h"
#include "listwindow/filter/filter_list.h"
#include "listwindow/filter/size_grip.h"
#include "platform/drawing/gdi.h"
#include "platform/tooltip/tooltip.h"
#include "platform/window/painted_window.h"
#include "platform/window/popup_window.h"
#include "platform/window/timer.h"
#include "timescale/month_calendar/calendar_window.h"

struct FilterWindowContent {
    std::vector<std::wstring> captions = {};  // none: there is no list
    FilterListSettings list = {};
    std::vector<size_t> chosen = {};
    std::wstring current = {};  // the value that the user comes from

    bool hasField = false;
    bool isDate = false;         // what the field is for
    bool showsCalendar = false;  // at once, or else by a button in the field
    std::wstring text = {};
    std::function<void(std::wstring_view text, bool excludes)> filterAsTyped = {};  // whenever the typing pauses

    bool hasExclude = true;
    bool excludes = false;
    bool hasToolTips = true;
};

struct FilterAnswer {
    enum class Kind { Nothing, Entries, Text } kind = Kind::Nothing;
    std::vector<size_t> entries = {};
    std::wstring text = {};
    bool excludes = false;                        // also where nothing was chosen
    std::optional<long> width = {}, height = {};  // that the user gave it
};

class CFilterWindow final : public CPaintedWindow, private IPopupOwner {
public:
    CFilterWindow(CWindowList& owner, FilterWindowContent content);
    ~CFilterWindow() override { DestroyWindow(); }

    enum class Side { Below, Above };
    // Until the user has chosen or leaves it. It stands below the top of the rectangle, or above its bottom, and is
    // enlarged as its parts need it.
    FilterAnswer Show(const RECT& place, Side side);

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    bool Open();
    void Place(RECT place);
    void AnnounceFocus();  // of the part that the arrow keys lead through
    void Resize(POINT press);

    // The list has the focus, and handlers of the host may let messages through in loops of their own.
    HWND GetWindowForKeys() const override { return GetWindow(); }
    void OnKey(UINT message, WPARAM key, LPARAM details);
    void Take(MSG& message);
    bool TakeKey(WPARAM key);
    bool TakeSpace();
    bool IsForCalendar(WPARAM key) const;
    void TakeRowsMouse(UINT message, POINT point);
    void MoveMark(WPARAM key);
    void ToggleExclude();
    void OnTyped();
    void Changed();
    void FilterNow();
    std::wstring GetText() const;
    void WriteText(std::wstring_view text);
    void LeaveRows();
    bool IsOver(HWND part) const;
    void ShowDates();
    void OnDatesPicked(const CCalendarWindow& calendar);
    void DropCalendar();
    void Accept();
    void Answer(FilterAnswer::Kind kind);

    void Paint(HDC dc, const RECT& client) override;
    void PaintText(HDC dc, const std::wstring& text, RECT rect) const;
    void PaintExclude(HDC dc) const;
    void PaintField(HDC dc) const;
    void ShowToolTip(HWND window);
    const std::wstring& Caption(DescriptionTypeEnum which) const;
    const std::wstring& FieldCaption() const;

    CWindowList& m_owner;
    FilterWindowContent m_content;
    std::unique_ptr<CFilterList> m_rows;  // none without captions
    std::unique_ptr<CCalendarWindow> m_calendar;
    CFilterField m_field;
    CSizeGrip m_grip{[this](POINT press) { Resize(press); }};
    CWindow_Comment m_toolTip;
    CTimer m_pause{[this] { FilterNow(); }};
    COLORREF m_backColour = 0;  // of the field
    CGdiBrush m_back;
    FilterLayoutSettings m_sizes;
    FilterLayout m_layout;
    Side m_side = Side::Below;
    RECT m_place = {};  // on the screen, without its shadow
    bool m_isChanged = false;
    bool m_isClosingPress = false;  // its button is still down
    bool m_isWriting = false;       // into the field, in place of the user
    bool m_isTyped = false;         // what stands there is the user's
    bool m_isKeyTaken = false;      // the last one, and the character that comes of it
    FilterAnswer m_answer;
    CHostPopupWindow m_popup{*this};  // ends first, and its windows with it
};
