/*
 * Chooses the notes that a painting needs, ties each to a point in the chart, places and draws
 * them, and keeps the result in m_drawn. On the screen they are gathered from the rows in view; on
 * paper an index by height picks those that reach into the part being drawn. The questions about a
 * point or a key read m_drawn, so they answer for what was last painted.
 */
#include "chartpane/notes/shown_notes.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/body_painter.h"
#include "chartpane/chart_areas.h"
#include "chartpane/notes/note_anchor.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/time_scale.h"

std::optional<DrawnNote> CShownNotes::TieToRow(const CNote& note, const RECT& row, CViewTimeScaleLevels& scale) {
    const ScaleLayout& layout = scale.Layout();
    const DATE date = AnchorDateOf(note, layout);
    const DatePlace place = layout.DateToX(date);
    // The date decides, not the parts: a note tied to a date out of view is left out even if a
    // part would reach into it.
    if (place.side != DateSide::Inside || !note.settings.IsSeen()) return std::nullopt;
    // A note on a bar is centred on the bar's own row, which OwnRow finds within that of the item.
    const RECT ownRow = note.GetBar() ? OwnRow(*note.GetBar(), row) : row;
    DrawnNote drawn = {note.GetKey(), note.settings, {row.left + place.x, (ownRow.top + ownRow.bottom) / 2}};
    drawn.settings.data = {};  // the host's, which ends with the note
    // Only the copy gets the dates, so the note keeps its tags and the next painting fills them in
    // afresh.
    for (NotePart& part : drawn.settings.parts) part.text = FillDateTags(part.text, date, scale.calendar);
    return drawn;
}

namespace {

void PlaceAll(HDC dc, std::vector<DrawnNote>& notes, ILook& look) {
    for (DrawnNote& note : notes) PlaceNote(dc, note, look);
}

void AddTo(std::vector<DrawnNote>& drawn, const CNote& note, const RowSpan& row, const ChartPicture& chart) {
    const RECT rect = {chart.body.left, row.top, chart.body.right, row.top + row.height};
    if (auto added = CShownNotes::TieToRow(note, rect, chart.scale)) drawn.push_back(std::move(*added));
}

// By the rows, so that they cost no more when there are many notes.
std::vector<DrawnNote> TieNotesInView(const ChartPicture& chart) {
    std::vector<DrawnNote> drawn;
    // The rectangle passed along is not used: AddTo builds one as wide as the body, from which the
    // x of the date is counted.
    chart.rows.ForEach([&](const RowSpan& row, const RECT&) {
        for (const CNote* note : chart.host.ChartModel().notes.NotesOf(*row.item)) AddTo(drawn, *note, row, chart);
    });
    return drawn;
}

// Each may be null.
std::vector<DrawnNote> TieNotesOnSheet(const std::vector<CNote*>& notes, const ChartPicture& chart) {
    std::vector<DrawnNote> drawn;
    for (const CNote* note : notes) {
        const auto row = note ? chart.rows.Sheet()->find(note->GetItem()) : std::nullopt;
        if (row) AddTo(drawn, *note, *row, chart);
    }
    return drawn;
}

CKeysByHeight FindHeights(std::vector<DrawnNote> notes, HDC dc, const ChartPicture& chart) {
    // Heights are known only once the texts are measured, so a copy of the notes is placed here
    // and then dropped; only runs and keys remain.
    PlaceAll(dc, notes, chart.host.Look());
    std::vector<CKeysByHeight::Run> runs;
    for (const DrawnNote& note : notes) {
        const auto& [start, end] = note.places;
        // The run covers the tied point and both parts. Tied at 40, with parts from 20 to 35 and
        // from 50 to 70, it goes from 20 to 71; the added pixel keeps the row of the tied point
        // itself inside.
        runs.push_back({std::min({note.tiedTo.y, start.top, end.top}),
                        std::max({note.tiedTo.y, start.bottom, end.bottom}) + 1, note.key});
    }
    return CKeysByHeight(std::move(runs));
}

// They also reach into parts of the sheet that hold neither their row nor their date.
std::vector<DrawnNote> TieNotesInPart(const SheetRows& sheet, HDC dc, const ChartPicture& chart) {
    CNotes& notes = chart.host.ChartModel().notes;
    std::optional<CKeysByHeight>& keys = sheet.keys->notes;
    // This measures every note on the sheet, so it is done at the first need and kept with the
    // sheet's keys for the parts that follow.
    if (!keys) keys = FindHeights(TieNotesOnSheet(notes.GetAll(), chart), dc, chart);
    std::vector<CNote*> inPart;
    // The index holds keys rather than pointers, since a note may be gone by now; TieNotesOnSheet
    // skips those that are not found.
    for (const std::wstring& key : keys->Across(sheet.part.top, sheet.part.bottom))
        inPart.push_back(notes.FindNote(key));
    return TieNotesOnSheet(inPart, chart);
}

}  // namespace

