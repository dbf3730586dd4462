// Takes recorded changes back, or makes them again, just as they were: neither limits nor tied bars are asked.
#pragma once

#include <vector>

#include "bars/following/bar_changes.h"
#include "bars/links/link_bars.h"
#include "bars/undo/undo_record.h"
#include "bars/undo/undo_subjects.h"

class CLinksBars;
class CNotes;

enum class Replay { Undo, Redo };

class CUndoReplay {
public:
    CUndoReplay(CChartBars& bars, CLinksBars& links, CNotes& notes, CUndoSubjects& subjects, Replay direction)
        : m_bars(bars), m_links(links), m_notes(notes), m_subjects(subjects), m_direction(direction) {}
    CUndoReplay(const CUndoReplay&) = delete;
    CUndoReplay& operator=(const CUndoReplay&) = delete;

    // False for a change of what is there no more. A record of something that goes keeps how it was.
    bool Do(CChartUndoRedoBasicOperation& record);
    void PutDates();  // of all bars that were moved, so that summaries follow once: the end of the replay

private:
    using Record = CChartUndoRedoBasicOperation;

    bool IsUndo() const { return m_direction == Replay::Undo; }
    CItemBar* FindBar(const Record& record, int key = 0) const;
    CItemBar* FindPartner(const Record& record, int item) const;           // the other one of the two
    void NameBars(CLinkBars::Values& values, const unsigned* ends) const;  // as they are called now

    bool MoveBar(const Record& record);
    bool ChangeParent(const Record& record);
    bool ChangePercent(const Record& record);
    bool AddBar(const Record& record);
    bool RemoveBar(Record& record);
    bool DefineSummary(const Record& record);
    bool UndefineSummary(const Record& record);
    bool AddLink(const Record& record);
    bool RemoveLink(Record& record);
    bool PutTie(const Record& record, bool isTied);
    bool UpdateBar(const Record& record);
    bool UpdateLink(const Record& record);

    void PutProperty(CItemBar& bar, long property, const CVariant& value);

    CChartBars& m_bars;
    CLinksBars& m_links;
    CNotes& m_notes;
    CUndoSubjects& m_subjects;
    Replay m_direction;
    std::vector<NewBarDates> m_moves;
    BarSet m_summaries;  // that span others than before
    // Values whose end the host may hear of.
    std::vector<CVariant> m_before;
    std::vector<std::vector<CVariant>> m_recordsBefore;
    std::vector<CNote> m_notesBefore;
};
