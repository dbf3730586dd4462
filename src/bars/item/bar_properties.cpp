/*
 * Reads and writes the properties of a bar by number. FindBarProperty looks a number up in tables
 * whose rows name a reader and, where the property can be written, a writer. Plain values lie in
 * the bar's stored values; dates, lengths and moves go through CBarChanges, and working spans and
 * resource texts are computed when they are read. Writers that store a value themselves report it
 * through Tell, which refreshes the row and the bound cells.
 */
#include "bars/item/bar_properties.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "bars/chart_model.h"
#include "bars/item/bar_relations.h"
#include "bars/resources/bar_resources.h"
#include "model/automation/host_array.h"
#include "platform/com/date.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// What the host has just written is shown, by the row and by the cells that are bound to it.
void Tell(CItemBar& bar, long property) {
    bar.GetChart().RefreshItem(bar.GetItem());
    // One share is read under two numbers, so cells bound to either have changed.
    if (property == ovBarPercent) return bar.GetChart().Cells().PropertiesChanged(bar, {ovBarPercent, ovBarPercent100});
    bar.GetChart().Cells().PropertiesChanged(bar, {property});
}

CVariant ReadStored(CItemBar& bar, long property) { return bar.Values().Get(property); }

void Store(CItemBar& bar, long property, const VARIANT& value) {
    const CVariant before = bar.EditValues().PutValue(property, value);
    Tell(bar, property);
}

// Hosts read what is shown; what they write is shown until the row is arranged anew.
std::optional<long>& InPlace(ArrangedPlace& place, long property) {
    // Anything but ovBarOffset is taken for the transparency, so only these two properties may use
    // ReadPlace and StorePlace.
    return property == ovBarOffset ? place.offset : place.transparency;
}

CVariant ReadPlace(CItemBar& bar, long property) {
    ArrangedPlace place = bar.Arranged();
    const std::optional<long>& arranged = InPlace(place, property);
    return arranged ? CVariant(*arranged) : ReadStored(bar, property);
}

void StorePlace(CItemBar& bar, long property, const VARIANT& value) {
    ArrangedPlace place = bar.Arranged();
    // Without the reset ReadPlace would go on giving the arranged number in place of the one just
    // written.
    InPlace(place, property).reset();
    bar.SetArranged(place);
    Store(bar, property, value);
}

CVariant ReadName(CItemBar& bar, long) {
    return bar.Values().Has(ovBarName) ? bar.Values().Get(ovBarName) : CVariant(bar.GetType());
}

void WriteName(CItemBar& bar, long property, const VARIANT& value) {
    // The name goes through PutType and not PutValue, since it is the type of the bar as well.
    const CVariant before = bar.PutType(CHostValue(value));
    Tell(bar, property);
}

CVariant ReadKey(CItemBar& bar, long) { return bar.GetKeyValue(); }

void WriteKey(CItemBar& bar, long property, const VARIANT& value) {
    bar.GetBars().ChangeKey(bar, value);
    // ChangeKey can end with the bar removed, and then there is nothing to show.
    if (!bar.IsRemoved()) Tell(bar, property);
}

// Dates.

CBarChanges& Changes(CItemBar& bar) { return bar.GetChart().Changes(); }
// Days that count to a bar beyond its end. Dates of 3 to 5 read as a duration of 2 and a last day
// of 4 when this is 0, and as 3 and 5 when it is 1.
double EmptySpan(CItemBar& bar) { return bar.GetChart().GetEmptyBarSpan(); }

CVariant ReadStart(CItemBar& bar, long) { return CVariant::Date(bar.GetDates().start); }
CVariant ReadEnd(CItemBar& bar, long) { return CVariant::Date(bar.GetDates().end); }
CVariant ReadPreviousStart(CItemBar& bar, long) { return CVariant::Date(bar.GetPreviousDates().start); }
CVariant ReadPreviousEnd(CItemBar& bar, long) { return CVariant::Date(bar.GetPreviousDates().end); }

