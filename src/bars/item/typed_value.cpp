/*
 * Turns what was typed into the value that a property of a bar takes. The overload for a cell
 * finds the bar and passes it on to the other, which sorts the property into date, number or
 * anything else and reads texts accordingly. An empty optional means that the input is refused.
 */
#include "bars/item/typed_value.h"

#include "bars/chart_bars.h"
#include "bars/item/bar_properties.h"
#include "model/editor/mask/number_entry.h"
#include "platform/com/host_value.h"
#include "platform/com/typed_date.h"
#include "platform/com/variant_text.h"

namespace {

std::optional<CVariant> ReadDateOf(CItemBar& bar, long property, const VARIANT& typed) {
    // The present date of the bar goes along as the base for reading, or 0 where it has none.
    const auto date = ReadTypedDate(typed, VariantToDate(bar.GetProperty(property)).value_or(0));
    return date ? std::optional(CVariant::Date(*date)) : std::nullopt;
}

// "50 %" is 50, or half of a share.
std::optional<CVariant> ReadNumberOf(long property, const VARIANT& typed) {
    const std::wstring text = VariantToText(typed);
    std::wstring_view digits = TrimBlanks(text);
    // Only the two percent properties may have the sign. For a duration it stays in the text that
    // is read as a number.
    const bool isPercent = (property == ovBarPercent || property == ovBarPercent100) && digits.ends_with(L'%');
    if (isPercent) digits = TrimBlanks(digits.substr(0, digits.size() - 1));
    const auto number = ReadLocalNumber(digits);
    if (!number) return {};
    // "50 %" becomes 0.5 for ovBarPercent and stays 50 for ovBarPercent100. A plain "50" is 50 for
    // both.
    return CVariant(isPercent && property == ovBarPercent ? *number / 100 : *number);
}

}  // namespace

std::optional<CVariant> ReadTyped(CItemBar& bar, long property, const VARIANT& typed) {
    const CHostValue value(typed);
    const bool isText = value->vt == VT_BSTR;
    const bool isBlank = isText && TrimBlanks(VariantToText(value)).empty();
    const bool isNone = value.IsMissing() || value->vt == VT_NULL || isBlank;
    const BarTime time = TimeToldBy(property);
    const bool isDate = time == BarTime::Start || time == BarTime::End || time == BarTime::LastDay;
    const bool isNumber = time == BarTime::Length || time == BarTime::WorkingTime || property == ovBarPercent ||
                          property == ovBarPercent100;
    if (isNone && (isDate || isNumber)) return {};
    // This comes after the refusal above, so nothing typed still gets through for the limits
    // below, such as ovBarMinStart, and for texts. Values that aren't text pass unread.
    if (isNone || !isText) return CVariant(value);
    if (isDate) return ReadDateOf(bar, property, value);
    if (isNumber) return ReadNumberOf(property, value);
    switch (property) {
        case ovBarMinStart:
        case ovBarMaxStart:
        case ovBarMinEnd:
        case ovBarMaxEnd:
            return ReadDateOf(bar, property, value);
        case ovBarMinDuration:
        case ovBarMaxDuration:
            return ReadNumberOf(property, value);
        default:
            return CVariant(value);
    }
}

std::optional<CVariant> ReadTyped(const CWindowListCell& cell, const VARIANT& typed) {
    CItemBar* bar = CChartBars::FindBar(cell);
    return bar ? ReadTyped(*bar, cell.GetBarValue()->property, typed) : CVariant(typed);
}
