/*
 * Lets the mouse pull a part of a note. The press keeps the note's key and part, and Pull looks
 * the note up by that key before it runs a CPullNote. Each step reckons from the note as it was at
 * the press: the end part changes its offset, and any other part ties the note to another date.
 * Cancel writes the old values back.
 */
#include "chartpane/gestures/pull_note.h"

#include <cmath>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/notes/note_anchor.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/item_walk.h"
#include "platform/dpi.h"
#include "platform/drawing/shared_images.h"

std::unique_ptr<IPressAim> CNotePress::AimAt(const ChartPress& press) {
    const auto hit = m_chart.Notes().PartToPullAt(press.point);
    if (press.button != MouseButton::Primary || !hit || !m_chart.Model().notes.FindNote(hit->note->key)) return nullptr;
    // The key is kept and not the note, which may be gone when the aim runs.
    return MakeAim([this, key = hit->note->key, part = hit->part](const MousePress& press) {
        if (!press.isSecond) Pull(press, key, part);
    });
}

void CNotePress::Pull(const MousePress& press, const std::wstring& key, size_t part) {
    // Asked before the drag is set up and again as it begins, as the note may be removed, locked
    // or hidden in between.
    const auto find = [&]() -> const CNote* {
        const CNote* note = m_chart.Model().notes.FindNote(key);
        return note && note->settings.parts[part].canMove && IsSeen(note->GetItem()) ? note : nullptr;
    };
    if (!find()) return;
    constexpr auto MoveNote = static_cast<BarOperationEnum>(20);  // as hosts know it
    const CChartChanging changing(m_chart.Model(), MoveNote);
    m_chart.Drags().Run(press, [&](POINT) -> std::unique_ptr<IChartDrag> {
        const CNote* note = find();
        return note ? std::make_unique<CPullNote>(m_chart, *note, part, press.point) : nullptr;
    });
}

HCURSOR CNotePress::CursorAt(POINT point) {
    // A link in the caption wins over the part that it lies on.
    if (m_chart.Notes().CaptionLinkAt(point)) return GetSharedCursor(SharedCursor::Hand);
    return m_chart.Notes().PartToPullAt(point) ? GetSharedCursor(SharedCursor::DragMove) : nullptr;
}

static POINT PlaceOfAnchor(CWindowPane& chart, const CNote& note) {
    const RECT body = chart.Areas().body;
    const ScaleLayout& scale = chart.time.scale.Layout();
    // Just x matters for the date. The top of the body serves as a y at which DateAt can be asked.
    return {body.left + scale.DateToX(AnchorDateOf(note, scale)).x, body.top};
}

CPullNote::CPullNote(CWindowPane& chart, const CNote& note, size_t part, POINT press)
    : m_chart(chart), m_before(note), m_part(part), m_press(press), m_tiedTo(PlaceOfAnchor(chart, note)) {}

CNotes& CPullNote::Notes() const { return m_chart.Model().notes; }

bool CPullNote::Step(POINT point) {
    CNote* note = Notes().FindNote(m_before.GetKey());
    if (!note) return false;
    // Outside the dates, or where notes are cut off, the note keeps its last place and the drag
    // goes on.
    if (!CChartHits(m_chart).DateAt(point) || m_chart.Notes().IsCutOff(point)) return true;  // nobody could get it back
    const POINT moved = {point.x - m_press.x, point.y - m_press.y};
    if (m_part == ovNoteEnd) {
        const POINT before = m_before.settings.End().offset;
        // Offsets are free of the screen's scaling: at a factor of 1.5, 30 pixels add 20. Adding
        // to the offset at the press keeps rounding errors from piling up.
        note->settings.End().offset = {before.x + std::lround(moved.x / DPIFactorX()),
                                       before.y + std::lround(moved.y / DPIFactorY())};
        Notes().Changed();
    } else if (const DATE date = CChartHits(m_chart).DateAt({m_tiedTo.x + moved.x, m_tiedTo.y})) {
        // The anchor goes as far as the mouse did and doesn't jump under it: anchored at 200 and
        // pulled from 215 to 265, it takes the date at 250. Where there is no date, the note
        // stays.
        TieToAnchor(Notes(), *note, date);
    }
    return true;
}

void CPullNote::Cancel() {
    CNote* note = Notes().FindNote(m_before.GetKey());
    if (!note) return;
    note->settings.position = m_before.settings.position;
    note->settings.End().offset = m_before.settings.End().offset;
    // The date is put back if the note hangs on no bar, neither now nor at the press.
    if (!note->GetBar() && !m_before.GetBar()) Notes().MoveToDate(*note, m_before.GetDate());
    Notes().Changed();
}

HCURSOR CPullNote::GetCursor() { return GetSharedCursor(SharedCursor::DragMove); }
