#include "bars/undo/undo_manager.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <ranges>
#include <utility>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "bars/following/bar_operation.h"
#include "platform/com/same_value.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

constexpr const wchar_t* LineEnd = L"\r\n";

void AddLine(std::wstring& text, const std::wstring& line) {
    if (!text.empty()) text += LineEnd;
    text += line;
}

// Not where the same action has made or changed links: these must be there before they go.
void ListRemovedLinksFirst(std::vector<CChartUndoRedoBasicOperation>& records) {
    const auto changesLinks = [](const CChartUndoRedoBasicOperation& record) {
        return record.kind == UndoKind::AddLink || record.kind == UndoKind::UpdateLink ||
               record.kind == UndoKind::UpdateBar || record.kind == UndoKind::ParentChangeBar;
    };
    if (std::ranges::any_of(records, changesLinks)) return;
    std::ranges::stable_partition(
        records, [](UndoKind kind) { return kind == UndoKind::RemoveLink; }, &CChartUndoRedoBasicOperation::kind);
}

// Key, then where the bar was and where it came.
bool IsWayBack(const CChartUndoRedoBasicOperation& record, const CChartUndoRedoBasicOperation& other) {
    const size_t half = record.values.size() / 2;
    for (size_t i = 1; i <= half; i++) {
        if (!IsSameValue(record.values[i], other.values[i + half])) return false;
        if (!IsSameValue(record.values[i + half], other.values[i])) return false;
    }
    return true;
}

// A change that somebody refuses goes back within the same action: neither is one to take back.
void DropWaysBack(std::vector<CChartUndoRedoBasicOperation>& records) {
    std::map<std::pair<UndoKind, unsigned>, size_t> last;  // of each bar
    std::vector<bool> isGone(records.size());
    for (size_t i = 0; i < records.size(); i++) {
        const UndoKind kind = records[i].kind;
        if (kind != UndoKind::MoveBar && kind != UndoKind::PercentChange) continue;
        const auto [at, isFirst] = last.try_emplace({kind, records[i].bars[0]}, i);
        if (isFirst) continue;
        if (IsWayBack(records[i], records[at->second])) {
            isGone[i] = isGone[at->second] = true;
            last.erase(at);
        } else {
            at->second = i;
        }
    }
    size_t i = 0;
    std::erase_if(records, [&](const auto&) { return isGone[i++]; });
}

}  // namespace

std::wstring CChartUndoRedoOperation::GetText() const {
    if (records.size() == 1) return records.front().GetText();
    std::wstring text = L"StartBlock";
    for (auto record = records.rbegin(); record != records.rend(); ++record) AddLine(text, record->GetText());
    AddLine(text, L"EndBlock");
    return text;
}

CChartUndoRedoManager::CChartUndoRedoManager(CChartBars& bars, CLinksBars& links, CNotes& notes)
    : m_bars(bars), m_links(links), m_notes(notes), m_owner(bars.GetOwner()) {
    m_bars.Observers().Add(*this);
    m_links.Observers().Add(*this);
    m_bars.Items().Observers().Add(*this);
}

