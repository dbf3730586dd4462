/*
 * Keeps the steps of a chart in one queue, m_actions, where those below m_done are done and those
 * from m_done on can be done again. Store takes what m_recorder has gathered, merges it with steps
 * that belong to the same update, lets DropNeedless shorten it and appends it in place of the
 * undone steps. Undo and Redo go through Travel and ReplayNext, which replay a step and move
 * m_done across it. An open block puts off Store until it ends. While hosts hear of a replay,
 * m_settled refuses what they try to change in the plan.
 */
#include "bars/undo/undo_manager.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <ranges>
#include <set>
#include <utility>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "bars/following/bar_operation.h"
#include "bars/item/bar_properties.h"
#include "bars/undo/net_changes.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// Not where the same action has made or changed links: these must be there before they go.
void ListRemovedLinksFirst(std::vector<CChartUndoRedoBasicOperation>& records) {
    const auto changesLinks = [](const CChartUndoRedoBasicOperation& record) {
        return record.kind == UndoKind::AddLink || record.kind == UndoKind::UpdateLink ||
               record.kind == UndoKind::UpdateBar || record.kind == UndoKind::ParentChangeBar;
    };
    if (std::ranges::any_of(records, changesLinks)) return;
    // Undo runs backwards, so links listed first come back last, when their bars are there again.
    // Being stable, the partition keeps the order within both groups.
    std::ranges::stable_partition(
        records, [](UndoKind kind) { return kind == UndoKind::RemoveLink; }, &CChartUndoRedoBasicOperation::kind);
}

// The one that has begun before all others; null without any.
const CChartUndoRedoBasicOperation* FindFirstUpdate(const CChartUndoRedoOperation& action) {
    const CChartUndoRedoBasicOperation* first = nullptr;
    for (const CChartUndoRedoBasicOperation& record : action.records) {
        if (record.update && (!first || record.update < first->update)) first = &record;
    }
    return first;
}

// Needs at least one action. The whole begins as the first and takes firstAfter from those that
// follow, so that of the last remains.
CChartUndoRedoOperation Merge(std::vector<CChartUndoRedoOperation> actions) {
    CChartUndoRedoOperation whole = std::move(actions.front());
    for (CChartUndoRedoOperation& next : actions | std::views::drop(1)) {
        whole.firstAfter = next.firstAfter;
        whole.Append(std::move(next));
    }
    return whole;
}

// Hosts needn't begin an update for it.
bool IsRecordedAlone(long property) {
    constexpr long Others[] = {ovBarMove, ovBarKey, ovBarPercent, ovBarPercent100, ovBarParent};
    return TimeToldBy(property) != BarTime::Nothing || std::ranges::count(Others, property);
}

}  // namespace

CChartUndoRedoManager::CChartUndoRedoManager(CChartBars& bars, CLinksBars& links, CNotes& notes)
    : m_bars(bars),
      m_links(links),
      m_notes(notes),
      m_owner(bars.GetOwner()),
      m_marks(bars.GetModel().scheduler.GetMarks()),
      m_recorder(*this, bars, links, notes),
      m_settled(bars.Items()) {
    m_bars.Observers().Add(*this);
    m_bars.Items().Observers().Add(*this);
}

CChartUndoRedoManager::~CChartUndoRedoManager() {
    m_bars.Items().Observers().Remove(*this);
    m_bars.Observers().Remove(*this);
}

CChartUndoRedoManager::Actions CChartUndoRedoManager::Take(size_t first, size_t last) {
    const auto from = m_actions.begin() + first, to = m_actions.begin() + last;
    Actions taken(std::make_move_iterator(from), std::make_move_iterator(to));
    m_actions.erase(from, to);
    // Counts the done steps among those taken: with m_done 5, Take(3, 7) subtracts 5 - 3 = 2 and
    // leaves m_done at 3.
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
    m_settled.Release();
    DeleteLater(new Action(m_recorder.TakeChanges()));
    // The steps are moved out at once, so the queue is empty and m_done is 0 on return, though
    // they are destroyed later.
    DeleteLater(new Actions(Take(0, m_actions.size())));
}

void CChartUndoRedoManager::SetUndoRedoQueueLength(long length) {
    m_length = length;
    if (length == 0) return Forget();
    // A negative length sets no limit. The oldest steps go first: of 5 with a length of 3, Take(0,
    // 2).
    if (length < 0 || m_actions.size() <= static_cast<size_t>(length)) return;
    const Actions gone = Take(0, m_actions.size() - length);
}

void CChartUndoRedoManager::StepEnded() {
    if (!IsBlockOpen()) Store();
}

