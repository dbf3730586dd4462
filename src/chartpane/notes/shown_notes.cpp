#include "chartpane/notes/shown_notes.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/chart_areas.h"
#include "chartpane/notes/note_anchor.h"
#include "chartpane/window_pane.h"
#include "platform/deferred_deletion.h"
#include "timescale/labels/date_caption.h"

// By the rows in view, so that they cost no more when there are many.
std::vector<DrawnNote> CShownNotes::Arrange(HDC dc) {
    CNotes& notes = m_chart.Model().notes;
    if (!notes.areShown || !notes.GetCount()) return {};
    std::vector<DrawnNote> drawn;
    const RECT body = m_chart.Areas().body;
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    const ScaleLayout& layout = scale.Layout();
    CShownRows(m_chart.Host()).ForEach([&](const RowSpan& row, const RECT&) {
        for (const CNote* note : notes.NotesOf(*row.item)) {
            const DATE date = AnchorDateOf(*note, layout);
            const DatePlace place = layout.DateToX(date);
            if (place.side != DateSide::Inside || !note->settings.IsSeen()) continue;
            RECT rect = {body.left, row.top, body.right, row.top + row.height};
            if (note->GetBar()) rect = OwnRow(*note->GetBar(), rect);
            const POINT tiedTo = {body.left + place.x, (rect.top + rect.bottom) / 2};
            DrawnNote& added = drawn.emplace_back(note->GetKey(), note->settings, tiedTo);
            added.settings.data = {};  // the host's, which ends with the note
            for (NotePart& part : added.settings.parts) part.text = FillDateTags(part.text, date, scale.calendar);
        }
    });
    std::ranges::sort(drawn, {}, &DrawnNote::key);
    for (DrawnNote& note : drawn) PlaceNote(dc, note, m_chart.Host().Look());
    return drawn;
}

std::optional<RECT> CShownNotes::ClipRect() const {
    const RECT body = m_chart.Areas().body;
    switch (m_chart.Model().notes.clipTo) {
        case ovNotesClipToList: return body;
        case ovNotesClipToItems: {
            const RECT rows = m_chart.Host().Rows(RowBand::Scrolled).Area();
            return RECT{body.left, rows.top, body.right, rows.bottom};
        }
        default: return std::nullopt;
    }
}

void CShownNotes::Paint(HDC dc) {
    PROTECTDELETEDOBJECT protect;  // formulas in the texts may ask the host
    std::vector<DrawnNote> notes = Arrange(dc);
    const CSavedContext saved(dc);
    if (const auto clip = ClipRect()) IntersectClipRect(dc, clip->left, clip->top, clip->right, clip->bottom);
    for (const DrawnNote& note : notes) {
        PaintNote(dc, note, m_chart.Host().Look(), m_chart.Model().links.settings.areSmooth);
    }
    picture = std::move(notes);
}

std::vector<CShownNotes::Hit> CShownNotes::HitsAt(POINT point) const {
    std::vector<Hit> hits;
    const auto clip = ClipRect();
    if (clip && !PtInRect(&*clip, point)) return hits;
    for (const DrawnNote& note : picture) {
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
