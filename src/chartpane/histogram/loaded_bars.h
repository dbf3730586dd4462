// The bars that the histogram counts, read once for many sums: whoever scrolls through time needs no look at the items.
#pragma once

#include "bars/item/bar_dates.h"
#include "chartpane/histogram/loads.h"

class CChartBars;
class CItemBar;
class CUnitMiddles;
class CVariant;
class CViewBars;
class CWindowListItem;

// Of ovBarEffort.
const EXPR::Language& EffortLanguage();

struct LoadSource {
    CChartBars& bars;
    const CViewBars& types;
    bool onlySelectedBars = false;
};

class CLoadedBars {
public:
    explicit CLoadedBars(const LoadSource& source);

    void Read(const CWindowListItem& item, HITEM head);  // of its group; groups stand in the order of their first items
    Loads Sum(std::vector<LoadUnit> units, bool stacksGroups) const;
    // The bars of an item have changed. In the loads, where there are any, only the units of these bars are added up
    // again; false where that isn't enough.
    bool ReadAgain(const CWindowListItem& item, Loads* loads);

private:
    struct Bar {
        BarDates dates;                           // as they are shown; without length where nothing is loaded
        double load;                              // of each unit, or the factor of what the formula gives
        const EXPR::CGeneralExpression* formula;  // null without one
        long place;                               // of its item in the group
        unsigned type;
        OLE_COLOR colour;
    };
    struct Group {
        HITEM head;
        std::vector<HITEM> items;
        std::vector<Bar> bars;  // in the order of the items
    };

    void ReadBars(const CWindowListItem& item, long place, std::vector<Bar>& read);
    unsigned FindType(const std::wstring& name);
    double FactorOf(long histogramType, const CItemBar& bar, const BarDates& dates) const;
    const EXPR::CGeneralExpression* FormulaOf(const CVariant& effort);
    static bool HaveWholeLoads(const std::vector<Bar>& bars);
    void Add(const Group& group, const std::vector<Bar>& bars, const CUnitMiddles& middles, UnitRange range,
             GroupLoads& sums, double factor = 1) const;
    LoadShare& ShareOf(TypeLoads& sum, const Group& group, const Bar& bar) const;

    const LoadSource m_source;
    const double m_emptySpan;
    const double m_usualEffort;
    std::vector<std::shared_ptr<CViewBar>> m_types;  // that have a histogram
    std::optional<std::pair<std::wstring, unsigned>> m_lastType;
    std::map<std::wstring, EXPR::CGeneralExpression> m_formulas;
    std::vector<Group> m_groups;
    std::unordered_map<HITEM, size_t> m_places;  // of the groups, by their heads
    size_t m_lastGroup = 0;                      // that an item came to: the next one mostly does too
};
