/*
 * Lays out the header in pixels and converts between x and dates. CLayoutBuilder places the base
 * level from the left and then fits the other levels to its edges. A level with units is closed by
 * an entry without length at the right edge, so the x of the next entry is where a unit ends. The
 * look-ups bisect the units and the list of magnified ones, and need both in rising order.
 */
#include "timescale/scale/scale_layout.h"

#include <algorithm>
#include <cmath>

#include "platform/dpi.h"
#include "timescale/scale/inside_zooms.h"

namespace {

// Dates aren't exact: a bar from 8:00 on shall begin at the line of that hour, not a pixel before it.
int WholePixels(double x) {
    constexpr double Farthest = 1 << 30;
    // The limit comes first because converting a double beyond the range of int is undefined. The
    // nudge turns 99.9995 into 100, where plain truncation would give 99.
    return static_cast<int>(std::clamp(x, -Farthest, Farthest) + (x < 0 ? -0.001 : 0.001));
}

// `unit` holds the date, or is the last one before it.
double SharePassed(const ScaleUnit& unit, DATE end, DATE date) {
    const double start = DaysOf(unit.start), length = DaysOf(end) - start;
    return length > 0 ? std::clamp((DaysOf(date) - start) / length, 0.0, 1.0) : 0;
}

// Raw DATEs before day 0 don't sort by time: -1.75 is later than -1.25. Hence the comparison by
// DaysOf.
bool IsEarlier(DATE one, DATE other) { return DaysOf(one) < DaysOf(other); }

double StartOf(const ScaleUnit& unit) { return DaysOf(unit.start); }

class CLayoutBuilder {
public:
    // Good for one Build, which moves the layout out. The setup is held by reference and has to
    // outlive the builder.
    explicit CLayoutBuilder(const ScaleSetup& setup) : m_setup(setup) {}

    ScaleLayout Build() {
        m_layout.width = m_setup.width;
        m_layout.base = BaseLevelOf(m_setup.levels);
        m_layout.levels.resize(m_setup.levels.size());
        for (LevelUnits& level : m_layout.levels) level.narrowest = m_setup.unitWidth;
        // A unit width of 0 would never bring LayOutBase to the right edge. The levels keep their
        // count and a `narrowest` even without units.
        if (m_layout.base < 0 || m_setup.unitWidth <= 0 || m_setup.width <= 0) return std::move(m_layout);

        // The base goes first: the other levels take their edges, their dates and m_right from it.
        LayOutBase();
        for (size_t level = 0; m_layout.HasUnits() && level < m_setup.levels.size(); ++level) {
            if (static_cast<int>(level) != m_layout.base) LayOutLevel(level);
        }
        return std::move(m_layout);
    }

private:
    const UnitStep& BaseStep() const { return m_setup.levels[m_layout.base]; }
    const std::vector<ScaleUnit>& BaseUnits() const { return m_layout.Base()->units; }
    DATE Next(DATE date, const UnitStep& step) const { return NextUnit(date, step, m_setup.shown); }

    void LayOutBase() {
        LevelUnits& level = m_layout.levels[m_layout.base];
        const UnitStep& step = BaseStep();
        const UnitEnum wholeUnit = WholeUnitOf(step);
        const bool hasOwnWidth = m_setup.nonworkingUnitWidth && (wholeUnit == ovDay || wholeUnit == ovHour);

        DATE date = FirstUnitFrom(m_setup.firstDate, step, m_setup.weeks, m_setup.shown);
        level.narrowest = std::min(m_setup.width, m_setup.unitWidth);
        for (int x = m_setup.shift; x < m_setup.width;) {
            const DATE start = date;
            int width = m_setup.unitWidth;
            if (hasOwnWidth && m_setup.shown.IsMarked(start, wholeUnit)) {
                width = std::abs(m_setup.nonworkingUnitWidth);
                // A negative width draws a whole run of marked units as one: with -20 and both
                // Saturday and Sunday marked, a single unit of 20 pixels lasts until Monday.
                if (m_setup.nonworkingUnitWidth < 0) date = LastOfRun(start, step, m_setup.shown);
            }
            date = Next(date, step);
            if (date == start) break;  // the last date of all
            // Hidden time before the next unit doesn't belong to this one, so its end may be
            // earlier than the next start.
            const DATE shownEnd = m_setup.shown.EndOfShown(date, step.unit);
            // The size is the number that this unit is about to get, so the call has to precede
            // push_back.
            width = Magnify(level.units.size(), start, date, width);
            level.units.push_back({x, start, IsEarlier(start, shownEnd) ? shownEnd : date});
            x += width;
            m_right = x;
        }
        if (!level.units.empty()) level.units.push_back({m_right, date, date});
    }