// The last day that belongs to the bar.
CVariant ReadLastDay(CItemBar& bar, long) { return CVariant::Date(AddDays(bar.GetDates().end, EmptySpan(bar) - 1)); }

// Milestones and their like have no length to change.
bool MayResize(CItemBar& bar) { return bar.CanResize() && bar.GetChart().GetOwner().AllowsResizing(bar.GetType()); }

// A bar never ends before it starts: the end that isn't written stays.
void WriteStart(CItemBar& bar, long, const VARIANT& value) {
    const auto date = ReadDate(value);
    const BarDates& dates = bar.GetDates();
    // InOrder picks the earlier of the two: 9 written to a bar of 3 to 5 gives 5 to 5.
    if (date && MayResize(bar)) Changes(bar).SetDates(bar, {InOrder(*date, dates.end).start, dates.end});
}

void PutEnd(CItemBar& bar, DATE date) {
    const DATE start = bar.GetDates().start;
    // The later of the two becomes the end, so a date before the start leaves an empty bar at its
    // start.
    if (MayResize(bar)) Changes(bar).SetDates(bar, {start, InOrder(date, start).end});
}

void WriteEnd(CItemBar& bar, long, const VARIANT& value) {
    if (const auto date = ReadDate(value)) PutEnd(bar, *date);
}

void WriteLastDay(CItemBar& bar, long, const VARIANT& value) {
    // Undoes the sum in ReadLastDay: with a span of 0, a last day of 4 is an end of 5.
    if (const auto date = ReadDate(value)) PutEnd(bar, AddDays(*date, 1 - EmptySpan(bar)));
}

CVariant ReadDuration(CItemBar& bar, long) { return CVariant(bar.GetDates().Length() + EmptySpan(bar)); }
CVariant ReadPreviousDuration(CItemBar& bar, long) {
    return CVariant(bar.GetPreviousDates().Length() + EmptySpan(bar));
}

// Only where empty bars are shown can a bar be made one.
void WriteDuration(CItemBar& bar, long, const VARIANT& value) {
    // With a span of 0, a duration of 2 from 3 ends at 5, and a duration of 0 is ignored by the
    // test below. With a span of 1, durations up to 1 give an empty bar.
    const double span = EmptySpan(bar), days = std::max(VariantToNumber(CHostValue(value)) - span, 0.0);
    if (days > 0 || span > 0) PutEnd(bar, AddDays(bar.GetDates().start, days));
}

CVariant ReadMove(CItemBar&, long) { return CVariant(0L); }

void Move(CItemBar& bar, double days) {
    if (bar.CanMove()) Changes(bar).Move(bar, days);
}

void WriteMove(CItemBar& bar, long, const VARIANT& value) { Move(bar, VariantToNumber(CHostValue(value))); }

void WriteMoveStart(CItemBar& bar, long, const VARIANT& value) {
    // The date is turned into a distance from the present start, so this is a move that CanMove
    // decides on, not a resize.
    if (const auto date = ReadDate(value)) Move(bar, DaysBetween(bar.GetDates().start, *date));
}

// The bar that keeps its working time counts it back from the new end; for a summary the first of its children does.
void MoveEnd(CItemBar& bar, DATE date) {
    const CItemBar* counting = bar.KeepsWorkingCount() ? &bar : nullptr;
    for (const CItemBar* child : bar.SummaryChildren()) {
        if (!child->KeepsWorkingCount()) continue;
        // The bar itself stays the choice unless a child starts earlier; on equal starts the one
        // found first is kept.
        if (!counting || ComesFirst()(child->GetDates().start, counting->GetDates().start)) counting = child;
    }
    const BarDates& dates = bar.GetDates();
    if (!counting) return Move(bar, DaysBetween(dates.end, date));
    IWorkingTime& time = bar.GetChart().GetOwner().WorkingTime();
    // Say a bar runs from Thursday to Monday, both at 0:00, and weekends are free: that is 2
    // working days. A new end at 0:00 on the Wednesday after is counted back over Tuesday and
    // Monday, so the bar moves 4 days, from Thursday to Monday, where its end alone would have
    // moved it 2, onto the Saturday.
    const auto start = time.Add(counting->GetItem(), date, -time.Between(counting->GetItem(), dates));
    if (start) Move(bar, DaysBetween(dates.start, *start));
}