void CChartUndoRedoManager::ItemAdded(CWindowListItem& item) {
    if (IsInStep()) m_recorder.ItemAdded(item.GetHandle());
}

void CChartUndoRedoManager::ForgetItem(CWindowListItem& item) {
    if (IsInStep()) m_recorder.ItemRemoved(item.GetHandle());
}

void CChartUndoRedoManager::ForgetAllItems() {
    Forget();
    if (IsInStep()) m_recorder.AllItemsRemoved();
}

bool CChartUndoRedoManager::HasChangedSince(long update, unsigned subject) const {
    const auto isSince = [&](const Record& record) { return record.lastUpdate >= update; };
    const auto isOfSubject = [&](const Record& record) { return isSince(record) && record.GetSubject() == subject; };
    for (size_t step = m_done; step > 0; step--) {
        const std::vector<Record>& records = m_actions[step - 1].records;
        if (std::ranges::any_of(records, isOfSubject)) return true;
        // Later steps hold later records, so a step without one since then ends the search.
        if (std::ranges::none_of(records, isSince)) break;
    }
    return false;
}

// The steps that it goes on with: the one that hosts are hearing of, and all since an update of it began. What the user
// has pulled meanwhile remains a step of its own, where nothing else was changed on the same bars and links before, and
// where it brought none to a row that another of the same key had left: that one has to come back first.
CChartUndoRedoManager::Actions CChartUndoRedoManager::TakeBegun(const Action& action) {
    const Record* update = FindFirstUpdate(action);
    const auto isDuring = [&](const Action& step) {
        return update && std::ranges::any_of(step.records | std::views::reverse,
                                             [&](const Record& record) { return record.lastUpdate >= update->update; });
    };
    // What hosts change while a step is announced joins that step, provided that no undone steps
    // follow it.
    const bool isHeardOf = m_isAnnouncing && m_done > 0 && m_done == m_actions.size();
    size_t first = isHeardOf ? m_done - 1 : m_done;
    while (first > 0 && isDuring(m_actions[first - 1])) first--;
    Actions steps = Take(first, m_done), begun;
    if (std::ranges::none_of(steps, &Action::isPulled)) return steps;

    // A pulled step that stays moves ahead of the others, so it takes over the marks from before
    // the oldest of them.
    const std::shared_ptr<ScheduleMarks> marks = steps.front().marks;
    std::set<unsigned> changed;
    std::set<std::pair<HITEM, std::wstring>> leftByBars;  // rows and keys
    const auto keyOf = [](const Record& record) {
        const bool isWhole = record.kind == UndoKind::AddBar || record.kind == UndoKind::RemoveBar;
        // Records of a whole bar hold their values by property number; the others have the key
        // first.
        return VariantToText(record.values[isWhole ? ovBarKey : 0]);
    };
    if (update) changed.insert(update->GetSubject());
    const auto isChanged = [&](const Record& record) {
        const auto has = [&](unsigned number) { return changed.contains(number); };
        const bool hasCome = record.kind == UndoKind::AddBar || record.kind == UndoKind::ParentChangeBar;
        // If a bar with key "A" left row 4 in an earlier step and the pull brought another "A"
        // there, the pull cannot go ahead of that step.
        const bool takesPlace = hasCome && leftByBars.contains({record.item, keyOf(record)});
        return takesPlace || has(record.link) || std::ranges::any_of(record.bars, has);
    };
    for (Action& step : steps) {
        if (step.isPulled && isDuring(step) && std::ranges::none_of(step.records, isChanged)) {
            step.marks = marks;
            m_actions.insert(m_actions.begin() + m_done++, std::move(step));
            continue;
        }
        for (const Record& record : step.records) {
            changed.insert(record.link);
            changed.insert(record.bars.begin(), record.bars.end());
            if (record.kind == UndoKind::RemoveBar) leftByBars.insert({record.item, keyOf(record)});
            if (record.kind == UndoKind::ParentChangeBar) {
                leftByBars.insert({VariantToLong(record.values[1]), keyOf(record)});
            }
        }
        // 0 stands for no link or no second bar, and would make unrelated records match.
        changed.erase(0);
        begun.push_back(std::move(step));
    }
    return begun;
}

