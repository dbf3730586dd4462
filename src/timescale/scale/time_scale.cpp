/*
 * Keeps the levels, settings, first date and inside zooms of a time scale and turns them into a
 * layout when one is asked for. Whoever alters levels or settings directly has to call Changed(),
 * while size, shift and first date have setters that clear m_isLaidOut themselves. Layout() then
 * runs Update(), which lays out the units, stacks the bands and fits the labels, until the flag
 * stays set. m_levels runs from the top of the header down, so walks from the lowest level up go
 * through it backwards. The host is called in between and can change the scale from there.
 */
#include "timescale/scale/time_scale.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "appearance/look.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "timescale/scale/inside_labels.h"
#include "timescale/scale/zoom_fit.h"

namespace {

struct LevelDefaults {
    const wchar_t* label;
    UnitEnum unit;
    AlignmentEnum alignment;
    const wchar_t* toolTip;
    bool drawGridLines;
};

// Of the first level, the one that is put above it, and so on.
constexpr LevelDefaults NewLevels[] = {
    {L"<%d%>", ovDay, CenterAlignment, L"  <%ddd%> <%m%>/<%d%>/<%yyyy%>  ", false},
    {L"<b><%mmm%></b> <%d%>, '<%yy%>", ovWeek, LeftAlignment, L"  <%ddd%> <b><%mmmm%> <%d%> <%yyyy%></b>  ", true},
    {L"Quarter <%q%>, <%yyyy%>", ovQuarterYear, LeftAlignment, L"Quarter <%q%>, <%yyyy%>", false},
    {L"Half <%hy%>, <%yyyy%>", ovHalfYear, LeftAlignment, L"Half <%hy%>, <%yyyy%>", false},
    {L"<%yyyy%>", ovYear, LeftAlignment, L"Year <b><%yyyy%></b>", false},
};

std::shared_ptr<CTimeScaleLevel> MakeLevel(size_t levelsBefore) {
    // From the fifth level on the last row serves again: with 6 levels before, the index is min(6,
    // 4) = 4, years.
    const LevelDefaults& defaults = NewLevels[std::min(levelsBefore, std::size(NewLevels) - 1)];
    auto level = std::make_shared<CTimeScaleLevel>();
    level->SetLabel(defaults.label);
    level->step = {defaults.unit, 1};
    level->alignment = defaults.alignment;
    level->toolTip = defaults.toolTip;
    level->drawGridLines = defaults.drawGridLines;
    return level;
}

// The unit itself, or the next coarser one that has a label; the year when there is none.
UnitEnum LabeledUnitFrom(UnitEnum unit, const CCalendar& calendar) {
    return calendar.HasLabel(unit) ? unit : calendar.GetPrevLabeledUnit(unit).value_or(ovYear);
}

UnitEnum CoarserUnit(UnitEnum unit) {
    // The table runs from coarse to fine. Its first row stands for itself, so a walk up the levels
    // stays there once it has arrived.
    const size_t row = IndexOfUnit(unit);
    return UnitTable[row ? row - 1 : 0].unit;
}

}  // namespace

CViewTimeScaleLevels::CViewTimeScaleLevels(ITimeScaleHost& host)
    : m_host(host), m_firstDate(std::floor(CurrentDate()), [this] { m_host.OnFirstDateChanged(); }) {
    // A zoom with a width of 0 folds its unit away. The function is bound to this scale, which is
    // why CopyFrom takes the other members of `shown` one by one.
    shown.isFolded = [this](DATE date) {
        const auto zoom = InsideZoomAt(date);
        return zoom && !zoom->width;
    };
}

