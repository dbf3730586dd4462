#include "chartpane/notes/shown_notes.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/body_painter.h"
#include "chartpane/chart_areas.h"
#include "chartpane/notes/note_anchor.h"
#include "chartpane/window_pane.h"
#include "platform/deferred_deletion.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/time_scale.h"

// By the rows in view, so that they cost no more when there are many. On paper they also reach into parts that hold
// neither their row nor their date.
std::vector<DrawnNote> CShownNotes::Arrange(HDC dc, const ChartPicture& chart) {
    CNotes& notes = chart.host.ChartModel().notes;
    if (!notes.areShown || !notes.GetCount()) return {};
    std::vector<DrawnNote> drawn;
    const RECT& body = chart.body;
    const ScaleLayout& layout = chart.scale.Layout();
    const auto add = [&](const RowSpan& row, const CNote& note) {
        const DATE date = AnchorDateOf(note, layout);
        const DatePlace place = layout.DateToX(date);
        if (place.side != DateSide::Inside || !note.settings.IsSeen()) return;
        RECT rect = {body.left, row.top, body.right, row.top + row.height};
        if (note.GetBar()) rect = OwnRow(*note.GetBar(), rect);
        const POINT tiedTo = {body.left + place.x, (rect.top + rect.bottom) / 2};
        DrawnNote& added = drawn.emplace_back(note.GetKey(), note.settings, tiedTo);
        added.settings.data = {};  // the host's, which ends with the note
        for (NotePart& part : added.settings.parts) part.text = FillDateTags(part.text, date, chart.scale.calendar);
    };
    if (const SheetRows* sheet = chart.rows.Sheet()) {
        for (const CNote* note : notes.GetAll()) {
            if (const auto row = sheet->find(note->GetItem())) add(*row, *note);
        }
    } else {
        chart.rows.ForEach([&](const RowSpan& row, const RECT&) {
            for (const CNote* note : notes.NotesOf(*row.item)) add(row, *note);
        });
    }
    std::ranges::sort(drawn, {}, &DrawnNote::key);
    for (DrawnNote& note : drawn) PlaceNote(dc, note, chart.host.Look());
    return drawn;
}

std::optional<RECT> CShownNotes::ClipRect(const RECT& body, const RECT& rows) const {
    switch (m_chart.Model().notes.clipTo) {
        case ovNotesClipToList: return body;
        case ovNotesClipToItems:
            return RECT{body.left, rows.top, body.right, rows.bottom};
        default: return std::nullopt;
    }
}

void CShownNotes::Paint(HDC dc, const ChartPicture& chart) {
    PROTECTDELETEDOBJECT protect;  // formulas in the texts may ask the host
    std::vector<DrawnNote> notes = Arrange(dc, chart);
    const CSavedContext saved(dc);
    const SheetRows* sheet = chart.rows.Sheet();
    const auto clip = ClipRect(chart.body, sheet ? sheet->area : chart.rows.Of(RowBand::Scrolled).Area());
    if (clip) IntersectClipRect(dc, clip->left, clip->top, clip->right, clip->bottom);
    const bool isSmooth = m_chart.Model().links.settings.areSmooth && !sheet;
    for (const DrawnNote& note : notes) PaintNote(dc, note, chart.host.Look(), isSmooth);
    m_drawn = std::move(notes);
}

std::vector<CShownNotes::Hit> CShownNotes::HitsAt(POINT point) const {
    std::vector<Hit> hits;
    const auto clip = ClipRect(m_chart.Areas().body, m_chart.Host().Rows(RowBand::Scrolled).Area());
    if (clip && !PtInRect(&*clip, point)) return hits;
    for (const DrawnNote& note : m_drawn) {
        for (size_t part : {ovNoteEnd, ovNoteStart}) {
            const Hit hit = {&note, part};
            if (!hit.Look().isVisible || !PtInRect(&hit.Place(), point)) continue;
            hits.push_back(hit);
            break;
        }
    }
    return hits;
}

std::optional<CShownNotes::Hit> CShownNotes::PartAt(POINT point) const {
    const std::vector<Hit> hits = HitsAt(point);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::optional<CShownNotes::Hit> CShownNotes::PartToPullAt(POINT point) const {
    for (const Hit& hit : HitsAt(point)) {
        if (hit.Look().canMove) return hit;
        if (hit.note->settings.Start().canMove) return Hit{hit.note, ovNoteStart};
    }
    return std::nullopt;
}

std::optional<CaptionLink> CShownNotes::CaptionLinkAt(POINT point) const {
    const std::optional<Hit> hit = PartAt(point);
    return hit ? FindCaptionLink(*hit->note, hit->part, m_chart.Host().Look(), point) : std::nullopt;
}
