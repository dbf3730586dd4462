/*
 * Works out which links between bars are drawn, in which look and along which way. Arrange takes
 * candidates from LinksInView, which turns to LinksAcrossPart for a sheet, and drops those that
 * are hidden, out of time or without a row. EndAt then gives both ends of each, SpreadEnds orders
 * the ends where links meet, and RouteLink makes the points. RowOf keeps its answers in
 * m_rowsOfItems, so the rows must not change while these are in use.
 */
#include "chartpane/link_arranger.h"

#include <algorithm>
#include <set>

#include "bars/chart_model.h"
#include "chartpane/chart_settings.h"
#include "chartpane/row_bars.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/colour.h"

// By the bars of the rows in view, so that a plan costs no more when it is long.
std::vector<CLinkBars*> CLinkArranger::LinksInView() {
    if (m_rows.Sheet()) return LinksAcrossPart();
    const CLinksBars& links = m_host.ChartModel().links;
    std::vector<CLinkBars*> found;
    for (const RowSpan& row : m_rows.Of(RowBand::Scrolled).Rows()) {
        for (CItemBars* bars : BarsInRow(*row.item, m_settings.showCollapsedBars)) {
            for (const CItemBar* bar : bars->AllRelated()) {
                for (CLinkBars* link : links.LinksOf(*bar)) found.push_back(link);
            }
        }
    }
    // A link with both bars in view is found twice. Sorting by key puts the two side by side, as
    // unique needs, and gives an order that doesn't depend on the rows.
    std::ranges::sort(found, {}, &CLinkBars::GetKey);
    found.erase(std::unique(found.begin(), found.end()), found.end());
    return found;
}

// Collects the heights that each link spans, so that the parts of a sheet needn't go through all
// links. Rows at 100 to 120 and 300 to 320 give a run from 36 to 384. Both bars need a row, and at
// least one of these rows has to reach into the area.
CKeysByHeight CLinkArranger::LinksOnSheet() {
    constexpr long Beside = 64;  // what a link takes above and below the rows of its bars
    const CLinksBars& links = m_host.ChartModel().links;
    std::vector<CKeysByHeight::Run> runs;
    for (const CLinkBars* link : links.CollectLinks(L"<*>")) {
        if (!link->HasBars()) continue;
        const std::optional<RECT> start = RowOf(*link->GetStartBar()), end = RowOf(*link->GetEndBar());
        const auto isOnSheet = [&](const RECT& row) { return row.bottom > m_area.top && row.top < m_area.bottom; };
        if (!start || !end || (!isOnSheet(*start) && !isOnSheet(*end))) continue;
        runs.push_back(
            {std::min(start->top, end->top) - Beside, std::max(start->bottom, end->bottom) + Beside, link->GetKey()});
    }
    return CKeysByHeight(std::move(runs));
}

// On paper they also run past rows that hold neither end. Where links that meet at a bar share the room there, each
// comes with the others, so that it goes on in the same place on the next page.
std::vector<CLinkBars*> CLinkArranger::LinksAcrossPart() {
    const CLinksBars& links = m_host.ChartModel().links;
    const RECT& part = m_rows.Sheet()->part;
    std::optional<CKeysByHeight>& onSheet = m_rows.Sheet()->keys->links;
    // The first part that asks fills this in, and later ones find it in the keys of the sheet.
    if (!onSheet) onSheet = LinksOnSheet();
    std::set<CLinkBars*,
             decltype([](const CLinkBars* one, const CLinkBars* other) { return one->GetKey() < other->GetKey(); })>
        found;
    for (const std::wstring& key : onSheet->Across(part.top, part.bottom)) {
        CLinkBars* link = links.FindLink(key);
        // The runs hold keys and not pointers, so each link is looked up anew and may be missing.
        if (!link || !link->HasBars()) continue;
        found.insert(link);
        if (!links.settings.AreExtended()) continue;
        // Only one step is taken from link to link: neighbours of neighbours aren't added. What
        // comes in here still has to pass the tests in Arrange before SpreadEnds counts it.
        for (const CItemBar* bar : {link->GetStartBar(), link->GetEndBar()}) {
            for (CLinkBars* neighbour : links.LinksOf(*bar)) found.insert(neighbour);
        }
    }
    return {found.begin(), found.end()};
}

