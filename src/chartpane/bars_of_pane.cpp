#include "chartpane/bars_of_pane.h"

#include <algorithm>

#include "bars/item/item_bar.h"
#include "bars/links/link_queries.h"
#include "bars/scheduling/scheduler.h"
#include "bars/types/view_bars.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/window_pane.h"
#include "model/item.h"

CBarsOfPane::CBarsOfPane(IChartNotifications& notifications, CWindowPane& pane)
    : m_notifications(notifications), m_pane(pane), m_workingTime(pane.time.workingTime) {}

void CBarsOfPane::RefreshRow(CWindowListItem& item) { m_pane.Host().RefreshRow(item); }

const CViewItemBar* CBarsOfPane::FindTypeDefaults(const std::wstring& type) {
    const CViewBar* found = m_pane.barTypes->Find(type);
    return found ? &found->defaults : nullptr;
}

bool CBarsOfPane::AllowsResizing(const std::wstring& type) {
    const CViewBar* found = m_pane.barTypes->Find(type);
    return !found || found->AllowsResizing();
}

bool CBarsOfPane::AreTypesOverlaid(const std::wstring& type, const std::wstring& other) {
    const CViewBar* const one = m_pane.barTypes->Find(type);
    const CViewBar* const two = m_pane.barTypes->Find(other);
    if (type == other || !one || !two) return type == other;
    const std::vector<const CViewBar*> group = one->GetOverlaidGroupTypes();
    return one == two || std::find(group.begin(), group.end(), two) != group.end();
}

IWorkingTime& CBarsOfPane::WorkingTime() {
    m_workingTime.allowNonworkingBars = m_pane.settings.allowNonworkingBars;
    return m_workingTime;
}

void CBarsOfPane::StartChanging(BarOperationEnum operation) { m_notifications.OnChartStartChanging(operation); }
void CBarsOfPane::EndChanging(BarOperationEnum operation) { m_notifications.OnChartEndChanging(operation); }

void CBarsOfPane::BarResizing(CItemBar& bar) {
    m_notifications.OnBarResizing(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

// While the user pulls bars the host hears of their steps, and at the end once of each bar.
void CBarsOfPane::BarResize(CItemBar& bar) {
    if (m_pane.pulled) return;
    m_notifications.OnBarResize(bar.GetItem().GetHandle(), bar.GetKeyValue());
}

bool CBarsOfPane::AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) {
    bool cancel = false;
    m_notifications.OnBarParentChange(bar.GetItem().GetHandle(), bar.GetKeyValue(), newItem.GetHandle(), cancel);
    return !cancel;
}

bool CBarsOfPane::IsSelected(const CItemBar& bar) {
    return bar.IsSelectable() && m_pane.Model().selection.IsSelected(const_cast<CItemBar*>(&bar));
}
bool CBarsOfPane::IsSelected(const CLinkBars& link) {
    return m_pane.Model().selection.IsSelected(const_cast<CLinkBars*>(&link));
}
void CBarsOfPane::SelectObject(const ChartObject& object, bool select) {
    CChartSelection& selection = m_pane.Model().selection;
    select ? selection.Select(object) : selection.Unselect(object);
}
bool CBarsOfPane::AreBarsSelected() { return m_pane.Model().selection.HasBars(); }
void CBarsOfPane::RepaintSelection() { m_pane.Host().RepaintChart(); }
void CBarsOfPane::SelectionChanged() { m_notifications.OnChartSelectionChanged(); }

bool CBarsOfPane::IsOnCriticalPath(const CItemBar& bar) { return m_pane.Model().scheduler.IsOnCriticalPath(bar); }

std::vector<std::wstring> CBarsOfPane::LinksOf(CItemBar& bar, LinkDirection direction, LinkDepth depth) {
    std::vector<std::wstring> keys;
    for (const CLinkBars* link : CollectLinksOf(m_pane.Model().links, bar, direction, depth)) {
        keys.push_back(link->GetKey());
    }
    return keys;
}

std::vector<CItemBar*> CBarsOfPane::LinkedBars(CItemBar& bar, LinkDirection direction, LinkDepth depth) {
    return CollectLinkedBars(m_pane.Model().links, bar, direction, depth);
}

long CBarsOfPane::StartUpdate(CItemBar& bar) { return m_pane.Model().undoRedo.StartUpdate(bar); }
void CBarsOfPane::EndUpdate(long update) { m_pane.Model().undoRedo.EndUpdate(update); }

DATE CBarsOfPane::GetFirstDate() { return m_pane.time.scale.GetFirstVisibleDate(); }
void CBarsOfPane::SetFirstDate(DATE date) { m_pane.time.SetFirstVisibleDate(date); }

void CBarsOfPane::RefreshLinks() { m_pane.Host().RepaintChart(); }
void CBarsOfPane::RefreshNotes() { m_pane.Host().RepaintChart(); }

void CBarsOfPane::LinkAdded(const std::wstring& key) { m_notifications.OnAddLink(key); }
