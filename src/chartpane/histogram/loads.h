// What bars add up to in each unit of the time scale.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "bars/types/view_bar.h"
#include "model/handle_table.h"

struct ScaleLayout;

struct LoadUnit {
    DATE start;
    DATE end;
    int left;  // in pixels from the left edge of the scale
    int right;
    bool operator==(const LoadUnit&) const = default;
};

// Neighbouring ones: the last no longer belongs to them.
struct UnitRange {
    size_t first, last;
};

// Those of the base level, or finer pieces of them: none is narrower than a pixel.
std::vector<LoadUnit> FindLoadUnits(const ScaleLayout& scale, std::optional<UnitEnum> piece);

bool AreStacked(const HistogramLook& look);  // the loads of a type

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

    void FindScale();
    std::span<const GroupLoads> Shown() const { return stacked ? std::span(&*stacked, 1) : std::span(groups); }
    // The colour that a bar takes from its share; 0 leaves it as it is.
    OLE_COLOR ColourOf(HITEM item, const CViewBar& type) const;
    // The greatest sum of a type; none where no bar of these was counted. Empty filters let everything through.
    std::optional<double> SumAt(size_t unit, std::span<const std::wstring> types, std::span<const long> inGroups) const;
};
