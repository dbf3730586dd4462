// A panel over the chart that magnifies it around the mouse, as long as the user holds the keys for it. Bars that are
// pulled meanwhile follow the mouse by the panel's scale, so that they can be put exactly.
#pragma once

#include <optional>
#include <string>

#include "model/handle_table.h"
#include "platform/track/drag_widget.h"
#include "timescale/scale/time_scale.h"

class CItemBar;
class CWindowListItem;
class CWindowPane;

// Points are client pixels of the chart. The mouse goes through the panel.
class CWindowPaneZoomer final : private ITimeScaleHost {
public:
    explicit CWindowPaneZoomer(CWindowPane& chart);

    void Hover(POINT point);
    void HoverAtCursor();  // when a key goes down
    void Close();
    bool IsShown() const { return m_panel && m_panel->IsShown(); }

    bool ShowAt(POINT point);  // false where it has nothing to show
    // The date that its scale has there, which grows that far. None when what it showed is gone.
    std::optional<DATE> Follow(POINT point);

private:
    ILook& Look() override;
    void OnScaleChanged() override {}
    void OnFirstDateChanged() override {}

    void SetUpScale();
    void Place();
    void GrowTo(POINT point);
    DATE DateAt(POINT point);

    struct Neighbours {
        CWindowListItem* above = nullptr;
        CWindowListItem* below = nullptr;
    };
    Neighbours NeighboursOf(const CWindowListItem& item) const;
    CItemBar* FindBar() const;
    long MeasureCaption();  // with its margins; 0 without one

    void Paint(HDC dc, RECT rect);
    void PaintRow(HDC dc, const RECT& rect, CWindowListItem& item);

    CWindowPane& m_chart;
    CViewTimeScaleLevels m_scale{*this};
    std::optional<track::CDragWidget> m_panel;

    // What it shows.
    HITEM m_item = 0;
    std::optional<std::wstring> m_bar;  // by its key; none beside bars
    long m_left = 0;                    // of its scale, in pixels of the chart
    long m_rowTop = 0;                  // of the item
};
