/*
 * Hosts add, remove, read, change, tie and summarize bars through these members, which find them
 * by item and key and pass the work to the chart's bars, groups, summaries and undo queue. Where a
 * member may change several bars, ChangeAll, ChangeBars or ChangeSummary collects them first and
 * then changes them within one step. Members that alter the plan wrap this in ChangePlan. Handlers
 * of events can remove bars in the midst of such a loop, so each bar is checked again just before
 * its turn.
 */
#include "bars/automation/items_bars.h"

#include "bars/automation/collect_bars.h"
#include "bars/selection/chart_selection.h"
#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace COM {

// Where FindBar looks, in place of the index of its first item. -2 are both kinds of locked items.
constexpr long Everywhere = -1, OnlyTop = -3, OnlyBottom = -4;

// Passes the whole list to `change` at once, which put_ItemBar needs to move bars together. When
// nothing matches, it returns before a step or a change of the selection is opened.
template <class Changing>
HRESULT CItemsBars::ChangeAll(HITEM item, const VARIANT& key, Changing change) {
    return Call([&] {
        const std::vector<CItemBar*> bars = CollectBars(Bars(), item, key, m_defaultItem);
        if (bars.empty()) return;
        // Both stay open until the last bar is changed. They close in reverse order, the step
        // before the selection.
        const CChange selected(Chart().selection.Changes()), step(Bars().Steps());
        change(bars);
    });
}

// Handlers of events may remove any of the bars.
template <class Changing>
HRESULT CItemsBars::ChangeBars(HITEM item, const VARIANT& key, Changing change) {
    return ChangeAll(item, key, [&](const std::vector<CItemBar*>& bars) {
        for (CItemBar* bar : bars) {
            if (!bar->IsRemoved()) change(*bar);
        }
    });
}

HRESULT CItemsBars::AddBar(HITEM item, VARIANT type, VARIANT start, VARIANT end, VARIANT key, VARIANT text) {
    return ChangePlan({item}, CVariant(), [&] {
        CWindowListItem* found = FindItem(item);
        if (!found) return E_HANDLE;
        // BarsOf gives a reference, whereas FindBars may give null for an item and has to be
        // checked.
        Bars().BarsOf(*found).AddBar(key, type, start, end, text);
        return S_OK;
    });
}

HRESULT CItemsBars::RemoveBar(HITEM item, VARIANT key) {
    return ChangePlan({item}, key,
                      [&] { return ChangeBars(item, key, [](CItemBar& bar) { bar.GetBars().RemoveBar(bar); }); });
}

HRESULT CItemsBars::ClearBars(HITEM item) {
    return ChangePlan({item}, CVariant(), [&] {
        // Opened ahead of the branches, so it spans each way of clearing.
        const CChange selected(Chart().selection.Changes());
        // Only when neither the argument nor the default names an item is the whole chart meant;
        // then no item is looked up and none can be missing.
        const bool isAll = !item && !m_defaultItem;
        CWindowListItem* found = isAll ? nullptr : FindItem(item);
        if (!isAll && !found) return E_HANDLE;
        if (Chart().undoRedo.IsInStep()) {  // they shall come back with it
            // Declared before the operation, so it is destroyed after it: the removed bars stay
            // protected until the operation has been told and is gone.
            PROTECTDELETEDOBJECT protect;
            CBarOperation operation(Bars());
            // The key "<*>" selects all bars of the item, or of all items when isAll holds. They
            // go one at a time, unlike in the branches below, which empty whole lists.
            ChangeBars(item, CVariant(L"<*>"), [](CItemBar& bar) { bar.GetBars().RemoveBar(bar); });
            operation.Tell();
        } else if (isAll) {
            Bars().RemoveAllBars();
            List().RefreshLock().OnRefresh(Refresh::Rows);
        } else if (CItemBars* bars = CChartBars::FindBars(*found)) {
            bars->Clear();
        }
        return S_OK;
    });
}

HRESULT CItemsBars::get_ItemBar(HITEM item, VARIANT key, ItemBarPropertyEnum property, VARIANT* value) {
    if (!value) return E_POINTER;
    return Call([&] {
        // The count belongs to no single bar. For an item with the keys A1, A2 and B1, an empty
        // key gives 3, "<A*>" gives 2 and "B1" gives 1.
        if (property == ovBarsCount) {
            const CVariant all(L"<*>");
            const bool isAll = VariantToKey(CHostValue(key)).empty();
            const auto count = CollectBars(Bars(), item, isAll ? all : key, m_defaultItem).size();
            Answer(value, CVariant(static_cast<long>(count)));
            return S_OK;
        }
        CItemBar* bar = nullptr;
        // Across the whole chart the first match answers, and the key may be a mask. With an item
        // or a default, FindBar looks for one bar.
        if (!item && !m_defaultItem) {
            const std::vector<CItemBar*> bars = CollectBars(Bars(), item, key, 0);
            if (!bars.empty()) bar = bars.front();
        } else {
            if (!FindItem(item)) return E_POINTER;
            bar = FindBar(item, key);
        }
        // A missing bar isn't an error: the host's variable stays as it was and the call succeeds,
        // whereas a missing item gives E_POINTER.
        if (bar) Answer(value, bar->GetProperty(property));
        return S_OK;
    });
}

