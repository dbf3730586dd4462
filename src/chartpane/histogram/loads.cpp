#include "chartpane/histogram/loads.h"

#include <algorithm>
#include <cmath>

#include "bars/chart_model.h"
#include "bars/types/view_bars.h"
#include "chartpane/histogram/loaded_items.h"
#include "platform/com/variant_text.h"
#include "timescale/scale/scale_layout.h"

namespace {

// A formula may give any number: sums of many bars stay finite.
double LimitedLoad(double load) {
    constexpr double Most = 1e15;
    return std::isnan(load) ? 0 : std::clamp(load, -Most, Most);
}

const EXPR::Language& EffortLanguage() {
    static constexpr EXPR::Word Words[] = {{L"value", -1}, {L"start", -2}, {L"end", -3}};
    static const EXPR::Language language = {EXPR::FormatLanguage.operators, Words};
    return language;
}

// What the words of such a formula stand for: the middle of a unit, and the dates of the bar.
class CEffortDates final : public EXPR::IVariables {
public:
    CEffortDates(DATE middle, const BarDates& bar) : m_dates{middle, bar.start, bar.end} {}
    bool Read(long id, EXPR::CComVariantExpression& value) override {
        if (id < -3 || id > -1) return false;
        value = EXPR::CComVariantExpression::Date(m_dates[-1 - id]);
        return true;
    }

private:
    const DATE m_dates[3];
};

// The first of the middles that lies after a date. It is near the place that it has when all units are equally long.
size_t FindAfter(const std::vector<DATE>& middles, DATE date) {
    const double length = (middles.back() - middles.front()) / middles.size();
    const double guess = length > 0 ? (date - middles.front()) / length : 0;
    auto at = static_cast<size_t>(std::clamp(guess, 0.0, static_cast<double>(middles.size())));
    while (at < middles.size() && middles[at] <= date) at++;
    while (at > 0 && middles[at - 1] > date) at--;
    return at;
}

bool IsStacked(const HistogramLook& look) { return look.type & ovHistCumulative && look.cumulativeColours > 1; }

void AddTo(std::vector<double>& sum, const std::vector<double>& loads) {
    std::ranges::transform(sum, loads, sum.begin(), std::plus());
}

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

std::vector<LoadUnit> FindLoadUnits(const ScaleLayout& scale, std::optional<UnitEnum> piece) {
    std::vector<LoadUnit> found;
    if (!scale.HasUnits()) return found;
    constexpr double HalfSecond = 0.5 / 86400;
    const LevelUnits& base = *scale.Base();
    const DATE first = scale.FirstDate();
    const double pixel = (scale.LastDate() - first) / std::max(scale.width, 1);
    const double step = piece ? std::max(AddUnits(first, *piece, 1) - first, pixel) : 0;
    for (size_t i = 0; i < base.Count(); i++) {
        const ScaleUnit& unit = base.units[i];
        const int right = base.units[i + 1].x;
        if (step < HalfSecond) {
            found.push_back({unit.start, unit.end, unit.x, right});
            continue;
        }
        LoadUnit part = {unit.start, unit.end, unit.x, right};
        for (int count = 1; unit.start + count * step < unit.end - HalfSecond; count++) {
            part.end = unit.start + count * step;
            part.right = std::clamp(scale.DateToX(part.end).x, part.left, right);
            found.push_back(part);
            part = {part.end, unit.end, part.right, right};
        }
        found.push_back(part);
    }
    return found;
}

double TypeLoads::GetCritical() const {
    const double value = type->histogram.criticalValue ? type->histogram.criticalValue : 100;
    return IsPercent() ? value / 100 : value;
}

double GroupLoads::FindScale() const {
    double scale = 1;
    for (const TypeLoads& sum : types) {
        const double asked = sum.type->histogram.items;
        const double greatest = sum.loads.empty() ? 0 : std::max(std::ranges::max(sum.loads), 0.0);
        if (asked < 0) {
            scale = std::max(scale, -asked);
        } else if (asked == 0) {
            scale = std::max(scale, std::floor(greatest + 1));
        } else {
            scale = std::max({scale, asked, static_cast<double>(itemCount), sum.IsPercent() ? 0 : std::floor(greatest)});
        }
    }
    return scale;
}

CLoadedBars::CLoadedBars(const std::vector<LoadedGroup>& groups, const LoadSource& source)
    : m_source(source), m_emptySpan(source.bars.GetEmptyBarSpan()) {
    for (const auto& type : source.types.GetAll()) {
        if (type->HasHistogram()) m_types.push_back(type);
    }
    size_t items = 0;
    for (const LoadedGroup& group : groups) items += group.items.size();
    m_bars.reserve(items);  // most have one bar
    for (const LoadedGroup& group : groups) {
        Group& read = m_groups.emplace_back(group.head ? group.head->GetHandle() : 0);
        read.items.reserve(group.items.size());
        for (const CWindowListItem* item : group.items) {
            if (!m_types.empty()) Read(*item, m_groups.size() - 1, static_cast<long>(read.items.size()), m_bars);
            read.items.push_back(item->GetHandle());
        }
    }
}

void CLoadedBars::Read(const CWindowListItem& item, size_t group, long place, std::vector<Bar>& read) {
    CItemBars* bars = CChartBars::FindBars(item);
    if (!bars) return;
    for (CItemBar& bar : bars->All()) {
        const size_t type = FindType(bar.GetType());
        if (type == m_types.size()) continue;
        if (m_source.onlySelectedBars && !m_source.bars.GetModel().selection.IsSelected(&bar)) continue;
        const BarDates dates = {bar.GetDates().start, bar.GetDates().end + m_emptySpan};
        const OLE_COLOR own = bar.Values().Has(ovBarColor) ? bar.Values().GetLong(ovBarColor) : 0;
        read.push_back({group, place, type, dates, bar.GetEffort(), FormulaOf(bar),
                        FactorOf(m_types[type]->histogram.type, bar, dates), own ? own : m_types[type]->look.colour});
    }
}

void CLoadedBars::ReadAgain(CWindowListItem& item) {
    for (size_t group = 0; group < m_groups.size(); group++) {
        const std::vector<HITEM>& items = m_groups[group].items;
        const long place = std::ranges::find(items, item.GetHandle()) - items.begin();
        if (place == std::ssize(items)) continue;
        const auto before = std::ranges::equal_range(m_bars, std::pair(group, place), {},
                                                     [](const Bar& bar) { return std::pair(bar.group, bar.place); });
        std::vector<Bar> now;
        Read(item, group, place, now);
        const auto at = m_bars.erase(before.begin(), before.end());
        m_bars.insert(at, now.begin(), now.end());
        return;
    }
}

// Neighbours are mostly of one type.
size_t CLoadedBars::FindType(const std::wstring& name) {
    if (!m_lastType || m_lastType->first != name) {
        const CViewBar* type = m_source.types.Find(name);
        const auto found = std::ranges::find(m_types, type, &std::shared_ptr<CViewBar>::get);
        m_lastType = {name, found - m_types.begin()};
    }
    return m_lastType->second;
}

// 0 leaves the bar out.
double CLoadedBars::FactorOf(long histogramType, const CItemBar& bar, const BarDates& dates) const {
    const long kind = histogramType & 0xFF;
    if (kind != ovHistOverAllocation) return kind == ovHistOverload;
    const double length = bar.KeepsWorkingCount()
                              ? m_source.bars.GetOwner().WorkingTime().Between(bar.GetItem(), dates)
                              : dates.Length();
    if (!(length > 0)) return 0;
    if (histogramType & ovHistOverAllocationFixed) return 1;
    return histogramType & ovHistOverAllocationMultiply ? length : 1 / length;
}

// Null for a number.
const EXPR::CGeneralExpression* CLoadedBars::FormulaOf(const CItemBar& bar) {
    const CVariant& effort = bar.Values().Get(ovBarEffort);
    if (effort.Type() != VT_BSTR || VariantToNumber(effort)) return nullptr;
    const auto [found, isNew] = m_formulas.try_emplace(VariantToText(effort));
    if (isNew) found->second = EXPR::CGeneralExpression(found->first, EffortLanguage());
    return found->second.IsValid() ? &found->second : nullptr;
}

LoadShare& CLoadedBars::ShareOf(TypeLoads& sum, const Bar& bar) const {
    constexpr size_t Most = 1000;  // that could be told from each other
    const HistogramLook& look = sum.type->histogram;
    const bool keepsColour = look.cumulativeOriginalColours == ovKeepOriginalColor;
    const long key = keepsColour ? bar.colour : bar.place % look.cumulativeColours;
    const auto found = sum.shares.find(key);
    if (found != sum.shares.end()) return found->second;
    if (sum.shares.size() == Most) return sum.shares.rbegin()->second;
    return sum.shares[key] = {keepsColour ? 0 : m_groups[bar.group].items[bar.place],
                              keepsColour ? bar.colour : sum.type->GetCumulativeColour(key),
                              std::vector<double>(sum.loads.size())};
}

Loads CLoadedBars::Sum(std::vector<LoadUnit> units, bool stacksGroups) const {
    Loads loads = {.units = std::move(units)};
    std::vector<DATE> middles;
    for (const LoadUnit& unit : loads.units) middles.push_back((unit.start + unit.end) / 2);
    auto bar = m_bars.begin();
    for (size_t group = 0; group < m_groups.size(); group++) {
        std::vector<std::optional<TypeLoads>> byType(m_types.size());
        for (; bar != m_bars.end() && bar->group == group; ++bar) {
            std::optional<TypeLoads>& sum = byType[bar->type];
            if (!sum) sum = TypeLoads{m_types[bar->type], std::vector<double>(middles.size())};
            if (middles.empty() || bar->dates.end <= middles.front() || bar->dates.start >= middles.back()) continue;
            const size_t first = FindAfter(middles, bar->dates.start);
            size_t last = FindAfter(middles, bar->dates.end);
            if (last > first && middles[last - 1] == bar->dates.end) last--;
            if (first >= last || !bar->factor) continue;
            std::vector<double>* share = IsStacked(sum->type->histogram) ? &ShareOf(*sum, *bar).loads : nullptr;
            double load = LimitedLoad(bar->effort * bar->factor);
            for (size_t unit = first; unit < last; unit++) {
                if (bar->formula) {
                    CEffortDates variables(middles[unit], bar->dates);
                    load = LimitedLoad(bar->formula->GetValue(&variables).AsDouble() * bar->factor);
                }
                sum->loads[unit] += load;
                if (share) (*share)[unit] += load;
            }
        }
        GroupLoads& sum = loads.groups.emplace_back(m_groups[group].head, static_cast<long>(m_groups[group].items.size()));
        for (std::optional<TypeLoads>& type : byType) {
            if (type) sum.types.push_back(std::move(*type));
        }
    }
    if (stacksGroups) loads.stacked = StackGroups(loads.groups);
    for (const GroupLoads& group : loads.Shown()) loads.scale = std::max(loads.scale, group.FindScale());

    const auto changesColour = [](const auto& type) {
        return type->histogram.cumulativeOriginalColours == ovChangeColor && IsStacked(type->histogram);
    };
    if (std::ranges::any_of(m_types, changesColour)) {
        for (const Group& group : m_groups) {
            for (size_t place = 0; place < group.items.size(); place++) loads.places[group.items[place]] = place;
        }
    }
    return loads;
}

OLE_COLOR Loads::ColourOf(HITEM item, const CViewBar& type) const {
    const HistogramLook& look = type.histogram;
    if (places.empty() || !type.HasHistogram() || !IsStacked(look) || look.cumulativeLegend < 0) return 0;
    const auto place = places.find(item);
    return place == places.end() ? 0 : type.GetCumulativeColour(place->second % look.cumulativeColours);
}

std::optional<double> Loads::SumAt(size_t unit, std::span<const std::wstring> types,
                                   std::span<const long> inGroups) const {
    std::map<const CViewBar*, double> sums;
    for (size_t group = 0; group < groups.size(); group++) {
        if (!inGroups.empty() && std::ranges::find(inGroups, static_cast<long>(group)) == inGroups.end()) continue;
        for (const TypeLoads& sum : groups[group].types) {
            const bool isAsked = types.empty() || std::ranges::find(types, sum.type->GetName()) != types.end();
            if (isAsked) sums[sum.type.get()] += sum.loads[unit];
        }
    }
    if (sums.empty()) return std::nullopt;
    double greatest = 0;
    for (const auto& [type, sum] : sums) greatest = std::max(greatest, sum);
    return greatest;
}