void WriteMoveEnd(CItemBar& bar, long, const VARIANT& value) {
    if (const auto date = ReadDate(value)) MoveEnd(bar, *date);
}

void WriteMoveLastDay(CItemBar& bar, long, const VARIANT& value) {
    if (const auto date = ReadDate(value)) MoveEnd(bar, AddDays(*date, 1 - EmptySpan(bar)));
}

// Limits. Each holds at once.

void KeepLimits(CItemBar& bar, long property) {
    // Setting the dates may lead to the bar's removal; the guard puts off its deletion, so that
    // IsRemoved can still be asked.
    PROTECTDELETEDOBJECT protect;
    // A summary gets its dates from its children, and a change that undoRedo refuses isn't tried.
    // Either way the limit stays stored and is told.
    const bool mayMove = !bar.IsSummary() && !bar.GetChart().GetModel().undoRedo.Refuses(bar, ovBarStart);
    // The dates are set to what they already are, which leaves it to SetDates to apply the new
    // limit.
    if (mayMove) Changes(bar).SetDates(bar, bar.GetDates());
    if (!bar.IsRemoved()) Tell(bar, property);
}

void WriteDateLimit(CItemBar& bar, long property, const VARIANT& value) {
    const auto date = ReadDate(value);
    // A missing or unreadable date and the date 0 are all stored as an empty value, which lifts
    // the limit.
    const CVariant limit = date.value_or(0) == 0 ? CVariant() : CVariant::Date(*date);
    const CVariant before = bar.EditValues().PutValue(property, limit);
    KeepLimits(bar, property);
}

void WriteDurationLimit(CItemBar& bar, long property, const VARIANT& value) {
    const CVariant before = bar.EditValues().PutValue(property, value);
    if (bar.CanResize()) return KeepLimits(bar, property);
    Tell(bar, property);
}

// Working time.

CVariant ReadWorkingCount(CItemBar& bar, long) { return CVariant(Changes(bar).GetWorkingCount(bar)); }

void WriteWorkingCount(CItemBar& bar, long, const VARIANT& value) {
    if (MayResize(bar)) Changes(bar).SetWorkingCount(bar, std::max(VariantToNumber(CHostValue(value)), 0.0));
}

CVariant ReadNonworkingCount(CItemBar& bar, long) {
    return CVariant(bar.GetChart().GetShownDates(bar.GetDates()).Length() - Changes(bar).GetWorkingCount(bar));
}

// Any property but these two counts as one about working time, so ovBarStartWorking and
// ovBarEndWorking get the working spans.
bool IsAboutWorkingTime(long property) {
    return property != ovBarNonWorkingUnits && property != ovBarNonWorkingUnitsAsString;
}

std::vector<DateSpan> SpansOf(CItemBar& bar, long property) {
    IWorkingTime& time = bar.GetChart().GetOwner().WorkingTime();
    const BarDates dates = bar.GetChart().GetShownDates(bar.GetDates());
    return IsAboutWorkingTime(property) ? time.WorkingSpans(bar.GetItem(), dates)
                                        : time.NonworkingSpans(bar.GetItem(), dates);
}

// Start and end by turns.
CVariant ReadSpans(CItemBar& bar, long property) {
    std::vector<CVariant> dates;
    for (const DateSpan& span : SpansOf(bar, property)) {
        dates.push_back(CVariant::Date(span.start));
        dates.push_back(CVariant::Date(span.end));
    }
    return MakeArray(dates);
}

CVariant ReadSpansText(CItemBar& bar, long property) { return CVariant(SpansToText(SpansOf(bar, property))); }

CVariant ReadStartWorking(CItemBar& bar, long property) {
    const std::vector<DateSpan> spans = SpansOf(bar, property);
    return CVariant::Date(spans.empty() ? bar.GetDates().start : spans.front().start);
}

