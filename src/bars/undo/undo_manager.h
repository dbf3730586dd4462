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
#include "bars/undo/undo_record.h"
#include "bars/undo/undo_replay.h"
#include "platform/flag_scope.h"

// One action is what one call, one drag or one block of the host has changed.
struct CChartUndoRedoOperation {
    std::vector<CChartUndoRedoBasicOperation> records;
    std::vector<std::function<void()>> swaps;
    DATE firstBefore = 0;  // of the dates that were shown
    DATE firstAfter = 0;

    std::wstring GetText() const;
};

class CChartUndoRedoManager final : private IBarObserver, private ILinkObserver, private IItemObserver {
public:
    CChartUndoRedoManager(CChartBars& bars, CLinksBars& links, CNotes& notes);
    ~CChartUndoRedoManager() override;

    // True while it records: allowed, with room for an action, and not while it takes one back.
    bool GetAllowUndoRedo() const { return m_isAllowed && m_length != 0 && !m_isReplaying; }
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

    // A line for each record, the newest action first; below 0 are all kinds and any number of lines.
    std::wstring UndoListAction(long kind, long count) const;
    std::wstring RedoListAction(long kind, long count) const;
    void UndoRemoveAction(long kind, long count);
    void RedoRemoveAction(long kind, long count);

    void GroupUndoRedoActions(long count);  // the last ones that were done become one
    void StartBlockUndoRedo();
    void EndBlockUndoRedo();

    // For hosts: what changes on it between start and end is one record. 0 while nothing is recorded.
    long StartUpdate(CItemBar& bar);
    long StartUpdate(CLinkBars& link);
    void EndUpdate(long update);

    // For what else the step under way changes: called each time that it is undone or redone.
    void AddSwap(std::function<void()> swap);

private:
    friend class CUndoBlock;
    using Record = CChartUndoRedoBasicOperation;
    using Action = CChartUndoRedoOperation;
    using Actions = std::deque<Action>;

    void Forget();
    struct Snapshot {
        CItemBar* bar;
        CLinkBars* link;
        std::vector<CVariant> values;
        undo::LinkEnds ends = {};
    };
    long Keep(Snapshot snapshot);
    void EndToldUpdate();
    template <class Condition>
    void ForgetUpdates(Condition isGone);

    template <class Make>
    void Add(Make make);
    bool IsUpdating(const CItemBar& bar) const;  // then the update records it all
    bool IsBlockOpen() const { return m_blocks > 0 || m_scopes > 0; }
    bool IsInBlock() const { return IsBlockOpen() && !m_open.records.empty(); }
    bool MayReplay() const;
    void StoreAfterBlock();
    void Store();
    bool Replay(Action& action, CUndoSubjects& subjects, ::Replay direction);
    void UndoLast(CUndoSubjects& subjects);
    void RedoNext(CUndoSubjects& subjects);
    void NotifyUpdate();
    std::vector<size_t> Listed(bool isUndo) const;  // actions in the order in which they would go
    std::wstring List(bool isUndo, long kind, long count) const;
    void Remove(bool isUndo, long kind, long count);

    // As long as the answer lives, so do the objects of hosts that the actions hold: as one ends, it may ask for the
    // queue.
    [[nodiscard]] Actions Take(size_t first, size_t last);

    void StepEnded() override;
    void BarUpdating(CItemBar& bar) override { m_toldUpdates.push_back(StartUpdate(bar)); }
    void BarUpdated(CItemBar&) override { EndToldUpdate(); }
    void LinkUpdating(CLinkBars& link) override { m_toldUpdates.push_back(StartUpdate(link)); }
    void LinkUpdated(CLinkBars&) override { EndToldUpdate(); }
    void PullStarted() override { m_isPulling = true; }
    void PullEnded(const CBarOperation& pull) override;
    void BarAdded(CItemBar& bar) override;
    void BarRemoving(CItemBar& bar) override;
    void ForgetBar(CItemBar& bar) override;
    void ForgetAllBars() override;
    void BarsChanged(const std::vector<BarChange>& changes) override;
    void PercentChanged(CItemBar& bar, double before) override;
    void KeyChanged(CItemBar& bar, const std::wstring& before) override;
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override;
    void SummaryDefined(CItemBar& summary, CItemBar& child, const BarDates& before) override;
    void SummaryUndefining(CItemBar& summary, CItemBar& child) override;
    void BarsGrouped(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) override;
    void BarsUngrouping(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) override;
    void LinkAdded(CLinkBars& link) override;
    void LinkRemoving(CLinkBars& link) override;
    void ForgetLink(CLinkBars& link) override;
    void ForgetItem(CWindowListItem&) override {}
    void ForgetAllItems() override { Forget(); }

    CChartBars& m_bars;
    CLinksBars& m_links;
    CNotes& m_notes;
    IBarsOwner& m_owner;
    bool m_isAllowed = false;
    bool m_isReplaying = false;
    bool m_isPulling = false;
    long m_length = -1;

    Actions m_actions;
    size_t m_done = 0;  // the others were taken back
    Action m_open;      // of the step or the block that is under way
    long m_blocks = 0;  // of the host
    long m_scopes = 0;  // that are blocks too

    std::map<long, Snapshot> m_updates;
    long m_lastUpdate = 0;
    std::vector<long> m_toldUpdates;  // of which it was told; a handler may begin one inside another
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
