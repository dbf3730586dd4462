// What bars add up to in each unit of the time scale.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "bars/item/bar_dates.h"
#include "bars/types/view_bar.h"
#include "model/handle_table.h"

class CChartBars;
class CItemBar;
class CViewBars;
class CWindowListItem;
struct LoadedGroup;
struct ScaleLayout;

struct LoadUnit {
    DATE start;
    DATE end;
    int left;  // in pixels from the left edge of the scale
    int right;
};

// Those of the base level, or finer pieces of them: none is narrower than a pixel.
std::vector<LoadUnit> FindLoadUnits(const ScaleLayout& scale, std::optional<UnitEnum> piece);

// Of what loads are stacked.
struct LoadShare {
    HITEM item;  // whose caption tells what it is; 0 for none
    OLE_COLOR colour;
    std::vector<double> loads;
};

struct TypeLoads {
    std::shared_ptr<const CViewBar> type;
    std::vector<double> loads;              // by unit
    std::map<long, LoadShare> shares = {};  // from the bottom; none where they aren't stacked

    bool IsPercent() const { return (type->histogram.type & 0xFF) == ovHistOverAllocation; }  // 1 is 100 %
    double Shown(double load) const { return IsPercent() ? load * 100 : load; }
    double GetCritical() const;  // above it, they are too much
};

struct GroupLoads {
    HITEM head = 0;  // 0 for none
    long itemCount = 0;
    std::vector<TypeLoads> types = {};

    double FindScale() const;  // how much the whole height stands for, at least 1
};

struct Loads {
    std::vector<LoadUnit> units;
    std::vector<GroupLoads> groups = {};          // as hosts count them
    std::optional<GroupLoads> stacked = {};       // all of them upon each other
    std::unordered_map<HITEM, long> places = {};  // of the items in their groups, where bars take colours by them
    double scale = 1;                             // of all groups, so that they compare

    std::span<const GroupLoads> Shown() const { return stacked ? std::span(&*stacked, 1) : std::span(groups); }
    // The colour that a bar takes from its share; 0 leaves it as it is.
    OLE_COLOR ColourOf(HITEM item, const CViewBar& type) const;
    // The greatest sum of a type; none where no bar of these was counted. Empty filters let everything through.
    std::optional<double> SumAt(size_t unit, std::span<const std::wstring> types, std::span<const long> inGroups) const;
};

struct LoadSource {
    CChartBars& bars;
    const CViewBars& types;
    bool onlySelectedBars = false;
};

// The bars that are counted, read once for many sums: whoever scrolls through time needs no look at the items.
class CLoadedBars {
public:
    CLoadedBars(const std::vector<LoadedGroup>& groups, const LoadSource& source);

    void ReadAgain(CWindowListItem& item);  // its bars have changed
    Loads Sum(std::vector<LoadUnit> units, bool stacksGroups) const;

private:
    struct Group {
        HITEM head;
        std::vector<HITEM> items;
    };
    struct Bar {
        size_t group;
        long place;  // of its item in the group
        size_t type;
        BarDates dates;  // as they are shown
        double effort;
        const EXPR::CGeneralExpression* formula;  // in place of the effort; null without one
        double factor;                            // what each unit has of it
        OLE_COLOR colour;
    };

    void Read(const CWindowListItem& item, size_t group, long place, std::vector<Bar>& bars);
    size_t FindType(const std::wstring& name);
    double FactorOf(long histogramType, const CItemBar& bar, const BarDates& dates) const;
    const EXPR::CGeneralExpression* FormulaOf(const CItemBar& bar);
    LoadShare& ShareOf(TypeLoads& sum, const Bar& bar) const;

    const LoadSource m_source;
    const double m_emptySpan;
    std::vector<std::shared_ptr<CViewBar>> m_types;  // that have a histogram
    std::optional<std::pair<std::wstring, size_t>> m_lastType;
    std::map<std::wstring, EXPR::CGeneralExpression> m_formulas;
    std::vector<Group> m_groups;
    std::vector<Bar> m_bars;  // by group and place
};