CChartUndoRedoManager::~CChartUndoRedoManager() {
    m_bars.Items().Observers().Remove(*this);
    m_links.Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

CChartUndoRedoManager::Actions CChartUndoRedoManager::Take(size_t first, size_t last) {
    const auto from = m_actions.begin() + first, to = m_actions.begin() + last;
    Actions taken(std::make_move_iterator(from), std::make_move_iterator(to));
    m_actions.erase(from, to);
    m_done -= std::min(m_done, last) - std::min(m_done, first);
    return taken;
}

void CChartUndoRedoManager::SetAllowUndoRedo(bool allow) {
    m_isAllowed = allow;
    m_blocks = 0;
    Forget();
}

CFlagScope CChartUndoRedoManager::BeginAnew() {
    Forget();
    return CFlagScope(m_isReplaying);
}

void CChartUndoRedoManager::Forget() {
    DeleteLater(new Action(std::exchange(m_open, {})));
    DeleteLater(new Actions(Take(0, m_actions.size())));
}

void CChartUndoRedoManager::SetUndoRedoQueueLength(long length) {
    m_length = length;
    if (length == 0) return Forget();
    if (length < 0 || m_actions.size() <= static_cast<size_t>(length)) return;
    const Actions gone = Take(0, m_actions.size() - length);
}

// `make` is called only while it records.
template <class Make>
void CChartUndoRedoManager::Add(Make make) {
    if (!GetAllowUndoRedo()) return;
    const CChange step(m_bars.Steps());
    if (m_open.records.empty()) m_open.firstBefore = m_owner.GetFirstDate();
    m_open.records.push_back(make());
}

void CChartUndoRedoManager::StepEnded() {
    if (!IsBlockOpen()) Store();
}

void CChartUndoRedoManager::Store() {
    Action action = std::move(m_open);
    m_open = {};
    if (action.records.size() > 1) DropWaysBack(action.records);
    if (action.records.empty() || !GetAllowUndoRedo()) return;
    ListRemovedLinksFirst(action.records);
    action.firstAfter = m_owner.GetFirstDate();
    const Actions undone = Take(m_done, m_actions.size());
    m_actions.push_back(std::move(action));
    m_done = m_actions.size();
    if (m_length > 0) SetUndoRedoQueueLength(m_length);
    NotifyUpdate();
}

void CChartUndoRedoManager::NotifyUpdate() { const CToldChange changing(m_owner, ovUndoRedoUpdate); }

bool CChartUndoRedoManager::Replay(Action& action, CUndoSubjects& subjects, ::Replay direction) {
    {
        CUndoReplay replay(m_bars, m_links, m_notes, subjects, direction);
        const auto isGone = [&](Record& record) { return !replay.Do(record); };
        std::vector<Record>& records = action.records;
        if (direction == ::Replay::Undo) std::ranges::reverse(records);
        std::erase_if(records, isGone);
        replay.PutDates();
        if (direction == ::Replay::Undo) std::ranges::reverse(records);
    }
    if (direction == ::Replay::Undo) {
        for (const auto& swap : std::views::reverse(action.swaps)) swap();
    } else {
        for (const auto& swap : action.swaps) swap();
    }
    const DATE first = direction == ::Replay::Undo ? action.firstBefore : action.firstAfter;
    if (first != m_owner.GetFirstDate()) m_owner.SetFirstDate(first);
    return !action.records.empty();
}

bool CChartUndoRedoManager::MayReplay() const {
    return GetAllowUndoRedo() && !m_isPulling && !m_bars.Steps().AreUnderWay();
}

void CChartUndoRedoManager::UndoLast(CUndoSubjects& subjects) {
    const CFlagScope replaying(m_isReplaying);
    while (m_done > 0) {
        Action action = std::move(m_actions[--m_done]);  // handlers may empty the queue
        const bool applied = Replay(action, subjects, ::Replay::Undo);
        if (m_done >= m_actions.size()) return;
        if (applied) {
            m_actions[m_done] = std::move(action);
            return;
        }
        m_actions.erase(m_actions.begin() + m_done);
    }
}

void CChartUndoRedoManager::RedoNext(CUndoSubjects& subjects) {
    const CFlagScope replaying(m_isReplaying);
    while (CanRedo()) {
        Action action = std::move(m_actions[m_done]);
        const bool applied = Replay(action, subjects, ::Replay::Redo);
        if (m_done >= m_actions.size()) return;
        if (applied) {
            m_actions[m_done++] = std::move(action);
            return;
        }
        m_actions.erase(m_actions.begin() + m_done);
    }
}

void CChartUndoRedoManager::Undo() {
    if (!MayReplay() || !CanUndo()) return;
    PROTECTDELETEDOBJECT protect;
    const CChange selected(m_bars.GetModel().selection.Changes());
    const CToldChange changing(m_owner, ovUndo);
    if (IsInBlock()) Store();  // with what a handler has added
    CUndoSubjects subjects(m_bars, m_links);
    CBarOperation operation(m_bars);
    UndoLast(subjects);
    operation.Tell();
}

void CChartUndoRedoManager::Redo() {
    if (!MayReplay() || !CanRedo()) return;
    PROTECTDELETEDOBJECT protect;
    const CChange selected(m_bars.GetModel().selection.Changes());
    const CToldChange changing(m_owner, ovRedo);
    CUndoSubjects subjects(m_bars, m_links);
    CBarOperation operation(m_bars);
    RedoNext(subjects);
    operation.Tell();
}

std::vector<size_t> CChartUndoRedoManager::Listed(bool isUndo) const {
    std::vector<size_t> actions;
    for (size_t action = isUndo ? 0 : m_done; action < (isUndo ? m_done : m_actions.size()); action++) {
        actions.push_back(action);
    }
    if (isUndo) std::ranges::reverse(actions);
    return actions;
}

std::wstring CChartUndoRedoManager::List(bool isUndo, long kind, long count) const {
    std::wstring text;
    long listed = 0;
    for (size_t action : Listed(isUndo)) {
        if (kind < 0 && count < 0) {
            AddLine(text, m_actions[action].GetText());
            continue;
        }
        for (const Record& record : m_actions[action].records) {
            if (kind >= 0 && static_cast<long>(record.kind) != kind) continue;
            AddLine(text, record.GetText());
            if (++listed == count) return text;
        }
        if (count == 0) break;
    }
    return text;
}

std::wstring CChartUndoRedoManager::UndoListAction(long kind, long count) const { return List(true, kind, count); }
std::wstring CChartUndoRedoManager::RedoListAction(long kind, long count) const { return List(false, kind, count); }

// Of each action, the first records as far as they are of the kind.
void CChartUndoRedoManager::Remove(bool isUndo, long kind, long count) {
    std::vector<size_t> emptied;
    std::vector<Record> gone;  // ends last
    for (size_t action : Listed(isUndo)) {
        std::vector<Record>& records = m_actions[action].records;
        auto last = records.begin();
        for (; last != records.end() && count != 0; ++last, count--) {
            if (kind >= 0 && static_cast<long>(last->kind) != kind) break;
        }
        std::move(records.begin(), last, std::back_inserter(gone));
        records.erase(records.begin(), last);
        if (records.empty()) emptied.push_back(action);
    }
    std::ranges::sort(emptied, std::greater());
    for (size_t action : emptied) {
        m_actions.erase(m_actions.begin() + action);
        if (isUndo) m_done--;
    }
}

void CChartUndoRedoManager::UndoRemoveAction(long kind, long count) { Remove(true, kind, count); }
void CChartUndoRedoManager::RedoRemoveAction(long kind, long count) { Remove(false, kind, count); }

void CChartUndoRedoManager::GroupUndoRedoActions(long count) {
    const size_t merged = std::min<size_t>(std::max(count, 0L), m_done);
    if (merged < 2) return;
    const size_t first = m_done - merged;
    Action& target = m_actions[first];
    for (size_t action = first + 1; action < m_done; action++) {
        std::ranges::move(m_actions[action].records, std::back_inserter(target.records));
        std::ranges::move(m_actions[action].swaps, std::back_inserter(target.swaps));
        target.firstAfter = m_actions[action].firstAfter;
    }
    m_actions.erase(m_actions.begin() + first + 1, m_actions.begin() + m_done);
    m_done = first + 1;
    NotifyUpdate();
}

void CChartUndoRedoManager::StartBlockUndoRedo() { m_blocks++; }

void CChartUndoRedoManager::EndBlockUndoRedo() {
    if (m_blocks == 0) return;
    m_blocks--;
    StoreAfterBlock();
}

void CChartUndoRedoManager::StoreAfterBlock() {
    if (!IsBlockOpen() && !m_bars.Steps().AreUnderWay()) Store();
}

void CChartUndoRedoManager::PullEnded(const CBarOperation& pull) {
    m_isPulling = false;
    const CChange step(m_bars.Steps());
    pull.ForEachTaken([&](CItemBar& bar, CWindowListItem& item) { ItemChanged(bar, item); });
    BarsChanged(pull.GetMoved());
}

void CChartUndoRedoManager::AddSwap(std::function<void()> swap) {
    const bool isInStep = IsBlockOpen() || m_bars.Steps().AreUnderWay();
    if (GetAllowUndoRedo() && isInStep) m_open.swaps.push_back(std::move(swap));
}

long CChartUndoRedoManager::Keep(Snapshot snapshot) {
    m_updates.emplace(++m_lastUpdate, std::move(snapshot));
    return m_lastUpdate;
}

long CChartUndoRedoManager::StartUpdate(CItemBar& bar) {
    return GetAllowUndoRedo() ? Keep({&bar, nullptr, undo::PropertiesOf(bar)}) : 0;
}

long CChartUndoRedoManager::StartUpdate(CLinkBars& link) {
    if (!GetAllowUndoRedo()) return 0;
    return Keep({nullptr, &link, {link.GetAll().begin(), link.GetAll().end()}, undo::EndsOf(link)});
}

void CChartUndoRedoManager::EndUpdate(long update) {
    const auto at = m_updates.find(update);
    if (at == m_updates.end()) return;
    const Snapshot before = std::move(at->second);
    m_updates.erase(at);
    Record record =
        before.bar ? undo::Update(*before.bar, before.values) : undo::Update(*before.link, before.values, before.ends);
    if (!record.changes.empty()) Add([&] { return std::move(record); });
}

void CChartUndoRedoManager::EndToldUpdate() {
    const long update = m_toldUpdates.back();
    m_toldUpdates.pop_back();
    EndUpdate(update);
}

template <class Condition>
void CChartUndoRedoManager::ForgetUpdates(Condition isGone) {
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

bool CChartUndoRedoManager::IsUpdating(const CItemBar& bar) const {
    return std::ranges::any_of(m_updates, [&](const auto& update) { return update.second.bar == &bar; });
}

void CChartUndoRedoManager::BarAdded(CItemBar& bar) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddBar, bar); });
}

