#include "bars/item/bound_cells.h"

#include "bars/chart_bars.h"
#include "bars/item/bar_properties.h"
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
            return !DatesNear(now.Length(), before.Length());
        default:
            return now != before;
    }
}

}  // namespace

class CBoundCells::CTelling {
public:
    CTelling(CBoundCells& cells, const Place& place, long property)
        : m_told(cells.m_told), m_added(m_told.emplace(place, property).first) {}
    ~CTelling() { m_told.erase(m_added); }
    CTelling(const CTelling&) = delete;
    CTelling& operator=(const CTelling&) = delete;

private:
    std::set<std::pair<Place, long>>& m_told;
    const std::set<std::pair<Place, long>>::iterator m_added;
};

CBoundCells::CBoundCells(CChartBars& chart) : m_chart(chart) { m_chart.Observers().Add(*this); }
CBoundCells::~CBoundCells() { m_chart.Observers().Remove(*this); }

bool CBoundCells::AreShown() const { return !areQuiet && m_chart.Items().settings.allowCellValueToItemBar; }

bool CBoundCells::Hear(const CWindowListItem& item) const { return AreShown() && item.GetHandle() != source; }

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
    return m_news.try_emplace({item.GetHandle(), key}, News{bar, dates, {}}).first->second;
}

void CBoundCells::PropertiesChanged(CItemBar& bar, std::initializer_list<long> properties) {
    if (!Hear(bar.GetItem())) return;
    NewsOf(bar.GetItem(), bar.GetKey(), bar.GetNumber(), bar.GetDates()).properties.insert(properties);
    Tell();
}

void CBoundCells::BarAdded(CItemBar& bar) {
    if (Hear(bar.GetItem())) NewsOf(bar.GetItem(), bar.GetKey(), 0, {});
}

void CBoundCells::ForgetBar(CItemBar& bar) {
    if (Hear(bar.GetItem())) NewsOf(bar.GetItem(), bar.GetKey(), bar.GetNumber(), bar.GetDates());
}

void CBoundCells::BarsChanged(const std::vector<BarChange>& changes) {
    for (const auto& [bar, before] : changes) {
        if (Hear(bar->GetItem())) NewsOf(bar->GetItem(), bar->GetKey(), bar->GetNumber(), before);
    }
}

void CBoundCells::KeyChanged(CItemBar& bar, const std::wstring& before) {
    if (!Hear(bar.GetItem())) return;
    NewsOf(bar.GetItem(), before, bar.GetNumber(), bar.GetDates());
    NewsOf(bar.GetItem(), bar.GetKey(), 0, {});
}

void CBoundCells::ItemChanged(CItemBar& bar, CWindowListItem& before) {
    if (!AreShown()) return;
    NewsOf(before, bar.GetKey(), bar.GetNumber(), bar.GetDates());
    NewsOf(bar.GetItem(), bar.GetKey(), 0, {});
}

void CBoundCells::Tell() {
    if (m_news.empty() || areQuiet || source || m_chart.IsOperating()) return;
    PROTECTDELETEDOBJECT protect;
    const CChange edits(m_chart.Items().Edits());
    const std::map<Place, News> told = std::exchange(m_news, {});
    const Telling telling{told, m_telling};
    const CValueScope<const Telling*> current(m_telling, &telling);
    for (const auto& [place, news] : told) Tell(place, news);
}

bool CBoundCells::AreBehind(HITEM item) const {
    const auto has = [item](const std::map<Place, News>& news) {
        const auto at = news.lower_bound({item, {}});
        return at != news.end() && at->first.first == item;
    };
    bool areBehind = has(m_news);
    for (const Telling* telling = m_telling; telling; telling = telling->outer) areBehind |= has(telling->news);
    return areBehind;
}

BarDates CBoundCells::GetDatesBefore(const CItemBar& bar) const {
    BarDates dates = bar.GetDates();
    for (const Telling* telling = m_telling; telling; telling = telling->outer) {
        const auto at = telling->news.find({bar.GetItem().GetHandle(), bar.GetKey()});
        if (at != telling->news.end() && at->second.bar == bar.GetNumber()) dates = at->second.dates;
    }
    return dates;
}

// Handlers may remove the item or put another bar in this one's place: what that changes has been told by then.
void CBoundCells::Tell(const Place& place, const News& news) {
    CWindowListItems& items = m_chart.Items();
    for (long column = 0; column < items.GetColumns().GetCount(); column++) {
        const CWindowListItem* item = items.FindItem(place.first);
        if (!item || !AreShown()) return;
        CWindowListCell* cell = item->GetCell(column);
        const std::optional<BarValue> shown = cell ? cell->GetBarValue() : std::nullopt;
        if (!shown || VariantToKey(shown->key) != place.second) continue;
        CItemBar* bar = CChartBars::FindBar(*item, place.second);
        const bool isSame = news.bar == (bar ? bar->GetNumber() : 0);
        const bool isChanged = !isSame || news.properties.contains(shown->property) ||
                               (bar && FollowsDates(shown->property, news.dates, bar->GetDates()));
        if (!isChanged || m_told.contains({place, shown->property})) continue;
        const CVariant value = bar ? bar->GetProperty(shown->property) : CVariant();
        if (VariantToText(value) == VariantToText(cell->GetValue())) {
            cell->PutValue(value);  // as the user typed it: the host has heard of that
            continue;
        }
        const CTelling telling(*this, place, shown->property);
        items.GetOwner().EditValue(*cell, value);
    }
}