void CViewTimeScaleLevels::Changed() {
    m_isLaidOut = false;
    for (const auto& level : m_levels) level->ForgetWidths();

    const UnitEnum unit = GetBaseStep().unit;
    // The new base unit is noted even when the inside unit can stay. An inside unit that is no
    // longer finer than the base moves on to the next finer one with a label: when the base goes
    // from days to hours, an inside unit of hours has to change.
    if (std::exchange(m_unitScale, unit) != unit && zooms.defaultFormat->step.unit <= unit) {
        if (const auto finer = calendar.GetNextLabeledUnit(unit)) zooms.defaultFormat->SetInsideUnit(*finer, calendar);
    }
    m_host.OnScaleChanged();
}

void CViewTimeScaleLevels::CopyFrom(const CViewTimeScaleLevels& other) {
    settings = other.settings;
    calendar = other.calendar;
    nonworking = other.nonworking;
    shown.showUnits = other.shown.showUnits;
    shown.showDates = other.shown.showDates;
    zooms.CopyFrom(other.zooms);
    m_levels.clear();
    // The levels are held by shared pointers, so copying the pointers would let both scales change
    // the same objects.
    for (const auto& level : other.m_levels) m_levels.push_back(std::make_shared<CTimeScaleLevel>(*level));
    // Taken over before Changed(), which would otherwise see a new base unit and might alter the
    // inside format just copied.
    m_unitScale = other.m_unitScale;
    m_firstDate.Set(other.m_firstDate.Get());
    Changed();
}

// Levels come and go at the top, so the lowest ones keep their settings but change their index:
// going from 3 levels to 1, the one at index 2 moves to 0.
void CViewTimeScaleLevels::SetLevelCount(long count) {
    count = std::max(count, 0L);
    if (count == GetLevelCount()) return;
    while (GetLevelCount() > count) m_levels.erase(m_levels.begin());
    while (GetLevelCount() < count) AddLevel();
    Changed();
}

// Where its own unit isn't coarser than the one below, it gets the next one that is: dates are measured as before.
void CViewTimeScaleLevels::AddLevel() {
    const size_t before = m_levels.size();
    const std::shared_ptr<CTimeScaleLevel> level = MakeLevel(before);
    if (before) {
        const UnitStep below = m_levels.front()->step;
        // The unit that the level below has by default. If it still has that one, the default of
        // the new level fits above it.
        const UnitEnum usual = NewLevels[std::min(before, std::size(NewLevels)) - 1].unit;
        if (below.unit != usual && below.unit <= level->step.unit) {
            GiveLabelsOf(*level, LabeledUnitFrom(CoarserUnit(below.unit), calendar));
        }
        // With the same unit, a smaller count would make the new level the base. Above a level of
        // 5 years the new one would have weeks, gets years instead, and so has to count 5 of them,
        // too.
        if (level->step.unit == below.unit) level->step.count = below.count;
    }
    m_levels.insert(m_levels.begin(), level);
}

std::shared_ptr<CTimeScaleLevel> CViewTimeScaleLevels::GetLevel(long index) const {
    return index >= 0 && index < GetLevelCount() ? m_levels[index] : nullptr;
}

// The base need not be the lowest level. Without levels the answer is a default UnitStep.
UnitStep CViewTimeScaleLevels::GetBaseStep() const {
    std::vector<UnitStep> steps;
    for (const auto& level : m_levels) steps.push_back(level->step);
    const int base = BaseLevelOf(steps);
    return base < 0 ? UnitStep() : steps[base];
}

void CViewTimeScaleLevels::GiveLabelsOf(CTimeScaleLevel& level, UnitEnum unit) {
    level.SetLabel(calendar.GetLabel(unit));
    level.toolTip = calendar.GetLabelToolTip(unit);
    level.step.unit = unit;
}

void CViewTimeScaleLevels::SetUnitScale(UnitEnum unit) {
    if (IndexOfUnit(unit) == UnitTable.size()) return;
    // From the lowest level up, each takes the next coarser unit that has a label; units without
    // one are skipped for the levels above as well.
    for (auto level = m_levels.rbegin(); level != m_levels.rend(); ++level) {
        unit = LabeledUnitFrom(unit, calendar);
        GiveLabelsOf(**level, unit);
        (*level)->step.count = 1;
        unit = CoarserUnit(unit);
    }
    Changed();
}

