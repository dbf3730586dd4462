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

bool IsStacked(const HistogramLook& look) { return look.type & ovHistCumulative && look.cumulativeColours > 1; }

class CLoadSum {
public:
    CLoadSum(const std::vector<LoadUnit>& units, const LoadSource& source)
        : m_source(source), m_emptySpan(source.bars.GetEmptyBarSpan()) {
        for (const LoadUnit& unit : units) m_middles.push_back((unit.start + unit.end) / 2);
        for (const auto& type : source.types.GetAll()) {
            if (type->HasHistogram()) m_types.push_back(type);
        }
    }

    GroupLoads Of(const LoadedGroup& group) {
        GroupLoads sum = {.head = group.head ? group.head->GetHandle() : 0,
                          .itemCount = static_cast<long>(group.items.size())};
        std::vector<std::optional<TypeLoads>> byType(m_types.size());
        for (long place = 0; place < sum.itemCount && !m_types.empty(); place++) {
            CItemBars* bars = CChartBars::FindBars(*group.items[place]);
            if (!bars) continue;
            for (CItemBar& bar : bars->All()) {
                const size_t type = FindType(bar.GetType());
                if (type == m_types.size() || !IsCounted(bar)) continue;
                if (!byType[type]) byType[type] = TypeLoads{m_types[type], std::vector<double>(m_middles.size())};
                Add(*byType[type], bar, place);
            }
        }
        for (std::optional<TypeLoads>& type : byType) {
            if (type) sum.types.push_back(std::move(*type));
        }
        return sum;
    }

private:
    bool IsCounted(CItemBar& bar) const {
        return !m_source.onlySelectedBars || m_source.bars.GetModel().selection.IsSelected(&bar);
    }

    // Neighbours are mostly of one type.
    size_t FindType(const std::wstring& name) {
        if (!m_last || m_last->first != name) {
            const CViewBar* type = m_source.types.Find(name);
            const auto found = std::ranges::find(m_types, type, &std::shared_ptr<CViewBar>::get);
            m_last = {name, found - m_types.begin()};
        }
        return m_last->second;
    }

    void Add(TypeLoads& sum, const CItemBar& bar, long place) {
        const BarDates dates = {bar.GetDates().start, bar.GetDates().end + m_emptySpan};
        const size_t first = std::ranges::upper_bound(m_middles, dates.start) - m_middles.begin();
        const size_t last = std::ranges::lower_bound(m_middles, dates.end) - m_middles.begin();
        const double factor = first < last ? FactorOf(sum.type->histogram.type, bar, dates) : 0;
        if (!factor) return;
        std::vector<double>* share = IsStacked(sum.type->histogram) ? &ShareOf(sum, bar, place).loads : nullptr;
        const EXPR::CGeneralExpression* formula = FormulaOf(bar);
        const double effort = bar.GetEffort();
        for (size_t unit = first; unit < last; unit++) {
            const double load = LimitedLoad((formula ? Evaluate(*formula, m_middles[unit], dates) : effort) * factor);
            sum.loads[unit] += load;
            if (share) (*share)[unit] += load;
        }
    }

    // What a unit has of the effort; 0 leaves the bar out.
    double FactorOf(long histogramType, const CItemBar& bar, const BarDates& dates) const {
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
    const EXPR::CGeneralExpression* FormulaOf(const CItemBar& bar) {
        const CVariant& effort = bar.Values().Get(ovBarEffort);
        if (effort.Type() != VT_BSTR || VariantToNumber(effort)) return nullptr;
        const auto [found, isNew] = m_formulas.try_emplace(VariantToText(effort));
        if (isNew) found->second = EXPR::CGeneralExpression(found->first, EffortLanguage());
        return found->second.IsValid() ? &found->second : nullptr;
    }
    static double Evaluate(const EXPR::CGeneralExpression& formula, DATE middle, const BarDates& dates) {
        CEffortDates variables(middle, dates);
        return formula.GetValue(&variables).AsDouble();
    }

    static LoadShare& ShareOf(TypeLoads& sum, const CItemBar& bar, long place) {
        constexpr size_t Most = 1000;  // that could be told from each other
        const HistogramLook& look = sum.type->histogram;
        const bool keepsColour = look.cumulativeOriginalColours == ovKeepOriginalColor;
        const long own = bar.Values().GetLong(ovBarColor);
        const long key = !keepsColour ? place % look.cumulativeColours : own ? own : sum.type->look.colour;
        const auto found = sum.shares.find(key);
        if (found != sum.shares.end()) return found->second;
        if (sum.shares.size() == Most) return sum.shares.rbegin()->second;
        const OLE_COLOR colour = keepsColour ? key : sum.type->GetCumulativeColour(key);
        return sum.shares[key] = {keepsColour ? 0 : bar.GetItem().GetHandle(), colour,
                                  std::vector<double>(sum.loads.size())};
    }

    const LoadSource& m_source;
    const double m_emptySpan;
    std::vector<DATE> m_middles;
    std::vector<std::shared_ptr<CViewBar>> m_types;  // that have a histogram
    std::optional<std::pair<std::wstring, size_t>> m_last;
    std::map<std::wstring, EXPR::CGeneralExpression> m_formulas;
};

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

Loads SumLoads(const std::vector<LoadedGroup>& groups, std::vector<LoadUnit> units, const LoadSource& source) {
    Loads loads = {.units = std::move(units)};
    CLoadSum sum(loads.units, source);
    for (const LoadedGroup& group : groups) loads.groups.push_back(sum.Of(group));
    if (source.stacksGroups) loads.stacked = StackGroups(loads.groups);
    for (const GroupLoads& group : loads.Shown()) loads.scale = std::max(loads.scale, group.FindScale());

    const auto changesColour = [](const auto& type) {
        return type->histogram.cumulativeOriginalColours == ovChangeColor && IsStacked(type->histogram);
    };
    if (std::ranges::any_of(source.types.GetAll(), changesColour)) {
        for (const LoadedGroup& group : groups) {
            for (size_t i = 0; i < group.items.size(); i++) loads.places[group.items[i]->GetHandle()] = i;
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
