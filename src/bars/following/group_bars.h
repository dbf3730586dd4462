// Bars whose ends are tied, so that they move together.
#pragma once

#include <vector>

#include "bars/item/item_bar.h"

class CGroupBars {
public:
    explicit CGroupBars(CChartBars& chart) : m_chart(chart) {}

    // By GroupBarsOptionsEnum; -1 unties them. The second bar goes at once where the tie asks for, if it may.
    void GroupBars(CItemBar& a, bool startA, CItemBar& b, bool startB, long flags, const VARIANT& numbers);
    void UngroupBars(CItemBar& a, CItemBar& b);
    void UngroupAll(CItemBar& bar);
    void Clear();

    void ForgetBar(CItemBar& bar);  // without a word to anybody

    // From the one end to the other, in days or in the second bar's working time.
    double DistanceBetween(const CItemBar& a, bool startA, const CItemBar& b, bool startB, bool inWorkingTime) const;

    // One tie alone, as it was: nobody follows or is told. Between two bars there may be several, in their order.
    enum class Place { First, Last };
    static void PutTie(CItemBar& a, CItemBar& b, const SGroupBar& tie, Place place);
    static void TakeTie(CItemBar& a, CItemBar& b, Place place);

    // Which of the two keep their length, as in the flags of a tie.
    static long GetKept(const CItemBar& a, const CItemBar& b);
    static void PutKept(CItemBar& a, CItemBar& b, long flags);

    // The flags that make the tie again.
    static long GetFlags(const CItemBar& a, const CItemBar& b, const SGroupBar& tie);

private:
    CChartBars& m_chart;
};
