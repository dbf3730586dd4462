#include "bars/undo/undo_manager.h"

#include <algorithm>

#include "platform/deferred_deletion.h"

namespace {

constexpr const wchar_t* LineEnd = L"\r\n";

void AddLine(std::wstring& text, const std::wstring& line) {
    if (!text.empty()) text += LineEnd;
    text += line;
}

}  // namespace

std::wstring CChartUndoRedoOperation::GetText() const {
    if (records.size() == 1) return records.front().GetText();
    std::wstring text = L"StartBlock";
    for (auto record = records.rbegin(); record != records.rend(); ++record) AddLine(text, record->GetText());
    AddLine(text, L"EndBlock");
    return text;
}

CChartUndoRedoManager::CChartUndoRedoManager(CChartBars& bars, CLinksBars& links, IUndoView& view)
    : m_bars(bars), m_links(links), m_view(view) {
    m_bars.Observers().Add(*this);
    m_links.Observers().Add(*this);
}

CChartUndoRedoManager::~CChartUndoRedoManager() {
    m_links.Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

void CChartUndoRedoManager::SetAllowUndoRedo(bool allow) {
    m_isAllowed = allow;
    m_actions.clear();
    m_done = 0;
    m_open = {};
    m_blocks = 0;
}

void CChartUndoRedoManager::SetUndoRedoQueueLength(long length) {
    m_length = length;
    if (length < 0 || m_actions.size() <= static_cast<size_t>(length)) return;
    const size_t surplus = m_actions.size() - length;
    m_actions.erase(m_actions.begin(), m_actions.begin() + surplus);
    m_done -= std::min(m_done, surplus);
}

// `make` is called only while it records.
template <class Make>
void CChartUndoRedoManager::Add(Make make) {
    if (!GetAllowUndoRedo()) return;
    const CChange step(m_bars.Steps());
    const bool isFirst = m_open.records.empty();
    m_open.records.push_back(make());
    if (isFirst) m_open.firstBefore = m_view.GetFirstDate();  // this may lay out, and a handler remove the bar
}

void CChartUndoRedoManager::StepEnded() {
    if (m_blocks == 0) Store();
}

void CChartUndoRedoManager::Store() {
    if (m_open.records.empty()) return;
    Action action = std::move(m_open);
    m_open = {};
    if (!GetAllowUndoRedo()) return;
    // Links come back when their bars are there again.
    std::stable_partition(action.records.begin(), action.records.end(),
                          [](const Record& record) { return record.kind == UndoKind::RemoveLink; });
    action.firstAfter = m_view.GetFirstDate();
    m_actions.erase(m_actions.begin() + m_done, m_actions.end());
    m_actions.push_back(std::move(action));
    m_done = m_actions.size();
    if (m_length > 0) SetUndoRedoQueueLength(m_length);
    NotifyUpdate();
}

void CChartUndoRedoManager::NotifyUpdate() {
    m_bars.GetOwner().StartChanging(ovUndoRedoUpdate);
    m_bars.GetOwner().EndChanging(ovUndoRedoUpdate);
}

bool CChartUndoRedoManager::Replay(Action& action, ::Replay direction) {
    {
        CUndoReplay replay(m_bars, m_links, direction);
        const auto isGone = [&](Record& record) { return !replay.Do(record); };
        std::vector<Record>& records = action.records;
        if (direction == ::Replay::Undo) std::ranges::reverse(records);
        std::erase_if(records, isGone);
        if (direction == ::Replay::Undo) std::ranges::reverse(records);
    }
    const DATE first = direction == ::Replay::Undo ? action.firstBefore : action.firstAfter;
    if (first != m_view.GetFirstDate()) m_view.SetFirstDate(first);
    return !action.records.empty();
}

void CChartUndoRedoManager::Undo() {
    if (!GetAllowUndoRedo() || !CanUndo()) return;
    PROTECTDELETEDOBJECT protect;
    m_bars.GetOwner().StartChanging(ovUndo);
    m_isReplaying = true;
    while (CanUndo()) {
        Action action = std::move(m_actions[--m_done]);  // handlers may empty the queue
        const bool applied = Replay(action, ::Replay::Undo);
        if (m_done >= m_actions.size()) break;
        m_actions[m_done] = std::move(action);
        if (applied) break;
        m_actions.erase(m_actions.begin() + m_done);
    }
    m_isReplaying = false;
    m_bars.GetOwner().EndChanging(ovUndo);
}

void CChartUndoRedoManager::Redo() {
    if (!GetAllowUndoRedo() || !CanRedo()) return;
    PROTECTDELETEDOBJECT protect;
    m_bars.GetOwner().StartChanging(ovRedo);
    m_isReplaying = true;
    while (CanRedo()) {
        Action action = std::move(m_actions[m_done]);
        const bool applied = Replay(action, ::Replay::Redo);
        if (m_done >= m_actions.size()) break;
        m_actions[m_done] = std::move(action);
        if (applied) {
            m_done++;
            break;
        }
        m_actions.erase(m_actions.begin() + m_done);
    }
    m_isReplaying = false;
    m_bars.GetOwner().EndChanging(ovRedo);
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
    for (size_t action : Listed(isUndo)) {
        std::vector<Record>& records = m_actions[action].records;
        auto last = records.begin();
        for (; last != records.end() && count != 0; ++last, count--) {
            if (kind >= 0 && static_cast<long>(last->kind) != kind) break;
        }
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
        target.firstAfter = m_actions[action].firstAfter;
    }
    m_actions.erase(m_actions.begin() + first + 1, m_actions.begin() + m_done);
    m_done = first + 1;
    NotifyUpdate();
}

void CChartUndoRedoManager::StartBlockUndoRedo() {
    if (GetAllowUndoRedo()) m_blocks++;
}

void CChartUndoRedoManager::EndBlockUndoRedo() {
    if (!GetAllowUndoRedo() || m_blocks == 0) return;
    if (--m_blocks == 0 && !m_bars.Steps().AreUnderWay()) Store();
}

void CChartUndoRedoManager::EndPull(const CBarPlaces& before) {
    m_isPulling = false;
    const CChange step(m_bars.Steps());
    before.ForEachTaken([&](CItemBar& bar, CWindowListItem& item) { ItemChanged(bar, item); });
    BarsChanged(before.GetMoved());
}

long CChartUndoRedoManager::Keep(Snapshot snapshot) {
    m_updates.emplace(++m_lastUpdate, std::move(snapshot));
    return m_lastUpdate;
}

long CChartUndoRedoManager::StartUpdate(CItemBar& bar) {
    return GetAllowUndoRedo() ? Keep({&bar, nullptr, undo::PropertiesOf(bar)}) : 0;
}

long CChartUndoRedoManager::StartUpdate(CLinkBars& link) {
    return GetAllowUndoRedo() ? Keep({nullptr, &link, undo::PropertiesOf(link)}) : 0;
}

void CChartUndoRedoManager::EndUpdate(long update) {
    const auto at = m_updates.find(update);
    if (at == m_updates.end()) return;
    const Snapshot before = std::move(at->second);
    m_updates.erase(at);
    Record record = before.bar ? undo::Update(UndoKind::UpdateBar, before.bar->GetItem().GetHandle(),
                                              before.bar->GetKeyValue(), before.values, undo::PropertiesOf(*before.bar))
                               : undo::Update(UndoKind::UpdateLink, 0, before.link->GetKeyValue(), before.values,
                                              undo::PropertiesOf(*before.link));
    if (!record.changes.empty()) Add([&] { return std::move(record); });
}

bool CChartUndoRedoManager::IsUpdating(const CItemBar& bar) const {
    return std::ranges::any_of(m_updates, [&](const auto& update) { return update.second.bar == &bar; });
}

void CChartUndoRedoManager::BarAdded(CItemBar& bar) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddBar, bar); });
}

