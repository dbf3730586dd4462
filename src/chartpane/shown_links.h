// The links between the bars in view: drawn among them, and found under the mouse where they were last drawn.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "bars/links/link_painter.h"
#include "chartpane/shown_rows.h"

class CBarTypesOfPane;
class CItemBar;
class CLinkBars;
struct CaptionLink;
struct ChartSettings;
struct ScaleLayout;

class CShownLinks {
public:
    CShownLinks(IChartHost& host, const CBarTypesOfPane& types, const ChartSettings& settings)
        : m_host(host), m_types(types), m_settings(settings) {}

    // Before the bars are painted, which take colours from their links. The scale begins at the left edge of the body.
    void Arrange(const RECT& body, const ScaleLayout& scale, const CShownRows& rows);
    void Paint(HDC dc);
    OLE_COLOR ColourOf(const CItemBar& bar) const;  // 0 leaves the bar as it is

    // Whoever changes a row with linked bars changes what other rows show.
    bool LeadTo(const CWindowListItem& item) const;

    // In the order of their keys. Links that have no room on screen aren't found.
    CLinkBars* LinkAt(POINT point) const;  // null where there is none
    std::vector<CLinkBars*> LinksIn(const RECT& rect) const;
    std::shared_ptr<const CaptionLink> CaptionLinkAt(POINT point) const;

    // What stands on the screen, while the chart is painted elsewhere.
    struct Picture {
        RECT area = {};                // of the rows that scroll
        bool isSmooth = false;         // only on the screen
        std::vector<DrawnLink> links;  // by their keys: links may be gone since
        std::unordered_map<const CItemBar*, OLE_COLOR> barColours;
    };
    Picture picture;

private:
    const DrawnLink* DrawnAt(POINT point) const;

    IChartHost& m_host;
    const CBarTypesOfPane& m_types;
    const ChartSettings& m_settings;
};