void CViewTimeScaleLevels::Zoom(DATE start, DATE end, bool changeUnitWidth, int width) {
    // A negative width stands for that of the scale itself; with 0 there is nothing to fit into.
    if (width < 0) width = m_width;
    if (!width) return;
    // Unit widths in the settings are those at 96 DPI, so the pixels are brought to that measure
    // first: 1500 pixels at a factor of 1.5 are 1000.
    const ZoomFit fit = FitZoom(start, end, static_cast<long>(width / DPIFactorX()), settings.minUnitWidth, calendar);
    if (changeUnitWidth && fit.unitWidth) settings.unitWidth = *fit.unitWidth;

    UnitEnum unit = fit.step.unit;
    for (auto level = m_levels.rbegin(); level != m_levels.rend(); ++level) {
        unit = LabeledUnitFrom(unit, calendar);
        // Has to come before the count, which is chosen by comparing with the unit of the lowest
        // level. That level is visited first and so gets the fitted count.
        GiveLabelsOf(**level, unit);
        // Above years there are only years: a level that counts fewer of them would become the base.
        (*level)->step.count = unit == m_levels.back()->step.unit ? fit.step.count : 1;
        unit = CoarserUnit(unit);
    }
    Changed();
    // The smaller one is taken, so the two dates may come in either order.
    SetFirstVisibleDate(std::min(start, end));
}

// Unlike SetShift, this doesn't tell the host; the new size shows at the next Layout().
void CViewTimeScaleLevels::SetSize(int width, int levelHeight) {
    width = std::max(width, 0);
    levelHeight = std::max(levelHeight, 0);
    if (width == m_width && levelHeight == m_levelHeight) return;
    m_width = width;
    m_levelHeight = levelHeight;
    m_isLaidOut = false;
}

void CViewTimeScaleLevels::SetShift(int pixels) {
    if (pixels == m_shift) return;
    m_shift = pixels;
    m_isLaidOut = false;
    m_host.OnScaleChanged();
}

DATE CViewTimeScaleLevels::GetFirstVisibleDate() {
    // The layout comes first because it moves the first date to the start of the first unit shown.
    Layout();
    return m_firstDate.Get();
}

DATE CViewTimeScaleLevels::GetNextFirstDate() const {
    return FirstUnitFrom(m_firstDate.Get(), GetBaseStep(), calendar.weeks, UnfoldedTime());
}

void CViewTimeScaleLevels::SetFirstVisibleDate(DATE date) {
    if (date == NoDate || date == m_firstDate.Get()) return;
    // Cleared before the date is set: the host hears of the new date from within Set and may ask
    // for the layout there.
    m_isLaidOut = false;
    m_firstDate.Set(date);
    m_host.OnScaleChanged();
}

const ScaleLayout& CViewTimeScaleLevels::Layout() {
    constexpr int MostTellings = 4;
    m_host.BeforeLayout();
    // Who hears of another first date may change the scale again, each time.
    for (int tellings = 0; !m_isLaidOut; ++tellings) {
        Update();
        if (m_layout.HasUnits() && tellings < MostTellings) m_firstDate.Set(m_layout.FirstDate());
    }
    return m_layout;
}

// Units of no width have to be laid out, too.
CShownTime CViewTimeScaleLevels::UnfoldedTime() const {
    CShownTime time = shown;
    time.isFolded = nullptr;
    return time;
}

