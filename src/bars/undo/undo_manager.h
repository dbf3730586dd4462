// Remembers what was changed on bars and links, so that users can take it back and make it again.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "bars/notes/notes.h"
#include "bars/undo/settled_plan.h"
#include "bars/undo/undo_recorder.h"
#include "bars/undo/undo_replay.h"
#include "platform/flag_scope.h"

class CChartUndoRedoManager final : private IBarObserver, private IItemObserver {
public:
    CChartUndoRedoManager(CChartBars& bars, CLinksBars& links, CNotes& notes);
    ~CChartUndoRedoManager() override;

    // True while it records: allowed, with room for an action, and not while it takes one back.
    bool GetAllowUndoRedo() const { return m_isAllowed && m_length != 0 && !m_isReplaying; }
    bool IsRecording() const { return GetAllowUndoRedo() && !m_isTravelling; }
    void SetAllowUndoRedo(bool allow);  // either way it begins anew
    bool IsReplaying() const { return m_isReplaying; }
    // Until the scope ends nothing is recorded; what was, is forgotten.
    [[nodiscard]] CFlagScope BeginAnew();
    [[nodiscard]] CFlagScope Pause() { return CFlagScope(m_isReplaying); }  // nothing is recorded meanwhile either
    long GetUndoRedoQueueLength() const { return m_length; }
    void SetUndoRedoQueueLength(long length);  // below 0 there is no limit

    bool CanUndo() const { return m_done > 0 || IsInBlock(); }
    bool CanRedo() const { return m_done < m_actions.size() && !IsInBlock(); }
    // What no longer applies is forgotten, and the one before it taken back. In an open block, what that has changed so
    // far is an action like any other; in the middle of a change nothing happens.
    void Undo();
    void Redo();
    // While hosts hear of either, calls that change what it records do nothing: see CSettledPlan.
    bool IsPlanSettled() const { return m_settled.IsHeld(); }
    bool Refuses(std::initializer_list<HITEM> items, const std::wstring& what) {
        return m_settled.Refuses(items, what);
    }
    bool Refuses(const CItemBar& bar, long property);
    bool Refuses(const CLinkBars& link, long property);

    // A line for each record, the newest action first; below 0 are all kinds and any number of lines.
    std::wstring UndoListAction(long kind, long count) const;
    std::wstring RedoListAction(long kind, long count) const;
    void UndoRemoveAction(long kind, long count);
    void RedoRemoveAction(long kind, long count);

    void GroupUndoRedoActions(long count);  // the last ones that were done become one
    void StartBlockUndoRedo();
    void EndBlockUndoRedo();

    bool IsBlockOpen() const { return m_blocks > 0 || m_scopes > 0; }
    // A gesture of the user, a call or a block of the host lasts: all that changes meanwhile belongs together.
    bool IsInStep() const { return m_isAllowed && (IsBlockOpen() || m_bars.Steps().AreUnderWay()); }

    // For hosts: what changes on it between start and end is one record. 0 while nothing is recorded.
    long StartUpdate(CItemBar& bar) { return m_recorder.StartUpdate(bar); }
    long StartUpdate(CLinkBars& link) { return m_recorder.StartUpdate(link); }
    void EndUpdate(long update) { m_recorder.EndUpdate(update); }
    // Whether steps that were stored since the update began have changed that bar or link.
    bool HasChangedSince(long update, unsigned subject) const;

    // For what else the step under way changes: called each time that it is undone or redone.
    void AddSwap(std::function<void()> swap) {
        if (IsInStep()) m_recorder.AddSwap(std::move(swap));
    }
    unsigned NumberFor(HITEM item, const std::wstring& key) { return m_recorder.NumberFor(item, key); }

private:
    friend class CUndoBlock;
    using Record = CChartUndoRedoBasicOperation;
    using Action = CChartUndoRedoOperation;
    using Actions = std::vector<Action>;  // that were taken: an empty one costs nothing

    void Forget();
    bool IsInBlock() const { return IsBlockOpen() && m_recorder.HasChanges(); }
    bool MayReplay() const;
    void StoreAfterBlock();
    void Store();
    Actions TakeBegun(const Action& action);
    bool Replay(Action& action, CUndoSubjects& subjects, ::Replay direction);
    void Travel(BarOperationEnum operation, ::Replay direction);
    bool ReplayAndTell(::Replay direction);  // false where a database has refused it
    void ReplayNext(::Replay direction);
    void NotifyUpdate();
    std::vector<size_t> Listed(bool isUndo) const;  // actions in the order in which they would go
    std::wstring List(bool isUndo, long kind, long count) const;
    void Remove(bool isUndo, long kind, long count);

    // As long as the answer lives, so do the objects of hosts that the actions hold: as one ends, it may ask for the
    // queue.
    [[nodiscard]] Actions Take(size_t first, size_t last);

    void StepEnded() override;
    void ItemAdded(CWindowListItem& item) override;
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override;

    CChartBars& m_bars;
    CLinksBars& m_links;
    CNotes& m_notes;
    IBarsOwner& m_owner;
    bool m_isAllowed = false;
    bool m_isReplaying = false;
    bool m_isTravelling = false;  // an undo or redo, until hosts have heard of all
    bool m_isAnnouncing = false;
    long m_length = -1;

    std::deque<Action> m_actions;
    size_t m_done = 0;                       // the others were taken back
    std::shared_ptr<ScheduleMarks> m_marks;  // as the last step left them
    CUndoRecorder m_recorder;
    CSettledPlan m_settled;
    long m_blocks = 0;  // of the host
    long m_scopes = 0;  // that are blocks too
};

// A block that ends with its scope, whatever blocks the host begins and ends meanwhile.
class CUndoBlock {
public:
    explicit CUndoBlock(CChartUndoRedoManager& undo) : m_undo(undo) { m_undo.m_scopes++; }
    ~CUndoBlock() {
        m_undo.m_scopes--;
        Guarded([this] { m_undo.StoreAfterBlock(); });
    }
    CUndoBlock(const CUndoBlock&) = delete;
    CUndoBlock& operator=(const CUndoBlock&) = delete;

private:
    CChartUndoRedoManager& m_undo;
};
