#include "chartpane/gestures/body_press.h"

#include <cstdlib>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "bars/row/bar_geometry.h"
#include "bars/row/bar_looks.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/gestures/draw_bar.h"
#include "chartpane/gestures/draw_link.h"
#include "chartpane/gestures/pull_bars.h"
#include "chartpane/gestures/pull_percent.h"
#include "chartpane/gestures/select_frame.h"
#include "chartpane/shown_links.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/shared_images.h"

namespace {

BarHandles HandlesOf(const CItemBar& bar, const CBarGeometry& places, const RECT& row) {
    const CViewBar* type = places.TypeOf(bar);
    const bool canResize = bar.CanResize() && (!type || type->AllowsResizing());
    BarHandles handles = {.bar = places.RectOf(bar, row),
                          .canMove = bar.CanMove(),
                          .canPullStart = canResize && bar.CanResizeStart(),
                          .canPullEnd = canResize && bar.CanResizeEnd()};
    if (!type || !bar.Values().GetBool(ovBarCanResizePercent)) return handles;
    const BarLooks looks = LooksOf(*type, bar, 0);
    handles.canPullPercent = looks.progress.has_value();
    handles.finished =
        FinishedPart(looks, places.SpanOf(bar, OwnRow(bar, row)), places.XOfShare(bar, bar.GetPercent(), row),
                     bar.Values().GetLong(ovBarVAlignPercent));
    return handles;
}

BarOperationEnum OperationOf(BarGrip grip) {
    switch (grip) {
        case BarGrip::Start:
            return ovResizeStartBar;
        case BarGrip::End:
            return ovResizeEndBar;
        case BarGrip::Percent:
            return ovResizePercentBar;
        default:
            return ovMoveBar;
    }
}

}  // namespace

// The first bar that can be pulled there; else the first, where it can be linked.
CBodyPress::Hold CBodyPress::HoldAt(POINT point) {
    CChartHits hits(m_chart);
    const std::vector<CItemBar*> bars = hits.BarsAt(point);
    if (bars.empty()) return {};
    const CChartHits::Row row = hits.RowAt(point);
    const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
    for (CItemBar* bar : bars) {
        if (!m_chart.settings.barsAllowSizing) break;
        const BarHandles handles = HandlesOf(*bar, places, row.rect);
        const BarGrip grip = GripAt(handles, point);
        if (grip != BarGrip::None) return {{bar, row}, grip};
    }
    return MayLinkBars() ? Hold{{bars.front(), row}} : Hold();
}

bool CBodyPress::MayLinkBars() const {
    return m_chart.settings.allowLinkBars && m_chart.Model().links.settings.AreShown();
}

HCURSOR CBodyPress::CursorAt(POINT point) {
    if (CChartHits(m_chart).LinkAt(point)) return GetSharedCursor(SharedCursor::Hand);
    switch (HoldAt(point).grip) {
        case BarGrip::Middle:
            return GetSharedCursor(SharedCursor::DragMove);
        case BarGrip::Start:
        case BarGrip::End:
            return GetSharedCursor(SharedCursor::SplitColumns);
        case BarGrip::Percent:
            return GetSharedCursor(SharedCursor::BarPercent);
        default:
            return nullptr;
    }
}

bool CBodyPress::Begin(const MousePress& press) {
    const RECT body = m_chart.Areas().body;
    if (press.isSecond || press.button == MouseButton::Middle || !PtInRect(&body, press.point)) return false;
    if (CChartHits(m_chart).LinkAt(press.point)) return false;  // the release clicks it
    const bool isPrimary = press.button == MouseButton::Primary;
    const CWindowWatch window(m_chart);
    const CChartDrags::End end = isPrimary ? Pull(press) : PullFrame(press);
    if (isPrimary && end == CChartDrags::End::Click && !window.IsGone()) {
        m_click.Click(press.point, press.keys, HoldAt(press.point).hit.bar);
    }
    return true;
}

CChartDrags::End CBodyPress::Pull(const MousePress& press) {
    PROTECTDELETEDOBJECT protect;
    if (const Hold hold = HoldAt(press.point); hold.hit.bar) return PullBar(press, hold);
    return MayDrawBarAt(press.point) ? DrawBar(press) : PullFrame(press);
}

CChartDrags::End CBodyPress::PullBar(const MousePress& press, const Hold& hold) {
    CItemBar& bar = *hold.hit.bar;
    const bool isMiddle = hold.grip == BarGrip::Middle || hold.grip == BarGrip::None;
    const auto begin = [&](POINT reached) -> std::unique_ptr<IChartDrag> {
        if (bar.IsRemoved()) return nullptr;
        const bool isUpright = std::abs(reached.y - press.point.y) > std::abs(reached.x - press.point.x);
        if (isMiddle && isUpright && MayLinkBars() && bar.CanStartLink()) {
            return std::make_unique<CDrawLink>(m_chart, hold.hit);
        }
        if (hold.grip == BarGrip::None) return nullptr;
        if (hold.grip == BarGrip::Percent) return std::make_unique<CPullPercent>(m_chart, bar, hold.hit.row.rect);
        const CPulledDate pulledDate(m_chart, press.point);
        if (bar.IsRemoved()) return nullptr;
        if (isMiddle) return std::make_unique<CMoveBars>(m_chart, bar, pulledDate, press.point);
        return std::make_unique<CResizeBar>(m_chart, bar, pulledDate, hold.grip);
    };
    if (hold.grip == BarGrip::None) return m_chart.Drags().Run(press, begin);
    const CChartChanging changing(m_chart.Model(), OperationOf(hold.grip));
    return m_chart.Drags().Run(press, begin);
}

bool CBodyPress::MayDrawBarAt(POINT point) {
    if (m_chart.settings.allowCreateBar == ovNoCreateBar) return false;
    const CWindowListItem* item = CChartHits(m_chart).RowAt(point).item;
    if (item && (!item->enabled || item->GetItems().Groups().IsGroupItem(*item))) return false;
    return !m_chart.Model().selection.AllowsLinks() || !m_chart.Links().LinkAt(point);
}

// As long as it is narrower than a unit, it may still become a frame that selects.
CChartDrags::End CBodyPress::DrawBar(const MousePress& press) {
    const CChange selected(m_chart.Model().selection.Changes());
    const CChartChanging changing(m_chart.Model(), ovCreateBar);
    return m_chart.Drags().Run(press, [&](POINT reached) -> std::unique_ptr<IChartDrag> {
        constexpr int Upright = 4;
        const long width = std::abs(reached.x - press.point.x), height = std::abs(reached.y - press.point.y);
        const ScaleLayout& scale = m_chart.time.scale.Layout();
        const bool isNarrow = scale.HasUnits() && width < scale.Base()->narrowest;
        const bool maySelect = (m_chart.Model().selection.GetAllowed() & ovSelectObjects) != 0;
        if (isNarrow && maySelect && height > width + Upright) {
            return std::make_unique<CSelectFrame>(m_chart, press.point);
        }
        CChartHits hits(m_chart);
        if (isNarrow && hits.NearestDateAt(reached) == hits.NearestDateAt(press.point)) return nullptr;
        return std::make_unique<CDrawBar>(m_chart, press.point);
    });
}

CChartDrags::End CBodyPress::PullFrame(const MousePress& press) {
    CChartSelection& selection = m_chart.Model().selection;
    if (!(selection.GetAllowed() & ovSelectObjects)) return CChartDrags::End::Cancelled;
    const CChange selected(selection.Changes());
    return m_chart.Drags().Run(press, [&](POINT) { return std::make_unique<CSelectFrame>(m_chart, press.point); });
}
