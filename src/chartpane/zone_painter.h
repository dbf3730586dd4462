// Draws the stretches of time that the host has marked.
#pragma once

#include <optional>
#include <utility>

#include "appearance/caption/html_caption.h"
#include "chartpane/marked_zones.h"

struct ILook;
struct ScaleLayout;

class CZonePainter {
public:
    CZonePainter(const MarkedZones& zones, const ScaleLayout& scale, ILook& look, OLE_COLOR ground)
        : m_zones(zones), m_scale(scale), m_look(look), m_ground(ground) {}

    // Those that let show through what is below them lie over the bars, all others behind.
    using Captions = std::vector<ZoneCaption> MarkedZone::*;
    void Paint(HDC dc, const RECT& body, bool areTransparent, Captions captions = &MarkedZone::captions) const;
    void PaintColours(HDC dc, const RECT& strip) const;  // of all, without their texts
    std::shared_ptr<const CaptionLink> CaptionLinkAt(const RECT& body, POINT point, bool areTransparent,
                                                     Captions captions = &MarkedZone::captions) const;

private:
    std::optional<RECT> PlaceOf(const MarkedZone& zone, const RECT& body) const;  // none where it isn't seen
    void Fill(HDC dc, const RECT& rect, const MarkedZone& zone) const;
    // Whose text stands in the middle, or at an edge, of the rectangle: the caption, and where it is drawn.
    std::pair<CHTMLCaption, RECT> CaptionIn(HDC dc, const RECT& rect, const ZoneCaption& text) const;

    const MarkedZones& m_zones;
    const ScaleLayout& m_scale;
    ILook& m_look;
    OLE_COLOR m_ground;
};

// The first by their keys; null where none is.
const std::wstring* FindZoneAt(const MarkedZones& zones, const ScaleLayout& scale, int x);
