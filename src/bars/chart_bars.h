// The bars of all items of a list: how they are found, what they share, and who is told of them.
#pragma once

#include "bars/following/bar_changes.h"
#include "bars/following/bar_operation.h"
#include "bars/following/group_bars.h"
#include "bars/following/summary_bars.h"
#include "bars/item/bar_index.h"
#include "bars/item/bars_owner.h"
#include "bars/item/bound_cells.h"
#include "bars/item/item_bars.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "model/observers.h"
#include "platform/changes.h"

struct CChartModel;

// Without a window, as the items. It ends before them.
class CChartBars : private IItemObserver {
public:
    CChartBars(CWindowListItems& items, IBarsOwner& owner, CChartModel& model);
    ~CChartBars() override;

    // Null for an item that never had bars.
    static CItemBars* FindBars(const CWindowListItem& item) { return static_cast<CItemBars*>(item.extension.get()); }
    CItemBars& BarsOf(CWindowListItem& item);
    static CItemBar* FindBar(const CWindowListItem& item, const std::wstring& key);
    static CItemBar* FindBar(const CWindowListCell& cell);  // of which it shows a property
    template <class Action>
    void ForEachBar(Action action);  // which neither adds nor removes items
    void RemoveAllBars();

    // ShowEmptyBars and its unit: as many units are added to the end of each bar where it is shown.
    short GetShowEmptyBars() const { return m_emptyBars; }
    void SetShowEmptyBars(long units) { m_emptyBars = static_cast<short>(units < 0 ? 0 : units); }
    long GetShowEmptyBarsUnit() const { return m_emptyBarsUnit; }
    void SetShowEmptyBarsUnit(long unit) { m_emptyBarsUnit = unit; }
    double GetEmptyBarSpan() const;  // in days
    BarDates GetShownDates(const BarDates& dates) const { return {dates.start, dates.end + GetEmptyBarSpan()}; }

    // What changes while one lasts is one step for whoever records it.
    CChanges& Steps() { return m_steps; }

    CBarChanges& Changes() { return m_changes; }
    CGroupBars& Groups() { return m_groups; }
    CSummaryBars& Summaries() { return m_summaries; }
    CBoundCells& Cells() { return m_cells; }
    bool IsOperating() const { return m_operations != 0; }  // a CBarOperation lasts
    CBarIndex& Index() { return m_index; }
    APPEARANCE::CMapSkinObjectRootExts& Backgrounds() { return m_backgrounds; }

    CWindowListItems& Items() const { return m_items; }
    IBarsOwner& GetOwner() const { return m_owner; }
    CChartModel& GetModel() const { return m_model; }  // links, and what else there is about the bars
    CObservers<IBarObserver>& Observers() { return m_observers; }
    void RefreshItem(CWindowListItem& item);  // with the cells that show something of its bars
    static unsigned NextNumber();             // no other bar of the process has it

private:
    friend class CBarOperation;

    void ForgetItem(CWindowListItem& item) override;
    void AfterItemsRemoved() override;
    void ForgetAllItems() override;
    void ItemsReordered() override { m_index.Forget(); }

    CWindowListItems& m_items;
    IBarsOwner& m_owner;
    CChartModel& m_model;
    CObservers<IBarObserver> m_observers;
    CChanges m_steps{[this](unsigned) { m_observers.Tell(&IBarObserver::StepEnded); }};
    CGroupBars m_groups{*this};
    CSummaryBars m_summaries{*this};
    CBarChanges m_changes{*this};
    CBoundCells m_cells{*this};
    CBarIndex m_index{m_items};
    APPEARANCE::CMapSkinObjectRootExts m_backgrounds;
    unsigned m_operations = 0;
    std::unique_ptr<CBarOperation> m_removal;  // of an item that has bars
    short m_emptyBars = 0;
    long m_emptyBarsUnit = ovDay;
};

template <class Action>
void CChartBars::ForEachBar(Action action) {
    m_items.ForEachItem([&](const CWindowListItem& item) {
        CItemBars* bars = FindBars(item);
        if (!bars) return;
        for (CItemBar& bar : bars->All()) action(bar);
    });
}