CVariant ReadEndWorking(CItemBar& bar, long property) {
    const std::vector<DateSpan> spans = SpansOf(bar, property);
    // The spans are taken over the shown dates, so EmptySpan comes off again to give an end in the
    // sense of ovBarEnd. Without any span the bar's own end is given as it is.
    return CVariant::Date(spans.empty() ? bar.GetDates().end : AddDays(spans.back().end, -EmptySpan(bar)));
}

// How much is done.

void ChangePercent(CItemBar& bar, double percent) {
    // PutPercent tells observers, and the bar may be removed meanwhile; the guard keeps it for the
    // checks after.
    PROTECTDELETEDOBJECT protect;
    const double before = bar.GetPercent();
    PutPercent(bar, percent);
    // Compared after the writing, as PutPercent limits the value: 1.5 on a bar that is at 1
    // changes nothing, so no resize is told.
    const bool isChanged = !bar.IsRemoved() && bar.GetPercent() != before;
    if (isChanged) Changes(bar).TellResized({&bar});
}

void WritePercent(CItemBar& bar, long, const VARIANT& value) { ChangePercent(bar, VariantToNumber(CHostValue(value))); }

// 0.29 * 100 comes out just under 29, so it is rounded; cutting off would give 28.
CVariant ReadPercent100(CItemBar& bar, long) { return CVariant(std::lrint(bar.GetPercent() * 100)); }

void WritePercent100(CItemBar& bar, long, const VARIANT& value) {
    // The 100.0 keeps the fraction: 45 gives 0.45, where whole numbers would divide to 0.
    ChangePercent(bar, VariantToLong(CHostValue(value)) / 100.0);
}

// Captions beside the bar's own, and its resources.

CVariant ReadExtraCaption(CItemBar& bar, long property) { return bar.ExtraCaptions().Get(property); }

void WriteExtraCaption(CItemBar& bar, long property, const VARIANT& value) {
    bar.EditExtraCaptions().Set(property, value);
    Tell(bar, property);
}

void WriteResources(CItemBar& bar, long property, const VARIANT& value) {
    const std::wstring current = bar.Values().GetText(ovBarResources);
    // What is written is an edit of the present list, so EditResources needs both texts, and its
    // result replaces the stored one.
    Store(bar, property, CVariant(EditResources(current, VariantToText(CHostValue(value)))));
}

CVariant FormatResources(CItemBar& bar, std::wstring_view format) {
    // This WriteResources is the overload that turns parsed resources into text by a format, not
    // the writer above.
    return CVariant(WriteResources(ParseResources(bar.Values().GetText(ovBarResources)), format));
}
CVariant ReadResources(CItemBar& bar, long) { return FormatResources(bar, bar.Values().GetText(ovBarResourceFormat)); }
CVariant ReadResourceNames(CItemBar& bar, long) { return FormatResources(bar, L"name"); }
CVariant ReadResourceUsages(CItemBar& bar, long) { return FormatResources(bar, L"percent"); }

// Where the bar stands among others.

CVariant ReadBarsCount(CItemBar& bar, long) { return CVariant(bar.GetBars().GetCount()); }
CVariant ReadParent(CItemBar& bar, long) { return CVariant(bar.GetItem().GetHandle()); }

void WriteParent(CItemBar& bar, long, const VARIANT& value) {
    CWindowListItem* item = bar.GetChart().Items().FindItem(VariantToLong(CHostValue(value)));
    // A handle that belongs to no item leaves the bar where it is.
    if (item) Changes(bar).MoveToItem(bar, *item);
}

