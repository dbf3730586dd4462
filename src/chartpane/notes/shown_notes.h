// The notes in view: drawn over the chart, and found under the mouse where they were last drawn.
#pragma once

#include <optional>
#include <vector>

#include "chartpane/notes/note_painter.h"

class CViewTimeScaleLevels;
struct ChartPicture;
struct ChartSetup;
struct IChartHost;

class CShownNotes {
public:
    CShownNotes(IChartHost& host, ChartSetup& setup) : m_host(host), m_setup(setup) {}

    void Paint(HDC dc, const ChartPicture& chart);  // where it was painted before
    // A copy of a note on its row, for PlaceNote: who measures its texts may ask the host, who may remove notes. None
    // where nothing is seen of it.
    static std::optional<DrawnNote> TieToRow(const CNote& note, const RECT& row, CViewTimeScaleLevels& scale);

    RECT PlaceOf(const std::wstring& key, size_t part) const;  // NotePartEnum; empty where it isn't seen

    struct Hit {
        const DrawnNote* note;  // until the next painting; the note itself may be gone
        size_t part;            // NotePartEnum

        const NotePart& Look() const { return note->settings.parts[part]; }
        const RECT& Place() const { return note->places[part]; }
    };
    // The first by their keys, and of each its box before the start.
    std::optional<Hit> PartAt(POINT point) const;
    std::optional<Hit> PartToPullAt(POINT point) const;  // the start, where the user may move only that
    bool IsCutOff(POINT point) const;                    // no note is seen there
    std::shared_ptr<const CaptionLink> CaptionLinkAt(POINT point) const;
    bool CoversWhatIsAt(POINT point) const;

private:
    static std::vector<DrawnNote> Arrange(HDC dc, const ChartPicture& chart);
    std::optional<RECT> ClipRect(const RECT& body, const RECT& rows) const;  // none where nothing is cut off
    std::vector<Hit> HitsAt(POINT point) const;

    IChartHost& m_host;
    ChartSetup& m_setup;
    std::vector<DrawnNote> m_drawn;
};
