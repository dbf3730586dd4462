// Closed parents and crowded items may have thousands of bars in one row: most of them can't be seen.
#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "bars/row/item_bar_painter.h"

class CCoveredBars {
public:
    CCoveredBars(const CBarGeometry& places, const RECT& row, IBarRowHost& host);

    // Whether a bar that was asked for before covers this one exactly: the last that is painted comes first.
    bool Covers(const CItemBar& bar);

private:
    const CViewBar* FindPlainType(const CItemBar& bar);

    const CBarGeometry& m_places;
    const RECT m_row;
    IBarRowHost& m_host;
    const bool m_isOn;
    std::wstring m_lastName;
    const CViewBar* m_lastType = nullptr;  // neighbours are mostly of one type
    std::set<std::tuple<const CViewBar*, long, long, long>> m_taken;
};

// Of what is painted in this order. Null stands for what is more than one bar, and stays.
template <class Painted, class BarOf>
void LeaveOutCovered(std::vector<Painted>& painted, CCoveredBars later, BarOf barOf) {
    if (painted.size() < 2) return;
    std::ranges::reverse(painted);
    std::erase_if(painted, [&](const Painted& each) {
        const CItemBar* bar = barOf(each);
        return bar && later.Covers(*bar);
    });
    std::ranges::reverse(painted);
}
