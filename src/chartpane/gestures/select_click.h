// A click selects the bar or the link under it. Where bars lie upon each other, each further click there adds one.
#pragma once

#include <optional>

#include "platform/window/mouse_target.h"

class CItemBar;
class CWindowPane;

class CSelectClick {
public:
    explicit CSelectClick(CWindowPane& chart) : m_chart(chart) {}

    void Click(POINT point, HeldKeys keys, CItemBar* held);  // the one that a press there takes hold of, or null

private:
    CWindowPane& m_chart;
    std::optional<POINT> m_last;
};
