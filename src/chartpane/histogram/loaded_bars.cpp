/*
 * Turns the bars of items into loads per unit of the time scale. Read puts an item into the group
 * of its head, ReadBars reduces its bars to dates, a load and an index into m_types, and Sum adds
 * these up through CUnitMiddles and Add. After a change to one item, ReadAgain renews its stored
 * bars and, where it can, only the units that they touch. Read has to come before Sum, and the
 * loads given to ReadAgain have to come from Sum with the same groups.
 */
#include "chartpane/histogram/loaded_bars.h"

#include <algorithm>
#include <cmath>

#include "bars/chart_model.h"
#include "bars/types/view_bars.h"
#include "platform/com/variant_text.h"

// A bar loads the units whose middles lie inside of it.
class CUnitMiddles {
public:
    explicit CUnitMiddles(const std::vector<LoadUnit>& units) {
        m_dates.reserve(units.size());
        for (const LoadUnit& unit : units) m_dates.push_back((unit.start + unit.end) / 2);
        const double length = m_dates.empty() ? 0 : m_dates.back() - m_dates.front();
        // Units per day on average, for the guess in FindAfter. It stays 0 without two different
        // middles, which also avoids a division by zero.
        if (length > 0) m_perDay = (m_dates.size() - 1) / length;
    }

    DATE operator[](size_t unit) const { return m_dates[unit]; }

    // Both ends are open: a middle exactly on the start or the end isn't loaded. With middles at
    // 0.5, 1.5 and 2.5, a bar from 0.5 to 2.5 gives {1, 2}, the second unit alone. A bar that ends
    // where it starts, or before, gives an empty range.
    UnitRange Inside(const BarDates& dates) const {
        if (m_dates.empty() || dates.end <= m_dates.front() || dates.start >= m_dates.back()) return {0, 0};
        const size_t first = FindAfter(dates.start);
        size_t last = FindAfter(dates.end);
        if (last > first && m_dates[last - 1] == dates.end) last--;
        return {first, std::max(first, last)};
    }

private:
    // The first that lies after a date. It is near the place that it has when all units are equally long.
    size_t FindAfter(DATE date) const {
        // With equally long units, a date on the middle k gives k + 1, which is already the
        // answer. Elsewhere the two loops below walk to it, so the guess decides only how long
        // that takes. It is limited as a double, since a far date may not fit into a size_t.
        const double guess = (date - m_dates.front()) * m_perDay + 1;
        size_t at = guess > 0 ? static_cast<size_t>(std::min(guess, static_cast<double>(m_dates.size()))) : 0;
        while (at < m_dates.size() && m_dates[at] <= date) at++;
        while (at > 0 && m_dates[at - 1] > date) at--;
        return at;
    }

    std::vector<DATE> m_dates;
    double m_perDay = 0;
};

namespace {

// A formula may give any number: sums of many bars stay finite.
double LimitedLoad(double load) {
    constexpr double Most = 1e15;
    return std::isnan(load) ? 0 : std::clamp(load, -Most, Most);
}

// What the words of such a formula stand for: the middle of a unit, and the dates of the bar.
class CEffortDates final : public EXPR::IVariables {
public:
    CEffortDates(DATE middle, const BarDates& bar) : m_dates{middle, bar.start, bar.end} {}
    bool Read(long id, EXPR::CComVariantExpression& value) override {
        // The ids of EffortLanguage run against the order of m_dates: -1 gives index 0 and -3
        // gives index 2. A new word needs a change in both places and here.
        if (id < -3 || id > -1) return false;
        value = EXPR::CComVariantExpression::Date(m_dates[-1 - id]);
        return true;
    }

private:
    const DATE m_dates[3];
};

// A double holds whole numbers of this size exactly, so one that is added can be subtracted again,
// while 0.1 + 0.2 - 0.3 doesn't give 0. A load that LimitedLoad has cut to 1e15 no longer counts
// as whole.
bool IsWhole(double load) {
    constexpr double MostDigits = 1e15;
    return load == std::trunc(load) && std::abs(load) < MostDigits;
}

bool AreWhole(const GroupLoads& sums, UnitRange range) {
    return std::ranges::all_of(sums.types, [&](const TypeLoads& sum) {
        return std::all_of(sum.loads.begin() + range.first, sum.loads.begin() + range.last, IsWhole);
    });
}

void AddTo(std::vector<double>& sum, const std::vector<double>& loads) {
    std::ranges::transform(sum, loads, sum.begin(), std::plus());
}

// Each type gets one sum over all groups, and each group becomes a share of it, keyed and coloured
// by its index. Shares that the groups have of their own aren't taken over. Groups of 3 and 4
// items give an itemCount of 7.
GroupLoads StackGroups(const std::vector<GroupLoads>& groups) {
    GroupLoads all;
    for (size_t group = 0; group < groups.size(); group++) {
        all.itemCount += groups[group].itemCount;
        for (const TypeLoads& loads : groups[group].types) {
            auto sum = std::ranges::find(all.types, loads.type, &TypeLoads::type);
            if (sum == all.types.end()) {
                all.types.push_back({loads.type, std::vector<double>(loads.loads.size())});
                sum = std::prev(all.types.end());
            }
            AddTo(sum->loads, loads.loads);
            const long key = static_cast<long>(group);
            sum->shares[key] = {groups[group].head, loads.type->GetCumulativeColour(key), loads.loads};
        }
    }
    return all;
}

}  // namespace