// What it takes along comes back with it. Its links have told of themselves.
void CChartUndoRedoManager::BarRemoving(CItemBar& bar) {
    for (const auto& [partner, tie] : bar.Ties()) {
        BarsUngrouping(bar, *partner, tie, CGroupBars::GetKept(bar, *partner) & ovPreserveBarLengthB);
    }
    for (CItemBar* child : bar.SummaryChildren()) SummaryUndefining(bar, *child);
    for (CItemBar* parent : bar.SummaryParents()) SummaryUndefining(*parent, bar);
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveBar, bar, m_notes.CopyNotesOf(bar)); });
}

void CChartUndoRedoManager::ForgetBar(CItemBar& bar) {
    ForgetUpdates([&](const Snapshot& update) { return update.bar == &bar; });
}

void CChartUndoRedoManager::ForgetAllBars() {
    ForgetUpdates([](const Snapshot&) { return true; });
}

// Summaries only follow, and will do so again, unless their limits hold them.
void CChartUndoRedoManager::BarsChanged(const std::vector<BarChange>& changes) {
    if (m_isPulling) return;
    const CChange step(m_bars.Steps());
    for (const BarChange& change : changes) {
        const bool onlyFollows = change.bar->IsSummary() && !change.bar->GetLimits().HoldDates();
        if (!onlyFollows && !IsUpdating(*change.bar)) Add([&] { return undo::Move(change); });
    }
}

