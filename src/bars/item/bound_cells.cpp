/*
 * Carries changes of bars into the cells that show them. The observer methods note in m_untold,
 * for each place (item and key), how it was before its first change. Tell takes that batch once no
 * operation is running, announces the earlier state to the observers, and edits the cells that
 * differ through the owner of the list. During undo and redo some cells keep their own value, and
 * the bars of that row read the cells instead. PutBack goes the other way and returns bars to
 * recorded places.
 */
#include "bars/item/bound_cells.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/item/bar_properties.h"
#include "bars/item/bars_from_cells.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"

namespace {

bool FollowsDates(long property, const BarDates& before, const BarDates& now) {
    switch (TimeToldBy(property)) {
        case BarTime::Nothing:
            return false;
        case BarTime::Start:
            return now.start != before.start;
        case BarTime::End:
        case BarTime::LastDay:
            return now.end != before.end;
        case BarTime::Length:
            // Moving a bar can change its computed length by a rounding error, so lengths are
            // compared with a tolerance.
            return !DatesNear(now.Length(), before.Length());
        default:
            // Working time and the like depend on both dates, so a change of either counts.
            return now != before;
    }
}

}  // namespace

// Marks a property of a place as being written, for as long as the edit lasts. Tell skips marked
// cells, so a handler that changes the bar again doesn't start a second edit of the same cell. The
// destructor takes the mark away also when an edit throws.
class CBoundCells::CTelling {
public:
    CTelling(CBoundCells& cells, const Place& place, long property)
        : m_told(cells.m_told), m_added(m_told.emplace(place, property).first) {}
    ~CTelling() { m_told.erase(m_added); }
    CTelling(const CTelling&) = delete;
    CTelling& operator=(const CTelling&) = delete;

private:
    std::set<std::pair<Place, long>>& m_told;
    // Stays valid while nested edits add and remove other marks, as iterators of a set do.
    const std::set<std::pair<Place, long>>::iterator m_added;
};

// The chart must outlive this object, whose destructor signs off there.
CBoundCells::CBoundCells(CChartBars& chart) : m_chart(chart) { m_chart.Observers().Add(*this); }
CBoundCells::~CBoundCells() { m_chart.Observers().Remove(*this); }

bool CBoundCells::AreShown() const { return !areQuiet && m_chart.Items().settings.allowCellValueToItemBar; }

// What changes in the row `source` isn't noted for its cells.
bool CBoundCells::Hear(const CWindowListItem& item) const { return AreShown() && item.GetHandle() != source; }

void CBoundCells::RelationsChanged() const {
    // Only a repaint: no cell gets a value and nothing is noted.
    if (AreShown()) m_chart.Items().GetOwner().RefreshAll(Refresh::Paint);
}

bool CBoundCells::AreIn(const CWindowListItem& item) const {
    if (!AreShown()) return false;
    for (long column = 0; column < m_chart.Items().GetColumns().GetCount(); column++) {
        const CWindowListCell* cell = item.GetCell(column);
        if (cell && cell->GetBarValue()) return true;
    }
    return false;
}

bool CBoundCells::AreToldOf(const CItemBar& bar, long property) const {
    return !m_told.empty() && m_told.contains({{bar.GetItem().GetHandle(), bar.GetKey()}, property});
}

// Of several changes the first tells how it was.
CBoundCells::News& CBoundCells::NewsOf(const CWindowListItem& item, const std::wstring& key, unsigned bar,
                                       const BarDates& dates) {
    // The size before the insertion serves as the turn of the entry, since the map itself sorts by
    // place. try_emplace leaves an existing entry alone.
    const bool isReplayed = m_chart.GetModel().undoRedo.IsReplaying();
    std::map<Place, News>& news = m_untold.news;
    return news.try_emplace({item.GetHandle(), key}, News{bar, dates, news.size(), isReplayed}).first->second;
}

void CBoundCells::PropertiesChanged(CItemBar& bar, std::initializer_list<long> properties) {
    if (!Hear(bar.GetItem())) return;
    NewsOf(bar.GetItem(), bar.GetKey(), bar.GetNumber(), bar.GetDates()).properties.insert(properties);
    // Told at once, unless Tell finds an operation running; then the news waits for a later call.
    Tell();
}

void CBoundCells::BarAdded(CItemBar& bar) {
    if (!Hear(bar.GetItem())) return;
    // Number 0 says that no bar was here. If the place already has news with this bar's own
    // number, the bar went and came back within one batch, and counts as rebuilt.
    News& news = NewsOf(bar.GetItem(), bar.GetKey(), 0, {});
    news.isRebuilt = news.bar == bar.GetNumber();
}

void CBoundCells::ForgetBar(CItemBar& bar) {
    m_untold.handedOver.erase(bar.GetNumber());
    if (Hear(bar.GetItem())) NewsOf(bar.GetItem(), bar.GetKey(), bar.GetNumber(), bar.GetDates());
}

