/*
 * Connects the filter members to the list's filter and the font of its bar. Setting criteria only
 * stores them; filtering is a step of its own.
 */
#include "control/members/filter.h"

#include "model/automation/font_copy.h"

HRESULT CTrovelFilter::ApplyFilter() {
    // Without the `::` this would call the member itself, without end.
    return Call([&] { ::ApplyFilter(List()); });
}

HRESULT CTrovelFilter::ClearFilter() {
    return Call([&] { ::ClearFilter(List()); });
}

HRESULT CTrovelFilter::get_FilterCriteria(BSTR* criteria) {
    return Read(criteria, [&] { return Filter().criteria.GetExpression(); });
}

HRESULT CTrovelFilter::put_FilterCriteria(BSTR criteria) {
    EXPR::CGeneralExpression& current = Filter().criteria;
    const HRESULT result = Change(Nothing, [&] { current.SetExpression(std::wstring(ViewOf(criteria))); });
    if (FAILED(result)) return result;
    // S_FALSE is still a success code, so a host learns of a wrong expression without an error
    // being raised.
    return !current.HasExpression() || current.IsValid() ? S_OK : S_FALSE;
}

HRESULT CTrovelFilter::get_FilterBarFont(IFontDisp** font) { return ReadFont(font, Bar().font, m_font); }

// Stores a copy, so later changes to the caller's font don't reach the bar; putref stores the
// caller's own object.
HRESULT CTrovelFilter::put_FilterBarFont(IFontDisp* font) { return putref_FilterBarFont(CopyFont(font).Get()); }

HRESULT CTrovelFilter::putref_FilterBarFont(IFontDisp* font) { return StoreFont(font, Bar().font, m_font, FontId); }
