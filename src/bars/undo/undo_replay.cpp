/*
 * Carries out one recorded change at a time, backwards or forwards as m_direction says. Do turns
 * the kind of the record round where needed and hands it to a method that looks up its bars or
 * links through m_subjects and puts the recorded values. New dates and affected summaries are only
 * gathered, in m_moves and m_summaries; PutDates applies them before the next record that could
 * depend on them, and has to be called once more after the last record. Values that are replaced
 * or dropped move into m_before, m_recordsBefore and m_notesBefore, so that they live as long as
 * this object.
 */
#include "bars/undo/undo_replay.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "bars/chart_bars.h"
#include "bars/item/bar_properties.h"
#include "bars/links/links_bars.h"
#include "bars/notes/notes.h"
#include "platform/com/variant_text.h"

namespace {

// A value that can't be read as a date counts as 0.
DATE DateOf(const VARIANT& value) { return VariantToDate(value).value_or(0); }

bool IsExtraCaption(long property) { return property >= ovBarExtraCaption && property <= ovBarExtraCaptionVOffset; }

// The three that are left out never reach PutProperty: dates go through m_moves, and a key through
// RestoreBar or ChangeKey.
bool IsPlain(long property) { return property != ovBarStart && property != ovBarEnd && property != ovBarKey; }

}  // namespace

bool CUndoReplay::Do(Record& record) {
    // The kinds come in pairs: undoing the one is redoing the other.
    UndoKind kind = record.kind;
    // Changes the local kind alone: record.kind stays as recorded, and PutTie relies on that.
    // Undoing an AddBar record runs RemoveBar, redoing it runs AddBar.
    const auto opposite = [&](UndoKind one, UndoKind other) {
        if (IsUndo() && (kind == one || kind == other)) kind = kind == one ? other : one;
    };
    // Returns before PutDates, so that a run of moves piles up and is put in one go.
    if (kind == UndoKind::MoveBar) return MoveBar(record);
    // Summary records pile up in the same way. For the others, the dates and summaries gathered so
    // far must be in place first.
    if (kind != UndoKind::DefineSummaryBars && kind != UndoKind::UndefineSummaryBars) PutDates();
    opposite(UndoKind::AddBar, UndoKind::RemoveBar);
    opposite(UndoKind::DefineSummaryBars, UndoKind::UndefineSummaryBars);
    opposite(UndoKind::AddLink, UndoKind::RemoveLink);
    opposite(UndoKind::GroupBars, UndoKind::UngroupBars);
    switch (kind) {
        case UndoKind::MoveBar:
            break;
        case UndoKind::ParentChangeBar:
            return ChangeParent(record);
        case UndoKind::PercentChange:
            return ChangePercent(record);
        case UndoKind::AddBar:
            return AddBar(record);
        case UndoKind::RemoveBar:
            return RemoveBar(record);
        case UndoKind::DefineSummaryBars:
            return DefineSummary(record);
        case UndoKind::UndefineSummaryBars:
            return UndefineSummary(record);
        case UndoKind::AddLink:
            return AddLink(record);
        case UndoKind::RemoveLink:
            return RemoveLink(record);
        case UndoKind::GroupBars:
            return PutTie(record, true);
        case UndoKind::UngroupBars:
            return PutTie(record, false);
        case UndoKind::UpdateBar:
            return UpdateBar(record);
        case UndoKind::UpdateLink:
            return UpdateLink(record);
    }
    return false;
}

// The parameter is the place in record.values where the bar's key stands, which differs between
// kinds of records.
CItemBar* CUndoReplay::FindBar(const Record& record, int key) const {
    return m_subjects.FindBarOrNamesake(record.bars[0], CVariant(record.item), record.values[key]);
}

// The key of the second bar stands right behind its item.
CItemBar* CUndoReplay::FindPartner(const Record& record, int item) const {
    return m_subjects.FindBarOrNamesake(record.bars[1], record.values[item], record.values[item + 1]);
}

// Expects two bar numbers at ends, that of the start first. Each item value is followed by its
// bar's key, hence end + 1. Where a bar isn't found, the recorded names stay.
void CUndoReplay::NameBars(CLinkBars::Values& values, const unsigned* ends) const {
    for (const long end : {ovLinkStartItem, ovLinkEndItem}) {
        CVariant &item = values[end], &key = values[end + 1];
        const CItemBar* bar = m_subjects.FindBar(*ends++, item, key);
        if (!bar) continue;
        item = CVariant(bar->GetItem().GetHandle());
        key = bar->GetKeyValue();
    }
}

