// A caption that shows dates: "<b><%mmmm%></b> <%yyyy%>" reads May 2012 on any day of that month.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "appearance/caption/caption_host.h"
#include "appearance/caption/html_caption.h"
#include "timescale/labels/date_tags.h"

// An alignment as DrawText wants it; ovHOutside and the like don't matter here.
UINT TextFormatOf(long alignment);

// Parsed once, then shown for as many dates as there are.
class CDateCaption {
public:
    // Calendar and host must outlive the caption.
    explicit CDateCaption(const CCalendar& calendar, IHTMLCaptionHost* host = nullptr)
        : m_fields(calendar), m_caption(host, &m_fields) {}

    // The clock has 12 hours in a text that says AM or PM.
    void SetText(std::wstring_view text);
    void SetAlignment(long alignment) { m_caption.SetFormat(TextFormatOf(alignment)); }

    std::wstring PlainText(DATE date);  // without markup
    SIZE Measure(HDC dc, DATE date);
    void Draw(HDC dc, const RECT& rect, DATE date);

private:
    class CFields final : public ICaptionFields {
    public:
        explicit CFields(const CCalendar& calendar) : m_date{0, {}, calendar, false} {}
        void SetDate(DATE date);
        void Set12HourClock(bool has12Hours) { m_date.has12HourClock = has12Hours; }
        std::optional<std::wstring> TextOf(std::wstring_view name) override;

    private:
        LabelDate m_date;
    };

    CFields m_fields;
    CHTMLCaption m_caption;
};

// The text with the parts of the date in place of their tags, for whoever shows captions but knows nothing of dates.
std::wstring FillDateTags(std::wstring_view text, DATE date, const CCalendar& calendar);

// The finest unit among the dates of a text; none when it has none.
std::optional<UnitEnum> FinestUnitIn(std::wstring_view text);