// Hosts hide links in the colour of the chart.
std::optional<LinkLook> CLinkArranger::VisibleLook(const CLinkBars& link) const {
    const LinksSettings& settings = m_host.ChartModel().links.settings;
    const COLORREF background = ColourValue(m_settings.backColor);
    const CScheduler& scheduler = m_host.ChartModel().scheduler;
    const LinkMark mark = {scheduler.ColourOf(link), scheduler.EmphasisOf(link)};
    const LinkLook own = LookOf(link, settings, mark);
    // This look is tested before the selection has a say; otherwise a link that the host has
    // hidden could appear in the colour of a selected one.
    if (ColourValue(own.colour) == background) return std::nullopt;
    if (!m_rows.ShowsSelection() || !m_host.ChartModel().selection.HasBars()) return own;

    const CChartSelection& selection = m_host.ChartModel().selection;
    const LinkLook look = LookOf(link, settings, mark,
                                 {.areAny = true,
                                  .hasStart = selection.ShowsSelected(*link.GetStartBar()),
                                  .hasEnd = selection.ShowsSelected(*link.GetEndBar())});
    return ColourValue(look.colour) == background ? std::nullopt : std::optional(look);
}

// One of the four dates has to lie in view, the edges included. While only February is seen, a
// link between a bar in January and one in March is left out.
bool CLinkArranger::IsInTime(const CLinkBars& link) const {
    const BarDates seen = m_places.VisibleDates();
    const auto isSeen = [&](DATE date) { return date >= seen.start && date <= seen.end; };
    const BarDates &start = link.GetStartBar()->GetDates(), &end = link.GetEndBar()->GetDates();
    return isSeen(start.start) || isSeen(start.end) || isSeen(end.start) || isSeen(end.end);
}

// Rows out of view lie a little above or below the others, so that links to them leave there. None for those that are
// hidden or that the mouse holds.
std::optional<RECT> CLinkArranger::RowOf(const CItemBar& bar) {
    const CWindowListItem& item = ItemShowing(bar.GetItem(), m_settings.showCollapsedBars);
    // The new entry starts without a row, so that an early return of nothing is remembered too.
    const auto [found, isNew] = m_rowsOfItems.try_emplace(&item);
    if (!isNew) return found->second;
    if (const RowSpan* row = m_rows.Of(item)) {
        return found->second = RECT{m_area.left, row->top, m_area.right, row->top + row->height};
    }
    const SheetRows* sheet = m_rows.Sheet();
    const auto onSheet = sheet ? sheet->find(item) : std::nullopt;
    if (onSheet) return found->second = RECT{m_area.left, onSheet->top, m_area.right, onSheet->top + onSheet->height};
    if (m_rows.AreOnPaper()) return std::nullopt;  // it isn't printed
    CRowOrder& order = m_host.Model().items.Rows();
    const std::vector<RowSpan>& shown = m_rows.Of(RowBand::Scrolled).Rows();
    const CWindowListItem* first = sheet ? sheet->first : shown.empty() ? nullptr : shown.front().item;
    const long place = order.RowOf(item);
    if (place < 0 || !item.height || !first || m_host.IsLifted(item)) return std::nullopt;

    const long height = RowPitch(m_host.Model().items, item.height);
    // All rows on one side get the same distance, however far away they are. With an area from 0
    // to 600 and rows of 20, one above lies from -40 to -20 and one below from 620 to 640.
    const long away = std::max(16L, m_host.Surroundings().rowHeight);
    const bool isAbove = place < order.RowOf(*first);
    const long top = isAbove ? m_area.top - away - height : m_area.bottom + away;
    return found->second = RECT{m_area.left, top, m_area.right, top + height};
}

std::optional<LinkEnd> CLinkArranger::EndAt(const CItemBar& bar, const RECT& row, long position) const {
    const RECT ownRow = OwnRow(bar, row);
    const auto ends = m_places.EndsOf(bar, ownRow);
    if (!ends) return std::nullopt;
    // Years away is as far as a few screens: dashes would be drawn all the way.
    constexpr long Far = 8000;
    const auto limit = [&](long x, long least, long most) {
        // The extra pixel keeps a span from collapsing when both ends lie beyond the same limit:
        // far to the left of an area that starts at 0, it becomes -8001 to -8000.
        return std::clamp(x, m_area.left - Far + least, m_area.right + Far + most);
    };
    RECT span = {limit(ends->first, -1, 0), ownRow.top, limit(ends->second, 0, 1), ownRow.bottom};
    const CViewBar* type = m_places.TypeOf(bar);
    const RECT shape = type ? BoundsOf(type->look, span).value_or(BandOf(type->look, span)) : span;
    span.left = shape.left;  // links touch what is seen: a milestone stands beside its dates
    span.right = shape.right;
    return LinkEnd{.span = span, .shape = shape, .position = position};
}

