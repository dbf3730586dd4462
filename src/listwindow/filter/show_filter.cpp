/*
 * Turns a column's settings into a drop-down, runs it until the user is done and writes the
 * outcome back to column and list. Both entry points work out a rectangle on the screen and end in
 * Show, which opens nothing for an empty one and branches on filterOnType. One branch filters from
 * a callback while the window is still open, the other once it has closed with an answer. As the
 * window handles messages meanwhile, the list may be gone when it returns.
 */
#include "listwindow/filter/show_filter.h"

#include <algorithm>
#include <cmath>

#include "listwindow/filter/filter_bar.h"
#include "listwindow/filter/filter_window.h"
#include "listwindow/filter/filtering.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "model/cell_caption.h"
#include "model/filter_choices.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/window/map_rect.h"

namespace {

constexpr long Most = 0x7FFF;  // pixels, whatever a host asks for

// A part of what there is, or pixels below 0.
long SizeOf(double setting, long whole) {
    // With a whole of 400, a setting of 0.5 gives 200 pixels and one of -150 gives 150. Clamping
    // comes before rounding, so that a huge setting cannot overflow the long.
    return std::lround(std::clamp<double>(setting >= 0 ? setting * whole : -setting, 0, Most));
}

RECT PlaceBelow(CWindowList& list, const CWindowListColumnInfo& column, const RECT& box) {
    constexpr long Least = 1;  // the window makes the room that it needs
    const ListAreas& areas = list.Layout().Areas();
    const long rows = areas.lockedBottom.bottom - areas.lockedTop.top;
    // Least keeps the rectangle from being empty at a height of 0, for which Show would open
    // nothing.
    const long height = std::max(SizeOf(list.FilterBar().settings.dropDownHeight, rows), Least);
    const long width = SizeOf(column.filterBarDropDownWidth, Width(box));
    // The right edges meet and extra width goes to the left: a box from 100 to 180 with a width of
    // 200 gives a left of -20.
    return OnScreen(list.GetWindow(), {box.right - width, box.bottom, box.right, box.bottom + height});
}

// What a host leaves out stays as it is.
void TakeOptions(RECT& place, const VARIANT& options, POINT cursor) {
    const std::wstring text = VariantToText(options);
    const std::vector<std::wstring_view> pieces = SplitText(text, L",");
    for (size_t i = 0; i < pieces.size(); i++) {
        const std::wstring_view piece = TrimBlanks(pieces[i]);
        // An empty piece still counts as a position, so ",,300" changes the width alone.
        if (piece.empty()) continue;
        constexpr long None = -1;
        // What is no number becomes None, for which x and y take the cursor. The clamp keeps the
        // sums below in range.
        const long number = std::clamp(VariantToLong(CVariant(piece), None), -Most, Most);
        if (i == 0) OffsetRect(&place, (number == None ? cursor.x : number) - place.left, 0);
        if (i == 1) OffsetRect(&place, 0, (number == None ? cursor.y : number) - place.top);
        // Measured from the left edge as the first piece has moved it, so the order of the pieces
        // matters. A negative width or height makes the rectangle empty.
        if (i == 2) place.right = place.left + number;
        if (i == 3) place.bottom = place.top + number;
    }
}

// What both kinds of drop-down share. Captions stay empty here, so there is no list unless
// ChooseFilter adds them.
FilterWindowContent ContentOf(const CWindowListColumnInfo& column) {
    const long list = column.filterList;
    return {.list = {.hasCheckBoxes = (list & ovShowCheckBox) != 0,
                     .isMultiple = !(list & ovSingleSel),
                     .showsFocus = (list & ovShowFocusItem) != 0,
                     .marksChecked = !(list & ovHideCheckSelect),
                     .isOpaque = (list & ovShowPrevSelectOpaque) != 0},
            .hasExclude = (list & ovShowExclude) != 0,
            .excludes = column.filter.Excludes(),
            .hasToolTips = (list & ovEnableToolTip) != 0};
}

// That of the row with the focus, or the first that is chosen.
std::wstring ValueToStartAt(CWindowList& list, const CWindowListColumnInfo& column, const CFilterChoices& choices) {
    const CWindowListItem* item = list.Model().items.Focus().GetItem();
    CWindowListCell* cell = item ? item->GetCell(column.GetIndex()) : nullptr;
    const std::wstring value = cell ? GetCaptionText(*cell) : std::wstring();
    const std::vector<size_t> chosen = choices.GetChosen();
    // Indexes below SpecialCount are not values to start at: with 2 of them, a first chosen index
    // of 1 is passed over and 2 is taken.
    const bool hasChosenValue = !chosen.empty() && chosen.front() >= choices.SpecialCount();
    return value.empty() && hasChosenValue ? choices.Captions()[chosen.front()] : value;
}

void FilterWhileTyping(CWindowList& list, CWindowListColumnInfo& column, const RECT& place, CFilterWindow::Side side) {
    FilterWindowContent content = ContentOf(column);
    content.hasField = true;
    content.text = GetTypedFilter(column);
    // Capturing by reference holds because the window is a temporary that ends within this
    // function. The column must have its new filter before ApplyFilter chooses the rows.
    content.filterAsTyped = [&](std::wstring_view text, bool excludes) {
        column.filter.SetExcludes(excludes);
        FilterAsTyped(column, text);
        ApplyFilter(list);
    };
    column.filter.SetExcludes(CFilterWindow(list, std::move(content)).Show(place, side).excludes);
}

void ChooseFilter(CWindowList& list, CWindowListColumnInfo& column, const RECT& place) {
    const FilterTypeEnum type = column.filter.GetBaseType();
    const bool mayType = type != ovCheck && type != ovImage;
    CFilterChoices choices(column, list.Model().items, list.Model().filter.captions);
    FilterWindowContent content = ContentOf(column);
    content.captions = choices.Captions();
    content.chosen = choices.GetChosen();
    content.current = ValueToStartAt(list, column, choices);
    content.list.specialCount = choices.SpecialCount();
    content.list.showsImages = type == ovImage;
    // Narrows only: choices of the host allow a single one even without ovSingleSel.
    content.list.isMultiple &= !choices.AreOfHost();
    // Dates without a pattern show the calendar at once; with both settings the field is for dates
    // and the calendar waits for its button.
    content.isDate = mayType && column.displayFilterDate;
    content.hasField = content.isDate || (mayType && column.displayFilterPattern);
    content.showsCalendar = content.isDate && !column.displayFilterPattern;
    content.text = choices.GetText();
    // Copied, since content is moved into the window before the answer is read.
    const bool isDate = content.isDate;

    // Must exist before the window opens. Once the list is gone, neither it nor the choices made
    // from its items may be touched.
    const CWindowWatch window(list);
    const FilterAnswer answer = CFilterWindow(list, std::move(content)).Show(place, CFilterWindow::Side::Below);
    if (window.IsGone()) return;
    column.filter.SetExcludes(answer.excludes);
    // Negative means pixels to SizeOf: a width of 240 is kept as -240 and comes back as 240,
    // however wide the column is then. This and the exclusion are kept even if nothing was chosen.
    if (answer.width) column.filterBarDropDownWidth = -*answer.width;
    if (answer.height) list.FilterBar().settings.dropDownHeight = -*answer.height;
    if (answer.kind == FilterAnswer::Kind::Nothing) return;
    answer.kind == FilterAnswer::Kind::Text ? choices.TakeText(answer.text, isDate) : choices.Choose(answer.entries);
    ApplyFilter(list);
}

void Show(CWindowList& list, CWindowListColumnInfo& column, RECT place, CFilterWindow::Side side) {
    if (IsRectEmpty(&place) || !list.GetWindow()) return;
    list.Model().filter.FollowCountry();
    // Both may go while the user chooses.
    const ComPtr<IUnknown> holder = list.Notifications().Holder();
    const std::shared_ptr<CWindowListColumnInfo> kept = list.Model().columns.Share(column.GetIndex());
    // Goes on with the shared column, which outlives its removal from the list.
    if (kept) column.filterOnType ? FilterWhileTyping(list, *kept, place, side) : ChooseFilter(list, *kept, place);
}

}  // namespace

void ShowFilterAt(CWindowList& list, CWindowListColumnInfo& column, const RECT& box) {
    RECT place = PlaceBelow(list, column, box);
    if (!column.filterOnType) return Show(list, column, place, CFilterWindow::Side::Below);
    // Above, it leaves the rows in view that are filtered meanwhile.
    place.bottom = place.top - Height(box);
    // One pixel high, so that it is not empty; the window grows upwards from its bottom. A box
    // from 200 to 220 gives 199 to 200, right above the box.
    place.top = place.bottom - 1;
    Show(list, column, place, CFilterWindow::Side::Above);
}

void ShowFilter(CWindowList& list, CWindowListColumnInfo& column, const VARIANT& options) {
    const RECT header = list.Header().RectOf(column);
    if (VariantToText(options).empty()) return ShowFilterAt(list, column, header);
    RECT place = PlaceBelow(list, column, header);
    TakeOptions(place, options, list.MouseAndKeys().Cursor());
    Show(list, column, place, CFilterWindow::Side::Below);
}
