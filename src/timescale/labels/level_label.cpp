#include "timescale/labels/level_label.h"

#include <algorithm>
#include <cwchar>

#include "platform/split_text.h"
#include "timescale/calendar/calendar.h"
#include "timescale/labels/date_caption.h"

namespace {

constexpr std::wstring_view BetweenAlternatives = L"<|>";
constexpr std::wstring_view BeforeCountAndUnit = L"<||>";

constexpr DATE SampleDate = 256;  // Wednesday, 12 September 1900
constexpr int Margins = 4;        // beside the label of a unit, both together
constexpr int BetweenTexts = 6;   // so that a date and a number of the week aren't read as one
constexpr int NarrowestUnit = 5;  // with a label

// The number that a text begins with, 0 when it begins with none.
long LeadingNumber(std::wstring_view text) { return std::wcstol(std::wstring(text).c_str(), nullptr, 10); }

}  // namespace

LevelLabel ReadLevelLabel(std::wstring_view text) {
    const std::vector<std::wstring_view> parts = SplitText(text, BeforeCountAndUnit);
    LevelLabel label;
    for (std::wstring_view alternative : SplitText(parts[0], BetweenAlternatives)) {
        label.alternatives.emplace_back(alternative);
    }
    if (parts.size() > 1) {
        if (const long count = LeadingNumber(parts[1]); count > 0) label.count = count;
    }
    if (parts.size() > 2 && !parts[2].empty()) {
        if (const long unit = LeadingNumber(parts[2]); unit != -1) label.unit = static_cast<UnitEnum>(unit);
    }
    return label;
}

std::wstring JoinAlternatives(const std::vector<std::wstring>& alternatives) {
    std::wstring text;
    for (const std::wstring& alternative : alternatives) {
        if (&alternative != &alternatives.front()) text += BetweenAlternatives;
        text += alternative;
    }
    return text;
}

CLabelWidths::CLabelWidths(const std::vector<std::wstring>& alternatives, HDC dc, const CCalendar& calendar,
                           IHTMLCaptionHost* host) {
    // Names that the host gave may be longer than the usual ones, and then their letters would be cut.
    const CCalendar usual;
    CDateCaption usualCaption(usual, host), caption(calendar, host);
    for (const std::wstring& text : alternatives) {
        usualCaption.SetText(text);
        caption.SetText(text);
        const LONG width = std::max(usualCaption.Measure(dc, SampleDate).cx, caption.Measure(dc, SampleDate).cx);
        const bool hasTextAtRight = text.find(L"<r>") != text.npos;
        m_alternatives.push_back({width + (hasTextAtRight ? BetweenTexts : 0), text});
    }
    std::ranges::stable_sort(m_alternatives, {}, &Alternative::width);
}

std::wstring_view CLabelWidths::Fitting(int width) const {
    if (width < NarrowestUnit || m_alternatives.empty()) return {};
    const auto tooWide = std::ranges::lower_bound(m_alternatives, width - Margins, {}, &Alternative::width);
    return tooWide == m_alternatives.begin() ? tooWide->text : std::prev(tooWide)->text;
}