    // Gives the width of the unit.
    int Magnify(size_t unit, DATE start, DATE end, int usualWidth) {
        const auto zoom = m_setup.zooms ? m_setup.zooms->Find(start) : nullptr;
        // A zoom that isn't shown leaves no entry in `magnified`, and its unit is laid out like
        // the others.
        if (!zoom || !zoom->isShown) return usualWidth;
        const int width = PixelsOf(zoom->width);
        CInsideUnits inside;
        // Without an inside format `inside` stays empty, and the look-ups treat the unit as an
        // ordinary, wider one.
        if (zoom->allowInsideFormat && width > 0) {
            inside = CInsideUnits(start, end, m_setup.zooms->FormatOf(*zoom).step, m_setup.shown);
        }
        m_layout.magnified.push_back({unit, std::move(inside), {}});
        return width;
    }

    // Its first unit may begin before the scale does.
    void LayOutLevel(size_t index) {
        const UnitStep& step = m_setup.levels[index];
        LevelUnits& level = m_layout.levels[index];
        // Begins at the full width and shrinks with each finished unit; the one that reaches the
        // right end isn't counted, as it may be cut off.
        level.narrowest = m_setup.width;

        const DATE first = m_layout.FirstDate(), last = m_layout.LastDate();
        ScaleUnit unit = FirstOf(step);
        unit.end = NextUnitFrom(Next(unit.start, step), step, m_setup.shown, first, unit.start);
        // Ends only move forward, so the search goes on from here for the next one. An end before
        // `last` keeps under + 1 within the base units.
        size_t under = 0;  // the base unit that holds the end
        while (unit.end != unit.start && IsEarlier(unit.end, last)) {
            while (!IsEarlier(unit.end, BaseUnits()[under + 1].start)) ++under;
            const int right = EdgeAt(unit.end, under);
            level.units.push_back(unit);
            level.narrowest = std::min(level.narrowest, right - unit.x);

            // Units that end within the same base unit can't be told apart.
            unit = {right, unit.end, unit.end};
            unit.end = NextUnitFrom(unit.start, step, m_setup.shown, BaseUnits()[under + 1].start, unit.start);
        }
        // When there is no later date to end the unit, it is stretched to the end of the scale.
        if (IsEarlier(unit.end, last)) unit.end = last;
        level.units.push_back(unit);
        level.units.push_back({m_right, unit.end, unit.end});
    }

