/*
 * Listens to bars and links and gathers what they tell into one open action, until TakeChanges
 * hands it over. Nearly all goes through Add, which drops it while the manager doesn't record; the
 * steps of a pull are merged first. An update keeps a snapshot from its start, and its end
 * compares that with the present state. When a bar or link goes, the removing call has to come
 * while it is still whole, and the forgetting call after it drops the pointers and keeps the
 * number for NumberFor.
 */
#include "bars/undo/undo_recorder.h"

#include <algorithm>

#include "bars/undo/undo_manager.h"

namespace {

// Two passes, as records of other kinds name these bars too: if bar 5 was added on a new item, a
// grouping of bars 3 and 5 goes with it.
void DropBarsOf(const std::unordered_set<HITEM>& items, CChartUndoRedoOperation& changes) {
    std::unordered_set<unsigned> bars;
    for (const CChartUndoRedoBasicOperation& record : changes.records) {
        if (record.kind == UndoKind::AddBar && items.contains(record.item)) bars.insert(record.bars[0]);
    }
    std::erase_if(changes.records, [&](const CChartUndoRedoBasicOperation& record) {
        return std::ranges::any_of(record.bars, [&](unsigned bar) { return bars.contains(bar); });
    });
    if (changes.records.empty()) changes.swaps.clear();
}

}  // namespace

CUndoRecorder::CUndoRecorder(CChartUndoRedoManager& undo, CChartBars& bars, CLinksBars& links, CNotes& notes)
    : m_undo(undo), m_bars(bars), m_links(links), m_notes(notes) {
    m_bars.Observers().Add(*this);
    m_links.Observers().Add(*this);
}