void CChartUndoRedoManager::BarRemoving(CItemBar& bar) {
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveBar, bar); });
}

void CChartUndoRedoManager::ForgetBar(CItemBar& bar) {
    std::erase_if(m_updates, [&](const auto& update) { return update.second.bar == &bar; });
}

// Summaries only follow, and will do so again.
void CChartUndoRedoManager::BarsChanged(const std::vector<BarChange>& changes) {
    if (m_isPulling) return;
    const CChange step(m_bars.Steps());
    for (const BarChange& change : changes) {
        if (!change.bar->IsSummary() && !IsUpdating(*change.bar)) Add([&] { return undo::Move(change); });
    }
}

void CChartUndoRedoManager::PercentChanged(CItemBar& bar, double before) {
    if (!IsUpdating(bar)) Add([&] { return undo::Percent(bar, before); });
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

void CChartUndoRedoManager::BarsGrouped(CItemBar& a, CItemBar& b, const SGroupBar& tie) {
    Add([&] { return undo::Group(UndoKind::GroupBars, a, b, tie); });
}

void CChartUndoRedoManager::BarsUngrouping(CItemBar& a, CItemBar& b, const SGroupBar& tie) {
    Add([&] { return undo::Group(UndoKind::UngroupBars, a, b, tie); });
}

void CChartUndoRedoManager::LinkAdded(CLinkBars& link) {
    Add([&] { return undo::AddOrRemove(UndoKind::AddLink, link); });
}

void CChartUndoRedoManager::LinkRemoving(CLinkBars& link) {
    Add([&] { return undo::AddOrRemove(UndoKind::RemoveLink, link); });
}

void CChartUndoRedoManager::ForgetLink(CLinkBars& link) {
    std::erase_if(m_updates, [&](const auto& update) { return update.second.link == &link; });
}