void CChartUndoRedoManager::PercentChanged(CItemBar& bar, double before) {
    if (!IsUpdating(bar)) Add([&] { return undo::Percent(bar, before); });
}

// Alone it is no change to take back; it is one where it took the place of another bar.
void CChartUndoRedoManager::KeyChanged(CItemBar& bar, const std::wstring& before) {
    const bool isTaken = std::ranges::any_of(m_open.records, [&](const Record& record) {
        return record.kind == UndoKind::RemoveBar && record.item == bar.GetItem().GetHandle() &&
               VariantToKey(record.values[ovBarKey]) == bar.GetKey();
    });
    if (!isTaken || IsUpdating(bar)) return;
    Add([&] {
        Record record{UndoKind::UpdateBar, bar.GetItem().GetHandle(), {bar.GetKeyValue()}, {bar.GetNumber()}};
        record.changes.push_back({ovBarKey, CVariant(before), bar.GetKeyValue()});
        return record;
    });
}

void CChartUndoRedoManager::ItemChanged(CItemBar& bar, CWindowListItem& before) {
    if (!m_isPulling) Add([&] { return undo::ParentChange(bar, before.GetHandle()); });
}

void CChartUndoRedoManager::SummaryDefined(CItemBar& summary, CItemBar& child, const BarDates& before) {
    Add([&] { return undo::Summary(UndoKind::DefineSummaryBars, summary, child, before); });
}

void CChartUndoRedoManager::SummaryUndefining(CItemBar& summary, CItemBar& child) {
    Add([&] { return undo::Summary(UndoKind::UndefineSummaryBars, summary, child, summary.GetDates()); });
}

void CChartUndoRedoManager::BarsGrouped(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {
    Add([&] { return undo::Group(UndoKind::GroupBars, a, b, tie, kept); });
}

void CChartUndoRedoManager::BarsUngrouping(CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {
    Add([&] { return undo::Group(UndoKind::UngroupBars, a, b, tie, kept); });
}

void CChartUndoRedoManager::LinkAdded(CLinkBars& link) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddLink, link); });
}

void CChartUndoRedoManager::LinkRemoving(CLinkBars& link) {
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveLink, link); });
}

void CChartUndoRedoManager::ForgetLink(CLinkBars& link) {
    ForgetUpdates([&](const Snapshot& update) { return update.link == &link; });
}
