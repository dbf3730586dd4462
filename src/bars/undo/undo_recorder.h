// Records what changes on bars and links, as it happens. Nobody has to tell it, but for what stands beside them.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <unordered_set>
#include <utility>
#include <vector>

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "bars/notes/notes.h"
#include "bars/undo/undo_record.h"

class CChartUndoRedoManager;

class CUndoRecorder final : private IBarObserver, private ILinkObserver {
public:
    CUndoRecorder(CChartUndoRedoManager& undo, CChartBars& bars, CLinksBars& links, CNotes& notes);
    ~CUndoRecorder() override;

    bool HasChanges() const { return !m_action.IsEmpty(); }
    bool HasNews() const { return HasChanges() || !m_gone.empty() || !m_newItems.empty() || m_areItemsReplaced; }
    CChartUndoRedoOperation TakeChanges();  // all since it was asked last
    bool IsPulling() const { return m_isPulling; }

    long StartUpdate(CItemBar& bar);
    long StartUpdate(CLinkBars& link);
    void EndUpdate(long update);
    // Whether an update of the bar or link has begun since SettleUpdates. A host may never end the ones before.
    bool IsUpdating(unsigned subject) const;
    void SettleUpdates() { m_lastSettled = m_lastUpdate; }
    void AddSwap(std::function<void()> swap);

    // Within a step. Items don't come back: where some with bars go, the bars of new ones take their place and stay.
    void ItemAdded(HITEM item) { m_newItems.insert(item); }
    void ItemRemoved(HITEM item);
    void AllItemsRemoved() { m_areItemsReplaced = true; }

    // For a new bar or link; these have no item. One that comes back within an action gets the number that it had: so
    // it remains the same to all actions before.
    unsigned NumberFor(HITEM item, const std::wstring& key);

private:
    using Record = CChartUndoRedoBasicOperation;
    struct Snapshot {
        CItemBar* bar;
        CLinkBars* link;
        std::vector<CVariant> values;
        undo::LinkEnds ends = {};
        Record record = {};  // once it has ended, or the bar or link is removed

        void End();
    };

    CChartUndoRedoOperation& Open();
    template <class Make>
    void Add(Make make);
    template <class Make>
    void AddPulled(Make make);
    long Keep(Snapshot snapshot);
    void EndToldUpdate();
    template <class Condition>
    void ForgetUpdates(Condition isGone);

    void BarUpdating(CItemBar& bar) override { m_toldUpdates.push_back(StartUpdate(bar)); }
    void BarUpdated(CItemBar&) override { EndToldUpdate(); }
    void LinkUpdating(CLinkBars& link) override { m_toldUpdates.push_back(StartUpdate(link)); }
    void LinkUpdated(CLinkBars&) override { EndToldUpdate(); }
    void PullStarted() override { m_isPulling = true; }
    void PullEnded() override;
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
    void LinkRenamed(CLinkBars& link, const CVariant& before) override;
    void ForgetLink(CLinkBars& link) override;

    CChartUndoRedoManager& m_undo;
    CChartBars& m_bars;
    CLinksBars& m_links;
    CNotes& m_notes;

    CChartUndoRedoOperation m_action;
    std::map<std::pair<HITEM, std::wstring>, unsigned> m_gone;  // numbers of what has gone in it
    std::unordered_set<HITEM> m_newItems;
    bool m_areItemsReplaced = false;
    bool m_isPulling = false;
    std::map<std::pair<UndoKind, unsigned>, size_t> m_pulled;  // records that the next step of the mouse goes on with

    std::map<long, Snapshot> m_updates;
    long m_lastUpdate = 0, m_lastSettled = 0;
    std::vector<long> m_toldUpdates;  // of which it was told; a handler may begin one inside another
};
