#include "bars/undo/undo_recorder.h"

#include <algorithm>

#include "bars/undo/undo_manager.h"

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
    m_pulled.clear();
    m_gone.clear();
    return std::exchange(m_action, {});
}

CChartUndoRedoOperation& CUndoRecorder::Open() {
    if (m_action.IsEmpty()) m_action.firstBefore = m_bars.GetOwner().GetFirstDate();
    return m_action;
}

// `make` is called only while it records.
template <class Make>
void CUndoRecorder::Add(Make make) {
    if (!m_undo.IsRecording()) return;
    const CChange step(m_bars.Steps());
    const Record& added = Open().records.emplace_back(make());
    if (IsOfPull(added.kind)) return;
    for (const UndoKind kind : {UndoKind::MoveBar, UndoKind::ParentChangeBar}) m_pulled.erase({kind, added.bars[0]});
}

// Each step of the mouse goes on with the record of the one before, unless the bar has changed otherwise in between.
template <class Make>
void CUndoRecorder::AddPulled(Make make) {
    if (!m_isPulling || !m_undo.IsRecording()) return Add(make);
    Record record = make();
    const auto [at, isFirst] = m_pulled.try_emplace({record.kind, record.bars[0]}, m_action.records.size());
    if (isFirst) return Add([&] { return std::move(record); });
    Record& begun = m_action.records[at->second];
    std::copy_n(begun.values.begin() + 1, begun.values.size() / 2, record.values.begin() + 1);  // how it was before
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
    const auto gone = m_gone.extract({item, key});
    return gone ? gone.mapped() : CChartBars::NextNumber();
}

long CUndoRecorder::Keep(Snapshot snapshot) {
    m_updates.emplace(++m_lastUpdate, std::move(snapshot));
    return m_lastUpdate;
}

long CUndoRecorder::StartUpdate(CItemBar& bar) {
    return m_undo.GetAllowUndoRedo() ? Keep({&bar, nullptr, undo::PropertiesOf(bar)}) : 0;
}

long CUndoRecorder::StartUpdate(CLinkBars& link) {
    if (!m_undo.GetAllowUndoRedo()) return 0;
    return Keep({nullptr, &link, {link.GetAll().begin(), link.GetAll().end()}, undo::EndsOf(link)});
}

void CUndoRecorder::EndUpdate(long update) {
    const auto at = m_updates.find(update);
    if (at == m_updates.end()) return;
    const Snapshot before = std::move(at->second);
    m_updates.erase(at);
    Record record =
        before.bar ? undo::Update(*before.bar, before.values) : undo::Update(*before.link, before.values, before.ends);
    if (!record.changes.empty()) Add([&] { return std::move(record); });
}

void CUndoRecorder::EndToldUpdate() {
    const long update = m_toldUpdates.back();
    m_toldUpdates.pop_back();
    EndUpdate(update);
}

template <class Condition>
void CUndoRecorder::ForgetUpdates(Condition isGone) {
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

bool CUndoRecorder::IsUpdating(const CItemBar& bar) const {
    return std::ranges::any_of(m_updates, [&](const auto& update) { return update.second.bar == &bar; });
}

bool CUndoRecorder::IsUpdating(const CLinkBars& link) const {
    return std::ranges::any_of(m_updates, [&](const auto& update) { return update.second.link == &link; });
}

void CUndoRecorder::BarAdded(CItemBar& bar) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddBar, bar); });
}

// What it takes along comes back with it. Its links have told of themselves.
void CUndoRecorder::BarRemoving(CItemBar& bar) {
    for (const auto& [partner, tie] : bar.Ties()) {
        BarsUngrouping(bar, *partner, tie, CGroupBars::GetKept(bar, *partner) & ovPreserveBarLengthB);
    }
    for (CItemBar* child : bar.SummaryChildren()) SummaryUndefining(bar, *child);
    for (CItemBar* parent : bar.SummaryParents()) SummaryUndefining(*parent, bar);
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveBar, bar, m_notes.CopyNotesOf(bar)); });
}

void CUndoRecorder::ForgetBar(CItemBar& bar) {
    m_gone[{bar.GetItem().GetHandle(), bar.GetKey()}] = bar.GetNumber();
    ForgetUpdates([&](const Snapshot& update) { return update.bar == &bar; });
}

void CUndoRecorder::ForgetAllBars() {
    ForgetUpdates([](const Snapshot&) { return true; });
}

// Summaries only follow, and will do so again, unless their limits hold them.
void CUndoRecorder::BarsChanged(const std::vector<BarChange>& changes) {
    const CChange step(m_bars.Steps());
    for (const BarChange& change : changes) {
        const bool onlyFollows = change.bar->IsSummary() && !change.bar->GetLimits().HoldDates();
        if (!onlyFollows && !IsUpdating(*change.bar)) AddPulled([&] { return undo::Move(change); });
    }
}

void CUndoRecorder::PercentChanged(CItemBar& bar, double before) {
    if (!IsUpdating(bar)) Add([&] { return undo::Percent(bar, before); });
}

// Alone it is no change to take back; it is one where it took the place of another bar.
void CUndoRecorder::KeyChanged(CItemBar& bar, const std::wstring& before) {
    const bool isTaken = m_gone.contains({bar.GetItem().GetHandle(), bar.GetKey()});
    if (!isTaken || IsUpdating(bar)) return;
    Add([&] {
        Record record{UndoKind::UpdateBar, bar.GetItem().GetHandle(), {bar.GetKeyValue()}, {bar.GetNumber()}};
        record.changes.push_back({ovBarKey, CVariant(before), bar.GetKeyValue()});
        return record;
    });
}

void CUndoRecorder::ItemChanged(CItemBar& bar, CWindowListItem& before) {
    AddPulled([&] { return undo::ParentChange(bar, before.GetHandle()); });
}

void CUndoRecorder::SummaryDefined(CItemBar& summary, CItemBar& child, const BarDates& before) {
    Add([&] { return undo::Summary(UndoKind::DefineSummaryBars, summary, child, before); });
}

void CUndoRecorder::SummaryUndefining(CItemBar& summary, CItemBar& child) {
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
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveLink, link); });
}

void CUndoRecorder::ForgetLink(CLinkBars& link) {
    m_gone[{0, link.GetKey()}] = link.GetNumber();
    ForgetUpdates([&](const Snapshot& update) { return update.link == &link; });
}