    ScaleUnit FirstOf(const UnitStep& step) const {
        const DATE first = m_layout.FirstDate();
        const bool areDays = step.unit == ovDay && BaseStep().unit == ovDay;
        DATE start = FloorToUnit(first, step.unit, m_setup.weeks);
        double lead = 0;
        if (areDays) {  // groups of days begin at multiples of their count, so that they stay when the scale moves
            // With groups of 7, day 45000 is 4 past the multiple 44996, so the group begins 4 base
            // units to the left. Rounding down keeps the remainder from being negative before day
            // 0, too.
            const double days = std::trunc(first);
            const double passed = days - std::floor(days / step.count) * step.count;
            start = first - passed;
            lead = passed;
        } else {
            // The lead is counted in base units: for months over days from the 10th on it is 9,
            // which at 20 pixels a day begins the month 180 pixels left of the first day.
            const double oneStep = DaysOf(Next(first, BaseStep())) - DaysOf(first);
            if (Adjusts()) {
                // A border inside the base unit just before the first moves to the first: over
                // weeks that start on Monday the 3rd, a month from Saturday the 1st begins on that
                // Monday.
                if (IsEarlier(PrevUnit(first, BaseStep(), m_setup.shown), start)) start = first;
                start = m_setup.shown.NextShown(start, BaseStep().unit);
                // The next shown date may lie past the first one, which would make the lead
                // negative.
                if (IsEarlier(first, start)) start = first;
            }
            if (oneStep > 0) lead = (DaysOf(first) - DaysOf(start)) / oneStep;
        }
        return {m_setup.shift - WholePixels(lead * m_setup.unitWidth), start, start};
    }

    bool Adjusts() const { return m_setup.adjustLevelsToBase || m_setup.shown.HidesTime(); }

    int EdgeAt(DATE date, size_t under) const {
        const ScaleUnit &unit = BaseUnits()[under], &next = BaseUnits()[under + 1];
        // A date at or before the start of the base unit takes its left edge. Any later one goes
        // to the right edge when levels adjust; otherwise halfway through a unit from 100 to 140
        // is 120.
        if (!IsEarlier(unit.start, date)) return unit.x;
        if (Adjusts()) return next.x;
        return WholePixels(unit.x + SharePassed(unit, next.start, date) * (next.x - unit.x));
    }

    const ScaleSetup& m_setup;
    ScaleLayout m_layout;
    int m_right = 0;  // of the base level
};

}  // namespace

std::optional<size_t> LevelUnits::UnitAt(int x) const {
    if (!Count() || x < units.front().x || x >= units.back().x) return {};
    // Of units that share an x because some have no width, the last is found, so the result has at
    // least a pixel.
    return std::ranges::upper_bound(units, x, {}, &ScaleUnit::x) - units.begin() - 1;
}

const MagnifiedUnit* ScaleLayout::MagnifiedAt(size_t unit) const {
    const auto found = std::ranges::lower_bound(magnified, unit, {}, &MagnifiedUnit::unit);
    return found != magnified.end() && found->unit == unit ? &*found : nullptr;
}

DatePlace ScaleLayout::DateToX(DATE date) const {
    if (!HasUnits()) return {DateSide::Before, 0};
    const std::vector<ScaleUnit>& units = Base()->units;
    const double days = DaysOf(date);
    // Written as a negation so that a date that isn't a number counts as before the scale.
    if (!(days >= StartOf(units.front()))) return {DateSide::Before, units.front().x};
    if (days > StartOf(units.back())) return {DateSide::After, units.back().x};

    const auto next = std::ranges::upper_bound(units, days, {}, StartOf);
    // Only the date of the closing entry gets here: the right edge itself still counts as inside.
    if (next == units.end()) return {DateSide::Inside, units.back().x};
    const ScaleUnit& unit = *std::prev(next);
    // A date in hidden time after the end of the unit has the share 1 and lands on the edge of the
    // next one.
    double share = SharePassed(unit, unit.end, date);
    if (const MagnifiedUnit* inner = magnified.empty() ? nullptr : MagnifiedAt(&unit - units.data())) {
        // Inside units are equally wide whatever time is hidden between them: position 2.5 of 8 in
        // 200 pixels is pixel 62.
        if (inner->inside.Count()) share = inner->inside.PositionOf(date) / inner->inside.Count();
    }
    return {DateSide::Inside, WholePixels(unit.x + share * (next->x - unit.x))};
}

