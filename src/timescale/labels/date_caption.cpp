/*
 * Puts dates into captions. A CDateCaption hands its text to the HTML caption once; each call that
 * shows it first stores the date in m_fields, from which the caption gets the text of its tags
 * through TextOf. FillDateTags does without the parser and replaces tags in the raw text.
 */
#include "timescale/labels/date_caption.h"

#include <algorithm>

#include "appearance/caption/caption_parser.h"
#include "timescale/calendar/date_units.h"

namespace {

template <class Take>
void ForEachTag(std::wstring_view text, Take take) {
    for (const HTMLLine& line : ParseCaption(text, {.fields = true})) {
        for (const CHTMLElement& run : line) {
            if (const DateTag* tag = run.field.empty() ? nullptr : FindDateTag(run.field)) take(*tag);
        }
    }
}

}  // namespace

UINT TextFormatOf(long alignment) {
    // Only the low four bits tell left, centre or right.
    switch (alignment & 15) {
        case CenterAlignment:
            return DT_CENTER;
        case RightAlignment:
            return DT_RIGHT;
        default:
            return DT_LEFT;
    }
}

void CDateCaption::CFields::SetDate(DATE date) {
    m_date.date = date;
    m_date.parts = PartsOfDate(date);
}

std::optional<std::wstring> CDateCaption::CFields::TextOf(std::wstring_view name) {
    const DateTag* tag = FindDateTag(name);
    // No text for a name that isn't a date tag.
    return tag ? std::optional(tag->text(m_date)) : std::nullopt;
}

void CDateCaption::SetText(std::wstring_view text) {
    bool has12Hours = false;
    // Only this tag counts; loc_AM/PM leaves the clock at 24 hours.
    ForEachTag(text, [&](const DateTag& tag) { has12Hours |= tag.name == L"AM/PM"; });
    m_fields.Set12HourClock(has12Hours);
    m_caption.SetText(text);
}

std::wstring CDateCaption::PlainText(DATE date) {
    // Must come first, as the caption asks for its fields while it builds the text.
    m_fields.SetDate(date);
    return m_caption.GetPlainText();
}

SIZE CDateCaption::Measure(HDC dc, DATE date) {
    m_fields.SetDate(date);
    return m_caption.GetSize(dc);
}

void CDateCaption::Draw(HDC dc, const RECT& rect, DATE date) {
    m_fields.SetDate(date);
    m_caption.Draw(dc, rect);
}

std::wstring FillDateTags(std::wstring_view text, DATE date, const CCalendar& calendar) {
    const LabelDate shown = {date, PartsOfDate(date), calendar, text.find(L"<%AM/PM%>") != text.npos};
    std::wstring filled;
    for (size_t from = 0; from < text.size();) {
        const size_t start = std::min(text.find(L"<%", from), text.size()), end = text.find(L"%>", start);
        const DateTag* tag = end < text.size() ? FindDateTag(text.substr(start + 2, end - start - 2)) : nullptr;
        // On the 5th, "a<%d%>b" gives "a", then "5", and goes on at "b". For an unknown tag only
        // the "<%" is copied and the search goes on right behind it, so the text stays as it was.
        const size_t next = tag ? end + 2 : std::min(start + 2, text.size());
        filled += text.substr(from, (tag ? start : next) - from);
        if (tag) filled += tag->text(shown);
        from = next;
    }
    return filled;
}

std::optional<UnitEnum> FinestUnitIn(std::wstring_view text) {
    std::optional<UnitEnum> finest;
    // Finer units have greater values, so starting from the year never hides a tag's unit.
    ForEachTag(text, [&](const DateTag& tag) { finest = std::max(finest.value_or(ovYear), tag.unit); });
    return finest;
}