HRESULT CItemsBars::put_ItemBar(HITEM item, VARIANT key, ItemBarPropertyEnum property, VARIANT value) {
    // A move shifts all the bars by the same number of days in a single MoveEach. Other properties
    // are set bar by bar.
    if (property == ovBarMove) {
        const double days = VariantToNumber(CHostValue(value));
        return ChangePlan({item}, key, [&] {
            return ChangeAll(item, key, [&](const auto& bars) { Bars().Changes().MoveEach(bars, days); });
        });
    }
    return ChangeBars(item, key, [&](CItemBar& bar) { bar.SetProperty(property, value); });
}

HRESULT CItemsBars::get_FirstItemBar(HITEM item, VARIANT* key) {
    // A host walks the bars of an item by passing the key it gets here to get_NextItemBar, until
    // an empty value marks the end.
    return ReadItem(item, key, [](CWindowListItem& found) {
        CItemBars* bars = CChartBars::FindBars(found);
        const CItemBar* first = bars ? bars->GetFirst() : nullptr;
        return first ? CVariant(first->GetKey()) : CVariant();
    });
}

HRESULT CItemsBars::get_NextItemBar(HITEM item, VARIANT key, VARIANT* next) {
    return ReadItem(item, next, [&](CWindowListItem& found) {
        CItemBars* bars = CChartBars::FindBars(found);
        const CItemBar* bar = bars ? bars->GetNext(VariantToKey(CHostValue(key))) : nullptr;
        return bar ? CVariant(bar->GetKey()) : CVariant();
    });
}

HRESULT CItemsBars::get_FindBar(VARIANT key, VARIANT start, HITEM* item) {
    return Read(item, [&]() -> HITEM {
        const std::wstring name = VariantToKey(CHostValue(key));
        const auto findInTree = [&](long first) -> HITEM {
            const CItemBar* bar = Bars().Index().Find(name, first);
            return bar ? bar->GetItem().GetHandle() : 0;
        };
        const auto findLocked = [&](VAlignmentEnum alignment) -> HITEM {
            for (const CWindowListItem* locked : Items().Locked().Of(alignment)) {
                if (CChartBars::FindBar(*locked, name)) return locked->GetHandle();
            }
            return 0;
        };
        const long from = VariantToLong(CHostValue(start));
        if (from == OnlyBottom) return findLocked(ovBottom);
        // A start of 5 searches the index from 5 on; numbers below -4 count as 0.
        if (from >= 0 || from < OnlyBottom) return findInTree(std::max(from, 0L));
        // For -3 the search ends here, found or not; -1 and -2 go on.
        if (const HITEM found = findLocked(ovTop); found || from == OnlyTop) return found;
        // Only -1 looks among the unlocked items, between the top and the bottom ones; -2 goes
        // straight to the bottom.
        if (const HITEM found = from == Everywhere ? findInTree(0) : 0) return found;
        return findLocked(ovBottom);
    });
}

HRESULT CItemsBars::get_IntersectBars(HITEM itemA, VARIANT keyA, HITEM itemB, VARIANT keyB, long* relation) {
    return Read(relation, [&] {
        const CItemBar* a = FindBar(itemA, keyA);
        // A is looked up first, so the answer is -2 when both are missing.
        if (!a) return -2;
        const CItemBar* b = FindBar(itemB, keyB);
        if (!b) return 2;
        // Bars that only touch don't intersect: with A from day 1 to 3 and B from 3 to 5, B's
        // start isn't less than A's end, which gives 1. Swapped, this test passes and the next one
        // gives -1.
        if (!DateLess(b->GetDates().start, a->GetDates().end)) return 1;
        return DateLess(a->GetDates().start, b->GetDates().end) ? 0 : -1;
    });
}

HRESULT CItemsBars::GroupBars(HITEM itemA, VARIANT keyA, VARIANT_BOOL startA, HITEM itemB, VARIANT keyB,
                              VARIANT_BOOL startB, VARIANT flags, VARIANT numbers) {
    const HRESULT result = ChangePlan({itemA, itemB}, keyA, [&] {
        CItemBar* a = FindBar(itemA, keyA);
        CItemBar* b = FindBar(itemB, keyB);
        // S_FALSE is a success code, so a host notices a missing bar only if it compares the
        // result.
        if (!a || !b) return S_FALSE;
        // Opened before the step and therefore released after it, when both bars are tied.
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Rows);
        const CChange step(Bars().Steps());
        Bars().Groups().GroupBars(*a, startA != 0, *b, startB != 0, VariantToLong(CHostValue(flags)),
                                  CHostValue(numbers));
        return S_OK;
    });
    // The function above returns only S_OK or S_FALSE, so an E_HANDLE comes from ChangePlan
    // itself; hosts get E_POINTER for it.
    return result == E_HANDLE ? E_POINTER : result;
}