std::optional<ScaleLayout::Range> ScaleLayout::RangeToX(DATE start, DATE end) const {
    constexpr int Outside = 32;
    if (!HasUnits()) return {};
    const DatePlace from = DateToX(start), to = DateToX(end);
    // Both ends on the same outer side means nothing of the range is seen. One before and one
    // after spans the whole scale and is kept.
    if (from.side == to.side && from.side != DateSide::Inside) return {};
    const auto edgeOf = [](const DatePlace& place) {
        // A date inside stays where it is; one outside is moved off the edge by steps of 32
        // pixels.
        return place.x + (static_cast<int>(place.side) - static_cast<int>(DateSide::Inside)) * Outside;
    };
    // At least one pixel wide, even if the end isn't after the start.
    return Range{edgeOf(from), std::max(edgeOf(to), edgeOf(from) + 1)};
}

std::optional<UnitPlace> ScaleLayout::UnitAt(int x) const {
    // The first unit may begin left of 0, but a negative x finds none.
    const std::optional<size_t> unit = x >= 0 && Base() ? Base()->UnitAt(x) : std::nullopt;
    if (!unit) return {};
    const ScaleUnit& found = Base()->units[*unit];
    return UnitPlace{found.x, Base()->WidthOf(*unit), found.start, found.end};
}

std::optional<UnitPlace> ScaleLayout::InsideUnitAt(int x) const {
    const std::optional<UnitPlace> place = UnitAt(x);
    const MagnifiedUnit* inner = place ? MagnifiedAt(*Base()->UnitAt(x)) : nullptr;
    if (!inner || !inner->inside.Count()) return place;
    const int64_t count = inner->inside.Count();
    const int64_t unit = (x - place->left) * count / place->width;
    // Rounds up to match the division above: with 3 units in 100 pixels, offset 33 is still unit
    // 0, offset 34 is unit 1, and leftOf(1) is 34.
    const auto leftOf = [&](int64_t each) { return static_cast<int>((each * place->width + count - 1) / count); };
    return UnitPlace{place->left + leftOf(unit), std::max(leftOf(unit + 1) - leftOf(unit), 1),
                     inner->inside.StartOf(unit), inner->inside.EndOf(unit)};
}

DATE ScaleLayout::XToDate(int x) const {
    const std::optional<UnitPlace> place = InsideUnitAt(x);
    return place ? place->start : 0;
}

DATE ScaleLayout::XToExactDate(int x) const {
    const std::optional<UnitPlace> unit = UnitAt(x);
    if (!unit) return FirstDate();
    // Goes evenly over the whole base unit, also a magnified one, so hidden time inside isn't
    // skipped as it is in DateToX.
    return unit->start + (unit->end - unit->start) * (x - unit->left) / std::max(unit->width, 1);
}

int BaseLevelOf(const std::vector<UnitStep>& levels) {
    int base = -1;
    for (int i = 0; i < std::ssize(levels); ++i) {
        const UnitStep& level = levels[i];
        // Levels whose unit isn't in the table can't be the base; if no other is left, the result
        // is -1.
        if (IndexOfUnit(level.unit) == UnitTable.size()) continue;
        const bool isFiner = base < 0 || level.unit > levels[base].unit;
        // The finest unit wins, then the smaller count; of equal levels the first stays the base.
        if (isFiner || (level.unit == levels[base].unit && level.count < levels[base].count)) base = i;
    }
    return base;
}

DATE FirstUnitFrom(DATE date, const UnitStep& base, const WeekRules& weeks, const CShownTime& shown) {
    // Rounding down may land in hidden time, so the next shown date is sought afterwards.
    return shown.NextShown(FloorToUnit(date, WholeUnitOf(base), weeks), base.unit);
}

int PixelsOf(long width) {
    constexpr long Widest = 1 << 20;
    // The limit leaves room in an int for the scaling that follows.
    return DPIScaleX(static_cast<int>(std::clamp(width, -Widest, Widest)));
}

ScaleLayout LayOutScale(const ScaleSetup& setup) { return CLayoutBuilder(setup).Build(); }