void CBoundCells::BarsChanged(const std::vector<BarChange>& changes) {
    for (const auto& [bar, before] : changes) {
        if (Hear(bar->GetItem())) NewsOf(bar->GetItem(), bar->GetKey(), bar->GetNumber(), before);
    }
}

void CBoundCells::KeyChanged(CItemBar& bar, const std::wstring& before) {
    if (!Hear(bar.GetItem())) return;
    // To the cells a new key is one bar gone and another come. The place that was left is noted
    // first, and PutBack relies on this order.
    NewsOf(bar.GetItem(), before, bar.GetNumber(), bar.GetDates());
    NewsOf(bar.GetItem(), bar.GetKey(), 0, {});
}

void CBoundCells::ItemChanged(CItemBar& bar, CWindowListItem& before) {
    if (!AreShown()) return;
    // The number lets Tell distinguish a bar that changed rows from one that was removed or added.
    m_untold.handedOver.insert(bar.GetNumber());
    NewsOf(before, bar.GetKey(), bar.GetNumber(), bar.GetDates());
    NewsOf(bar.GetItem(), bar.GetKey(), 0, {});
}

void CBoundCells::Tell() {
    // The news is kept when this returns early, and a later call tells it.
    if (m_untold.news.empty() || areQuiet || source || m_chart.IsOperating()) return;
    PROTECTDELETEDOBJECT protect;
    const CChange edits(m_chart.Items().Edits());
    // Handlers may change bars during the edits below; their news goes into a fresh batch and not
    // into the one being walked.
    const Untold told = std::exchange(m_untold, {});
    // Linked to the batch of an outer call, so that AreBehind sees those still being told.
    const Telling telling{told.news, m_telling};
    const CValueScope<const Telling*> current(m_telling, &telling);
    std::vector<const std::pair<const Place, News>*> inOrder;
    for (const auto& one : told.news) inOrder.push_back(&one);
    std::ranges::sort(inOrder, {}, [](const auto* one) { return one->second.turn; });
    const auto isHandedOver = [&](const Place& place) {
        const CWindowListItem* item = m_chart.Items().FindItem(place.first);
        const CItemBar* bar = item ? CChartBars::FindBar(*item, place.second) : nullptr;
        return bar && told.handedOver.contains(bar->GetNumber());
    };
    std::vector<BarPlace> before;
    for (const auto* one : inOrder) {
        const auto& [place, news] = *one;
        // Left out is a place that had no bar and gets one back by undo or redo, unless that bar
        // came from another row.
        if (news.bar || !news.isReplayed || isHandedOver(place)) {
            before.push_back({place.first, place.second, news.bar, news.dates});
        }
    }
    // Must come before the first edit, while the cells still hold their old values.
    m_chart.Observers().Tell(&IBarObserver::CellsAreTold, before);
    std::set<HITEM> following;
    for (const auto* one : inOrder) {
        const auto& [place, news] = *one;
        if (!Tell(place, news, told.handedOver.contains(news.bar))) following.insert(place.first);
    }
    // Before the bars read their rows, or they would take the values that are about to be
    // replaced.
    for (const auto& [cell, value] : told.takenBack) TakeBack(cell, value);
    // Others may have written there since.
    const CFlagScope unrecorded = m_chart.GetModel().undoRedo.Pause();
    // Handlers may have removed rows, so each is looked up by its handle again.
    for (const HITEM item : following) {
        if (CWindowListItem* found = m_chart.Items().FindItem(item)) TakeFromCells(m_chart, *found);
    }
}

bool CBoundCells::AreBehind(HITEM item) const {
    const auto has = [item](const std::map<Place, News>& news) {
        // An empty key sorts before others, so this finds the first place of the item whatever its
        // keys are.
        const auto at = news.lower_bound({item, {}});
        return at != news.end() && at->first.first == item;
    };
    bool areBehind = has(m_untold.news);
    for (const Telling* telling = m_telling; telling; telling = telling->outer) areBehind |= has(telling->news);
    return areBehind;
}

void CBoundCells::PutBack(const std::vector<BarPlace>& before) {
    // What is put back here isn't noted as news.
    const CFlagScope quiet(areQuiet);
    CWindowListItems& items = m_chart.Items();
    const auto findAt = [&](const BarPlace& place) {
        const CWindowListItem* item = items.FindItem(place.item);
        return item ? CChartBars::FindBar(*item, place.key) : nullptr;
    };
    // The bars that stand at these places now, by number. Each is taken out when it is dealt with,
    // so it counts once.
    std::map<unsigned, CItemBar*> bars;
    for (const BarPlace& place : before) {
        if (CItemBar* bar = findAt(place)) bars.emplace(bar->GetNumber(), bar);
    }
    // Of several places of a bar the first counts.
    std::vector<NewBarDates> dates;
    std::vector<const BarPlace*> filled;
    for (const BarPlace& place : before) {
        const CItemBar* added = place.bar ? nullptr : findAt(place);
        // No bar was here before, so one that stands here now was added, unless an earlier place
        // has claimed it. Say bar 7 got a new key: its old place takes it out of the map first,
        // erase finds nothing, and the bar isn't removed.
        if (added && bars.erase(added->GetNumber())) filled.push_back(&place);
        const auto known = bars.extract(place.bar);
        if (known.empty() || known.mapped()->IsSummary()) continue;
        CItemBar& bar = *known.mapped();
        CWindowListItem* item = items.FindItem(place.item);
        if (item && item != &bar.GetItem()) m_chart.Changes().PutItem(bar, *item);
        dates.push_back({&bar, place.dates});
    }
    // Dates follow once the bars are back in their rows, in one call.
    m_chart.Changes().PutDates(dates);
    // Found anew, since the steps above may have moved or removed bars.
    for (const BarPlace* place : filled) {
        if (CItemBar* bar = findAt(*place)) bar->GetBars().RemoveBar(*bar);
    }
}

