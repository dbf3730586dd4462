/*
 * Gives the time scale and the marked zones of the chart as accessibility elements that can be
 * read as text. The scale forms a tree: its element yields one element for each band of the
 * layout, a level yields its units, and a magnified unit yields the units inside it. Texts and
 * dates are copied when the parts are made, but rectangles are worked out from the pane at each
 * call of State, so they follow the current layout. Zones come as a flat list. The elements refer
 * to the pane without owning it, so it has to outlive them.
 */
#include "appearance/caption/plain_text.h"
#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/chart_areas.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/gdi.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/scale_layout.h"
#include "timescale/scale/time_scale.h"

namespace {

// Holds copies, so an element made from it does not point into a layout that may be built anew.
struct UnitLabel {
    std::wstring text;
    DATE start, end;
    std::vector<UnitLabel> inside = {};  // of a magnified unit
};

// Where it stands follows from its level.
class CUnitElement final : public CElement {
public:
    CUnitElement(CWindowPane& chart, UnitLabel label) : m_chart(chart), m_label(std::move(label)) {}

    ElementState State() override {
        // For a unit inside a magnified one the parent is that unit, so its rectangle is cut from
        // the owner's and not from the whole level. Without a parent the cut starts from an empty
        // rectangle.
        const RECT level = Parent() ? Parent()->State().rect : RECT();
        return {ROLE_SYSTEM_STATICTEXT, 0, SeenPartOf(m_chart, level, m_label.start, m_label.end)};
    }
    std::wstring Name() override { return m_label.text; }
    std::wstring Description() override { return DatesAsRead(m_label.start, m_label.end); }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        // The units made here have nothing inside them, so the tree ends one step below a
        // magnified unit.
        for (const UnitLabel& label : m_label.inside) parts.push_back(std::make_shared<CUnitElement>(m_chart, label));
        return parts;
    }

private:
    CWindowPane& m_chart;
    UnitLabel m_label;
};

class CLevelElement final : public CElement {
public:
    CLevelElement(CWindowPane& chart, long level) : m_chart(chart), m_level(level) {}

    ElementState State() override {
        const RECT header = m_chart.Areas().header;
        // The band is found by its level number, not by its position in the list. With a header
        // top of 10 and a band at 20 of height 18, the row reaches from 30 to 48.
        for (const LevelBand& band : Scale().Layout().bands) {
            if (band.level != m_level) continue;
            const long top = header.top + band.top;
            return {ROLE_SYSTEM_ROW, 0, {header.left, top, header.right, top + band.height}};
        }
        // A level that has lost its band still answers as a row, but without a place.
        return {ROLE_SYSTEM_ROW};
    }
    std::wstring Name() override {
        const auto level = Scale().GetLevel(m_level);
        return level ? std::wstring(Scale().calendar.GetUnitName(level->step.unit)) : L"";
    }

protected:
    std::vector<Ptr> Parts() override {
        const ScaleLayout& layout = Scale().Layout();
        const auto level = Scale().GetLevel(m_level);
        // The scale and its layout are asked separately: the level must exist in the one and have
        // units in the other, or the index below would run past the end.
        if (!level || m_level >= static_cast<long>(layout.levels.size())) return {};
        const LevelUnits units = layout.levels[m_level];
        std::vector<Ptr> parts;
        for (size_t unit = 0; unit < units.Count(); unit++) {
            if (units.WidthOf(unit) <= 0) continue;
            UnitLabel label = LabelOf(*level, units.units[unit]);
            // Only the base level is asked for magnified units. They are found by the index in the
            // layout, so the units skipped above must still be counted.
            const MagnifiedUnit* magnified = m_level == layout.base ? layout.MagnifiedAt(unit) : nullptr;
            if (magnified) AddInside(label, *magnified);
            // Tested only now, because AddInside may have replaced the text. A unit that ends up
            // without text is left out together with what is inside it.
            if (!label.text.empty()) parts.push_back(std::make_shared<CUnitElement>(m_chart, std::move(label)));
        }
        return parts;
    }

private:
    std::wstring TextOf(std::wstring_view label, DATE date) const {
        return SpokenTextOf(FillDateTags(label, date, Scale().calendar));
    }

