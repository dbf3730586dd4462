// The user pulls bars to other dates: all of them, or one end of one. What follows them does so at once, or when the
// button goes up.
#pragma once

#include <unordered_set>
#include <vector>

#include "bars/chart_bars.h"
#include "bars/following/bar_operation.h"
#include "chartpane/gestures/bar_grip.h"
#include "chartpane/gestures/chart_drag.h"
#include "chartpane/gestures/pulled_date.h"

class CPullBars : public IChartDrag {
public:
    CPullBars(CWindowPane& chart, CItemBar& bar, const CPulledDate& pulledDate);
    ~CPullBars() override;

    bool Step(POINT point) override;
    bool MayFinish() override;
    void Finish() override;
    void Cancel() override;

    HCURSOR GetCursor() override;
    Scrolling GetScrolling() override { return {.time = true}; }

protected:
    // From where they were at the press. False when it is refused, and then nothing has changed.
    virtual bool PullBy(double days) = 0;
    virtual POINT GetReached(POINT point) { return point; }  // that counts for this place of the mouse
    virtual void EnterRow(POINT point) {}
    virtual std::vector<CItemBar*> GetPulled() const { return {&m_bar}; }
    virtual HCURSOR GetOwnCursor() = 0;

    // As PullBy.
    bool Move(const std::vector<BarMove>& moves);
    bool Resize(const BarDates& dates);

    CWindowPane& m_chart;
    CItemBar& m_bar;
    CPulledDate m_pulledDate;
    CBarPlaces m_before;  // of the bars that it has moved itself

private:
    void Show();
    bool PutAlone(CItemBar& bar, const BarDates& dates);
    void FindRelated();
    bool IsRelated(const CItemBar& bar) const { return m_related.contains(bar.GetNumber()); }
    void End();  // what the host hears from now on is about where the bars are

    CBarOperation m_operation;
    // The pulled bars and all that hangs on them, by numbers. Whoever moves it meanwhile, it goes back with them.
    std::unordered_set<unsigned> m_related;
    const bool m_followsAtOnce;
    double m_days = 0;
    bool m_isAlone;  // nobody follows yet
    bool m_isRefused = false;
    bool m_isOver = false;
};

// To another time, and to the rows of other items where the bars may go there. A selected bar takes all others along.
class CMoveBars final : public CPullBars {
public:
    CMoveBars(CWindowPane& chart, CItemBar& bar, const CPulledDate& pulledDate, POINT press);

    bool MayFinish() override { return !m_isRowRefused && CPullBars::MayFinish(); }
    void Cancel() override;
    Scrolling GetScrolling() override;

private:
    bool PullBy(double days) override;
    void EnterRow(POINT point) override;
    std::vector<CItemBar*> GetPulled() const override;
    HCURSOR GetOwnCursor() override;
    bool MayChangeItem() const;
    bool MoveToItem(CWindowListItem& item);

    std::vector<NewBarDates> m_moved;  // with their dates at the press
    BarSet m_withoutWork;              // at the press: they keep their length, whatever days are off in other rows
    // The row of the press may be that of a parent, which shows the bars of children that it hides.
    const CWindowListItem* const m_firstRow;
    CWindowListItem& m_firstItem;
    const CWindowListItem* m_row;  // the last that was asked
    DATE m_askedFor = 0;           // the bar's start then
    bool m_isRowRefused = false;   // the bars stand in another one meanwhile
};

class CResizeBar final : public CPullBars {
public:
    CResizeBar(CWindowPane& chart, CItemBar& bar, const CPulledDate& pulledDate, BarGrip end)
        : CPullBars(chart, bar, pulledDate), m_end(end), m_atPress(bar.GetDates()) {}

private:
    bool PullBy(double days) override;
    POINT GetReached(POINT point) override;
    HCURSOR GetOwnCursor() override;
    BarDates DatesAfter(double days) const;

    const BarGrip m_end;
    const BarDates m_atPress;
};

// How far of these days the dates may be moved.
double ClampMove(const BarLimits& limits, const BarDates& dates, double days);