void CViewTimeScaleLevels::Update() {
    // Set at the start, so that a change made during the steps below clears it again and Layout()
    // goes round once more.
    m_isLaidOut = true;
    for (const auto& level : m_levels) {
        // An empty optional compares less than any number, so levels that borrow no lines are left
        // alone.
        if (level->tickLinesFrom >= GetLevelCount()) level->tickLinesFrom.reset();
    }
    const CShownTime unfolded = UnfoldedTime();
    ScaleSetup setup = {.width = m_width,
                        .shift = m_shift,
                        .firstDate = m_firstDate.Get(),
                        .unitWidth = PixelsOf(settings.unitWidth),
                        .nonworkingUnitWidth = PixelsOf(settings.unitWidthNonworking),
                        .adjustLevelsToBase = settings.adjustLevelsToBase,
                        .levels = {},
                        .weeks = calendar.weeks,
                        .shown = unfolded,
                        .zooms = AreInsideZoomsInEffect() ? &zooms : nullptr};
    for (const auto& level : m_levels) setup.levels.push_back(level->step);
    m_layout = LayOutScale(setup);
    m_layout.bands = StackLevels(static_cast<int>(GetLevelCount()), m_layout.base, m_levelHeight,
                                 zooms.splitBaseLevel && !m_layout.magnified.empty());
    // Needs the finished layout: the labels are chosen by the widths of its units.
    FitLabels();
}

void CViewTimeScaleLevels::FitLabels() {
    const CScreenContext dc;
    const CSelectObject font(dc, m_host.Look().Font());
    for (size_t i = 0; i < m_levels.size(); ++i) {
        m_levels[i]->FitLabel(m_layout.levels[i].narrowest, dc, calendar, &m_host.Look().CaptionHost());
    }
    for (MagnifiedUnit& magnified : m_layout.magnified) {
        const ScaleUnit& unit = m_layout.Base()->units[magnified.unit];
        // The room ends where the scale does: in a scale of 800 pixels a unit at 700 has 100 left,
        // however wide it is. A unit that gets no labels here is painted like an ordinary one.
        magnified.labels =
            PlaceInsideLabels(magnified.inside, m_layout.Base()->WidthOf(magnified.unit), m_width - unit.x,
                              zooms.FormatOf(*zooms.Find(unit.start)), dc, calendar, &m_host.Look().CaptionHost());
    }
}

DATE CViewTimeScaleLevels::StepUnits(DATE date, long count) {
    const UnitStep step = GetBaseStep();
    const bool foldsTime = AreInsideZoomsInEffect() &&
                           std::ranges::any_of(zooms.All(), [](const auto& zoom) { return !zoom.second->width; });
    const bool areAllAlike =
        step.unit != ovThirdMonth && settings.unitWidthNonworking >= 0 && !shown.HidesTime() && !foldsTime;
    // When no unit is hidden, folded or drawn as part of a run, the way is plain arithmetic: 3
    // steps of 2 days are 6 days. Otherwise StepUnit goes one at a time.
    if (areAllAlike) {
        // Multiplied in 64 bits, since the product may not fit a long. The lower limit leaves out
        // LONG_MIN, which has no positive counterpart.
        const int64_t units = std::clamp<int64_t>(int64_t{count} * step.count, -LONG_MAX, LONG_MAX);
        return AddUnits(date, step.unit, static_cast<long>(units));
    }
    const int direction = count < 0 ? -1 : 1;
    for (; count; count -= direction) {
        const DATE next = StepUnit(date, direction);
        // A step that leads nowhere ends the walk, however many are left.
        if (next == date) break;
        date = next;
    }
    return date;
}

