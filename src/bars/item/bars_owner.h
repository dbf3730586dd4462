// What bars and links ask and tell whoever shows them. The defaults are those of a plan that nobody shows.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "bars/item/bar_dates.h"
#include "model/handle_table.h"
#include "model/observers.h"
#include "platform/com/error.h"
#include "timescale/calendar/working_time.h"
#include "typelib/ovtrovel.h"

class CItemBar;
class CViewItemBar;
class CWindowListItem;

// Time in which somebody works, with the days off of the chart and those of the item. Durations are days.
struct IWorkingTime {
    virtual ~IWorkingTime() = default;

    // Back for a negative duration. None when it can't be told.
    virtual std::optional<DATE> Add(const CWindowListItem& item, DATE from, double duration) { return from + duration; }
    virtual double Between(const CWindowListItem& item, const BarDates& dates) { return dates.Length(); }
    // The stretches of working time between the dates, or those of the other.
    virtual std::vector<DateSpan> WorkingSpans(const CWindowListItem& item, const BarDates& dates) {
        return {{dates.start, dates.end}};
    }
    virtual std::vector<DateSpan> NonworkingSpans(const CWindowListItem& item, const BarDates& dates) { return {}; }
};

// Whatever fires an event lets the host do anything: the bars that are still needed are looked at again afterwards.
struct IBarsOwner {
    virtual ~IBarsOwner() = default;
    static IBarsOwner& Nobody() {
        static IBarsOwner nobody;
        return nobody;
    }

    // What the bars of a type come with; null when there is no such type.
    virtual const CViewItemBar* FindTypeDefaults(const std::wstring& type) { return nullptr; }
    virtual bool AllowsResizing(const std::wstring& type) { return true; }
    // Whether bars of the types are arranged together where they overlap.
    virtual bool AreTypesOverlaid(const std::wstring& type, const std::wstring& other) { return type == other; }

    virtual IWorkingTime& WorkingTime() {
        static IWorkingTime everyDay;
        return everyDay;
    }

    // Around all that one call changes.
    virtual void StartChanging(BarOperationEnum operation) {}
    virtual void EndChanging(BarOperationEnum operation) {}

    virtual void BarResizing(CItemBar& bar) {}  // the dates of the bar that the host works on have changed
    virtual void BarResize(CItemBar& bar) {}    // so have those of this one, whoever changed them
    virtual bool AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) { return true; }
    virtual void LinkAdded(const std::wstring& key) {}
    virtual void SelectionChanged() {}

    // Links, ties, notes or what is selected. A row with other bars is refreshed by the list.
    virtual void Repaint() {}

    // Where the chart is scrolled to: an undone change comes back into view.
    virtual DATE GetFirstDate() { return 0; }
    virtual void SetFirstDate(DATE date) {}
};

struct BarChange {
    CItemBar* bar;
    BarDates before;
};

// A place in the plan, as it was.
struct BarPlace {
    HITEM item;
    std::wstring key;
    unsigned bar;  // its number; 0 for none
    BarDates dates;
};

struct SGroupBar;

// Who keeps references to bars, or a record of their changes, is told here.
struct IBarObserver {
    virtual ~IBarObserver() = default;

    virtual void BarAdded(CItemBar& bar) {}
    virtual void BarRemoving(CItemBar& bar) {}  // by the host: it may want it back
    // Nobody may hold a pointer to the bar after this, however it goes.
    virtual void ForgetBar(CItemBar& bar) {}
    virtual void ForgetAllBars() {}  // ForgetBar isn't called for each

    virtual void BarsChanged(const std::vector<BarChange>& changes) {}  // their dates, by one call of the host
    virtual void PercentChanged(CItemBar& bar, double before) {}
    virtual void KeyChanged(CItemBar& bar, const std::wstring& before) {}
    virtual void ItemChanged(CItemBar& bar, CWindowListItem& before) {}

    // Whoever edits the cells that show them hears first how all bars were, also those that only follow.
    virtual void CellsAreTold(const std::vector<BarPlace>& before) {}
    virtual void StepEnded() {}  // all that one call of the host has changed is told

    // What is changed on a bar between the two is one change.
    virtual void BarUpdating(CItemBar& bar) {}
    virtual void BarUpdated(CItemBar& bar) {}
    // While the user pulls bars they are changed at each step. What counts is where they end.
    virtual void PullStarted() {}
    virtual void PullEnded() {}

    virtual void SummaryDefined(CItemBar& summary, CItemBar& child, const BarDates& before) {}
    virtual void SummaryUndefining(CItemBar& summary, CItemBar& child) {}
    // `kept` tells which of them keep their length without the tie: CGroupBars::GetKept.
    virtual void BarsGrouped(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {}
    virtual void BarsUngrouping(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {}
};

// Observers see the bar before and after, whatever changes on it meanwhile.
class CBarUpdate {
public:
    CBarUpdate(CObservers<IBarObserver>& observers, CItemBar& bar) : m_observers(observers), m_bar(bar) {
        m_observers.Tell(&IBarObserver::BarUpdating, m_bar);
    }
    ~CBarUpdate() {
        Guarded([this] { m_observers.Tell(&IBarObserver::BarUpdated, m_bar); });
    }
    CBarUpdate(const CBarUpdate&) = delete;
    CBarUpdate& operator=(const CBarUpdate&) = delete;

private:
    CObservers<IBarObserver>& m_observers;
    CItemBar& m_bar;
};
