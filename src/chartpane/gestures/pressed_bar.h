// A bar that lay under the mouse as a button went down, by identity: hosts that hear of the press may change it, or
// take it elsewhere, before the press acts.
#pragma once

#include <string>

#include "chartpane/chart_hits.h"
#include "chartpane/gestures/bar_grip.h"
#include "model/handle_table.h"

class CPressedBar {
public:
    CPressedBar(CWindowPane& chart, const CItemBar& bar, const RECT& row, POINT press);

    CChartHits::Bar Find() const;  // where it is now; no bar once it has gone, or out of view
    // What of the bar the mouse took hold of, as far as the host lets it be pulled by now.
    BarGrip GripOf(const CItemBar& bar) const;
    long MovedBy(const CChartHits::Bar& now) const;  // to the right since then: the end of its finished part

private:
    CWindowPane& m_chart;
    const POINT m_press;
    HITEM m_item;
    std::wstring m_key;
    BarHandles m_handles;
};

// As the mouse takes them: what lies above goes first.
std::vector<CPressedBar> BarsPressedAt(CWindowPane& chart, POINT point);
