// The date that the mouse has pulled something to: by the chart's scale, or exactly by the magnifier's while the user
// holds the keys for that.
#pragma once

#include <windows.h>

#include <optional>

class CWindowPane;

// One for each drag. Points are client pixels of the chart. The magnifier may ask the host, who may remove what is
// pulled.
class CPulledDate {
public:
    CPulledDate(CWindowPane& chart, POINT press);

    DATE AtPress() const { return m_atPress; }
    DATE At(POINT point);

private:
    DATE Refine(DATE date, POINT point);  // by the magnifier

    CWindowPane& m_chart;
    DATE m_atPress;
    DATE m_last;

    // When the drag began to go by the magnifier.
    struct Magnified {
        DATE date;       // by the chart
        DATE dateThere;  // by the magnifier
    };
    std::optional<Magnified> m_magnified;
};
