#include "chartpane/gestures/pull_note.h"

#include <cmath>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/chart_hits.h"
#include "chartpane/notes/note_anchor.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/window_pane.h"
#include "platform/dpi.h"
#include "platform/drawing/shared_images.h"

bool CNotePress::Begin(const MousePress& press) {
    if (press.isSecond || press.button != MouseButton::Primary) return false;
    const auto hit = m_chart.Notes().PartToPullAt(press.point);
    CNotes& notes = m_chart.Model().notes;
    if (!hit || !notes.FindNote(hit->note->key)) return false;

    constexpr auto MoveNote = static_cast<BarOperationEnum>(20);  // as hosts know it
    const std::wstring key = hit->note->key;
    const size_t part = hit->part;
    const POINT tiedTo = hit->note->tiedTo;
    const CChartChanging changing(m_chart.Model(), MoveNote);
    m_chart.Drags().Run(press, [&](POINT) -> std::unique_ptr<IChartDrag> {
        const CNote* note = notes.FindNote(key);
        return note ? std::make_unique<CPullNote>(m_chart, *note, part, press.point, tiedTo) : nullptr;
    });
    return true;
}

HCURSOR CNotePress::CursorAt(POINT point) {
    if (m_chart.Notes().CaptionLinkAt(point)) return GetSharedCursor(SharedCursor::Hand);
    return m_chart.Notes().PartToPullAt(point) ? GetSharedCursor(SharedCursor::DragMove) : nullptr;
}

CPullNote::CPullNote(CWindowPane& chart, const CNote& note, size_t part, POINT press, POINT tiedTo)
    : m_chart(chart), m_before(note), m_part(part), m_press(press), m_tiedTo(tiedTo) {}

CNotes& CPullNote::Notes() const { return m_chart.Model().notes; }

bool CPullNote::Step(POINT point) {
    CNote* note = Notes().FindNote(m_before.GetKey());
    if (!note) return false;
    if (!CChartHits(m_chart).DateAt(point) || m_chart.Notes().IsCutOff(point)) return true;  // nobody could get it back
    const POINT moved = {point.x - m_press.x, point.y - m_press.y};
    if (m_part == ovNoteEnd) {
        const POINT before = m_before.settings.End().offset;
        note->settings.End().offset = {before.x + std::lround(moved.x / DPIFactorX()),
                                       before.y + std::lround(moved.y / DPIFactorY())};
        Notes().Changed();
    } else if (const DATE date = CChartHits(m_chart).DateAt({m_tiedTo.x + moved.x, m_tiedTo.y})) {
        TieToAnchor(Notes(), *note, date);
    }
    return true;
}

void CPullNote::Cancel() {
    CNote* note = Notes().FindNote(m_before.GetKey());
    if (!note) return;
    note->settings.position = m_before.settings.position;
    note->settings.End().offset = m_before.settings.End().offset;
    if (!note->GetBar() && !m_before.GetBar()) Notes().MoveToDate(*note, m_before.GetDate());
    Notes().Changed();
}

HCURSOR CPullNote::GetCursor() { return GetSharedCursor(SharedCursor::DragMove); }
