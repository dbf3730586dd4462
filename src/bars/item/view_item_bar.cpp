/*
 * Keeps the given values of a bar in one small vector, sorted by property, and finds them by
 * binary search. Reading falls back to the default of the property, both where nothing was given
 * and where the value can't be converted.
 */
#include "bars/item/view_item_bar.h"

#include <algorithm>

#include "bars/item/bar_properties.h"
#include "platform/com/converted.h"
#include "platform/com/variant_text.h"

namespace {

// Gives the first entry that isn't below the property, which may be the end or a later property,
// so callers compare before they use it. A template, to serve const and changing methods alike.
template <class Given>
auto FindPlace(Given& given, long property) {
    return std::ranges::lower_bound(given, property, {}, &std::pair<long, CVariant>::first);
}

}  // namespace

bool CViewItemBar::Has(long property) const {
    const auto at = FindPlace(m_given, property);
    return at != m_given.end() && at->first == property;
}

const CVariant& CViewItemBar::Get(long property) const {
    const auto at = FindPlace(m_given, property);
    return at != m_given.end() && at->first == property ? at->second : DefaultOfBarProperty(property);
}

CVariant CViewItemBar::PutValue(long property, const VARIANT& value) {
    if (!IsStored(property)) return {};
    const auto at = FindPlace(m_given, property);
    // The new value is in place before the old one ends, which happens with the caller.
    if (at != m_given.end() && at->first == property) return std::exchange(at->second, CVariant(value));
    // Inserting at the place found keeps the order: with 3 and 9 there, 5 goes before 9.
    m_given.emplace(at, property, CVariant(value));
    return {};
}

CVariant CViewItemBar::Remove(long property) {
    if (!Has(property)) return {};
    const auto at = FindPlace(m_given, property);
    CVariant before = std::move(at->second);
    m_given.erase(at);
    return before;
}

long CViewItemBar::GetLong(long property) const {
    return VariantToLong(Get(property), VariantToLong(DefaultOfBarProperty(property)));
}

bool CViewItemBar::GetBool(long property) const {
    const VARIANT& given = Get(property);
    if (given.vt == VT_BOOL) return given.boolVal != VARIANT_FALSE;  // asked for each bar in view
    const CVariant truth = Converted(given, VT_BOOL);
    // An empty result means that the conversion failed.
    return VariantToBool(truth.IsEmpty() ? DefaultOfBarProperty(property) : truth);
}

double CViewItemBar::GetNumber(long property) const {
    return VariantToNumber(Get(property), VariantToNumber(DefaultOfBarProperty(property)));
}

std::wstring CViewItemBar::GetText(long property) const { return VariantToText(Get(property)); }
