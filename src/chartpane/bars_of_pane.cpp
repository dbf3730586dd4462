#include "chartpane/bars_of_pane.h"

#include <algorithm>

#include "bars/item/item_bar.h"
#include "bars/types/view_bars.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/time_axis.h"
#include "model/item.h"

const CViewItemBar* CBarsOfPane::FindTypeDefaults(const std::wstring& type) {
    const CViewBar* found = m_types.Find(type);
    return found ? &found->defaults : nullptr;
}

bool CBarsOfPane::AreTypesOverlaid(const std::wstring& type, const std::wstring& other) {
    const CViewBar* const one = m_types.Find(type);
    const CViewBar* const two = m_types.Find(other);
    if (type == other || !one || !two) return type == other;
    const std::vector<const CViewBar*> group = one->GetOverlaidGroupTypes();
    return one == two || std::find(group.begin(), group.end(), two) != group.end();
}

void CBarsOfPane::BarResizing(CItemBar& bar) {
    m_notifications.OnBarResizing(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

void CBarsOfPane::BarResize(CItemBar& bar) {
    m_notifications.OnBarResize(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

bool CBarsOfPane::AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) {
    bool cancel = false;
    m_notifications.OnBarParentChange(bar.GetItem().GetHandle(), bar.GetKeyValue(), newItem.GetHandle(), cancel);
    return !cancel;
}

std::optional<DATE> CBarsOfPane::Add(const CWindowListItem&, DATE from, double duration) {
    return m_time.workingTime.Add(from, duration);
}

double CBarsOfPane::Between(const CWindowListItem&, const BarDates& dates) {
    return m_time.workingTime.Between(dates.start, dates.end);
}

std::vector<DateSpan> CBarsOfPane::WorkingSpans(const CWindowListItem&, const BarDates& dates) {
    return m_time.workingTime.WorkingSpans(dates.start, dates.end);
}

std::vector<DateSpan> CBarsOfPane::NonworkingSpans(const CWindowListItem&, const BarDates& dates) {
    return m_time.workingTime.NonworkingSpans(dates.start, dates.end);
}
