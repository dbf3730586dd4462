// Summary bars: each spans the bars that it summarizes, which may be summaries themselves.
#pragma once

#include <vector>

#include "bars/item/item_bar.h"

class CSummaryBars {
public:
    explicit CSummaryBars(CChartBars& chart) : m_chart(chart) {}

    // False when the summary spans the bar already, and when the bar spans the summary.
    bool Define(CItemBar& summary, CItemBar& child);
    bool Undefine(CItemBar& summary, CItemBar& child);

    // The relation alone: the summary stays where it is until it is computed again.
    static bool Join(CItemBar& summary, CItemBar& child);  // false as Define
    static void Separate(CItemBar& summary, CItemBar& child);

    // A bar that goes leaves its relations. The summaries that spanned it have to be computed again.
    std::vector<CItemBar*> ForgetBar(CItemBar& bar);

    // Everything below the summary, each bar once.
    static std::vector<CItemBar*> CollectMembers(const CItemBar& summary);

private:
    CChartBars& m_chart;
};