// In the order of the numbers, the stored ones first and without a gap. BarRelations has the others.
const std::vector<BarProperty>& Properties() {
    // A row holds the number, the reader, the writer or null for a property that is only read,
    // then the standard value and the kind of time that it tells. A row out of order breaks both
    // lookups: FindBarProperty searches by halves, and DefaultOfBarProperty takes the number of a
    // stored property as its index.
    static const std::vector<BarProperty> properties = {
        {ovBarName, ReadName, WriteName},
        {ovBarStart, ReadStart, WriteStart, {}, BarTime::Start},
        {ovBarEnd, ReadEnd, WriteEnd, {}, BarTime::End},
        {ovBarCaption, ReadStored, Store},
        {ovBarHAlignCaption, ReadStored, Store, CVariant(1)},
        {ovBarVAlignCaption, ReadStored, Store, CVariant(1)},
        {ovBarToolTip, ReadStored, Store},
        {ovBarBackColor, ReadStored, Store},
        {ovBarForeColor, ReadStored, Store},
        {ovBarKey, ReadKey, WriteKey},
        {ovBarCanResize, ReadStored, Store, CVariant(true)},
        {ovBarCanMove, ReadStored, Store, CVariant(true)},
        {ovBarPercent, ReadStored, WritePercent, CVariant(0.0)},
        {ovBarPercentCaptionFormat, ReadStored, Store, CVariant(L"<b>%p%</b>")},
        {ovBarShowPercentCaption, ReadStored, Store, CVariant(false)},
        {ovBarAlignPercentCaption, ReadStored, Store, CVariant(2)},
        {ovBarCanResizePercent, ReadStored, Store, CVariant(true)},
        {ovBarData, ReadStored, Store},
        {ovBarOffset, ReadPlace, StorePlace, CVariant(0)},
        {ovBarTransparent, ReadPlace, StorePlace, CVariant(0)},
        {ovBarKeepWorkingCount, ReadStored, Store, CVariant(false)},
        {ovBarEffort, ReadStored, Store, CVariant(1)},
        {ovBarMinStart, ReadStored, WriteDateLimit},
        {ovBarMaxStart, ReadStored, WriteDateLimit},
        {ovBarMinEnd, ReadStored, WriteDateLimit},
        {ovBarMaxEnd, ReadStored, WriteDateLimit},
        {ovBarShowRange, ReadStored, Store, CVariant(0)},
        {ovBarShowRangeTransparent, ReadStored, Store, CVariant(0)},
        {ovBarCanMoveToAnother, ReadStored, Store, CVariant(false)},
        {ovBarSelectable, ReadStored, Store, CVariant(true)},
        {ovBarCanStartLink, ReadStored, Store, CVariant(true)},
        {ovBarCanEndLink, ReadStored, Store, CVariant(true)},
        {ovBarCanBeLinked, ReadStored, Store, CVariant(true)},
        {ovBarColor, ReadStored, Store},
        {ovSummaryBarBackColor, ReadStored, Store},
        {ovSummaryBarBackColorTransparent, ReadStored, Store, CVariant(0)},
        {ovBarMinDuration, ReadStored, WriteDurationLimit, CVariant(0)},
        {ovBarMaxDuration, ReadStored, WriteDurationLimit, CVariant(-1)},
        {ovBarTreatAsNonworking, ReadStored, Store, CVariant(false)},
        {ovBarPercentColor, ReadStored, Store},
        {ovBarNonWorkingColor, ReadStored, Store},
        {ovBarOverviewColor, ReadStored, Store},
        {ovBarPattern, ReadStored, Store},
        {ovBarVAlignPercent, ReadStored, Store, CVariant(1)},
        {ovBarExtraCaption, ReadExtraCaption, WriteExtraCaption},
        {ovBarExtraCaptionHAlign, ReadExtraCaption, WriteExtraCaption},
        {ovBarExtraCaptionVAlign, ReadExtraCaption, WriteExtraCaption},
        {ovBarExtraCaptionHOffset, ReadExtraCaption, WriteExtraCaption},
        {ovBarExtraCaptionVOffset, ReadExtraCaption, WriteExtraCaption},
        {ovBarResources, ReadStored, WriteResources},
        {ovBarResourceFormat, ReadStored, Store},
        {ovBarFrameColor, ReadStored, Store, CVariant(0)},
        {ovBarOverlaidKey, ReadStored, Store},
        {ovBarBackgroundExt, ReadStored, Store},
        {ovBarBackgroundExtFlags, ReadStored, Store, CVariant(0)},
        {ovBarBackgroundExtInflate, ReadStored, Store, CVariant(0)},

        {ovBarsCount, ReadBarsCount, nullptr},
        {ovBarWorkingCount, ReadWorkingCount, WriteWorkingCount, {}, BarTime::WorkingTime},
        {ovBarNonWorkingCount, ReadNonworkingCount, nullptr, {}, BarTime::Other},
        {ovBarNonWorkingUnits, ReadSpans, nullptr, {}, BarTime::Other},
        {ovBarNonWorkingUnitsAsString, ReadSpansText, nullptr, {}, BarTime::Other},
        {ovBarWorkingUnits, ReadSpans, nullptr, {}, BarTime::Other},
        {ovBarWorkingUnitsAsString, ReadSpansText, nullptr, {}, BarTime::Other},
        {ovBarStartWorking, ReadStartWorking, nullptr, {}, BarTime::Other},
        {ovBarEndWorking, ReadEndWorking, nullptr, {}, BarTime::Other},
        {ovBarResourcesFormat, ReadResources, nullptr},
        {ovBarResourcesNames, ReadResourceNames, nullptr},
        {ovBarResourcesUsages, ReadResourceUsages, nullptr},

        {ovBarParent, ReadParent, WriteParent},
        {ovBarDuration, ReadDuration, WriteDuration, {}, BarTime::Length},
        {ovBarMove, ReadMove, WriteMove},
        {ovBarStartPrev, ReadPreviousStart, nullptr, {}, BarTime::Other},
        {ovBarEndPrev, ReadPreviousEnd, nullptr, {}, BarTime::Other},
        {ovBarDurationPrev, ReadPreviousDuration, nullptr, {}, BarTime::Other},
        {ovBarPercent100, ReadPercent100, WritePercent100},
        {ovBarEndInclusive, ReadLastDay, WriteLastDay, {}, BarTime::LastDay},
        {ovBarMoveStart, ReadStart, WriteMoveStart, {}, BarTime::Start},
        {ovBarMoveEnd, ReadEnd, WriteMoveEnd, {}, BarTime::End},
        {ovBarMoveEndInclusive, ReadLastDay, WriteMoveLastDay, {}, BarTime::LastDay},
    };
    return properties;
}

}  // namespace

