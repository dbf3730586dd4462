// The time scale of the chart: levels of units, the calendar that words them, and where each date stands.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "platform/drawing/system_colour.h"
#include "timescale/calendar/calendar.h"
#include "timescale/calendar/shown_time.h"
#include "timescale/calendar/watched_date.h"
#include "timescale/scale/inside_zooms.h"
#include "timescale/scale/level.h"
#include "timescale/scale/scale_layout.h"

struct ILook;

// What the scale asks of the chart that shows it.
struct ITimeScaleHost {
    virtual ~ITimeScaleHost() = default;

    virtual ILook& Look() = 0;
    virtual void BeforeLayout() {}           // the time for SetSize, if the header has another one now
    virtual void OnScaleChanged() = 0;       // what is shown has to be painted again
    virtual void OnFirstDateChanged() = 0;   // told once for each change, also while something is painted
    virtual void OnInsideZoom(DATE date) {}  // a unit has just been magnified: removing its zoom refuses that
};

// As the host sets it. Sizes are pixels at 96 DPI.
struct TimeScaleSettings {
    long unitWidth = 18;
    long unitWidthNonworking = 0;  // 0: as the others; below 0: that of a whole run of non-working units
    long minUnitWidth = 12;        // of what zooming gives
    bool adjustLevelsToBase = false;

    OLE_COLOR headerBackColor = SystemColour(COLOR_MENU);
    OLE_COLOR headerForeColor = SystemColour(COLOR_WINDOWTEXT);
    LevelLineEnum levelSeparator = ovLevelDefaultLine;
    GridLinesStyleEnum gridLineStyle = ovGridLinesDot;
};

class CViewTimeScaleLevels {
public:
    explicit CViewTimeScaleLevels(ITimeScaleHost& host);

    // Whoever changes one of these, or a level, calls Changed() afterwards.
    TimeScaleSettings settings;
    CCalendar calendar;
    CNonworkingTime nonworking;
    CShownTime shown{nonworking};
    CZoomUnits zooms{calendar};
    void Changed();

    // Looks like the other one and begins with the same date, but has a size of its own: on paper, for instance.
    void CopyFrom(const CViewTimeScaleLevels& other);

    // The top level has the index 0; new ones are put above the others. Null for an index without a level.
    long GetLevelCount() const { return static_cast<long>(m_levels.size()); }
    void SetLevelCount(long count);
    std::shared_ptr<CTimeScaleLevel> GetLevel(long index) const;
    bool HasLevel(const std::shared_ptr<CTimeScaleLevel>& level) const { return std::ranges::count(m_levels, level); }

    // The unit that dates are measured by, and the length of a step in it.
    UnitStep GetBaseStep() const;
    // Gives the levels units one above the other, from this one at the bottom.
    void SetUnitScale(UnitEnum unit);
    // Shows this range with units that suit it. The width is that of the chart unless it is told.
    void Zoom(DATE start, DATE end, bool changeUnitWidth = true, int width = -1);

    // The size of the header, in pixels of the screen.
    void SetSize(int width, int levelHeight);
    int GetLevelHeight() const { return m_levelHeight; }
    void SetShift(int pixels);  // moves the whole scale aside, while the user drags it

    // The start of the first unit that is seen, once the scale has a width.
    DATE GetFirstVisibleDate();
    DATE GetNextFirstDate() const;  // the same as the next layout will have it, without one
    void SetFirstVisibleDate(DATE date);

    // Where everything stands now. Asking anew may run handlers of the host, which change that.
    const ScaleLayout& Layout();

    // Moved by units of the base level as the eye counts them: hidden ones don't count, a run shown as one is one.
    DATE StepUnits(DATE date, long count);

    // The base unit whose right edge the mouse can pull here, to magnify it.
    std::optional<size_t> UnitToResizeAt(int x);
    std::shared_ptr<CZoomUnit> AddInsideZoom(DATE start);      // null when the host refused it
    std::shared_ptr<CZoomUnit> InsideZoomAt(DATE date) const;  // that is in effect and holds the date
    DATE EndOfInsideZoom(const CZoomUnit& zoom) const { return NextUnit(zoom.start, GetBaseStep(), UnfoldedTime()); }
    bool AreInsideZoomsInEffect() const;

    ITimeScaleHost& Host() const { return m_host; }

private:
    void Update();
    void FitLabels();
    void AddLevel();
    void GiveLabelsOf(CTimeScaleLevel& level, UnitEnum unit);
    CShownTime UnfoldedTime() const;
    DATE StepUnit(DATE date, int direction);
    bool StartsUnitAtTimeOf(DATE date);

    ITimeScaleHost& m_host;
    std::vector<std::shared_ptr<CTimeScaleLevel>> m_levels;
    UnitEnum m_unitScale = ovYear;  // as it was after the last change
    CWatchedDate m_firstDate;
    int m_width = 0;
    int m_levelHeight = 18;
    int m_shift = 0;

    bool m_isLaidOut = false;
    ScaleLayout m_layout;
};
