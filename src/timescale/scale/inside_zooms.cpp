/*
 * Keeps the magnified units in a map ordered by their start, and the format that those without a
 * custom one share. Add and Remove go through Find, which takes a start that is merely near, so
 * rounding in a date neither makes a second zoom nor misses the present one.
 */
#include "timescale/scale/inside_zooms.h"

#include <algorithm>

#include "timescale/calendar/calendar.h"
#include "timescale/labels/date_caption.h"
#include "timescale/labels/level_label.h"

void CInsideZoomLevel::SetInsideUnit(UnitEnum unit, const CCalendar& calendar) {
    step = {unit, 1};
    const std::vector<std::wstring> alternatives = ReadLevelLabel(calendar.GetLabel(unit)).alternatives;
    // Empty alternatives are passed over; if there are no others, the label is empty.
    const auto first = std::ranges::find_if_not(alternatives, &std::wstring::empty);
    insideLabel = first == alternatives.end() ? std::wstring() : *first;
}

void CInsideZoomLevel::SetInsideLabel(std::wstring_view label) {
    insideLabel = label;
    // Finer units have greater values. A label without dates counts as ovYear and so leaves the
    // unit as it was.
    step.unit = std::max(step.unit, FinestUnitIn(label).value_or(ovYear));
}

CZoomUnits::CZoomUnits(const CCalendar& calendar) { defaultFormat->SetInsideUnit(ovHour, calendar); }

std::shared_ptr<CZoomUnit> CZoomUnits::Find(DATE start) const {
    // A near start may be stored just after the date asked for or just before it, so both
    // neighbours are tried.
    const auto next = m_zooms.upper_bound(start);
    if (next != m_zooms.end() && DatesNear(next->first, start)) return next->second;
    if (next == m_zooms.begin() || !DatesNear(std::prev(next)->first, start)) return nullptr;
    return std::prev(next)->second;
}

std::shared_ptr<CZoomUnit> CZoomUnits::Add(DATE start) {
    if (const auto present = Find(start)) return present;
    const auto zoom = std::make_shared<CZoomUnit>(CZoomUnit{.start = start, .width = defaultWidth});
    return m_zooms[start] = zoom;
}

// The default format is overwritten in place, so pointers to it stay valid, while the zooms are
// replaced by new objects.
void CZoomUnits::CopyFrom(const CZoomUnits& other) {
    allowInsideZoom = other.allowInsideZoom;
    splitBaseLevel = other.splitBaseLevel;
    defaultWidth = other.defaultWidth;
    *defaultFormat = *other.defaultFormat;
    m_zooms.clear();
    for (const auto& [start, zoom] : other.m_zooms) m_zooms[start] = std::make_shared<CZoomUnit>(*zoom);
}

void CZoomUnits::Remove(DATE start) {
    // Erasing needs the exact key, and the date asked for may only be near it.
    if (const auto zoom = Find(start)) m_zooms.erase(zoom->start);
}

void CZoomUnits::AllowCustomFormat(CZoomUnit& zoom, bool allow) const {
    // A custom format that is there already stays untouched when it is allowed again.
    if (allow == (zoom.customFormat != nullptr)) return;
    if (!allow) return zoom.customFormat.reset();
    zoom.customFormat = std::make_shared<CInsideZoomLevel>(*defaultFormat);
    // What runs down through the rows is no part of the copy.
    const CInsideZoomLevel fresh;
    zoom.customFormat->gridLineStyle = fresh.gridLineStyle;
    zoom.customFormat->patternChart = fresh.patternChart;
    zoom.customFormat->patternColorChart = fresh.patternColorChart;
}
