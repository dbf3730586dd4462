// Draws links between the bars: their lines, arrows and captions.
#pragma once

#include <memory>
#include <string>

#include "bars/links/link_look.h"
#include "bars/links/link_route.h"

struct CaptionLink;
struct ILook;

struct DrawnLink {
    std::wstring key;
    LinkLook look;
    LinkForm form;
    LinkRoute route;
    std::wstring text;
    RECT caption = {};  // where the text stands
    bool isSelected = false;
};

// In the middle of its longest line, unless that isn't seen in the area. The context has the font for it.
void PlaceLinkCaption(HDC dc, DrawnLink& link, ILook& look, const RECT& area);

// The line leaves room for the caption. Smooth ones are drawn through GDI+, which has to run.
void PaintLinkLine(HDC dc, const DrawnLink& link, bool isSmooth);
void PaintLinkArrow(HDC dc, const DrawnLink& link, ILook& look, bool isSmooth);
void PaintLinkCaption(HDC dc, const DrawnLink& link, ILook& look);
// The link in the caption under a point.
std::shared_ptr<const CaptionLink> FindCaptionLink(const DrawnLink& link, ILook& look, POINT point);
