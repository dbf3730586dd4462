/*
 * Lets the user drag a block of rows to another place in the list. While the mouse is tracked,
 * each move lifts the block out of the layout, finds the gap under it, chooses a parent and level
 * for that gap, and asks the host whether it may go there. After the release the place is checked
 * once more, the layout gets its rows back, and only then does the model change. Handlers can
 * remove rows or the window at many of these points, which is why rows are kept as handles and
 * looked up anew.
 */
#include "listwindow/dragging/move_rows.h"

#include <algorithm>

#include "listwindow/dragging/rows_picture.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "model/row_block.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/shared_images.h"
#include "platform/track/mouse_track.h"
#include "platform/window/map_rect.h"
#include "platform/window/window.h"

namespace {

DropReach ReachOf(AutoDragEnum mode) {
    switch (mode) {
        case ovAutoDragPosition:
            return DropReach::SameParent;
        case ovAutoDragPositionKeepIndent:
            return DropReach::SameLevel;
        default:
            return DropReach::Anywhere;
    }
}

// Moving sideways changes the level, but only after the mouse has rested over a gap: it never moves straight down.
class CLevelChoice {
public:
    // `rested` is how long the mouse was at x before it is asked for.
    CLevelChoice(long step, long x, ULONGLONG rested) : m_step(std::max(step, 1L)), m_lastX(x), m_rested(rested) {}

    // Gives the number of levels to shift by, counted from where the mouse rested. With a step of
    // 20 and a start at 100, x 145 gives 2, 85 gives 0 and 60 gives -2, as division drops the
    // remainder.
    long At(HITEM gap, long x, ULONGLONG rested) {
        constexpr ULONGLONG Rest = 256;
        // The first call has no earlier gap and compares this one with itself, so rest from before
        // the drag isn't lost. Another gap later needs a new rest.
        if (gap != m_gap.value_or(gap)) {
            m_start.reset();
        } else if (!m_start && m_rested + rested >= Rest) {
            // The start is the previous x, where the mouse was resting, and not the one it has
            // just moved to.
            m_start = m_lastX;
        }
        m_gap = gap;
        m_lastX = x;
        // The rest from before tracking counts for the first call only.
        m_rested = 0;
        return m_start ? (x - *m_start) / m_step : 0;
    }

private:
    const long m_step;
    std::optional<HITEM> m_gap;
    long m_lastX;
    ULONGLONG m_rested;
    std::optional<long> m_start;
};

// Whatever handlers did to the window meanwhile: in the next one all rows are there again.
struct Lifting {
    explicit Lifting(CWindowList& list) : window(list), layout(list.Layout()) {}
    ~Lifting() {
        // The layout is held by reference and may only be touched while the window object exists.
        if (!window.IsDeleted()) layout.Lift(std::nullopt);
    }

    const CWindowWatch window;
    CListLayout& layout;
};

class CMoveRows {
public:
    CMoveRows(CListWithChart& view, HITEM pressed, RowBlock block, const MousePress& press, ULONGLONG rested,
              DropReach reach)
        : m_view(view),
          m_list(view.List()),
          m_items(m_list.Model().items),
          m_pressed(pressed),
          m_block(std::move(block)),
          m_reach(reach),
          m_picture(view, m_block.rows, pressed, press.keys.ctrl),
          m_grip(std::clamp(press.point.y - m_picture.Place().top, 0L, m_picture.Size().cy)),  // or they have moved
          m_bottom(m_list.Layout().Rows(RowBand::Scrolled).Bottom()),
          m_levels(DPIScaleX(m_list.Look().settings.indent), InReadingOrder(press.point.x), rested) {}

    // Returns after the button is released or the drag is given up. The lifting lives through all
    // of it, so an early return also puts the rows back into the layout.
    void Run(MouseButton button) {
        const HWND handle = m_list.GetWindow();
        const Lifting lifting(m_list);
        const CWindowWatch& window = lifting.window;
        const RECT rows = OnScreen(handle, m_list.Layout().Areas().rows);
        const track::TrackResult result =
            track::TrackMouse({.window = handle,
                               .move =
                                   [&](POINT& point, ULONGLONG rested) {
                                       // This is asked for each move, since an earlier one may
                                       // have ended the window through a handler.
                                       return window.IsGone() ? track::Place{.cancels = true} : Move(point, rested);
                                   },
                               .imageSize = m_picture.Size(),
                               .drawImage = [&](HDC dc, const RECT& rect) { m_picture.Draw(dc, rect); },
                               .imageLook = m_picture.Look(),
                               .pointers = {{track::Operation::Default, GetSharedCursor(SharedCursor::DragMove)},
                                            {track::Operation::Cancel, LoadCursorW(nullptr, IDC_NO)},
                                            {track::Operation::ScrollUpDown, LoadCursorW(nullptr, IDC_SIZENS)}},
                               .scroll = {.horizontal = false,
                                          .vertical = true,
                                          .within = rows,
                                          .mayScroll = [&](bool down) { return !window.IsGone() && MayScroll(down); }},
                               .button = button},
                              m_list.MouseAndKeys());
        if (window.IsGone()) return;
        // The host has heard of the release, and may have another opinion by now.
        const bool isMoved = result.isDropped && IsPlaceLeft() && IsAllowed(*m_place) && !window.IsGone();
        if (window.IsGone()) return;
        // This has to be read before the rows are put back: without lifted rows there is no gap,
        // and the answer would be 0.
        const HITEM first = FirstInView();
        m_list.Layout().Lift(std::nullopt);
        m_list.RefreshState().Changed(Refresh::Paint);
        if (isMoved) PutDown(first);
    }

private:
    // Mirrored for lists that read from right to left, so that moving in reading direction means
    // deeper in both.
    long InReadingOrder(long x) const { return m_list.Look().settings.rightToLeft ? -x : x; }