HRESULT CItemsBars::UngroupBars(HITEM itemA, VARIANT keyA, HITEM itemB, VARIANT keyB) {
    return ChangePlan({itemA, itemB}, keyA, [&] {
        // Without any item all groups go, whatever the keys say. Otherwise A is required: with B
        // only the pair is untied, without B all that A is tied to. Only the pair is answered with
        // S_OK.
        if (!itemA && !itemB) {
            Bars().Groups().Clear();
            return S_FALSE;
        }
        CItemBar* a = FindBar(itemA, keyA);
        CItemBar* b = FindBar(itemB, keyB);
        if (!a) return S_FALSE;
        if (b) {
            Bars().Groups().UngroupBars(*a, *b);
            return S_OK;
        }
        Bars().Groups().UngroupAll(*a);
        return S_FALSE;
    });
}

// Shared by defining and undefining: finds the one summary bar, collects the others and calls
// `change` for each pair within one step.
template <class Changing>
HRESULT CItemsBars::ChangeSummary(HITEM summaryItem, const VARIANT& summaryKey, HITEM item, const VARIANT& key,
                                  Changing change) {
    return ChangePlan({summaryItem, item}, summaryKey, [&] {
        CItemBar* summary = FindBar(summaryItem, summaryKey);
        if (!summary) return S_FALSE;
        // Negative items are counted from the summary bar's own item, not from m_defaultItem: with
        // the summary on item 7, -1 means the children of 7. For item 0 the default is 0 too,
        // which makes CollectBars search all items.
        const std::vector<CItemBar*> bars = CollectBars(Bars(), item, key, item ? summary->GetItem().GetHandle() : 0);
        if (bars.empty()) return S_FALSE;
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Rows);
        const CChange step(Bars().Steps());
        for (CItemBar* bar : bars) {
            // The summary bar is checked each time as well, because a handler may remove it while
            // the others are worked on.
            if (!bar->IsRemoved() && !summary->IsRemoved()) change(*summary, *bar);
        }
        return S_OK;
    });
}

HRESULT CItemsBars::DefineSummaryBars(HITEM summaryItem, VARIANT summaryKey, HITEM item, VARIANT key) {
    return ChangeSummary(summaryItem, summaryKey, item, key,
                         [this](CItemBar& summary, CItemBar& bar) { Bars().Summaries().Define(summary, bar); });
}

HRESULT CItemsBars::UndefineSummaryBars(HITEM summaryItem, VARIANT summaryKey, HITEM item, VARIANT key) {
    return ChangeSummary(summaryItem, summaryKey, item, key,
                         [this](CItemBar& summary, CItemBar& bar) { Bars().Summaries().Undefine(summary, bar); });
}

HRESULT CItemsBars::get_StartUpdateBar(HITEM item, VARIANT key, long* update) {
    if (!update) return E_POINTER;
    return Call([&] {
        if (!FindItem(item)) return E_POINTER;
        // Without such a bar no update is started and the host's number stays as it was. A number
        // given here is what EndUpdateBar expects.
        if (CItemBar* bar = FindBar(item, key)) *update = Chart().undoRedo.StartUpdate(*bar);
        return S_OK;
    });
}

HRESULT CItemsBars::EndUpdateBar(long update) {
    return Call([&] { Chart().undoRedo.EndUpdate(update); });
}

HRESULT CItemsBars::get_AllowCellValueToItemBar(VARIANT_BOOL* allow) {
    return Read(allow, [&] { return Items().settings.allowCellValueToItemBar; });
}

HRESULT CItemsBars::put_AllowCellValueToItemBar(VARIANT_BOOL allow) {
    return Call([&] {
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Layout);
        // VARIANT_TRUE is -1, so the flag is compared with 0 and not with 1.
        Items().settings.allowCellValueToItemBar = allow != 0;
    });
}

HRESULT CItemsBars::CellValueToItemBar(VARIANT item, VARIANT column, ItemBarPropertyEnum property, VARIANT key) {
    return ChangeCell(item, column, [&](CWindowListCell& cell) {
        std::optional<BarValue>& shown = cell.EditAttributes().barValue;
        // A negative property takes the link off the cell. Otherwise the property and the key are
        // stored without checking that such a bar exists.
        shown = property < 0 ? std::nullopt : std::optional(BarValue{property, CVariant(key)});
    });
}

}  // namespace COM
