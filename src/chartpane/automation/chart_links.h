// The members of Chart for the look of its links.
#pragma once

#include "bars/chart_model.h"
#include "bars/links/links_bars.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/automation/chart_base.h"
#include "chartpane/shown_links.h"

namespace COM {

// The settings of links and the selection belong to the model of the bars, not to the pane's
// settings. The pane is only asked which link lies at a point.
class CChartLinks : public virtual CChartBase {
public:
    STDMETHODIMP get_LinkFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT* key) override {
        return Read(key, [&] {
            const CLinkBars* link = Pane().Links().LinkAt(PointInChart(x, y));
            // A point without a link gives an empty value and no error.
            return link ? CVariant(link->GetKeyValue()) : CVariant();
        });
    }
    // Show and style are cast to the hosts' enumerations on reading, since the settings keep them
    // in a type of their own.
    PROPERTY(ShowExtendedLinksEnum, ShowLinks, static_cast<ShowExtendedLinksEnum>(Links().show), Links().show = value,
             Paint)
    PROPERTY(OLE_COLOR, LinksColor, Links().color, Links().color = value, Paint)
    PROPERTY(LinkStyleEnum, LinksStyle, static_cast<LinkStyleEnum>(Links().style), Links().style = value, Paint)
    PROPERTY(long, LinksWidth, Links().width, Links().width = value, Paint)

    // Of the links that stand in a relation to the selected bars. Their colour is the bars' too, unless
    // ovUpdateColorLinksOnly is added to the relation.
    INDEXED_PROPERTY(ShowLinksEnum, OLE_COLOR, ShowLinksColor, Links().Related(index).color, SetColor(index, value),
                     Paint)
    INDEXED_PROPERTY(ShowLinksEnum, long, ShowLinksWidth, Links().Related(index).width,
                     Links().Related(index).width = value, Paint)
    INDEXED_PROPERTY(ShowLinksEnum, LinkStyleEnum, ShowLinksStyle,
                     static_cast<LinkStyleEnum>(Links().Related(index).style), Links().Related(index).style = value,
                     Paint)

    PROPERTY(SelectObjectsEnum, AllowSelectObjects, static_cast<SelectObjectsEnum>(SelectedObjects().GetAllowed()),
             SelectedObjects().SetAllowed(value), Nothing)
    STDMETHODIMP RemoveSelection() override {
        // The work is left to the model's selection. Here only a repaint is asked for.
        return Change(Paint, [&] { SelectedObjects().RemoveObjects(); });
    }

private:
    CChartSelection& SelectedObjects() const { return Pane().Model().selection; }
    LinksSettings& Links() const { return Pane().Model().links.settings; }
    // The number carries the relation and, if the host adds it, the flag, and it goes to Related
    // with the flag still in it. Each call decides anew about the bars: a colour set with the flag
    // leaves them out, and a later one without it brings them back in. Width and style have no
    // such flag to look at, so they are assigned directly.
    void SetColor(long relation, OLE_COLOR color) {
        Links().Related(relation).color = color;
        Links().Related(relation).isForBarsToo = !(relation & ovUpdateColorLinksOnly);
    }
};

}  // namespace COM
