/*
 * Reads what each item shows or holds in the key columns once, and turns it into values whose
 * plain unsigned order is the sort order. The constructor lets Read choose by the column's sort
 * type: numbers and dates go through OfNumber into `first`, texts through OfText into `first` and
 * m_bytes. GetOrder then compares only these stored values, without going back to a cell, and
 * returns indices into the list that was given.
 */
#include "model/sort_values.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <limits>
#include <numeric>

#include "model/check_states.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/com/converted.h"
#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "platform/text_order.h"

namespace {

constexpr double NoDate = -std::numeric_limits<double>::infinity();  // stands before every date

// Days and seconds, each only where it counts.
double DateNumber(const VARIANT& value, bool withDay, bool withTime) {
    const CVariant date = Converted(value, VT_DATE);
    if (date.IsEmpty()) return NoDate;
    const auto parts = DateToParts(date.Get().date);
    if (!parts) return NoDate;
    // Months count as 31 days: only order and equality matter, not distances. January 31 of year 0
    // gives 62 and February 1 gives 63, so no two dates meet.
    const double day = withDay ? (parts->year * 12.0 + parts->month) * 31 + parts->day : 0;
    const double time = withTime ? (parts->hour * 60 + parts->minute) * 60 + parts->second : 0;
    return day * 24 * 60 * 60 + time;
}

// Where an editor puts the number into words, such as 40%, the value has it.
double NumberOf(CWindowListCell& cell) {
    // NaN marks a caption that is no number, as 0 could be a real one.
    const double shown = VariantToNumber(GetCaption(cell, false), std::numeric_limits<double>::quiet_NaN());
    return std::isnan(shown) ? VariantToNumber(GetComputedValue(cell)) : shown;
}

}  // namespace

CSortValues::CSortValues(const std::vector<CWindowListItem*>& items, const std::vector<SortKey>& keys) : m_keys(keys) {
    m_values.reserve(items.size() * keys.size());
    for (CWindowListItem* item : items) {
        for (const SortKey& key : keys) {
            CWindowListCell* cell = item->GetCell(key.column);
            const CWindowListColumnInfo* column = item->GetItems().GetColumns().GetColumn(key.column);
            // A missing cell or column still takes its slot, since GetOrder finds values by item *
            // keys + key.
            m_values.push_back(cell && column ? Read(*cell, column->sortType) : Value());
        }
    }
}

CSortValues::Value CSortValues::Read(CWindowListCell& cell, long sortType) {
    switch (sortType) {
        case SortNumeric:
            return OfNumber(NumberOf(cell));
        case SortDate:
            return OfNumber(DateNumber(GetCaption(cell, false), true, false));
        case SortDateTime:
            return OfNumber(DateNumber(GetCaption(cell, false), true, true));
        case SortTime:
            return OfNumber(DateNumber(GetCaption(cell, false), false, true));
        case SortUserData:
            return OfNumber(VariantToNumber(cell.Attributes().data));
        case SortUserDataString:
            return OfText(VariantToText(cell.Attributes().data));
        default:
            // A check box that is the value has no text.
            return OfText(cell.ShowsCheckValue() ? std::to_wstring(GetCheckState(cell)) : GetCaptionText(cell));
    }
}

// The bits of positive numbers are in order, but for the sign; those of negative ones in reverse.
CSortValues::Value CSortValues::OfNumber(double number) const {
    constexpr uint64_t sign = uint64_t{1} << 63;
    const uint64_t bits = std::bit_cast<uint64_t>(number + 0.0);  // there is one 0
    // 1.0 is 0x3FF0... and becomes 0xBFF0...; -1.0 is 0xBFF0... and becomes 0x400F..., which is
    // less.
    return {.first = bits & sign ? ~bits : bits | sign};
}

CSortValues::Value CSortValues::OfText(std::wstring_view text) {
    if (text.empty()) return {};
    // An offset, not a pointer: the string may move when it grows.
    const size_t start = m_bytes.size();
    AppendSortKey(m_bytes, text, NORM_IGNORECASE | SORT_STRINGSORT);
    Value value{.start = start, .length = m_bytes.size() - start};
    for (size_t i = 0; i < sizeof(value.first); i++) {
        // The first byte goes highest, so comparing integers is comparing bytes: 0E 02 becomes
        // 0x0E02 followed by zeros.
        value.first = value.first << 8 | (i < value.length ? static_cast<uint8_t>(m_bytes[start + i]) : 0);
    }
    return value;
}

int CSortValues::Compare(const Value& a, const Value& b) const {
    if (a.first != b.first) return a.first < b.first ? -1 : 1;
    // Equal numbers have length 0 and compare no bytes; index 0 is valid even in an empty string.
    const int order = std::memcmp(&m_bytes[a.start], &m_bytes[b.start], std::min(a.length, b.length));
    return order ? order : (a.length > b.length) - (a.length < b.length);
}

std::vector<uint32_t> CSortValues::GetOrder() const {
    // Without keys the order is empty, which also avoids dividing by 0.
    std::vector<uint32_t> order(m_keys.empty() ? 0 : m_values.size() / m_keys.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, [this](uint32_t a, uint32_t b) {
        for (size_t i = 0; i < m_keys.size(); i++) {
            const int result = Compare(m_values[a * m_keys.size() + i], m_values[b * m_keys.size() + i]);
            if (result) return (result < 0) == m_keys[i].ascending;
        }
        // Equal items must give false both ways, or stable_sort has no valid order to work with.
        return false;
    });
    return order;
}