std::vector<DrawnNote> CShownNotes::Arrange(HDC dc, const ChartPicture& chart) {
    const CNotes& notes = chart.host.ChartModel().notes;
    if (!notes.areShown || !notes.GetCount()) return {};
    const SheetRows* sheet = chart.rows.Sheet();
    std::vector<DrawnNote> drawn = sheet ? TieNotesInPart(*sheet, dc, chart) : TieNotesInView(chart);
    // Rows or heights gave the order so far. Sorted by key, overlapping notes are drawn in the
    // same order wherever their rows stand, and HitsAt goes through them in that order too.
    std::ranges::sort(drawn, {}, &DrawnNote::key);
    // On a sheet this places them a second time, because the index kept only their heights.
    PlaceAll(dc, drawn, chart.host.Look());
    return drawn;
}

std::optional<RECT> CShownNotes::ClipRect(const RECT& body, const RECT& rows) const {
    switch (m_host.ChartModel().notes.clipTo) {
        case ovNotesClipToList:
            return body;
        case ovNotesClipToItems:
            return RECT{body.left, rows.top, body.right, rows.bottom};
        default:
            return std::nullopt;
    }
}

void CShownNotes::Paint(HDC dc, const ChartPicture& chart) {
    PROTECTDELETEDOBJECT protect;  // formulas in the texts may ask the host
    std::vector<DrawnNote> notes = Arrange(dc, chart);
    // Clearing matters here: otherwise notes from the painting before could still be hit.
    if (notes.empty()) return m_drawn.clear();
    const CSavedContext saved(dc);
    const SheetRows* sheet = chart.rows.Sheet();
    const auto clip = ClipRect(chart.body, sheet ? sheet->area : chart.rows.Of(RowBand::Scrolled).Area());
    // The clip is narrowed only within the saved context, so it does not outlast this painting.
    if (clip) IntersectClipRect(dc, clip->left, clip->top, clip->right, clip->bottom);
    const bool isSmooth = m_host.ChartModel().links.settings.areSmooth && !chart.rows.AreOnPaper();
    for (const DrawnNote& note : notes) PaintNote(dc, note, chart.host.Look(), isSmooth);
    // Stored only after the last note is drawn, so the loop never runs over a list that is being
    // replaced. Hits point into this list and end with the next painting.
    m_drawn = std::move(notes);
}

RECT CShownNotes::PlaceOf(const std::wstring& key, size_t part) const {
    const auto drawn = std::ranges::find(m_drawn, key, &DrawnNote::key);
    // A note that was not drawn has an empty rectangle.
    return drawn == m_drawn.end() ? RECT() : drawn->places[part];
}

bool CShownNotes::IsCutOff(POINT point) const {
    // The same clip as in painting, taken from the chart on the screen, so what was cut off cannot
    // be hit.
    const auto clip = ClipRect(PlaceChart(m_host, m_setup).body, m_host.Rows(RowBand::Scrolled).Area());
    return clip && !PtInRect(&*clip, point);
}

std::vector<CShownNotes::Hit> CShownNotes::HitsAt(POINT point) const {
    std::vector<Hit> hits;
    if (!m_host.ChartModel().notes.areShown || IsCutOff(point)) return hits;
    for (const DrawnNote& note : m_drawn) {
        // The end is drawn over the start, so it is asked first, and each note gives one hit at
        // most.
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
        // A part that cannot move lets the start be pulled instead, even when the point is on the
        // end. If neither can move, the next note at the point gets its turn.
        if (hit.note->settings.Start().canMove) return Hit{hit.note, ovNoteStart};
    }
    return std::nullopt;
}

std::shared_ptr<const CaptionLink> CShownNotes::CaptionLinkAt(POINT point) const {
    const std::optional<Hit> hit = PartAt(point);
    return hit ? FindCaptionLink(*hit->note, hit->part, m_host.Look(), point) : nullptr;
}

bool CShownNotes::CoversWhatIsAt(POINT point) const {
    // One opaque part among all those at the point is enough. A skin does not count as opaque, nor
    // does a part with any transparency or without a background.
    return std::ranges::any_of(HitsAt(point), [](const Hit& hit) {
        const NotePart& part = hit.Look();
        return part.backColour && !ColourIdentifier(*part.backColour) && !part.transparency;
    });
}