    UnitLabel LabelOf(CTimeScaleLevel& level, const ScaleUnit& unit) const {
        const auto [x, start, end] = unit;
        if (level.HasFormat()) {
            CDateCaption label(Scale().calendar);
            label.SetText(level.GetShownLabel());
            // The level's format gets the finished plain text along with the date. If it gives no
            // result, the label is filled in as for a level without a format.
            const auto formatted = level.FormatLabel(label.PlainText(start), start);
            if (formatted) return {SpokenTextOf(*formatted), start, end};
        }
        return {TextOf(level.GetShownLabel(), start), start, end};
    }

    void AddInside(UnitLabel& owner, const MagnifiedUnit& magnified) const {
        // Zooms are looked up by the start of the unit, so the owner must carry the start that the
        // layout gave it.
        const std::shared_ptr<CZoomUnit> zoom = Scale().zooms.Find(owner.start);
        if (!zoom) return;
        const CInsideZoomLevel& format = Scale().zooms.FormatOf(*zoom);
        if (!format.ownerLabel.empty()) owner.text = TextOf(format.ownerLabel, owner.start);
        const std::vector<InsideLabel>& labels = magnified.labels;
        for (size_t i = 0; i < labels.size(); i++) {
            // Labels know only where they start, so each ends where the next begins and the last
            // ends with the owner. Starts at 6, 12 and 18 in a unit that ends at 24 give 6 to 12,
            // 12 to 18 and 18 to 24.
            const DATE start = labels[i].start, end = i + 1 < labels.size() ? labels[i + 1].start : owner.end;
            owner.inside.push_back({TextOf(format.insideLabel, start), start, end});
        }
    }

    CViewTimeScaleLevels& Scale() const { return m_chart.time.scale; }

    CWindowPane& m_chart;
    long m_level;
};

class CScaleElement final : public CElement {
public:
    explicit CScaleElement(CWindowPane& chart) : m_chart(chart) {}

    ElementState State() override { return {ROLE_SYSTEM_GROUPING, 0, m_chart.Areas().header}; }
    std::wstring Name() override { return L"Time Scale"; }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> levels;
        for (const LevelBand& band : m_chart.time.scale.Layout().bands) {
            levels.push_back(std::make_shared<CLevelElement>(m_chart, band.level));
        }
        return levels;
    }

private:
    CWindowPane& m_chart;
};

}  // namespace

std::vector<CElement::Ptr> MakeZoneElements(CWindowPane& chart) {
    std::vector<CElement::Ptr> texts;
    // Makes one element for each caption with text, so a zone with two captions is read twice with
    // the same dates. The area comes as a pointer to a member, which lets the element read the
    // current rectangle later.
    const auto add = [&](const MarkedZone& zone, const std::vector<ZoneCaption>& captions, RECT ChartAreas::*area) {
        for (const ZoneCaption& caption : captions) {
            const std::wstring text = SpokenTextOf(caption.text);
            if (text.empty()) continue;
            const DATE first = zone.First(), last = zone.Last();
            // The dates are captured by value and the zone not at all, so the element does not
            // depend on the zone staying in the map.
            texts.push_back(MakeElement(text + L", " + DatesAsRead(first, last), [&chart, first, last, area] {
                return ElementState{ROLE_SYSTEM_STATICTEXT, 0, SeenPartOf(chart, chart.Areas().*area, first, last)};
            }));
        }
    };
    for (const auto& [key, zone] : chart.markedZones) {
        if (!zone.IsShown()) continue;
        add(zone, zone.captions, &ChartAreas::body);
        add(zone, zone.captionsOfHistogram, &ChartAreas::histogram);
    }
    return texts;
}

CElement::Ptr MakeScaleElement(CWindowPane& chart) { return std::make_shared<CScaleElement>(chart); }
