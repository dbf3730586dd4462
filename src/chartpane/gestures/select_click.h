// A click selects the bar or the link under it. Where bars lie upon each other, each further click there adds one.
#pragma once

#include <optional>
#include <vector>

#include "platform/window/mouse_target.h"

class CItemBar;
class CLinkBars;
class CWindowPane;

struct ClickedObjects {
    CLinkBars* link = nullptr;
    std::vector<CItemBar*> bars;  // the one that a click means first
};

class CSelectClick {
public:
    explicit CSelectClick(CWindowPane& chart) : m_chart(chart) {}

    void Click(POINT point, HeldKeys keys, const ClickedObjects& there);

private:
    CWindowPane& m_chart;
    std::optional<POINT> m_last;
};