void CChartUndoRedoManager::Store() {
    const std::shared_ptr<ScheduleMarks>& marks = m_bars.GetModel().scheduler.GetMarks();
    if (!m_recorder.HasNews() && marks == m_marks) return;  // as after most values of cells
    Action action = m_recorder.TakeChanges();
    // A step carries the marks from before it, while m_marks moves on to the present ones for the
    // next step.
    action.marks = std::exchange(m_marks, marks);
    // The recorder is emptied even if nothing is stored, so that these changes cannot turn up in a
    // later step.
    if (action.IsEmpty() || !IsRecording()) return;
    Actions whole = TakeBegun(action);
    // The records of a single step are taken as settled. Several steps have not been compared with
    // one another, so nothing of them is.
    const size_t settled = whole.size() == 1 ? whole.front().records.size() : 0;
    whole.push_back(std::move(action));
    action = Merge(std::move(whole));
    DropNeedless(action.records, settled);
    // The new change may cancel what it was merged with. Then no step is added, and the undone
    // ones can still be done again.
    if (action.IsEmpty()) return;
    ListRemovedLinksFirst(action.records);
    action.firstAfter = m_owner.GetFirstDate();
    action.pathLook = m_bars.GetModel().scheduler.GetPathLook();
    const Actions undone = Take(m_done, m_actions.size());
    m_actions.push_back(std::move(action));
    m_done = m_actions.size();
    if (m_length > 0) SetUndoRedoQueueLength(m_length);
    // Hosts hear of an update when it ends: what they make of it would disturb them while they store its values.
    const Action& stored = m_actions.back();
    const auto isHalfDone = [&](const Record& record) {
        return !record.update && m_recorder.IsUpdating(record.GetSubject());
    };
    if (stored.isPulled || !std::ranges::all_of(stored.records, isHalfDone)) NotifyUpdate();
}

void CChartUndoRedoManager::NotifyUpdate() {
    if (m_isAnnouncing) return;
    // Declared before changing, so it is still set when that ends. A Store by handlers meanwhile
    // announces nothing, and its changes join this step through TakeBegun.
    const CFlagScope announcing(m_isAnnouncing);
    const CChartChanging changing(m_bars.GetModel(), ovUndoRedoUpdate);
}

bool CChartUndoRedoManager::Replay(Action& action, CUndoSubjects& subjects, ::Replay direction) {
    const bool isUndo = direction == ::Replay::Undo, hadRecords = !action.records.empty();
    const auto turn = [&] {
        if (!isUndo) return;
        std::ranges::reverse(action.records);
        std::ranges::reverse(action.swaps);
    };
    // Turned for undoing and turned back below, so the records rest in the order of their making,
    // whichever way the step was last replayed.
    turn();
    {
        CUndoReplay replay(m_bars, m_links, m_notes, subjects, direction);
        // Records that cannot be done drop out of the step. If none is left, the result is false
        // and ReplayNext removes the step.
        std::erase_if(action.records, [&](Record& record) { return !replay.Do(record); });
        replay.PutDates();
    }
    for (const auto& swap : action.swaps) swap();
    turn();
    const DATE first = isUndo ? action.firstBefore : action.firstAfter;
    if (first != m_owner.GetFirstDate()) m_owner.SetFirstDate(first);
    if (hadRecords ? action.records.empty() : action.swaps.empty()) return false;
    CScheduler& scheduler = m_bars.GetModel().scheduler;
    // The exchange puts in the marks from the other side of the step and keeps the present ones
    // for the way back. It is left out if the path look has changed since the step was stored.
    if (action.pathLook == scheduler.GetPathLook()) {
        scheduler.PutMarks(std::exchange(action.marks, scheduler.GetMarks()));
    }
    // Keeps the next Store from taking the exchanged marks for news.
    m_marks = scheduler.GetMarks();
    return true;
}

bool CChartUndoRedoManager::MayReplay() const {
    return IsRecording() && !m_recorder.IsPulling() && !m_bars.Steps().AreUnderWay();
}

void CChartUndoRedoManager::ReplayNext(::Replay direction) {
    const CFlagScope replaying(m_isReplaying);
    CUndoSubjects subjects(m_bars, m_links);
    const bool isUndo = direction == ::Replay::Undo;
    while (isUndo ? m_done > 0 : CanRedo()) {
        // Makes m_done the index of the step to undo; for redo it is that already. With 3 of 5
        // done, undo takes index 2, and a redo after it takes 2 again.
        if (isUndo) m_done--;
        Action action = std::move(m_actions[m_done]);  // handlers may empty the queue
        const bool applied = Replay(action, subjects, direction);
        // The moved step has left its place in the queue, so a shorter queue means that it was
        // emptied meanwhile, and the step is dropped.
        if (m_done >= m_actions.size()) return;
        if (applied) {
            m_actions[m_done] = std::move(action);
            if (!isUndo) m_done++;
            return;
        }
        // A step without effect goes, and the loop tries the next one.
        m_actions.erase(m_actions.begin() + m_done);
    }
}