const EXPR::Language& EffortLanguage() {
    static constexpr EXPR::Word Words[] = {{L"value", -1}, {L"start", -2}, {L"end", -3}};
    static const EXPR::Language language = {EXPR::FormatLanguage.operators, Words};
    return language;
}

CLoadedBars::CLoadedBars(const LoadSource& source)
    : m_source(source),
      m_emptySpan(source.bars.GetEmptyBarSpan()),
      m_usualEffort(CViewItemBar().GetNumber(ovBarEffort)) {
    for (const auto& type : source.types.GetAll()) {
        if (type->HasHistogram()) m_types.push_back(type);
    }
}

void CLoadedBars::Read(const CWindowListItem& item, HITEM head) {
    if (m_groups.empty() || m_groups[m_lastGroup].head != head) {
        const auto [place, isNew] = m_places.try_emplace(head, m_groups.size());
        m_lastGroup = place->second;
        if (isNew) {
            Group& group = m_groups.emplace_back(head);
            const long siblings = item.GetParent() ? item.GetParent()->AllChildren().Count() : 0;
            group.items.reserve(siblings);
            if (!m_types.empty()) group.bars.reserve(siblings);  // most have one
        }
    }
    Group& group = m_groups[m_lastGroup];
    // The bars are read before the item is added, because the size of items is then the place that
    // it will get. Places thus rise along group.bars, as the binary search in ReadAgain needs.
    if (!m_types.empty()) ReadBars(item, static_cast<long>(group.items.size()), group.bars);
    group.items.push_back(item.GetHandle());
}

void CLoadedBars::ReadBars(const CWindowListItem& item, long place, std::vector<Bar>& read) {
    CItemBars* bars = CChartBars::FindBars(item);
    if (!bars) return;
    for (CItemBar& bar : bars->All()) {
        const unsigned type = FindType(bar.GetType());
        if (type == m_types.size()) continue;
        if (m_source.onlySelectedBars && !m_source.bars.GetModel().selection.IsSelected(&bar)) continue;
        const CViewItemBar& values = bar.Values();
        BarDates dates = {bar.GetDates().start, bar.GetDates().end + m_emptySpan};
        const double factor = FactorOf(m_types[type]->histogram.type, bar, dates);
        // The bar stays in the list without length: it loads no unit, but its type still gets a
        // sum, and ReadAgain can compare it with its later state.
        if (!factor) dates.end = dates.start;
        const bool hasEffort = values.Has(ovBarEffort);
        const EXPR::CGeneralExpression* formula = hasEffort ? FormulaOf(values.Get(ovBarEffort)) : nullptr;
        // A formula is worked out in Add for each unit, so until then the load holds just the
        // factor.
        const double effort = formula ? 1 : hasEffort ? bar.GetEffort() : m_usualEffort;
        const OLE_COLOR own = values.Has(ovBarColor) ? values.GetLong(ovBarColor) : 0;
        read.push_back(
            {dates, LimitedLoad(effort * factor), formula, place, type, own ? own : m_types[type]->look.colour});
    }
}