const BarProperty* FindBarProperty(long property) {
    for (const std::vector<BarProperty>* properties : {&Properties(), &BarRelations()}) {
        // lower_bound stops at the first number that isn't smaller, which may be a different one
        // or the end of the table, so both are checked. A number in neither table gives null.
        const auto at = std::ranges::lower_bound(*properties, property, {}, &BarProperty::id);
        if (at != properties->end() && at->id == property) return &*at;
    }
    return nullptr;
}

const CVariant& DefaultOfBarProperty(long property) {
    static const CVariant none;
    // IsStored has to be asked first: only the numbers of stored properties are positions in the
    // table.
    return CViewItemBar::IsStored(property) ? Properties()[property].standard : none;
}

BarTime TimeToldBy(long property) {
    const BarProperty* found = FindBarProperty(property);
    return found ? found->time : BarTime::Nothing;
}

void PutPercent(CItemBar& bar, double percent) {
    const double before = bar.GetPercent();
    // 1.7 becomes 1 and -0.2 becomes 0. What isn't finite becomes 0 before clamp sees it, since
    // clamp would hand a NaN on.
    bar.EditValues().PutValue(ovBarPercent, CVariant(std::isfinite(percent) ? std::clamp(percent, 0.0, 1.0) : 0.0));
    // Observers hear only of a real change, with the share from before; the row and the cells are
    // refreshed in any case.
    if (bar.GetPercent() != before) bar.GetChart().Observers().Tell(&IBarObserver::PercentChanged, bar, before);
    Tell(bar, ovBarPercent);
}