CUndoRecorder::~CUndoRecorder() {
    m_links.Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

CChartUndoRedoOperation CUndoRecorder::TakeChanges() {
    // These are positions in the records of the action that is about to leave.
    m_pulled.clear();
    m_gone.clear();
    const std::unordered_set<HITEM> newItems = std::exchange(m_newItems, {});
    CChartUndoRedoOperation changes = std::exchange(m_action, {});
    // Bars on new items are dropped only if items with bars went in the same action; otherwise
    // their records stay.
    if (std::exchange(m_areItemsReplaced, false)) DropBarsOf(newItems, changes);
    return changes;
}

void CUndoRecorder::ItemRemoved(HITEM item) {
    // The empty key sorts first, so this finds the first bar gone from the item, or an entry of a
    // later item, which doesn't count. The bars have to be forgotten before their item is.
    const auto gone = m_gone.lower_bound({item, {}});
    if (gone != m_gone.end() && gone->first.first == item) m_areItemsReplaced = true;
}

CChartUndoRedoOperation& CUndoRecorder::Open() {
    // Taken once, as the first change is recorded; later ones leave it alone.
    if (m_action.IsEmpty()) m_action.firstBefore = m_bars.GetOwner().GetFirstDate();
    m_action.isPulled = m_action.isPulled || m_isPulling;
    return m_action;
}

// `make` is called only while it records.
template <class Make>
void CUndoRecorder::Add(Make make) {
    if (!m_undo.IsRecording()) return;
    const CChange step(m_bars.Steps());
    Record& added = Open().records.emplace_back(make());
    // Update 4 gets 3 here, while a change recorded during it gets 4 or more. EndUpdate tells by
    // this what came after the start.
    added.lastUpdate = added.update ? added.update - 1 : m_lastUpdate;
    if (IsOfPull(added.kind)) return;
    // After another change of the bar, the next step of the mouse needs a record of its own, or
    // its move would slip in before that change.
    for (const UndoKind kind : {UndoKind::MoveBar, UndoKind::ParentChangeBar}) m_pulled.erase({kind, added.bars[0]});
}

// Each step of the mouse goes on with the record of the one before, unless the bar has changed otherwise in between.
template <class Make>
void CUndoRecorder::AddPulled(Make make) {
    if (!m_isPulling || !m_undo.IsRecording()) return Add(make);
    Record record = make();
    // The position is the one that the new record is about to get. Add leaves the entry alone, as
    // it returns early for kinds of a pull.
    const auto [at, isFirst] = m_pulled.try_emplace({record.kind, record.bars[0]}, m_action.records.size());
    if (isFirst) return Add([&] { return std::move(record); });
    Record& begun = m_action.records[at->second];
    // Behind the key, the first half is what was before: 2 of 5 values for a move, 1 of 3 for a
    // new item. A start moved from 1 to 3 and then from 3 to 6 is thus recorded as 1 to 6.
    std::copy_n(begun.values.begin() + 1, begun.values.size() / 2, record.values.begin() + 1);  // how it was before
    record.lastUpdate = begun.lastUpdate;
    begun = std::move(record);
}

void CUndoRecorder::PullEnded() {
    m_isPulling = false;
    m_pulled.clear();
}

void CUndoRecorder::AddSwap(std::function<void()> swap) {
    if (m_undo.IsRecording()) Open().swaps.push_back(std::move(swap));
}

unsigned CUndoRecorder::NumberFor(HITEM item, const std::wstring& key) {
    // Taken out, so that a number is given back once; a second newcomer with the same key gets a
    // new one.
    const auto gone = m_gone.extract({item, key});
    return gone ? gone.mapped() : CChartBars::NextNumber();
}

long CUndoRecorder::Keep(Snapshot snapshot) {
    // Counted from 1, so that 0 can mean no update.
    m_updates.emplace(++m_lastUpdate, std::move(snapshot));
    return m_lastUpdate;
}

long CUndoRecorder::StartUpdate(CItemBar& bar) {
    // Unlike Add, this works during an undo or redo too, so an update begun then can still end
    // with a record later.
    return m_undo.GetAllowUndoRedo() ? Keep({&bar, nullptr, undo::PropertiesOf(bar)}) : 0;
}

long CUndoRecorder::StartUpdate(CLinkBars& link) {
    if (!m_undo.GetAllowUndoRedo()) return 0;
    return Keep({nullptr, &link, {link.GetAll().begin(), link.GetAll().end()}, undo::EndsOf(link)});
}

void CUndoRecorder::Snapshot::End() {
    if (bar) record = undo::Update(*bar, values);
    if (link) record = undo::Update(*link, values, ends);
    // A second call then changes nothing: what was recorded at the removal stays until the update
    // ends.
    bar = nullptr;
    link = nullptr;
}

void CUndoRecorder::EndUpdate(long update) {
    const auto at = m_updates.find(update);
    if (at == m_updates.end()) return;
    Snapshot ended = std::move(at->second);
    m_updates.erase(at);
    ended.End();
    Record& record = ended.record;
    record.update = update;
    // Without a change it may still tell that what was recorded meanwhile has come to nothing.
    const std::vector<Record>& records = m_action.records;
    // If update 4 sets a property and sets it back, a move recorded in between with 4 still brings
    // its record in.
    const bool hasOthers = !records.empty() && records.back().lastUpdate >= update;
    if (!record.changes.empty() || hasOthers || m_undo.HasChangedSince(update, record.GetSubject())) {
        Add([&] { return std::move(record); });
    }
}

void CUndoRecorder::EndToldUpdate() {
    // The last one told ends first. A 0 is kept as well, so that starts and ends stay paired.
    const long update = m_toldUpdates.back();
    m_toldUpdates.pop_back();
    EndUpdate(update);
}

template <class Condition>
void CUndoRecorder::ForgetUpdates(Condition isGone) {
    // The values may hold objects of hosts, whose end may call back; by then the map is whole
    // again.
    std::vector<Snapshot> gone;  // ends last
    for (auto at = m_updates.begin(); at != m_updates.end();) {
        if (isGone(at->second)) {
            gone.push_back(std::move(at->second));
            at = m_updates.erase(at);
        } else {
            ++at;
        }
    }
}

bool CUndoRecorder::IsUpdating(unsigned subject) const {
    return std::any_of(m_updates.upper_bound(m_lastSettled), m_updates.end(), [&](const auto& update) {
        const Snapshot& snapshot = update.second;
        return snapshot.bar ? snapshot.bar->GetNumber() == subject
                            : snapshot.link && snapshot.link->GetNumber() == subject;
    });
}

void CUndoRecorder::BarAdded(CItemBar& bar) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddBar, bar); });
}

