/*
 * Turns marked stretches of time into rectangles by way of the scale, fills them, and lays their
 * captions on top. Drawing and hit testing share the same two steps, PlaceOf for the zone and
 * CaptionIn for the text, so a link is found where it was drawn. The body is handled in two
 * passes, picked by whether a zone has any transparency, and a caller must ask for links with the
 * same choice that it painted with.
 */
#include "chartpane/zone_painter.h"

#include <algorithm>
#include <ranges>

#include "appearance/look.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"
#include "timescale/scale/scale_layout.h"

// In pixels from the left of the scale, not of the window. A hidden zone never reaches the scale.
static std::optional<ScaleLayout::Range> RangeOf(const MarkedZone& zone, const ScaleLayout& scale) {
    return zone.IsShown() ? scale.RangeToX(zone.First(), zone.Last()) : std::nullopt;
}

// The right edge is exclusive: of zones at 10 to 20 and 20 to 30, x = 20 finds the second. The
// result points at the key inside zones, so it lasts no longer than that entry.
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
        // The hatch takes a plain colour value, so a colour with an identifier goes through
        // DrawColour whatever its pattern is.
        const bool isFilled = zone.pattern == ovPatternSolid || ColourIdentifier(zone.color);
        isFilled ? DrawColour(m_look.Elements(), zone.color, layer, rect)
                 : FillHatch(layer, rect, zone.pattern, ColourValue(zone.color));
    });
}

std::optional<RECT> CZonePainter::PlaceOf(const MarkedZone& zone, const RECT& body) const {
    const auto range = RangeOf(zone, m_scale);
    if (!range) return std::nullopt;
    // With body.left at 200, a range of 30 to 50 becomes 230 to 250.
    return RECT{body.left + range->left, body.top, body.left + range->right, body.bottom};
}

void CZonePainter::PaintColours(HDC dc, const RECT& strip) const {
    for (const auto& [key, zone] : m_zones) {
        if (const auto rect = PlaceOf(zone, strip)) Fill(dc, *rect, zone);
    }
}

std::pair<CHTMLCaption, RECT> CZonePainter::CaptionIn(HDC dc, const RECT& rect, const ZoneCaption& text) const {
    CHTMLCaption caption = CaptionOf(m_look, text.text);
    const SIZE size = caption.GetSize(dc);
    // The factor is 0 for the left edge, 1 for the middle and 2 for the right one: a caption 40
    // wide in a rectangle of 100 starts at 0, 30 or 60.
    const long left = rect.left + (Width(rect) - size.cx) * text.horizontal / 2;
    const long top = rect.top + (Height(rect) - size.cy) * text.vertical / 2;
    return {std::move(caption), RECT{left, top, left + size.cx, top + size.cy}};
}

void CZonePainter::Paint(HDC dc, const RECT& body, bool areTransparent, Captions captions) const {
    for (const auto& [key, zone] : m_zones) {
        const auto rect = PlaceOf(zone, body);
        if (!rect || (zone.transparency != 0) != areTransparent) continue;
        Fill(dc, *rect, zone);
        for (const ZoneCaption& text : zone.*captions) {
            auto [caption, place] = CaptionIn(dc, *rect, text);
            caption.Draw(dc, place);
        }
    }
}

std::shared_ptr<const CaptionLink> CZonePainter::CaptionLinkAt(const RECT& body, POINT point, bool areTransparent,
                                                               Captions captions) const {
    if (m_zones.empty() || !PtInRect(&body, point)) return nullptr;
    const CScreenContext dc;
    // Captions are measured with the font in the context; another one here would shift their
    // places away from the painted ones.
    const CSelectObject font(dc, m_look.Font());
    for (const auto& [key, zone] : m_zones) {
        const auto rect = PlaceOf(zone, body);
        if (!rect || !PtInRect(&*rect, point) || (zone.transparency != 0) != areTransparent) continue;
        for (const ZoneCaption& text : zone.*captions | std::views::reverse) {  // the last drawn lies above
            auto [caption, place] = CaptionIn(dc, *rect, text);
            if (auto link = caption.AnchorFromPoint(dc, place, point)) return link;
        }
    }
    return nullptr;
}