// Such loads can be taken from a sum without leaving a trace of rounding.
bool CLoadedBars::HaveWholeLoads(const std::vector<Bar>& bars) {
    return std::ranges::all_of(bars, [](const Bar& bar) { return !bar.formula && IsWhole(bar.load); });
}

// True means that the loads are right, false that they have to be summed anew; the stored bars are
// up to date either way. An item that was never read gives true, as nothing of it is counted.
bool CLoadedBars::ReadAgain(const CWindowListItem& item, Loads* loads) {
    for (size_t at = 0; at < m_groups.size(); at++) {
        Group& group = m_groups[at];
        const long place = std::ranges::find(group.items, item.GetHandle()) - group.items.begin();
        if (place == std::ssize(group.items)) continue;
        std::vector<Bar> now;
        ReadBars(item, place, now);
        const auto before = std::ranges::equal_range(group.bars, place, {}, &Bar::place);
        const bool isAlike = std::ranges::equal(before, now, {}, &Bar::type, &Bar::type);
        if (!isAlike) {
            group.bars.insert(group.bars.erase(before.begin(), before.end()), now.begin(), now.end());
            return false;
        }
        if (now.empty()) return true;
        BarDates changed = now.front().dates;
        for (const Bar& bar : before) changed = changed.Including(bar.dates);
        for (const Bar& bar : now) changed = changed.Including(bar.dates);
        // A copy, because before looks into group.bars, which the next line overwrites.
        const std::vector<Bar> old(before.begin(), before.end());
        std::ranges::copy(now, before.begin());

        const auto isStacked = [](const auto& type) { return AreStacked(type->histogram); };
        // The steps below don't rebuild shares or the copies in loads->stacked, so stacked loads
        // can't be mended here.
        if (!loads || loads->stacked || std::ranges::any_of(m_types, isStacked)) return false;
        const CUnitMiddles middles(loads->units);
        const UnitRange range = middles.Inside(changed);
        GroupLoads& sums = loads->groups[at];
        // Whole loads are subtracted and added, which touches this item's bars alone. Otherwise
        // the range is cleared and filled again from all bars of the group. A load of 2 that moves
        // from units 3 and 4 to 4 and 5 takes 2 from unit 3, gives 2 to unit 5 and leaves unit 4
        // as it was.
        if (HaveWholeLoads(old) && HaveWholeLoads(now) && AreWhole(sums, range)) {
            Add(group, old, middles, range, sums, -1);
            Add(group, now, middles, range, sums);
        } else {
            for (TypeLoads& sum : sums.types) {
                std::fill(sum.loads.begin() + range.first, sum.loads.begin() + range.last, 0);
            }
            Add(group, group.bars, middles, range, sums);
        }
        loads->FindScale();
        return true;
    }
    return true;
}

// Neighbours are mostly of one type.
unsigned CLoadedBars::FindType(const std::wstring& name) {
    if (!m_lastType || m_lastType->first != name) {
        const CViewBar* type = m_source.types.Find(name);
        const auto found = std::ranges::find(m_types, type, &std::shared_ptr<CViewBar>::get);
        m_lastType = {name, static_cast<unsigned>(found - m_types.begin())};
    }
    return m_lastType->second;
}

// 0 leaves the bar out.
double CLoadedBars::FactorOf(long histogramType, const CItemBar& bar, const BarDates& dates) const {
    const long kind = histogramType & 0xFF;
    if (kind != ovHistOverAllocation) return kind == ovHistOverload;
    const double length =
        bar.KeepsWorkingCount() ? m_source.bars.GetOwner().WorkingTime().Between(bar.GetItem(), dates) : dates.Length();
    if (!(length > 0)) return 0;
    if (histogramType & ovHistOverAllocationFixed) return 1;
    // An effort of 2 on a bar of 4 days loads 0.5 on each unit, or 8 with
    // ovHistOverAllocationMultiply. The test of length above keeps this division from a zero.
    return histogramType & ovHistOverAllocationMultiply ? length : 1 / length;
}