// Handlers may remove the item or put another bar in this one's place: what that changes has been told by then.
bool CBoundCells::Tell(const Place& place, const News& news, bool isHandedOver) {
    CWindowListItems& items = m_chart.Items();
    bool isTold = true;
    for (long column = 0; column < items.GetColumns().GetCount(); column++) {
        // EditValue runs handlers that can remove the item or its cells, so neither pointer is
        // kept from one column to the next.
        const CWindowListItem* item = items.FindItem(place.first);
        if (!item || !AreShown()) break;
        CWindowListCell* cell = item->GetCell(column);
        const std::optional<BarValue> shown = cell ? cell->GetBarValue() : std::nullopt;
        if (!shown || VariantToKey(shown->key) != place.second) continue;
        CItemBar* bar = CChartBars::FindBar(*item, place.second);
        // With another bar at the place, say 9 after 7, its cells are written even where the dates
        // agree. No bar before and none now counts as the same.
        const bool isSame = !news.isRebuilt && news.bar == (bar ? bar->GetNumber() : 0);
        const bool isChanged = !isSame || news.properties.contains(shown->property) ||
                               (bar && FollowsDates(shown->property, news.dates, bar->GetDates()));
        if (!isChanged || m_told.contains({place, shown->property})) continue;
        // A bar has come or gone, and the column is bound to a field.
        const bool isNewToRecord = !isSame && items.GetColumns().GetColumn(column)->boundFieldIndex >= 0;
        const bool hasDate = (bar || isHandedOver) && TimeToldBy(shown->property) != BarTime::Nothing;
        // Such a cell keeps its value if it shows no date or if undo or redo is running. Then
        // false is returned, and the bars of the row take the values of the cells.
        if (isNewToRecord && (!hasDate || news.isReplayed)) {
            isTold = false;
            continue;
        }
        // Without a bar the cell is emptied.
        const CVariant value = bar ? bar->GetProperty(shown->property) : CVariant();
        if (VariantToText(value) == VariantToText(cell->GetValue())) {
            cell->PutValue(value);  // as the user typed it: the host has heard of that
            continue;
        }
        // Has to come before the edit, as it keeps the value that the cell still holds.
        if (isNewToRecord) KeepForUndo(*cell);
        const CTelling telling(*this, place, shown->property);
        items.GetOwner().EditValue(*cell, value);
    }
    // Outside undo and redo a cell that was passed over doesn't make the bars follow.
    return isTold || !news.isReplayed;
}

void CBoundCells::KeepForUndo(CWindowListCell& cell) {
    // Each run trades the kept value for the one in the cell, so undo and redo can alternate. If a
    // cell went from 5 to empty, undo queues the 5 and keeps the empty value for redo. Nothing is
    // written here: Tell does it, from takenBack. The cell is held by handle because it may be
    // gone by then.
    m_chart.GetModel().undoRedo.AddSwap([this, cell = cell.GetHandle(), other = cell.GetValue()]() mutable {
        const CWindowListCell* found = m_chart.Items().FindCell(cell);
        const std::optional<Place> place = found ? PlaceOf(*found) : std::nullopt;
        if (!place || !m_untold.news.contains(*place)) return;  // the bar doesn't come or go any more
        m_untold.takenBack.emplace_back(cell, std::exchange(other, found->GetValue()));
    });
}

void CBoundCells::TakeBack(HCELL name, const CVariant& value) {
    CWindowListCell* cell = m_chart.Items().FindCell(name);
    const std::optional<Place> place = cell ? PlaceOf(*cell) : std::nullopt;
    // A cell that is gone, shows no bar or already reads the same is left alone.
    if (!place || VariantToText(value) == VariantToText(cell->GetValue())) return;
    const CTelling telling(*this, *place, cell->GetBarValue()->property);
    m_chart.Items().GetOwner().EditValue(*cell, value);
}

// Builds the same pair of item and key that m_untold and m_told are sorted by, so the result can
// be looked up there.
std::optional<CBoundCells::Place> CBoundCells::PlaceOf(const CWindowListCell& cell) {
    const std::optional<BarValue> shown = cell.GetBarValue();
    return shown ? std::optional(Place{cell.GetItem().GetHandle(), VariantToKey(shown->key)}) : std::nullopt;
}