    track::Place Move(POINT& point, ULONGLONG rested) {
        const HWND handle = m_list.GetWindow();
        CListLayout& layout = m_list.Layout();
        // Rows removed meanwhile are dropped from the block first. If what remains is no longer
        // whole, the old place is forgotten too, so a release can't use it.
        m_block.ForgetRemoved(m_items);
        if (!m_block.IsWhole(m_items)) {
            m_place.reset();
            layout.Lift(std::nullopt);
            return {.cancels = true};
        }
        POINT cursor = point;
        ScreenToClient(handle, &cursor);
        const long height = m_picture.Size().cy;
        // The lifted block follows the mouse at the height where it was gripped, and the layout
        // closes the others up around it within their reach.
        layout.Lift(LiftedRows{.first = m_block.rows.front(),
                               .last = m_block.rows.back(),
                               .firstInReach = m_block.firstInReach,
                               .lastInReach = m_block.lastInReach,
                               .height = height,
                               .top = cursor.y - m_grip});
        const RowsAroundGap around = layout.AroundGap();
        // The rows are only painted again when the gap has another row below it or another top.
        if (std::exchange(m_gap, {around.below, around.top}) != std::pair(around.below, around.top)) {
            m_list.RefreshState().Changed(Refresh::Paint);
        }

        // It stays in its column, over the rows.
        RECT rows = layout.Areas().rows;
        rows.bottom = std::min(rows.bottom, around.bottom);
        const RECT& place = m_picture.Place();
        // The outer limit is the top, so it wins where the block doesn't fit: with rows from 50 to
        // 200 and a height of 180, the picture starts at 50 and not at 20.
        const long top = std::max(std::min(cursor.y - m_grip, rows.bottom - height), rows.top);
        // The tracked point is replaced by the centre of the picture, in screen pixels. The
        // mouse's own position stays in cursor for the tests below.
        point = {place.left + Width(place) / 2, top + height / 2};
        ClientToScreen(handle, &point);

        const long levels = m_levels.At(around.below, InReadingOrder(cursor.x), rested);
        // An empty result means that nothing within reach fits this gap. It also overwrites the
        // place of the move before, so a release always uses the latest one.
        m_place = FindDropPlace(m_items, m_block, around.below, m_reach, levels);
        const bool isNew = m_picture.ShowDeeper(m_place ? m_place->levelsDeeper : 0);
        // The others close up around a picture that is smaller than the rows: the mouse may be where they all ended.
        rows.bottom = std::min(layout.Areas().rows.bottom, std::max(rows.bottom, m_bottom));
        // The host is asked last, and only for a place that exists with the mouse over the rows.
        const bool isAllowed = m_place && PtInRect(&rows, cursor) && IsAllowed(*m_place);
        return {.cancels = !isAllowed, .isImageNew = isNew};
    }

    // As long as there is more to see of where the rows may go.
    bool MayScroll(bool down) {
        if (!m_list.Layout().HasLifted()) return false;
        const RowsAroundGap around = m_list.Layout().AroundGap();
        const auto rowOf = [&](HITEM handle) {
            const CWindowListItem* item = m_items.FindItem(handle);
            return item ? m_items.Rows().RowOf(*item) : -1;
        };
        const long first = rowOf(m_block.rows.front()), last = rowOf(m_block.rows.back());
        if (around.rows.empty() || first < 0 || last < 0) return false;
        const RECT area = m_list.Layout().Areas().rows;
        if (!down) {
            // The lifted rows don't count as something to scroll to. If rows 3 to 5 are lifted and
            // the reach starts at 3, the first other row is 6. If it starts at 0, it is 0.
            const long from = rowOf(m_block.firstInReach) < first ? rowOf(m_block.firstInReach) : last + 1;
            const RowSpan& top = around.rows.front();
            // There is more above when the top row in view comes after that one, or is itself cut
            // off.
            return m_items.Rows().RowOf(*top.item) > from || top.top < area.top;
        }
        // The same towards the end: with rows 3 to 5 lifted and a reach that ends at 5, the last
        // other row is 2.
        const long to = rowOf(m_block.lastInReach) > last ? rowOf(m_block.lastInReach) : first - 1;
        const long bottom = m_items.Rows().RowOf(*around.rows.back().item);
        return bottom < to || (bottom == to && around.bottom > area.bottom);
    }