// Links that meet at a bar stand in the order of where they lead, so that they don't cross there.
void CLinkArranger::SpreadEnds(std::vector<Way>& ways) const {
    struct Meeting {
        // Points into ways, which must not grow or move until the places are written.
        LinkEnd* end;
        double leadsTo;
    };
    std::map<std::pair<const CItemBar*, long>, std::vector<Meeting>> meetings;
    const auto add = [&](const CItemBar& bar, LinkEnd& end, const CItemBar& other, const RECT& otherRow) {
        const BarDates& dates = other.GetDates();
        // Ends at position 1 are ordered by the middle of the other bar's dates, the rest by the
        // middle of its row. A link from a bar to itself leads nowhere else and gets 0.
        const double leadsTo = &bar == &other      ? 0
                               : end.position == 1 ? (dates.start + dates.end) / 2
                                                   : (otherRow.top + otherRow.bottom) / 2;
        meetings[{&bar, end.position}].push_back({&end, leadsTo});
    };
    for (Way& way : ways) {
        const CItemBar &start = *way.link->GetStartBar(), &end = *way.link->GetEndBar();
        const LinkForm form = {.shape = way.link->GetLong(ovLinkShowRound)};
        // Those that leave a corner upwards or downwards have no room beside them.
        if (!form.StartsUpright() || way.start.position == 1) add(start, way.start, end, way.endRow);
        if (!form.EndsUpright() || way.end.position == 1) add(end, way.end, start, way.startRow);
    }
    for (auto& [place, meeting] : meetings) {
        // Stable, so that links that lead to the same place keep the order of ways. Three ends
        // that meet get the places 0, 1 and 2, and each of them a count of 3.
        std::ranges::stable_sort(meeting, {}, &Meeting::leadsTo);
        for (size_t i = 0; i < meeting.size(); i++) {
            meeting[i].end->place = static_cast<int>(i);
            meeting[i].end->count = static_cast<int>(meeting.size());
        }
    }
}

std::vector<ArrangedLink> CLinkArranger::Arrange() {
    CLinksBars& links = m_host.ChartModel().links;
    if (!links.settings.AreShown() || !links.GetCount()) return {};
    std::vector<Way> ways;
    for (CLinkBars* link : LinksInView()) {
        // IsInTime and VisibleLook use both bars without a check, so HasBars has to be tested
        // first.
        if (!link->HasBars() || !link->IsVisible() || !IsInTime(*link)) continue;
        const CItemBar &start = *link->GetStartBar(), &end = *link->GetEndBar();
        if (!start.IsVisible() || !end.IsVisible()) continue;
        const std::optional<LinkLook> look = VisibleLook(*link);
        const std::optional<RECT> startRow = RowOf(start), endRow = RowOf(end);
        if (!look || !startRow || !endRow) continue;
        for (const CItemBar* bar : {&start, &end}) {
            if (m_rows.Sheet()) m_rows.Sheet()->arrange(ItemShowing(bar->GetItem(), m_settings.showCollapsedBars));
        }
        const auto startEnd = EndAt(start, *startRow, link->GetLong(ovLinkStartPos));
        const auto endEnd = EndAt(end, *endRow, link->GetLong(ovLinkEndPos));
        if (startEnd && endEnd) ways.push_back({link, *look, *startRow, *endRow, *startEnd, *endEnd});
    }
    // This writes place and count into the ends that RouteLink is given, and it needs all of them
    // for that, so the routes are made in a second pass.
    if (links.settings.AreExtended()) SpreadEnds(ways);

    std::vector<ArrangedLink> arranged;
    for (const Way& way : ways) {
        const CLinkBars& link = *way.link;
        const LinkForm form = {
            .shape = link.GetLong(ovLinkShowRound), .width = way.look.width, .hasArrow = link.ShowsDirection()};
        LinkRoute route = RouteLink(way.start, way.end, form);
        if (route.points.empty()) continue;
        arranged.push_back({&link, DrawnLink{.key = link.GetKey(),
                                             .look = way.look,
                                             .form = form,
                                             .route = std::move(route),
                                             .text = VariantToText(link.Get(ovLinkText)),
                                             .isSelected = m_rows.ShowsSelection() &&
                                                           m_host.ChartModel().selection.IsSelected(way.link)}});
    }
    return arranged;
}