bool CChartUndoRedoManager::ReplayAndTell(::Replay direction) {
    CBarOperation operation(m_bars);
    ReplayNext(direction);
    // Fetched before Tell, since handlers may set bars back while they are told, which the
    // comparison below has to find.
    const std::vector<BarChange> moved = operation.GetMoved();
    operation.Tell();
    const auto isBack = [](const BarChange& change) {
        return !change.bar->IsRemoved() && change.bar->GetDates() == change.before;
    };
    return std::ranges::none_of(moved, isBack);
}

void CChartUndoRedoManager::Travel(BarOperationEnum operation, ::Replay direction) {
    PROTECTDELETEDOBJECT protect;
    // Declared before the changes, so that the plan is still held when these end.
    const CFlagScope travelling(m_isTravelling), settled = m_settled.Hold();
    m_recorder.SettleUpdates();
    const CChange selected(m_bars.GetModel().selection.Changes());
    const CToldChange changing(m_owner, operation);
    // If a moved bar has its old dates again after the telling, the step is withdrawn as a whole
    // by going the other way.
    if (!ReplayAndTell(direction)) ReplayAndTell(direction == ::Replay::Undo ? ::Replay::Redo : ::Replay::Undo);
}

void CChartUndoRedoManager::Undo() {
    if (!MayReplay()) return;
    // What a block has gathered so far becomes a step first, so that this call takes it back.
    if (IsInBlock()) Store();
    if (m_done > 0) Travel(ovUndo, ::Replay::Undo);
}

void CChartUndoRedoManager::Redo() {
    if (MayReplay() && CanRedo()) Travel(ovRedo, ::Replay::Redo);
}

bool CChartUndoRedoManager::Refuses(const CItemBar& bar, long property) {
    const bool isRecorded = IsPlanSettled() && (IsRecordedAlone(property) || m_recorder.IsUpdating(bar.GetNumber()));
    // Asked last, since m_settled counts the question as a try.
    return isRecorded && m_settled.Refuses({bar.GetItem().GetHandle()}, bar.GetKey());
}

bool CChartUndoRedoManager::Refuses(const CLinkBars& link, long property) {
    const bool isRecorded = property <= ovLinkEndBar || property == ovLinkKey || property == ovLinkGroupBars;
    const bool isHeld = IsPlanSettled() && (isRecorded || m_recorder.IsUpdating(link.GetNumber()));
    return isHeld && m_settled.Refuses({0}, link.GetKey());
}

std::vector<size_t> CChartUndoRedoManager::Listed(bool isUndo) const {
    std::vector<size_t> actions;
    // With 3 of 5 actions done, undo lists 2, 1, 0 and redo 3, 4, so the next one to be replayed
    // comes first.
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
            // A negative count does not match and sets no limit; 0 lists the matching records of
            // the next action alone, by the break below.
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
        // An action without records is meant if the kind is open and the count not used up.
        const bool isMeant = !records.empty() || (kind < 0 && count != 0);
        auto last = records.begin();
        // The count runs on from action to action; a negative one removes without limit.
        for (; last != records.end() && count != 0; ++last, count--) {
            if (kind >= 0 && static_cast<long>(last->kind) != kind) break;
        }
        std::move(records.begin(), last, std::back_inserter(gone));
        records.erase(records.begin(), last);
        if (isMeant && records.empty()) emptied.push_back(action);
    }
    // From the highest index down, so that erasing one leaves the other indexes right.
    std::ranges::sort(emptied, std::greater());
    for (size_t action : emptied) {
        m_actions.erase(m_actions.begin() + action);
        if (isUndo) m_done--;
    }
}

void CChartUndoRedoManager::UndoRemoveAction(long kind, long count) { Remove(true, kind, count); }
void CChartUndoRedoManager::RedoRemoveAction(long kind, long count) { Remove(false, kind, count); }

void CChartUndoRedoManager::GroupUndoRedoActions(long count) {
    // A count above m_done means all done steps. With 5 done and a count of 3, steps 2 to 4 become
    // step 2, and m_done is 3.
    const size_t merged = std::min<size_t>(std::max(count, 0L), m_done);
    if (merged < 2) return;
    const size_t first = m_done - merged;
    Action whole = Merge(Take(first, m_done));
    m_actions.insert(m_actions.begin() + first, std::move(whole));
    m_done = first + 1;
    NotifyUpdate();
}

void CChartUndoRedoManager::StartBlockUndoRedo() { m_blocks++; }

void CChartUndoRedoManager::EndBlockUndoRedo() {
    // An end without a start is ignored, so the count does not fall below 0.
    if (m_blocks == 0) return;
    m_blocks--;
    StoreAfterBlock();
}

void CChartUndoRedoManager::StoreAfterBlock() {
    // With steps still under way, the storing is left to StepEnded.
    if (!IsBlockOpen() && !m_bars.Steps().AreUnderWay()) Store();
}
