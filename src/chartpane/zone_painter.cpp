#include "chartpane/zone_painter.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"
#include "timescale/scale/scale_layout.h"

static std::optional<ScaleLayout::Range> RangeOf(const MarkedZone& zone, const ScaleLayout& scale) {
    return zone.IsShown() ? scale.RangeToX(zone.First(), zone.Last()) : std::nullopt;
}

const std::wstring* FindZoneAt(const MarkedZones& zones, const ScaleLayout& scale, int x) {
    const auto found = std::ranges::find_if(zones, [&](const auto& named) {
        const auto range = RangeOf(named.second, scale);
        return range && range->left <= x && x < range->right;
    });
    return found == zones.end() ? nullptr : &found->first;
}

void CZonePainter::Fill(HDC dc, const RECT& rect, const MarkedZone& zone) const {
    if (zone.color == m_ground || zone.pattern == ovPatternEmpty) return;
    DrawThrough(dc, rect, AlphaOf(zone.transparency), [&](HDC layer) {
        const bool isFilled = zone.pattern == ovPatternSolid || ColourIdentifier(zone.color);
        isFilled ? DrawColour(m_look.Elements(), zone.color, layer, rect)
                 : FillHatch(layer, rect, zone.pattern, ColourValue(zone.color));
    });
}

void CZonePainter::PaintColours(HDC dc, const RECT& strip) const {
    for (const auto& [key, zone] : m_zones) {
        const auto range = RangeOf(zone, m_scale);
        if (range) Fill(dc, {strip.left + range->left, strip.top, strip.left + range->right, strip.bottom}, zone);
    }
}

void CZonePainter::Paint(HDC dc, const RECT& body, bool areTransparent) const {
    for (const auto& [key, zone] : m_zones) {
        const auto range = RangeOf(zone, m_scale);
        if (!range || (zone.transparency != 0) != areTransparent) continue;
        const RECT rect = {body.left + range->left, body.top, body.left + range->right, body.bottom};
        Fill(dc, rect, zone);
        for (const ZoneCaption& text : zone.captions) {
            CHTMLCaption caption(&m_look.CaptionHost());
            caption.SetText(text.text);
            const SIZE size = caption.GetSize(dc);
            const long left = rect.left + (Width(rect) - size.cx) * text.horizontal / 2;
            const long top = rect.top + (Height(rect) - size.cy) * text.vertical / 2;
            caption.Draw(dc, {left, top, left + size.cx, top + size.cy});
        }
    }
}
