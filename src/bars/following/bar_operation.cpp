/*
 * Gathers what changes in bars while it lives: m_places, m_percents and m_items keep the first
 * state that observer calls report. The constructor registers with the chart and raises its
 * operation count; End lowers that count. Tell calls End before it names the bars that differ, and
 * PutBack restores items first, then dates.
 */
#include "bars/following/bar_operation.h"

#include "bars/chart_bars.h"
#include "platform/deferred_deletion.h"

CBarOperation::CBarOperation(CChartBars& bars) : m_bars(bars), m_places(bars) {
    m_bars.Observers().Add(*this);
    m_bars.m_operations++;
}

CBarOperation::~CBarOperation() {
    Guarded([this] { End(); });
    m_bars.Observers().Remove(*this);
}

void CBarOperation::End() {
    // Tell may have ended it already; the destructor must not lower the count twice.
    if (std::exchange(m_isOver, true)) return;
    m_bars.m_operations--;
    m_bars.Cells().Tell();
}

void CBarOperation::Tell(const std::vector<CItemBar*>& first) {
    PROTECTDELETEDOBJECT protect;
    BarSet changed;
    for (const BarChange& change : m_places.GetMoved()) changed.insert(change.bar);
    for (const auto& [bar, before] : m_percents) {
        if (bar->GetPercent() != before) changed.insert(bar);
    }
    End();
    std::vector<CItemBar*> told;
    for (CItemBar* bar : first) {
        // Extracting keeps a bar listed twice from being told twice.
        if (const auto at = changed.extract(bar)) told.push_back(at.value());
    }
    told.insert(told.end(), changed.begin(), changed.end());
    m_bars.Changes().TellResized(told);
}

void CBarOperation::PutBack(const std::function<bool(const CItemBar&)>& isMeant) {
    std::vector<std::pair<CItemBar*, CWindowListItem*>> taken;
    for (const auto& [bar, item] : m_items) {
        if (&bar->GetItem() != item && item->GetHandle() && isMeant(*bar)) taken.emplace_back(bar, item);
    }
    for (const auto& [bar, item] : taken) m_bars.Changes().PutItem(*bar, *item);
    m_places.PutBack(isMeant);
}

void CBarOperation::ForgetBar(CItemBar& bar) {
    m_percents.erase(&bar);
    m_items.erase(&bar);
}

void CBarOperation::ForgetAllBars() {
    m_percents.clear();
    m_items.clear();
}
