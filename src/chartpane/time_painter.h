// Draws what time alone puts into the chart: its header and, from there down through the rows, days off, selected
// dates, the lines between units, and the marks of today and now.
#pragma once

#include "chartpane/shown_rows.h"

class CDaysOffOfItems;
class CSelectedDates;
class CTimeAxis;
class CViewTimeScaleLevels;
struct ChartSettings;
struct IColourElements;
struct ScaleLayout;

class CTimePainter {
public:
    CTimePainter(CTimeAxis& time, CViewTimeScaleLevels& scale, const ChartSettings& settings, IColourElements* elements)
        : m_time(time), m_scale(scale), m_settings(settings), m_elements(elements) {}

    void PaintHeader(HDC dc, const RECT& header, const RECT& seen);  // all of it, or the part on a page

    void PaintMagnifiedUnits(HDC dc, const RECT& body);
    void PaintNonworkingTime(HDC dc, const RECT& body, const CShownRows& rows, CDaysOffOfItems& ofItems);
    // Also on another scale, as that of the overview.
    void PaintSelectedDates(HDC dc, const RECT& body, const CSelectedDates& selected, const ScaleLayout& scale);
    void PaintUnitLines(HDC dc, const RECT& body, const CShownRows& rows);
    void PaintToday(HDC dc, const RECT& body, const CShownRows& rows);
    void PaintNow(HDC dc, const RECT& body);

private:
    // Lines that belong to rows end with the last one.
    RECT RoomOfLines(RECT body, const CShownRows& rows) const;

    CTimeAxis& m_time;  // today and now
    CViewTimeScaleLevels& m_scale;
    const ChartSettings& m_settings;
    IColourElements* m_elements;
};