// Null for a number. What is neither gives 0.
const EXPR::CGeneralExpression* CLoadedBars::FormulaOf(const CVariant& effort) {
    if (effort.Type() != VT_BSTR || VariantToNumber(effort)) return nullptr;
    // Bars with the same text share one formula. They keep pointers to it, which a std::map leaves
    // valid while others are added.
    const auto [found, isNew] = m_formulas.try_emplace(VariantToText(effort));
    if (isNew) found->second = EXPR::CGeneralExpression(found->first, EffortLanguage());
    return &found->second;
}

// Needs a type that AreStacked accepts: its cumulativeColours is above 1, so the remainder is
// defined. With 3 colours, the items at places 0, 3 and 6 come together under key 0, and the share
// names the item whose bar came first.
LoadShare& CLoadedBars::ShareOf(TypeLoads& sum, const Group& group, const Bar& bar) const {
    constexpr size_t Most = 1000;  // that could be told from each other
    const HistogramLook& look = sum.type->histogram;
    const bool keepsColour = look.cumulativeOriginalColours == ovKeepOriginalColor;
    const long key = keepsColour ? bar.colour : bar.place % look.cumulativeColours;
    const auto found = sum.shares.find(key);
    if (found != sum.shares.end()) return found->second;
    // From here on the share with the greatest key takes in what has no share yet, so that the
    // shares still add up to the sum.
    if (sum.shares.size() == Most) return sum.shares.rbegin()->second;
    return sum.shares[key] = {keepsColour ? 0 : group.items[bar.place],
                              keepsColour ? bar.colour : sum.type->GetCumulativeColour(key),
                              std::vector<double>(sum.loads.size())};
}

// What the bars load of these units.
void CLoadedBars::Add(const Group& group, const std::vector<Bar>& bars, const CUnitMiddles& middles, UnitRange range,
                      GroupLoads& sums, double factor) const {
    // Leads from the index in a bar to its sum; types that the group lacks stay null. The type of
    // each bar has to be in sums, which Sum and the comparison of types in ReadAgain see to.
    std::vector<TypeLoads*> byType(m_types.size());
    for (TypeLoads& sum : sums.types) byType[std::ranges::find(m_types, sum.type) - m_types.begin()] = &sum;
    for (const Bar& bar : bars) {
        const UnitRange whole = middles.Inside(bar.dates);
        const size_t first = std::max(whole.first, range.first), last = std::min(whole.last, range.last);
        if (first >= last) continue;
        TypeLoads& sum = *byType[bar.type];
        std::vector<double>* share = AreStacked(sum.type->histogram) ? &ShareOf(sum, group, bar).loads : nullptr;
        double load = bar.load * factor;
        for (size_t unit = first; unit < last; unit++) {
            if (bar.formula) {
                CEffortDates variables(middles[unit], bar.dates);
                load = LimitedLoad(bar.formula->GetValue(&variables).AsDouble() * bar.load) * factor;
            }
            sum.loads[unit] += load;
            if (share) (*share)[unit] += load;
        }
    }
}

Loads CLoadedBars::Sum(std::vector<LoadUnit> units, bool stacksGroups) const {
    Loads loads = {.units = std::move(units)};
    const CUnitMiddles middles(loads.units);
    for (const Group& group : m_groups) {
        GroupLoads& sums = loads.groups.emplace_back(group.head, static_cast<long>(group.items.size()));
        std::vector<bool> areThere(m_types.size());
        for (const Bar& bar : group.bars) areThere[bar.type] = true;
        for (size_t type = 0; type < m_types.size(); type++) {
            if (areThere[type]) sums.types.push_back({m_types[type], std::vector<double>(loads.units.size())});
        }
        Add(group, group.bars, middles, {0, loads.units.size()}, sums);
    }
    if (stacksGroups) loads.stacked = StackGroups(loads.groups);
    // This reads Shown, so the stacked group has to be there first.
    loads.FindScale();

    const auto changesColour = [](const auto& type) {
        return type->histogram.cumulativeOriginalColours == ovChangeColor && AreStacked(type->histogram);
    };
    // ColourOf gives 0 for an empty map, so the places are filled in only where a type needs them.
    if (std::ranges::any_of(m_types, changesColour)) {
        for (const Group& group : m_groups) {
            for (size_t place = 0; place < group.items.size(); place++) loads.places[group.items[place]] = place;
        }
    }
    return loads;
}
