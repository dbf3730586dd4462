/*
 * Links the bars to the pane that shows them. Questions about a bar's type are answered from the
 * pane's bar types by name, with a fallback for names that are not found there. What happens to
 * bars goes out as notifications that identify a bar by its item's handle and its key.
 */
#include "chartpane/bars_of_pane.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/types/view_bars.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/item.h"

// Uses pane.time already, so the pane must have built it before this object.
CBarsOfPane::CBarsOfPane(IChartNotifications& notifications, CWindowPane& pane)
    : m_notifications(notifications), m_pane(pane), m_workingTime(pane.time.workingTime) {}

// The result points into the type itself and is good only as long as that type exists; null means
// there is no such type.
const CViewItemBar* CBarsOfPane::FindTypeDefaults(const std::wstring& type) {
    const CViewBar* found = m_pane.barTypes->Find(type);
    return found ? &found->defaults : nullptr;
}

bool CBarsOfPane::AllowsResizing(const std::wstring& type) {
    const CViewBar* found = m_pane.barTypes->Find(type);
    // A bar whose type is unknown may be resized.
    return !found || found->AllowsResizing();
}

bool CBarsOfPane::AreTypesOverlaid(const std::wstring& type, const std::wstring& other) {
    const CViewBar* const one = m_pane.barTypes->Find(type);
    const CViewBar* const two = m_pane.barTypes->Find(other);
    // If a type is unknown the names alone decide: equal names overlay, different ones do not.
    if (type == other || !one || !two) return type == other;
    const std::vector<const CViewBar*> group = one->GetOverlaidGroupTypes();
    // Only the group of the first type is searched.
    return one == two || std::find(group.begin(), group.end(), two) != group.end();
}

IWorkingTime& CBarsOfPane::WorkingTime() {
    // Copied at each call, so a changed setting takes effect the next time the bars ask.
    m_workingTime.allowNonworkingBars = m_pane.settings.allowNonworkingBars;
    return m_workingTime;
}

void CBarsOfPane::StartChanging(BarOperationEnum operation) { m_notifications.OnChartStartChanging(operation); }
void CBarsOfPane::EndChanging(BarOperationEnum operation) { m_notifications.OnChartEndChanging(operation); }

void CBarsOfPane::BarResizing(CItemBar& bar) {
    m_notifications.OnBarResizing(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

void CBarsOfPane::BarResize(CItemBar& bar) {
    m_notifications.OnBarResize(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

bool CBarsOfPane::AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) {
    // Stays false unless the notification sets it, so a move is allowed by default.
    bool cancel = false;
    m_notifications.OnBarParentChange(bar.GetItem().GetHandle(), bar.GetKeyValue(), newItem.GetHandle(), cancel);
    return !cancel;
}

void CBarsOfPane::LinkAdded(const std::wstring& key) { m_notifications.OnAddLink(key); }
void CBarsOfPane::SelectionChanged() {
    AnnounceSelection(m_pane);
    m_notifications.OnChartSelectionChanged();
}

void CBarsOfPane::Repaint() {
    m_pane.Host().RepaintChart();
    // Repainting alone would leave the cells unaware that relations between bars have changed.
    m_pane.Host().ChartModel().bars.Cells().RelationsChanged();
}

DATE CBarsOfPane::GetFirstDate() { return m_pane.time.scale.GetNextFirstDate(); }
void CBarsOfPane::SetFirstDate(DATE date) { m_pane.time.SetFirstVisibleDate(date); }
