// Inside zooms: single units of the base level that are magnified, each with a finer scale inside.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "platform/drawing/system_colour.h"
#include "timescale/scale/unit_step.h"

class CCalendar;

// How the inside of a magnified unit looks.
struct CInsideZoomLevel {
    UnitStep step;             // of the units inside
    std::wstring insideLabel;  // of each of them
    std::wstring ownerLabel;   // of the magnified unit in place of its level's label; empty keeps that one
    bool displayOwnerLabel = true;

    bool drawTickLines = true;
    bool drawGridLines = true;
    GridLinesStyleEnum gridLineStyle = ovGridLinesDot4;
    OLE_COLOR gridLineColor = SystemColour(COLOR_BTNSHADOW);
    std::optional<OLE_COLOR> backColor, foreColor, backColorChart;
    PatternEnum patternChart = ovPatternEmpty;
    OLE_COLOR patternColorChart = 0;

    // One of them each, with the shortest text that the calendar has for it.
    void SetInsideUnit(UnitEnum unit, const CCalendar& calendar);
    // Dates of a finer unit than the present one make it the unit.
    void SetInsideLabel(std::wstring_view label);
};

struct CZoomUnit {
    DATE start = 0;
    long width = 0;  // pixels at 96 DPI
    bool isShown = true;
    bool allowResize = true;
    bool allowInsideFormat = true;                   // otherwise it is only wider
    std::shared_ptr<CInsideZoomLevel> customFormat;  // none follows the default format
};

// Hosts may hold a zoom or a format longer than it is in use: they keep a weak pointer.
class CZoomUnits {
public:
    explicit CZoomUnits(const CCalendar& calendar);

    bool allowInsideZoom = false;
    bool splitBaseLevel = true;  // a level makes room for a base level of twice the height
    long defaultWidth = 128;
    const std::shared_ptr<CInsideZoomLevel> defaultFormat = std::make_shared<CInsideZoomLevel>();

    // The one that is there already, or a new one.
    std::shared_ptr<CZoomUnit> Add(DATE start);
    void Remove(DATE start);
    void Clear() { m_zooms.clear(); }
    void CopyFrom(const CZoomUnits& other);  // of a scale with the same calendar

    const std::map<DATE, std::shared_ptr<CZoomUnit>>& All() const { return m_zooms; }
    // Whether zooms are allowed or not. Null when none begins there.
    std::shared_ptr<CZoomUnit> Find(DATE start) const;

    // A custom format begins as a copy of the default one.
    void AllowCustomFormat(CZoomUnit& zoom, bool allow) const;
    const CInsideZoomLevel& FormatOf(const CZoomUnit& zoom) const {
        return zoom.customFormat ? *zoom.customFormat : *defaultFormat;
    }

private:
    std::map<DATE, std::shared_ptr<CZoomUnit>> m_zooms;
};
