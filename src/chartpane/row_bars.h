// The bars in the rows of the chart.
#pragma once

#include "bars/row/row_painter.h"
#include "chartpane/chart_room.h"

class CBarTypesOfPane;
struct ChartSettings;
struct IChartHost;

class CRowBars final : private IBarRowHost {
public:
    CRowBars(IChartHost& host, const CBarTypesOfPane& types, const ChartSettings& settings)
        : m_host(host), m_types(types), m_settings(settings) {}

    RowNeed TakeNeedOf(const CWindowListItem& item);
    // Rows that overlapping bars need higher have that height before anything is painted. The context has the chart's
    // font; the scale begins at the left edge of the body.
    void Paint(HDC dc, const RECT& body, const ScaleLayout& scale);

private:
    ILook& Look() override;
    const CCacheConditionals* Formats() override;
    IDrawPartProvider* DrawPartsOf(CItemBar& bar) override;

    template <class Action>
    void ForEachRow(const RECT& body, Action action);

    IChartHost& m_host;
    const CBarTypesOfPane& m_types;
    const ChartSettings& m_settings;
};