void CUndoReplay::PutDates() {
    // Takes the moves out, so that the next call doesn't put them again.
    const std::vector<NewBarDates> moves = std::move(m_moves);
    m_moves.clear();
    if (!moves.empty()) m_bars.Changes().PutDates(moves);
    const BarSet summaries = std::exchange(m_summaries, {});
    // Follows the dates, because what a summary spans depends on where its bars are now.
    m_bars.Changes().UpdateSummaries({summaries.begin(), summaries.end()});
}

// Dates and keys have ways of their own.
void CUndoReplay::PutProperty(CItemBar& bar, long property, const CVariant& value) {
    if (property == ovBarName) {
        // What a call hands back is kept and not released here: the last reference to an object of
        // the host could run the host's code in the middle of the change.
        m_before.push_back(bar.PutType(value));
    } else if (IsExtraCaption(property)) {
        // Stands before the test for empty, so an empty extra caption is set and not removed.
        bar.EditExtraCaptions().Set(property, value);
    } else if (value.IsEmpty()) {
        m_before.push_back(bar.EditValues().Remove(property));
    } else {
        m_before.push_back(bar.EditValues().PutValue(property, value));
    }
}

bool CUndoReplay::MoveBar(const Record& record) {
    CItemBar* bar = FindBar(record);
    // The key is at 0, the old dates at 1 and 2, the new ones at 3 and 4.
    const int start = IsUndo() ? 1 : 3;
    if (bar) m_moves.push_back({bar, {DateOf(record.values[start]), DateOf(record.values[start + 1])}});
    return bar;
}

bool CUndoReplay::ChangeParent(const Record& record) {
    // The record holds the key, the old item and the new one. An undo looks for the bar in the new
    // item, at 2, and puts it into the old one, at 1.
    CItemBar* bar = m_subjects.FindBarOrNamesake(record.bars[0], record.values[IsUndo() ? 2 : 1], record.values[0]);
    CWindowListItem* target = m_bars.Items().FindItem(VariantToLong(record.values[IsUndo() ? 1 : 2]));
    // A bar that is in the target already counts as done.
    return bar && target && (&bar->GetItem() == target || m_bars.Changes().PutItem(*bar, *target));
}

bool CUndoReplay::ChangePercent(const Record& record) {
    CItemBar* bar = FindBar(record);
    if (!bar) return false;
    PutPercent(*bar, VariantToNumber(record.values[IsUndo() ? 1 : 2]));
    return true;
}

bool CUndoReplay::AddBar(const Record& record) {
    CWindowListItem* item = m_bars.Items().FindItem(record.item);
    if (!item) return false;
    const std::vector<CVariant>& values = record.values;
    // The values of a bar's record are indexed by property number.
    const BarDates dates{DateOf(values[ovBarStart]), DateOf(values[ovBarEnd])};
    CItemBar* bar = m_bars.BarsOf(*item).RestoreBar(record.bars[0], values[ovBarKey], dates);
    if (!bar) return false;
    // Later records of the same replay may look for this bar by its number, and the index could
    // still lead to the one that was removed.
    m_subjects.BarCameBack(*bar);
    for (size_t property = 0; property < values.size(); property++) {
        // An empty extra caption is skipped, so that EditExtraCaptions isn't called for a bar that
        // had none. Other empty values go on to PutProperty, which removes them.
        const bool isNone = IsExtraCaption(static_cast<long>(property)) && values[property].IsEmpty();
        if (IsPlain(static_cast<long>(property)) && !isNone)
            PutProperty(*bar, static_cast<long>(property), values[property]);
    }
    m_moves.push_back({bar, dates});
    m_notes.Restore(record.notes, *bar);
    return true;
}

bool CUndoReplay::RemoveBar(Record& record) {
    CItemBar* bar = FindBar(record, ovBarKey);
    if (!bar) return false;
    // The bar may stand in another item than when the record was made; AddBar will bring it back
    // to this one.
    record.item = bar->GetItem().GetHandle();
    // The record takes over how the bar is now, for AddBar to read when the replay goes the other
    // way. This and the copy of the notes must come before the bar is removed.
    m_recordsBefore.push_back(std::exchange(record.values, undo::PropertiesOf(*bar)));
    std::ranges::move(std::exchange(record.notes, m_notes.CopyNotesOf(*bar)), std::back_inserter(m_notesBefore));
    bar->GetBars().RemoveBar(*bar);
    return true;
}

bool CUndoReplay::DefineSummary(const Record& record) {
    CItemBar *summary = FindBar(record, 1), *child = FindPartner(record, 2);
    if (!summary || !child) return false;
    // A summary that gained no child needs no new span, but the record still counts as done.
    if (CSummaryBars::Join(*summary, *child)) m_summaries.insert(summary);
    return true;
}

