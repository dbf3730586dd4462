/*
 * Looks first where the record says, by item and key, and accepts what is found there if its
 * number matches too. Otherwise the number decides: bars through an index that is built at the
 * first miss, links by walking through all of them.
 */
#include "bars/undo/undo_subjects.h"

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "platform/com/variant_text.h"

CItemBar* CUndoSubjects::FindNamed(const VARIANT& item, const VARIANT& key) const {
    const CWindowListItem* found = m_bars.Items().FindItem(VariantToLong(item));
    return found ? CChartBars::FindBar(*found, VariantToKey(key)) : nullptr;
}

CItemBar* CUndoSubjects::FindBar(unsigned number, const VARIANT& item, const VARIANT& key) {
    CItemBar* named = FindNamed(item, key);
    if (named && named->GetNumber() == number) return named;
    if (!m_bars.Items().FindItem(VariantToLong(item))) return nullptr;
    // Costs a pass over all bars, but just once for each object of this class.
    if (m_byNumber.empty()) m_bars.ForEachBar([&](CItemBar& bar) { m_byNumber[bar.GetNumber()] = &bar; });
    const auto found = m_byNumber.find(number);
    // The index may still hold bars that were removed after it was built.
    return found == m_byNumber.end() || found->second->IsRemoved() ? nullptr : found->second;
}

CItemBar* CUndoSubjects::FindBarOrNamesake(unsigned number, const VARIANT& item, const VARIANT& key) {
    CItemBar* bar = FindBar(number, item, key);
    return bar ? bar : FindNamed(item, key);
}

CLinkBars* CUndoSubjects::FindLink(unsigned number, const VARIANT& key) {
    CLinkBars* link = m_links.FindLink(VariantToKey(key));
    if (link && link->GetNumber() == number) return link;
    for (link = m_links.GetFirst(); link && link->GetNumber() != number;) link = m_links.GetNext(link->GetKey());
    return link;
}

void CUndoSubjects::BarCameBack(CItemBar& bar) {
    // An index that isn't built yet will find the bar by itself.
    if (!m_byNumber.empty()) m_byNumber[bar.GetNumber()] = &bar;
}