// What it takes along comes back with it. Its links have told of themselves.
void CUndoRecorder::BarRemoving(CItemBar& bar) {
    for (auto& [number, update] : m_updates) {
        // Its properties can't be read once it is gone.
        if (update.bar == &bar) update.End();
    }
    for (const auto& [partner, tie] : bar.Ties()) {
        // The bar itself goes, so only whether the partner keeps its length matters.
        BarsUngrouping(bar, *partner, tie, CGroupBars::GetKept(bar, *partner) & ovPreserveBarLengthB);
    }
    for (CItemBar* child : bar.SummaryChildren()) SummaryUndefining(bar, *child);
    for (CItemBar* parent : bar.SummaryParents()) SummaryUndefining(*parent, bar);
    // Recorded last: read backwards, the bar is there again before its ties and summaries.
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveBar, bar, m_notes.CopyNotesOf(bar)); });
}

void CUndoRecorder::ForgetBar(CItemBar& bar) {
    m_gone[{bar.GetItem().GetHandle(), bar.GetKey()}] = bar.GetNumber();
    // Those that BarRemoving has ended no longer point to the bar, and so remain for EndUpdate.
    ForgetUpdates([&](const Snapshot& update) { return update.bar == &bar; });
}

void CUndoRecorder::ForgetAllBars() {
    // Updates of links go too, and no numbers are kept.
    ForgetUpdates([](const Snapshot&) { return true; });
}

// Summaries only follow, and will do so again, unless their limits hold them.
void CUndoRecorder::BarsChanged(const std::vector<BarChange>& changes) {
    const CChange step(m_bars.Steps());
    for (const BarChange& change : changes) {
        const bool onlyFollows = change.bar->IsSummary() && !change.bar->GetLimits().HoldDates();
        if (!onlyFollows) AddPulled([&] { return undo::Move(change); });
    }
}

void CUndoRecorder::PercentChanged(CItemBar& bar, double before) {
    Add([&] { return undo::Percent(bar, before); });
}

// Alone, by a call of the host, a new name is no change to take back.
void CUndoRecorder::KeyChanged(CItemBar& bar, const std::wstring& before) {
    if (HasChanges() || m_undo.IsBlockOpen()) Add([&] { return undo::Rename(bar, before); });
}

void CUndoRecorder::ItemChanged(CItemBar& bar, CWindowListItem& before) {
    AddPulled([&] { return undo::ParentChange(bar, before.GetHandle()); });
}

void CUndoRecorder::SummaryDefined(CItemBar& summary, CItemBar& child, const BarDates& before) {
    Add([&] { return undo::Summary(UndoKind::DefineSummaryBars, summary, child, before); });
}

void CUndoRecorder::SummaryUndefining(CItemBar& summary, CItemBar& child) {
    // The summary still has its dates now, and the record needs them.
    Add([&] { return undo::Summary(UndoKind::UndefineSummaryBars, summary, child, summary.GetDates()); });
}

void CUndoRecorder::BarsGrouped(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {
    Add([&] { return undo::Group(UndoKind::GroupBars, a, b, tie, kept); });
}

void CUndoRecorder::BarsUngrouping(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {
    Add([&] { return undo::Group(UndoKind::UngroupBars, a, b, tie, kept); });
}

void CUndoRecorder::LinkAdded(CLinkBars& link) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddLink, link); });
}

void CUndoRecorder::LinkRemoving(CLinkBars& link) {
    for (auto& [number, update] : m_updates) {
        if (update.link == &link) update.End();
    }
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveLink, link); });
}

void CUndoRecorder::LinkRenamed(CLinkBars& link, const CVariant& before) {
    // The same rule as for the key of a bar.
    if (HasChanges() || m_undo.IsBlockOpen()) Add([&] { return undo::Rename(link, before); });
}

void CUndoRecorder::ForgetLink(CLinkBars& link) {
    // Item 0 keeps links apart from bars that have the same key.
    m_gone[{0, link.GetKey()}] = link.GetNumber();
    ForgetUpdates([&](const Snapshot& update) { return update.link == &link; });
}
