// Draws what time alone puts into the chart: its header, and behind the rows the days off, the lines and the mark of now.
#pragma once

#include "chartpane/chart_areas.h"

class CTimeAxis;
struct ChartSettings;
struct IColourElements;

class CTimePainter {
public:
    CTimePainter(CTimeAxis& time, const ChartSettings& settings, IColourElements* elements)
        : m_time(time), m_settings(settings), m_elements(elements) {}

    // Neither leaves its area.
    void PaintHeader(HDC dc, const RECT& header);
    void PaintBehindRows(HDC dc, const RECT& body);

private:
    void PaintNonworkingTime(HDC dc, const RECT& body);
    void PaintNow(HDC dc, const RECT& body);

    CTimeAxis& m_time;
    const ChartSettings& m_settings;
    IColourElements* m_elements;
};
