// Paints one bar of an item: its type's drawing in the bar's own colours, its captions, and what marks it as selected.
#pragma once

#include "bars/draw_part.h"
#include "bars/row/bar_captions.h"
#include "bars/row/bar_geometry.h"
#include "bars/row/bar_looks.h"
#include "platform/drawing/system_colour.h"

class CCacheConditionals;

// What only the chart knows of its bars. A colour of 0 is none.
struct IBarRowHost {
    virtual ~IBarRowHost() = default;

    virtual ILook& Look() = 0;
    virtual const CCacheConditionals* Formats() { return nullptr; }
    virtual OLE_COLOR ColourByLinks(const CItemBar& bar) { return 0; }      // of highlighted links at its ends
    virtual OLE_COLOR ColourByHistogram(const CItemBar& bar) { return 0; }  // of its share there
    // Who may draw the bar itself. The events that follow are about this bar.
    virtual IDrawPartProvider* DrawPartsOf(CItemBar& bar) { return nullptr; }
};

struct BarRowSettings {
    OLE_COLOR backColour = SystemColour(COLOR_WINDOW);  // of the chart
    OLE_COLOR selectedColour = 0;  // of selected bars, or the skin element that marks them; 0 is none
    int unitWidth = 18;            // of the time scale, in pixels of the screen
    bool isForPaper = false;       // printed or exported: without what belongs to the work on screen
};

// The context has the chart's font and text colour. Owner drawing and formulas in captions fire events: whoever paints
// protects the bars from being deleted, and asks afterwards whether the bar was removed.
class CItemBarPainter {
public:
    CItemBarPainter(HDC dc, const CBarGeometry& places, IBarRowHost& host, const BarRowSettings& settings)
        : m_dc(dc), m_places(places), m_host(host), m_settings(settings) {}

    void Paint(CItemBar& bar, const RECT& ownRow) const;  // moved by the bar's offset

private:
    void PaintRange(const CItemBar& bar, const CViewBar* type, const RECT& row) const;
    void PaintBody(CItemBar& bar, const CaptionRoom& room) const;
    void PaintTyped(CItemBar& bar, const CaptionRoom& room) const;
    void PaintPercentCaption(CItemBar& bar, const BarLooks& looks, const RECT& span, const RECT& finished) const;
    void PaintBackground(CItemBar& bar, const RECT& span, bool isBehind) const;
    void PaintSelection(const CViewBar* type, const RECT& span, bool isOwnerDrawn) const;

    Stretches DaysOffOf(const CItemBar& bar, const CaptionRoom& room) const;
    OLE_COLOR ColourOf(const CItemBar& bar) const;
    bool IsSelected(const CItemBar& bar) const;
    IColourElements* Elements() const;

    HDC m_dc;
    const CBarGeometry& m_places;
    IBarRowHost& m_host;
    const BarRowSettings& m_settings;
};