    // Silence is consent: cancel starts as false. The host hears of the first top row only, also
    // when the block has several.
    bool IsAllowed(const DropPlace& place) {
        bool cancel = false;
        m_list.Notifications().OnAllowAutoDrag(m_block.tops.front(), place.parent, place.after, place.before, cancel);
        return !cancel;
    }

    bool IsPlaceLeft() {
        m_block.ForgetRemoved(m_items);
        // A handle of 0 means that there is no such parent or neighbour, and is fine. Any other
        // must still belong to a row.
        const auto isLeft = [&](HITEM item) { return !item || m_items.FindItem(item); };
        return m_place && m_block.IsWhole(m_items) && isLeft(m_place->parent) && isLeft(m_place->after) &&
               isLeft(m_place->before);
    }

    // What stands there when the rows are put down.
    HITEM FirstInView() const {
        if (!m_list.Layout().HasLifted()) return 0;
        const RowsAroundGap around = m_list.Layout().AroundGap();
        // If the gap lies above all rows in view, the block itself will stand first there.
        const bool isGapFirst = around.rows.empty() || around.top < around.rows.front().top;
        return isGapFirst ? m_block.rows.front() : around.rows.front().item->GetHandle();
    }

    // Needs a place that IsPlaceLeft has just confirmed, as it is used without another test.
    void PutDown(HITEM firstInView) {
        const CWindowWatch window(m_list);
        const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Order);
        MoveBlock(m_items, m_block, *m_place);
        // An order made by hand follows no column: the old sort keys go, and the one that remains
        // names column -1.
        m_items.SortKeys().Clear();
        m_items.SortKeys().Mark({.column = -1});
        m_items.SortKeys().hasChanged = false;
        // A block that was put at the top level has no parent, and there is nothing to open.
        CWindowListItem* parent = m_items.FindItem(m_place->parent);
        if (parent) m_items.Expand(*parent, true);
        if (window.IsGone()) return;
        // Row numbers have changed with the move, so the position comes from the row's handle.
        // This keeps the view where it was during the drag.
        if (const CWindowListItem* first = m_items.FindItem(firstInView)) {
            m_list.Scroller().SetPosition(ovVScroll, m_items.Rows().RowOf(*first));
        }
        // Scrolling may have ended the window or the row, so the pressed one is looked up only
        // now.
        CWindowListItem* pressed = window.IsGone() ? nullptr : m_items.FindItem(m_pressed);
        if (!pressed) return;
        // With multiple selection only the focus moves, and the selected rows stay selected.
        m_items.Selection().GetSingleSel() ? SelectAlone(m_items, *pressed) : m_items.Focus().SetItem(pressed);
    }

    CListWithChart& m_view;
    CWindowList& m_list;
    CWindowListItems& m_items;
    const HITEM m_pressed;
    // The order of these members matters: the picture is made from the block, and the grip from
    // the picture, so each must be declared after what it reads.
    RowBlock m_block;
    const DropReach m_reach;
    CRowsPicture m_picture;
    const long m_grip;    // from the picture's top to the mouse
    const long m_bottom;  // of the rows in view, before any was lifted
    CLevelChoice m_levels;
    // A handle of -1 differs from that of a real gap, so the first move already causes painting.
    std::pair<HITEM, long> m_gap = {-1, 0};
    std::optional<DropPlace> m_place;
};

}  // namespace

void MoveRows(CListWithChart& view, HITEM pressed, const MousePress& press, ULONGLONG rested, AutoDragEnum mode) {
    CWindowListItems& items = view.List().Model().items;
    CWindowListItem* item = items.FindItem(pressed);
    // Nothing is found when the pressed row is gone by now, or when it and the selection can't be
    // moved as one block.
    auto block = item ? FindRowBlock(items, *item) : std::nullopt;
    if (block) return CMoveRows(view, pressed, std::move(*block), press, rested, ReachOf(mode)).Run(press.button);
    // The pointer tells that these rows can't be moved.
    track::TrackMouse({.window = view.List().GetWindow(),
                       .move = [](POINT&, ULONGLONG) { return track::Place{.cancels = true}; },
                       .pointers = {{track::Operation::Cancel, LoadCursorW(nullptr, IDC_NO)}},
                       .button = press.button},
                      view.List().MouseAndKeys());
}
