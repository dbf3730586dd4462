/*
 * Arrange works out the lines and colours of the links and keeps them in `picture`, so it has to
 * run before Paint and ColourOf. Paint then places the captions in the same picture, and the
 * searches by point or rectangle read it. The model is asked again by key for the link itself,
 * which may be gone by then. LeadTo doesn't use the picture but asks the model.
 */
#include "chartpane/shown_links.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_settings.h"
#include "chartpane/link_arranger.h"
#include "chartpane/row_bars.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/session.h"

void CShownLinks::Arrange(const RECT& body, const ScaleLayout& scale, const CShownRows& rows) {
    // On a sheet this covers all of its rows, not just the part being painted, since links lead
    // beyond that part.
    const RECT area = rows.Sheet() ? rows.Sheet()->area : rows.Of(RowBand::Scrolled).Area();
    const bool isSmooth =
        m_host.ChartModel().links.settings.areSmooth && !rows.AreOnPaper() && gdiplus::CGDIPlus::IsLoaded();
    // The new picture drops the former links and bar colours together.
    picture = {.area = {body.left, area.top, body.right, area.bottom}, .isSmooth = isSmooth};
    const CBarGeometry places(scale, *m_types);
    for (ArrangedLink& each : CLinkArranger(m_host, m_settings, places, rows, picture.area).Arrange()) {
        const LinkLook& look = each.drawn.look;
        // When several links colour the same bar, the last one wins; one without a colour leaves
        // the earlier one in place.
        if (look.startBarColour) picture.barColours[each.link->GetStartBar()] = look.startBarColour;
        if (look.endBarColour) picture.barColours[each.link->GetEndBar()] = look.endBarColour;
        // This comes last because `look` refers into what is moved away here.
        picture.links.push_back(std::move(each.drawn));
    }
}

void CShownLinks::Paint(HDC dc) {
    if (picture.links.empty()) return;
    ILook& look = m_host.Look();
    const CIntersectClipRect inRows(dc, picture.area);
    std::vector<const DrawnLink*> links;
    for (DrawnLink& link : picture.links) {
        PlaceLinkCaption(dc, link, look, picture.area);
        // Pointers are sorted instead of the links, whose order by key the searches depend on.
        links.push_back(&link);
    }
    // Links with more emphasis are painted later and so lie on top; equal ones keep the order of
    // their keys.
    std::ranges::stable_sort(links, {}, [](const DrawnLink* link) { return link->look.emphasis; });
    for (const DrawnLink* link : links) PaintLinkLine(dc, *link, picture.isSmooth);
    // A second pass, so that no line runs over an arrow or a caption.
    for (const DrawnLink* link : links) {
        PaintLinkArrow(dc, *link, look, picture.isSmooth);
        PaintLinkCaption(dc, *link, look);
    }
}

OLE_COLOR CShownLinks::ColourOf(const CItemBar& bar) const {
    const auto colour = picture.barColours.find(&bar);
    return colour == picture.barColours.end() ? 0 : colour->second;
}

bool CShownLinks::LeadTo(const CWindowListItem& item) const {
    const CLinksBars& links = m_host.ChartModel().links;
    if (!links.GetCount()) return false;
    for (CItemBars* bars : BarsInRow(item, m_settings.showCollapsedBars)) {
        // This also counts links that are out of view.
        if (std::ranges::any_of(bars->AllRelated(), [&](const CItemBar* bar) { return links.HasLinks(*bar); }))
            return true;
    }
    return false;
}

const DrawnLink* CShownLinks::DrawnAt(POINT point) const {
    if (!PtInRect(&picture.area, point)) return nullptr;
    const auto isHit = [&](const RECT& rect) { return PtInRect(&rect, point); };
    const auto found = std::ranges::find_if(picture.links, [&](const DrawnLink& link) {
        return isHit(link.caption) || std::ranges::any_of(link.route.lines, isHit);
    });
    return found == picture.links.end() ? nullptr : &*found;
}

CLinkBars* CShownLinks::LinkAt(POINT point) const {
    const DrawnLink* drawn = DrawnAt(point);
    return drawn ? m_host.ChartModel().links.FindLink(drawn->key) : nullptr;
}

std::vector<CLinkBars*> CShownLinks::LinksIn(const RECT& rect) const {
    std::vector<CLinkBars*> found;
    RECT common;
    for (const DrawnLink& drawn : picture.links) {
        // Only the longest line of a route counts: a rectangle that touches just the shorter ones
        // doesn't find the link.
        if (!IntersectRect(&common, &rect, &drawn.route.longest)) continue;
        if (CLinkBars* link = m_host.ChartModel().links.FindLink(drawn.key)) found.push_back(link);
    }
    return found;
}

std::shared_ptr<const CaptionLink> CShownLinks::CaptionLinkAt(POINT point) const {
    const DrawnLink* drawn = DrawnAt(point);
    // DrawnAt also finds a link by its lines, so the caption is tested once more.
    return drawn && PtInRect(&drawn->caption, point) ? FindCaptionLink(*drawn, m_host.Look(), point) : nullptr;
}
