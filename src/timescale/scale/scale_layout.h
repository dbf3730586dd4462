// Where the units of the time scale stand: dates to pixels and back.
#pragma once

#include <optional>
#include <vector>

#include "timescale/scale/inside_units.h"
#include "timescale/scale/level_bands.h"

class CZoomUnits;

// It reaches to the left edge of the one after it. Time between its end and the start of that one is hidden.
struct ScaleUnit {
    int x;
    DATE start;
    DATE end;
};

// The units of a level from left to right. The last one only tells where the one before it ends.
struct LevelUnits {
    std::vector<ScaleUnit> units;
    int narrowest = 0;  // width, of those that are neither magnified nor cut off at the end

    size_t Count() const { return units.empty() ? 0 : units.size() - 1; }
    int WidthOf(size_t unit) const { return units[unit + 1].x - units[unit].x; }
    // The unit at a pixel; none beside them.
    std::optional<size_t> UnitAt(int x) const;
};

// As many of the units inside a magnified one have a label as there is room for.
struct InsideLabel {
    int x;  // from the left edge of the magnified unit to the label and its line
    DATE start;
};

// A unit of the base level that an inside zoom magnifies.
struct MagnifiedUnit {
    size_t unit;
    CInsideUnits inside;
    std::vector<InsideLabel> labels;
};

enum class DateSide { Before, Inside, After };

struct DatePlace {
    DateSide side;
    int x;  // the nearest edge of the scale for dates outside
};

// A stretch of the scale, in pixels and in dates.
struct UnitPlace {
    int left;
    int width;
    DATE start;
    DATE end;
};

struct ScaleLayout {
    int width = 0;
    int base = -1;                   // the level with the finest units, which dates are measured by; -1 without levels
    std::vector<LevelUnits> levels;  // from the top
    std::vector<LevelBand> bands;    // where each of them stands in the header
    std::vector<MagnifiedUnit> magnified;

    const LevelUnits* Base() const { return base < 0 ? nullptr : &levels[base]; }
    bool HasUnits() const { return Base() && Base()->Count(); }
    DATE FirstDate() const { return HasUnits() ? Base()->units.front().start : 0; }
    DATE LastDate() const { return HasUnits() ? Base()->units.back().start : 0; }

    // The first and the last date that are seen are inside, too.
    DatePlace DateToX(DATE date) const;
    // From where to where a range of dates is drawn; none when nothing of it is seen. Ends that aren't seen stand far
    // enough outside that no frame shows there.
    struct Range {
        int left, right;
    };
    std::optional<Range> RangeToX(DATE start, DATE end) const;
    // The base unit at a pixel; none beside the scale.
    std::optional<UnitPlace> UnitAt(int x) const;
    // The same, or the unit inside of it where it is magnified.
    std::optional<UnitPlace> InsideUnitAt(int x) const;
    // The start of what is there, 0 for nothing.
    DATE XToDate(int x) const;
    DATE XToExactDate(int x) const;  // between the edges of the base unit; the first date beside the scale

    const MagnifiedUnit* MagnifiedAt(size_t unit) const;
};

// What a layout follows from. Sizes are pixels of the screen.
struct ScaleSetup {
    int width = 0;
    int shift = 0;  // of the whole scale, while it moves under the mouse
    DATE firstDate = 0;
    int unitWidth = 0;
    int nonworkingUnitWidth = 0;  // 0: as the others; below 0: that of a whole run of non-working units
    bool adjustLevelsToBase = false;
    std::vector<UnitStep> levels;
    const WeekRules& weeks;
    const CShownTime& shown;
    const CZoomUnits* zooms = nullptr;  // null while they have no effect
};

// Of a width at 96 DPI, which hosts may set to any number.
int PixelsOf(long width);

ScaleLayout LayOutScale(const ScaleSetup& setup);

// The level that dates are measured by: of those with the finest unit the one that counts the fewest.
int BaseLevelOf(const std::vector<UnitStep>& levels);
// The start of the first shown unit at or after the one that holds the date.
DATE FirstUnitFrom(DATE date, const UnitStep& base, const WeekRules& weeks, const CShownTime& shown);
