/*
 * Converts between the stored position of a note and a date, in both directions. On a bar the
 * position is a distance from its start or end, or a share of its length. Without a bar it moves
 * the note's own date by a share of the rest of its unit.
 */
#include "chartpane/notes/note_anchor.h"

#include <algorithm>

#include "bars/item/item_bar.h"
#include "timescale/scale/scale_layout.h"

DATE AnchorDateOf(const CNote& note, const ScaleLayout& scale) {
    const NotePosition position = NotePosition::Read(note.settings.position);
    if (const CItemBar* bar = note.GetBar()) {
        const BarDates& dates = bar->GetDates();
        switch (position.from) {
            case NotePosition::From::Start:
                return dates.start + position.value;
            case NotePosition::From::End:
                return dates.end + position.value;
            default:
                // A value of 0.25 on a bar of eight days gives two days after its start.
                return dates.start + position.value * dates.Length();
        }
    }
    const DATE date = note.GetDate();
    if (!position.value) return date;
    const DatePlace place = scale.DateToX(date);
    // The unit is looked up by its x, so a date outside the scale stays unmoved.
    const auto unit = place.side == DateSide::Inside ? scale.UnitAt(place.x) : std::nullopt;
    return unit ? date + position.value * (unit->end - date) : date;
}

void TieToAnchor(CNotes& notes, CNote& note, DATE date) {
    const CItemBar* bar = note.GetBar();
    if (!bar) return notes.MoveToDate(note, date);
    const BarDates& dates = bar->GetDates();
    // A share of no length would divide by zero, so the note keeps its position.
    if (dates.Length() == 0) return;
    NotePosition position = NotePosition::Read(note.settings.position);
    switch (position.from) {
        case NotePosition::From::Start:
            position.value = date - dates.start;
            break;
        case NotePosition::From::End:
            position.value = date - dates.end;
            break;
        default:
            position.value = std::clamp((date - dates.start) / dates.Length(), 0.0, 1.0);
    }
    note.settings.position = position.Write();
    notes.Changed();
}