DATE CViewTimeScaleLevels::StepUnit(DATE date, int direction) {
    const UnitStep step = GetBaseStep();
    const UnitEnum wholeUnit = WholeUnitOf(step);
    // A negative width draws a whole run of non-working units as one, for days and hours. With
    // Saturday and Sunday marked, a step forward from Saturday leads to Monday, and one back from
    // Monday to Saturday.
    const bool showsRuns = settings.unitWidthNonworking < 0 && (wholeUnit == ovDay || wholeUnit == ovHour);
    const auto isInRun = [&](DATE each) { return showsRuns && shown.IsMarked(each, wholeUnit); };
    if (direction > 0) return NextUnit(isInRun(date) ? LastOfRun(date, step, shown) : date, step, shown);

    DATE before = PrevUnit(date, step, shown);
    if (isInRun(before)) before = FirstOfRun(before, step, shown);
    // Groups of hours begin anew after hidden time: the one before it may be shorter.
    if (shown.HidesTime() && step.unit >= ovHour && step.count > 1) {
        // Goes back by the hour until the time of day is one at which a unit of the layout starts.
        // The limit of 24 ends the search when there is none.
        for (int hours = 0; hours < 24 && !StartsUnitAtTimeOf(before); ++hours) before = shown.Step(before, ovHour, -1);
    }
    return before;
}

// Compares times of day, not dates, because the date asked about may lie outside the layout.
// Without a base the answer is yes, which ends the search in StepUnit at once.
bool CViewTimeScaleLevels::StartsUnitAtTimeOf(DATE date) {
    const auto timeOf = [](DATE each) { return SecondsFromDate(each) % 86400; };
    const LevelUnits* base = Layout().Base();
    return !base ||
           std::ranges::any_of(base->units, [&](const ScaleUnit& unit) { return timeOf(unit.start) == timeOf(date); });
}

bool CViewTimeScaleLevels::AreInsideZoomsInEffect() const {
    // The inside unit has to be finer than the base: hours inside days have an effect, hours
    // inside hours have none.
    return zooms.allowInsideZoom && !zooms.All().empty() && zooms.defaultFormat->step.unit > WholeUnitOf(GetBaseStep());
}

std::optional<size_t> CViewTimeScaleLevels::UnitToResizeAt(int x) {
    constexpr int Reach = 2;
    const LevelUnits* base = Layout().Base();
    if (!zooms.allowInsideZoom || !base || x < 0) return {};
    const auto isResizable = [&](size_t unit) {
        const auto zoom = zooms.Find(base->units[unit].start);
        return !zoom || zoom->allowResize;
    };
    for (size_t unit = 0; unit < base->Count() && base->units[unit].x < x; ++unit) {
        const int right = base->units[unit + 1].x;
        // An edge at 100 is caught from 98 to 101. At 101 the unit to its right is preferred if it
        // is less than 2 pixels wide and may be resized.
        if (x < right - Reach || x >= right + Reach) continue;
        // To the right of the edge a unit that has been made as narrow as nothing can be caught again.
        const size_t next = unit + 1;
        if (x > right && next < base->Count() && base->WidthOf(next) < Reach && isResizable(next)) return next;
        return isResizable(unit) ? std::optional(unit) : std::nullopt;
    }
    return {};
}

std::shared_ptr<CZoomUnit> CViewTimeScaleLevels::AddInsideZoom(DATE start) {
    if (const auto present = zooms.Find(start)) return present;
    const auto zoom = zooms.Add(start);
    m_host.OnInsideZoom(start);
    // The host may have removed or replaced the zoom while it was told. The pointer held here
    // keeps the object alive, so another zoom can't be mistaken for it.
    if (zooms.Find(start) != zoom) return nullptr;
    Changed();
    return zoom;
}

std::shared_ptr<CZoomUnit> CViewTimeScaleLevels::InsideZoomAt(DATE date) const {
    if (!AreInsideZoomsInEffect()) return nullptr;
    // Finds the first zoom that starts after the date, so the one before it is the last that could
    // hold it: with zooms at 10 and 20, the date 15 leads to the one at 10, which counts if it
    // ends after 15. With no zooms, or a date before the first, there is nothing to step back to.
    auto zoom = zooms.All().upper_bound(date);
    if (zoom == zooms.All().begin()) return nullptr;
    --zoom;
    return zoom->second->isShown && date < EndOfInsideZoom(*zoom->second) ? zoom->second : nullptr;
}
