// One change of a bar or a link, as it is taken back and made again.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "bars/notes/note.h"
#include "model/handle_table.h"
#include "platform/com/variant.h"

class CItemBar;
class CLinkBars;
struct BarChange;
struct BarDates;
struct SGroupBar;
struct ScheduleMarks;

// The numbers are those by which hosts ask for them.
enum class UndoKind {
    MoveBar,
    ParentChangeBar,
    AddBar,
    RemoveBar,
    DefineSummaryBars,
    UndefineSummaryBars,
    PercentChange,
    AddLink,
    RemoveLink,
    GroupBars,
    UngroupBars,
    UpdateBar,
    UpdateLink
};

// The user may pull bars a long way: one record tells of all, though he ends where he began.
inline bool IsOfPull(UndoKind kind) { return kind == UndoKind::MoveBar || kind == UndoKind::ParentChangeBar; }

struct ChangedProperty {
    long property;
    CVariant before;
    CVariant after;
};

// Bars and links are found again by their numbers: they may have got another key meanwhile, or gone and come back.
struct CChartUndoRedoBasicOperation {
    UndoKind kind;
    HITEM item = 0;  // of the bar; 0 for a link
    std::vector<CVariant> values;
    std::array<unsigned, 4> bars = {};  // in the order in which the values name them
    unsigned link = 0;
    std::vector<ChangedProperty> changes = {};  // of an update
    std::vector<CNote> notes = {};              // of a bar that was removed
    // Updates that last are numbered as they begin: by which one it was recorded, and the last that had begun before.
    long update = 0;
    long lastUpdate = 0;

    unsigned GetSubject() const { return link ? link : bars[0]; }  // no bar has the number of a link
    std::wstring GetText() const;                                  // its line in the lists that hosts read
};

// One action is what one call, one drag or one block of the host has changed.
struct CChartUndoRedoOperation {
    std::vector<CChartUndoRedoBasicOperation> records;
    std::vector<std::function<void()>> swaps;
    DATE firstBefore = 0;  // of the dates that were shown
    DATE firstAfter = 0;
    std::shared_ptr<ScheduleMarks> marks;    // before it or, once it is undone, after it
    std::array<OLE_COLOR, 5> pathLook = {};  // that the scheduler had then
    bool isPulled = false;                   // by the user

    bool IsEmpty() const { return records.empty() && swaps.empty(); }
    void Append(CChartUndoRedoOperation other);
    std::wstring GetText() const;
};

// Of the lists that hosts read. An empty one isn't added.
void AddLine(std::wstring& text, const std::wstring& line);

// What each kind keeps in its values:
namespace undo {

using Record = CChartUndoRedoBasicOperation;

// Key, start and end before, start and end after.
Record Move(const BarChange& change);
// Key, item before, item after.
Record ParentChange(CItemBar& bar, HITEM before);
// The properties from 0 on; those that the bar wasn't given are empty.
std::vector<CVariant> PropertiesOf(CItemBar& bar);
Record AddOrRemove(UndoKind kind, CItemBar& bar, std::vector<CNote> notes = {});
// Item and key of the summary, item and key of the other, and the dates of the summary before it had any.
Record Summary(UndoKind kind, CItemBar& summary, CItemBar& child, const BarDates& before);
// Key, before, after.
Record Percent(CItemBar& bar, double before);
// An update of the key alone.
Record Rename(const CItemBar& bar, const std::wstring& before);
Record Rename(const CLinkBars& link, const CVariant& before);
// Item, key and whether it is the start of the one, the same of the other, flags, numbers, the distance, and which of
// them keep their length without the tie.
Record Group(UndoKind kind, CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept);
// The properties from 0 on, and the key.
std::vector<CVariant> PropertiesOf(const CLinkBars& link);
Record AddOrRemove(UndoKind kind, const CLinkBars& link);
// The key; none when nothing has changed.
Record Update(CItemBar& bar, const std::vector<CVariant>& before);
// Its bars are those before and those after.
using LinkEnds = std::array<unsigned, 2>;
LinkEnds EndsOf(const CLinkBars& link);
Record Update(const CLinkBars& link, std::span<const CVariant> before, const LinkEnds& endsBefore);

}  // namespace undo