bool CUndoReplay::UndefineSummary(const Record& record) {
    CItemBar *summary = FindBar(record, 1), *child = FindPartner(record, 2);
    if (!summary || !child) return false;
    // Nothing to separate is no failure.
    if (!child->SummaryParents().contains(summary)) return true;
    CSummaryBars::Separate(*summary, *child);
    m_summaries.insert(summary);
    // With its last child gone, the bar has no others to span and gets the dates that the record
    // holds for it.
    if (!summary->IsSummary()) {
        m_moves.push_back({summary, {DateOf(record.values[4]), DateOf(record.values[5])}});
    }
    return true;
}

bool CUndoReplay::AddLink(const Record& record) {
    CLinkBars::Values values;
    // The link's values come first in the record and its key last.
    std::copy_n(record.values.begin(), values.size(), values.begin());
    // The bars may have got other keys or items since the record was made.
    NameBars(values, record.bars.data());
    CLinkBars* link = m_links.RestoreLink(record.link, record.values.back(), values);
    // A link that was recorded with both its bars is worth nothing without them and is dropped
    // again. One that lacked a bar even then may stay so.
    const bool hadBars = record.bars[0] && record.bars[1];
    if (!link || link->HasBars() || !hadBars) return link;
    m_links.DropLink(*link);
    return false;
}

bool CUndoReplay::RemoveLink(Record& record) {
    CLinkBars* link = m_subjects.FindLink(record.link, record.values.back());
    if (!link) return false;
    // Keeps the link as it is now for AddLink, so it has to precede DropLink.
    m_recordsBefore.push_back(std::exchange(record.values, undo::PropertiesOf(*link)));
    m_links.DropLink(*link);
    return true;
}

// What was tied last is the first to be untied, and the reverse.
bool CUndoReplay::PutTie(const Record& record, bool isTied) {
    const std::vector<CVariant>& values = record.values;
    CItemBar *a = FindBar(record, 1), *b = FindPartner(record, 3);
    if (!a || !b) return false;
    // Asks the recorded kind, not the direction. A GroupBars record adds its tie at the end and
    // takes it from there; an UngroupBars record takes the first tie and puts it back in first
    // place.
    const auto place = record.kind == UndoKind::GroupBars ? CGroupBars::Place::Last : CGroupBars::Place::First;
    const long flags = VariantToLong(values[6]);
    if (isTied) {
        const SGroupBar tie(VariantToBool(values[2]), VariantToBool(values[5]), VariantToNumber(values[8]),
                            SGroupBarOption::Parse(flags, values[7]));
        CGroupBars::PutTie(*a, *b, tie, place);
    } else {
        CGroupBars::TakeTie(*a, *b, place);
    }
    // Untying brings back the flags that the record holds at 9, tying puts those of the tie
    // itself.
    CGroupBars::PutKept(*a, *b, isTied ? flags : VariantToLong(values[9]));
    return true;
}

bool CUndoReplay::UpdateBar(const Record& record) {
    // No namesake will do here: another bar that has the key by now must not get these changes.
    CItemBar* bar = m_subjects.FindBar(record.bars[0], CVariant(record.item), record.values[0]);
    if (!bar) return false;
    // Starts from the present dates, so a record that changes one end leaves the other where it
    // is.
    BarDates dates = bar->GetDates();
    for (const ChangedProperty& change : record.changes) {
        const CVariant& value = IsUndo() ? change.before : change.after;
        if (change.property == ovBarStart) dates.start = DateOf(value);
        if (change.property == ovBarEnd) dates.end = DateOf(value);
        // A key that a bar of this item has already isn't given a second time.
        if (change.property == ovBarKey && !bar->GetBars().FindBar(VariantToKey(value))) {
            bar->GetBars().ChangeKey(*bar, value);
        }
        if (!IsPlain(change.property)) continue;
        PutProperty(*bar, change.property, value);
        m_bars.Cells().PropertiesChanged(*bar, {change.property});
    }
    m_moves.push_back({bar, dates});
    m_bars.RefreshItem(bar->GetItem());
    return true;
}

bool CUndoReplay::UpdateLink(const Record& record) {
    CLinkBars* link = m_subjects.FindLink(record.link, record.values[0]);
    if (!link) return false;
    CLinkBars::Values values = link->GetAll();
    for (const ChangedProperty& change : record.changes) {
        const CVariant& value = IsUndo() ? change.before : change.after;
        // The key isn't among the values of a link, so it is put by itself.
        if (change.property == ovLinkKey) return m_links.PutKey(*link, value);
        values[change.property] = value;
    }
    // The record has four bar numbers: the two ends before the change, then the two after it. The
    // names are brought up to date after the loop, which has just put the recorded ones.
    if (record.changes.front().property <= ovLinkEndBar) NameBars(values, record.bars.data() + (IsUndo() ? 0 : 2));
    m_links.PutValues(*link, values);
    return true;
}
