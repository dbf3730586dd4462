// The time that the chart shows: its scale, how far it may be scrolled, what of it is worked, and the mark of now.
#pragma once

#include "chartpane/scroll_dates.h"
#include "timescale/calendar/now_mark.h"
#include "timescale/calendar/working_time.h"
#include "timescale/scale/time_scale.h"

struct IChartHost;

// It is there without the window too; dates that depend on the width are then those of a chart without any.
class CTimeAxis final : private ITimeScaleHost {
public:
    explicit CTimeAxis(IChartHost& host, IClock& clock = SystemClock());

    CViewTimeScaleLevels scale;
    CWorkingTime workingTime;
    CNowMark now;

    void SetLevelCount(long count);  // the column header may need more of them
    void FollowHeader();             // to as many levels as that has now

    // As far as the scroll range allows. The chart begins with the base unit that holds the date.
    void SetFirstVisibleDate(DATE date);
    DATE GetLastVisibleDate() { return scale.Layout().LastDate(); }
    bool IsVisible(DATE date);
    enum class Place { Left, Middle, Right };
    void ScrollTo(DATE date, Place place);
    void Zoom(DATE start, DATE end, bool changeUnitWidth);  // before it has a width: as soon as it has one
    const CScrollDates& ScrollDates() const { return m_scrollDates; }
    void SetScrollRange(ScrollRangeEnum limit, const VARIANT& date);
    std::optional<int> EndOfRange();  // in pixels from the first date; none where it isn't seen

    long CountVisibleUnits();               // that have room; 0 without a window
    long CountUnits(DATE start, DATE end);  // of the base level, between any two dates

    DATE Today();  // for who shows it: the chart is painted anew when the next day begins
    // By the calendar of the chart, for dates that the scale shows as non-working.
    bool IsNonworking(DATE date) const;

    // The unit and the number of them by which bars are pulled: those of the base level unless the host sets others.
    UnitStep GetDragStep() const;
    bool HasOwnDragStep() const { return m_dragUnit || m_dragCount; }
    void SetDragUnit(UnitEnum unit);
    void SetDragCount(long count);

private:
    ILook& Look() override;
    void BeforeLayout() override;
    void OnScaleChanged() override;
    void OnFirstDateChanged() override;
    void OnInsideZoom(DATE date) override;

    struct ZoomRange {
        DATE start;
        DATE end;
        bool changesUnitWidth;
        DATE first;  // that is seen; the host may set another one meanwhile
    };

    void ApplyZoom(const ZoomRange& range);
    void NowMoved();
    DATE KeepInRange(DATE date);

    IChartHost& m_host;
    IClock& m_clock;
    bool m_isFitting = false;  // the scale to the header
    int m_width = 0;           // that the scroll range was kept for
    std::optional<ZoomRange> m_awaitedZoom;
    int m_nowX = 0;    // where the mark of now was seen last
    DATE m_today = 0;  // that was shown last
    CTimer m_nextDay{[this] { Today(); }};
    CScrollDates m_scrollDates;
    std::optional<UnitEnum> m_dragUnit;
    std::optional<long> m_dragCount;
};
