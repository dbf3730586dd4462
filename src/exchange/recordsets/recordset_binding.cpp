#include "exchange/recordsets/recordset_binding.h"

#include <algorithm>
#include <map>
#include <utility>

#include "bars/chart_model.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/com/error.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"
#include "platform/refresh.h"

namespace {

// The recordset of whose selected row some host hears again, in any list.
thread_local const IDispatch* toldAgain = nullptr;

// Others may have deleted it since the recordset was opened.
bool IsOfDeletedRecord(const ComError& error) {
    constexpr DWORD Deleted = 0x80040E23, DeletedInDao = 0x800A0C5F, NoCurrentRecord = 0x800A0BCD;
    const DWORD code = error.Code();
    return code == Deleted || code == DeletedInDao || code == NoCurrentRecord;
}

}  // namespace

// The field of a record, beside the cell that shows it at present.
class CRecordsetBinding::CPlace final : public IEditedPlace {
public:
    CPlace(CRecordsetBinding& binding, RecordField field) : m_binding(binding), m_field(std::move(field)) {}

    CWindowListCell* FindCell() override {
        CListModel& model = m_binding.m_list.Model();
        const bool isShown = m_binding.GetSource() == m_field.recordset.Object();
        const CWindowListItem* item = isShown ? model.items.FindItem(m_binding.m_rows.RowOf(m_field.name)) : nullptr;
        for (long i = 0; item && i < model.columns.GetCount(); i++) {
            if (model.columns.GetColumn(i)->boundFieldIndex == m_field.field) return item->GetCell(i);
        }
        return nullptr;
    }
    void Put(const VARIANT& value) override { m_binding.Put(m_field, value); }

    void LookAgain() {
        if (const auto record = m_binding.m_rows.NameOf(m_field.row)) m_field.name = *record;
    }

private:
    CRecordsetBinding& m_binding;
    RecordField m_field;
};

CRecordsetBinding::CRecordsetBinding(CListWithChart& view)
    : m_list(view.List()), m_bars(view.ChartModel().bars), m_rows(view), m_user(view.List()) {
    m_list.Model().items.Observers().Add(*this);
    m_list.Model().columns.Observers().Add(*this);
    m_bars.Observers().Add(*this);
}

CRecordsetBinding::~CRecordsetBinding() {
    Disconnect();
    m_bars.Observers().Remove(*this);
    m_list.Model().columns.Observers().Remove(*this);
    m_list.Model().items.Observers().Remove(*this);
}

void CRecordsetBinding::AfterColumnRemoved() {
    if (m_list.Model().columns.GetCount() == 0) Disconnect();
}

void CRecordsetBinding::Disconnect() {
    if (const ComPtr<CRecordsetSink> sink = std::move(m_sink)) sink->Disconnect();
    m_recordset.reset();
    m_isClosed = false;
    m_isResting = false;
    m_isOnNone = false;
    m_rows.Clear();
    m_step.reset();
}

void CRecordsetBinding::Bind(IUnknown* source) {
    if (m_doing == Doing::Loading) throw ComError(DISP_E_EXCEPTION, L"Another recordset is being loaded.");
    std::optional<CRecordset> recordset;
    if (source) recordset.emplace(*source);
    const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Layout);
    const bool wasTyping = m_user.IsBusy();
    const CUsersPlace::Left left = LeaveRows();
    const bool isSame = recordset && recordset->Object() == GetSource();
    ShowAll(recordset);
    if (isSame && m_recordset) Settle(left, wasTyping);
}

// What is typed is stored at once. The recordset stays where the program has led it.
CUsersPlace::Left CRecordsetBinding::LeaveRows() {
    HearNews();
    std::optional<CKeptRecord> kept;
    if (m_recordset) kept.emplace(*m_recordset);
    const CValueScope now(m_doing, Doing::Nothing);
    CUsersPlace::Left left = m_user.Leave(m_rows);
    LookAgain();
    return left;
}

// Records may be known by what they held last.
void CRecordsetBinding::LookAgain() {
    for (const auto& one : m_places) {
        if (const auto place = one.lock()) place->LookAgain();
    }
    m_writer.LookAgain([this](HITEM row) { return m_rows.NameOf(row); });
}

void CRecordsetBinding::ShowAll(std::optional<CRecordset> recordset) {
    const CValueScope loading(m_doing, Doing::Loading);
    if (recordset && recordset->IsAdo() && (detectAddNew || detectDelete) && !recordset->HasClientCursor()) {
        m_list.Notifications().OnError(0,
                                       L"The CursorLocation property of the recordset should be adUseClient. "
                                       L"CursorLocation= adUseClient");
    }

    Disconnect();
    m_list.Model().Clear();
    if (recordset) {
        m_recordset = recordset;
        m_rows.AddColumns(*recordset);
        try {
            Load(*recordset);
        } catch (const ComError&) {
            Connect();  // the rows that came belong to their records
            throw;
        }
        Connect();
    }
}

// Who has chosen last, leads. The program has where it led the recordset on from its first record, on which that stands
// after it was read anew. Whoever is typing stays.
void CRecordsetBinding::Settle(const CUsersPlace::Left& left, bool wasTyping) {
    const HITEM row = CurrentRow();
    const auto isOnIt = [&](const RecordName& record) { return m_rows.RowOf(record) == row; };
    const bool isHis = (left.focus && isOnIt(*left.focus)) || std::ranges::any_of(left.selected, isOnIt);
    const bool isLed = row && !isHis && !wasTyping && !m_rows.IsFirst(row);
    m_restingOn = row;
    if (!isLed && Return(left)) return;
    m_isResting = false;
    const bool isChosen = isLed || (!wasTyping && !left.selected.empty());
    CWindowListItem* item = isChosen ? m_list.Model().items.FindItem(row) : nullptr;
    if (item) m_user.Follow(item);
    m_user.Choose();
}

HITEM CRecordsetBinding::CurrentRow() {
    HITEM row = 0;
    Guarded([&] { row = m_recordset->IsBehindLast() ? 0 : m_rows.RowOf(m_recordset->Name()); });
    return row;
}

bool CRecordsetBinding::Return(const CUsersPlace::Left& left) {
    const CValueScope following(m_doing, Doing::Following);
    const CFlagScope returning(m_isReturning);
    m_isOnNone = false;
    m_isResting |= !left.selected.empty();
    return m_user.Return(left, m_rows);
}

// Not before the records are loaded: it would tell of every step.
void CRecordsetBinding::Connect() {
    if (!m_recordset || !m_recordset->IsAdo()) return;
    m_sink = MakeObject<CRecordsetSink>([this](RecordsetChange change) { OnChange(change); });
    m_sink->Connect(*m_recordset->Object().Get());
}

// Handlers of events may end the link.
void CRecordsetBinding::Load(CRecordset& recordset) {
    if (!recordset.IsOpen()) return;
    const CKeptRecord kept(recordset);
    const CFlagScope quiet(m_bars.Cells().areQuiet);
    std::vector<CDatabaseObject> fields = recordset.Fields();
    for (bool isThere = recordset.MoveFirst(); isThere && m_recordset; isThere = recordset.MoveNext()) {
        try {
            m_rows.Add(recordset, fields);
        } catch (const ComError& error) {
            if (!IsOfDeletedRecord(error)) throw;
        }
    }
    // The libraries of DAO don't tell when records are read anew, so it is never sure that bookmarks still hold.
    if (recordset.IsAdo()) m_rows.TrustBookmarks();
    m_list.Model().items.SortKeys().areItemsNew = true;
    if (m_list.Model().filter.IsOn()) m_list.Model().filter.ChooseItems();
}

std::optional<RecordField> CRecordsetBinding::FieldOf(CellName name) {
    const CWindowListItem* item = m_recordset ? m_list.Model().items.FindItem(name.item) : nullptr;
    const CWindowListColumnInfo* column = item ? m_list.Model().columns.GetColumn(name.column) : nullptr;
    const long field = column ? column->boundFieldIndex : -1;
    const std::optional<RecordName> record = field < 0 ? std::nullopt : m_rows.NameOf(name.item);
    if (!record) return {};
    return RecordField{{name.item, *m_recordset, *record}, field, item->GetCell(name.column)->GetValue()};
}

std::shared_ptr<IEditedPlace> CRecordsetBinding::PlaceOf(CellName cell) {
    std::optional<RecordField> field = FieldOf(cell);
    if (!field) return nullptr;
    // Programs that hear of the value stamp the record. Who ticks a box elsewhere stays in his row.
    if (IsSelected(m_list.Model().items.FindItem(cell.item)) && field->recordset.CanBeLeft()) {
        const CValueScope moving(m_doing, Doing::Moving);
        Guarded([&] { field->recordset.MoveTo(field->name); });
    }
    std::erase_if(m_places, [](const auto& place) { return place.expired(); });
    const auto place = std::make_shared<CPlace>(*this, *std::move(field));
    m_places.push_back(place);
    return place;
}

void CRecordsetBinding::Edit(CellName name, VARIANT& value, const std::function<void()>& tell) {
    const std::optional<RecordField> field = FieldOf(name);
    if (field) m_writer.Await(*field);
    {
        const CValueScope act = m_writer.BeginAct();
        const CFlagScope telling = m_user.BeginTelling();
        if (field && !m_step) m_step.emplace(m_bars.GetModel().undoRedo);
        tell();
    }
    HearNews();  // a program may have stored in the same record
    if (field) Put(*field, value);
}

void CRecordsetBinding::Put(const RecordField& field, const VARIANT& value) {
    m_writer.Put(field, value);
    AwaitEnd();
}

void CRecordsetBinding::CellsAreTold(const std::vector<BarPlace>& before) {
    if (!m_recordset) return;
    m_writer.Remember(before);
    AwaitEnd();
}

void CRecordsetBinding::AwaitEnd() {
    constexpr unsigned Awaited = 1;
    m_list.Model().items.Edits().Tell(Awaited);
}

// While others change a record, the recordset must not leave it: all but that one wait.
void CRecordsetBinding::EditsEnded() {
    if (m_isWriting) return;
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    const CFlagScope writing(m_isWriting);
    const bool isFollowing = m_doing == Doing::Following;
    const auto mayWrite = [&](EditedRecord& record) { return !isFollowing || record.recordset.IsOn(record.name); };
    for (;;) {
        std::optional<EditedAct> act = m_writer.Take(mayWrite);
        if (!act) break;
        Write(*act);
        m_bars.Cells().Tell();  // what follows where one was refused
    }
    if (!isFollowing) m_step.reset();
}

void CRecordsetBinding::Write(EditedAct& act) {
    std::optional<ComError> refused;
    {
        const CValueScope moving(m_doing, Doing::Moving);
        std::set<HITEM> rows;
        std::map<IDispatch*, CKeptRecord> kept;
        for (const EditedRecord& record : act.records) {
            rows.insert(record.row);
            kept.try_emplace(record.recordset.Object().Get(), record.recordset);
        }
        const CValueScope written(m_written, std::move(rows));
        try {
            StoreWhole(act.records);
        } catch (const ComError& error) {
            refused = error;
        }
    }
    if (refused) m_bars.Cells().PutBack(act.bars);
    for (EditedRecord& record : act.records) ShowWritten(record, refused.has_value());
    if (!refused) return;
    const CFlagScope telling = BeginTelling();
    m_list.Notifications().OnError(refused->Code(), refused->Text());
}

void CRecordsetBinding::ShowWritten(EditedRecord& record, bool isRefused) {
    if (!m_list.Model().items.FindItem(record.row)) {
        record.row = record.recordset.Object() == GetSource() ? m_rows.RowOf(record.name) : 0;
    }
    const CValueScope known(m_bars.Cells().source, isRefused ? record.row : 0);
    if (!record.values.empty()) return m_rows.Show(record.row, record.values);
    if (isRefused) m_rows.PutBack(record);
}

// A program that reads all anew as it hears of the focus needn't hear of it again.
void CRecordsetBinding::FocusChanged(const std::function<void()>& tell) {
    if (m_isTellingFocus && (m_isReturning || m_doing == Doing::Loading)) return;
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    const CFlagScope telling(m_isTellingFocus);
    const CValueScope leading(m_isReturning, false);  // where the program itself leads the focus is news
    tell();
}

void CRecordsetBinding::SelectionChanged(const std::function<void()>& tell) {
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    const IDispatch* again = m_isResting ? GetSource().Get() : toldAgain;
    if (!FollowSelection()) return;
    {
        const CFlagScope telling(m_isTelling);
        const CValueScope tellingAgain(toldAgain, again);
        tell();
    }
    if (m_isResting && MayGo()) FollowSelection();  // a program that adds up all records then needn't hear of it again
}

bool CRecordsetBinding::FollowSelection() {
    if (m_doing == Doing::Loading || m_doing == Doing::Moving) m_isResting = true;
    if (m_doing != Doing::Nothing) return !m_isResting;
    m_user.Choose();
    m_isResting = false;
    m_isOnNone = false;
    HearNews();
    const CWindowListItem* item = m_recordset ? m_list.Model().items.Selection().At(0) : nullptr;
    const std::optional<RecordName> record = item ? m_rows.NameOf(item->GetHandle()) : std::nullopt;
    if (!record) return true;
    CRecordset recordset = *m_recordset;
    try {
        const CValueScope moving(m_doing, Doing::Moving);
        // Where the record has gone it stands on none: the program would take the one before for it.
        if (recordset.IsOpen() && !recordset.LosesEdits() && !recordset.MoveTo(*record)) recordset.MoveBehindLast();
    } catch (const ComError& error) {
        // Of DAO no move stores anything: a program may have closed what it had only to show.
        if (recordset.IsAdo()) m_list.Notifications().OnError(error.Code(), error.Text());
    }
    WriteFollowers();  // the record that it left may have been written by that
    return true;
}

// DAO tells nobody what the program has changed in a record. Where nothing is counted, that is known by what it holds.
void CRecordsetBinding::HearNews() {
    if (!m_recordset || m_recordset->IsAdo() || m_user.IsBusy()) return;
    CRecordset recordset = *m_recordset;
    Guarded([&] {
        const HITEM row = recordset.IsAtRest() ? m_rows.RowOf(recordset.Name()) : 0;
        const std::optional<RecordName> record = m_rows.NameOf(row);
        if (!record || !record->look) return;
        const std::vector<CVariant> values = recordset.Read();
        if (LookOf(values) == record->look) return;
        const CValueScope known(m_bars.Cells().source, row);
        m_rows.Show(row, values, m_writer.Find(row));
        LookAgain();
    });
}

void CRecordsetBinding::LeadBack() {
    if (m_isResting) return m_list.Notifications().OnSelectionChanged();
    FollowSelection();
}

void CRecordsetBinding::EditorClosed(const std::function<void()>& tell) {
    LeadBack();
    {
        const CFlagScope telling = m_user.BeginTelling();
        tell();
    }
    if (MayGo()) LeadBack();
}

// What couldn't be written within an event of the recordset is written now.
void CRecordsetBinding::LaidOut() {
    if (!m_bars.IsOperating() && !m_user.IsBusy()) WriteFollowers();
    // A program would take the selected row for it. Until now it may still have copied one after the other.
    if (!m_user.IsBusy() && std::exchange(m_isOnNone, false)) m_list.Model().items.Selection().Clear();
    if (!m_isResting || !MayGo()) return;
    // Behind the last record it stays: led back, a loop that lets messages through would begin again. Only one that ran
    // as a program heard of the selection is over by now.
    if ((m_isTelling || !m_isReadInEvent) && m_recordset->GetPlace().isBehind) return;
    if (IsLedOn()) return OnChange(RecordsetChange::Moved);
    LeadBack();
}

// The libraries of DAO don't tell of it.
bool CRecordsetBinding::IsLedOn() {
    if (m_recordset->IsAdo() || m_user.IsBusy()) return false;
    const HITEM row = CurrentRow();
    const CWindowListItem* item = m_list.Model().items.FindItem(row);
    return item && row != m_restingOn && !m_rows.IsFirst(row) && !IsSelected(item);
}

bool CRecordsetBinding::IsSelected(const CWindowListItem* row) const {
    return row && m_list.Model().items.Selection().IsSelected(*row);
}

bool CRecordsetBinding::MayGo() { return m_doing == Doing::Nothing && m_recordset && m_recordset->CanBeLeft(); }

void CRecordsetBinding::OnChange(RecordsetChange change) {
    if (m_doing == Doing::Loading || !m_recordset) return;
    const bool wasClosed = std::exchange(m_isClosed, change == RecordsetChange::Closed);
    if (wasClosed && change == RecordsetChange::Moved) return;  // opened again, it stands on its first record
    const bool isPassing = m_doing == Doing::Moving || CKeptRecord::IsOf(*m_recordset);
    if (isPassing && change == RecordsetChange::Moved) return;
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    {
        const CRefreshScope refresh(m_list.RefreshLock());
        CRecordset recordset = *m_recordset;  // handlers of events may end the link
        {
            const CValueScope following(m_doing, Doing::Following);
            const bool wasAdding = m_added != 0;
            Show(change, recordset);
            // A new record comes to rest as well.
            if (!isPassing && change == RecordsetChange::Changed) {
                FollowMove(recordset);
                if (wasAdding && !m_added) m_user.Choose();  // whoever reads through all records now comes back to it
            }
        }
        WriteFollowers();
    }
    m_user.Followed();
}

void CRecordsetBinding::Show(RecordsetChange change, CRecordset& recordset) {
    switch (change) {
        case RecordsetChange::Changed:
            return ShowChanged(recordset);
        case RecordsetChange::Leaving:
            m_leaving = m_rows.RowOf(recordset.Name());
            return;
        case RecordsetChange::Deleted:
            return RemoveDeleted();
        case RecordsetChange::Moved:
            return FollowMove(recordset);
        case RecordsetChange::Requeried:
            return LoadAgain(recordset);
        case RecordsetChange::Closed:
            return Close();
    }
}

// Bars that follow, as phases do, have told nobody of it yet.
void CRecordsetBinding::WriteFollowers() {
    const bool isWaiting = !m_writer.IsIdle() || m_bars.Cells().HasNews();
    if ((!isWaiting && !m_step) || !MayGo()) return;
    if (isWaiting) {
        const CValueScope moving(m_doing, Doing::Moving);
        if (!m_recordset->CanMove()) return m_list.Model().items.GetOwner().RefreshAll(Refresh::Paint);
    }
    {
        const CChange edits(m_list.Model().items.Edits(), !m_writer.IsIdle());
        m_bars.Cells().Tell();
    }
    m_step.reset();
}

void CRecordsetBinding::ShowAdded(CRecordset& recordset) {
    if (!detectAddNew) return;
    std::vector<CDatabaseObject> fields = recordset.Fields();
    CWindowListItem* item = m_list.Model().items.FindItem(m_rows.Add(recordset, fields));
    m_added = item ? item->GetHandle() : 0;
    if (!item || m_user.IsBusy()) return;
    m_list.Model().items.Focus().SetItem(item);
    m_list.EnsureVisible(*item);
}

// Whoever tells of a new record may do so before it can be read, or after it has gone on to the next.
void CRecordsetBinding::ShowChanged(CRecordset& recordset) {
    const HITEM row = m_rows.RowOf(recordset.Name());
    if (!row) return ShowAdded(recordset);
    if (m_written.contains(row)) return;  // what we write is shown as it is done
    if (!m_step) m_step.emplace(m_bars.GetModel().undoRedo);
    const CValueScope known(m_bars.Cells().source, row);
    m_rows.Show(row, recordset.Read(), m_writer.Find(row));
    if (row != m_added || !recordset.IsAtRest()) return;
    m_added = 0;
    CWindowListItem* item = m_list.Model().items.FindItem(row);
    if (item && m_list.Model().items.Groups().IsGrouped()) m_list.Model().items.Groups().MoveToTop(*item);
}

void CRecordsetBinding::LoadAgain(CRecordset& recordset) {
    m_rows.DoubtBookmarks();
    const CUsersPlace::Left left = LeaveRows();
    if (!m_recordset || m_recordset->Object() != recordset.Object()) return;  // handlers have heard of what was typed
    const bool wasResting = m_isResting;
    {
        const CValueScope loading(m_doing, Doing::Loading);
        m_list.Model().items.RemoveAllItems();
        m_rows.Clear();
        try {
            Load(recordset);
        } catch (const ComError& error) {
            m_list.Notifications().OnError(error.Code(), error.Text());
        }
    }
    Return(left);
    // Two lists whose programs read all anew as they hear of the selection would set off each other for ever.
    if (toldAgain == recordset.Object().Get() && !m_isTelling) m_isResting = wasResting;
}

// It may be opened on another table: what is being typed is refused, and nothing is typed on.
void CRecordsetBinding::Close() {
    m_isResting = false;
    m_rows.DoubtCounters();
    LookAgain();
    if (m_user.IsBusy()) LeaveRows();
}

void CRecordsetBinding::RemoveDeleted() {
    m_rows.Leave(m_leaving);
    CWindowListItem* item = m_list.Model().items.FindItem(std::exchange(m_leaving, 0));
    if (item && detectDelete) m_list.Model().items.RemoveItem(*item);
}

void CRecordsetBinding::FollowMove(CRecordset& recordset) {
    if (m_user.IsBusy()) return;
    const bool wasOnNone = std::exchange(m_isOnNone, false);  // his rows are still selected
    if (recordset.IsBehindLast()) {
        // It is told of twice where another list has heard first and its program has led the recordset there.
        const bool wasResting = std::exchange(m_isResting, true);  // hosts hear nothing while his rows get selected
        m_isResting = m_user.ComeBack() || wasResting || wasOnNone;
        m_isReadInEvent = m_isTelling;
        return;
    }
    if (!recordset.IsAtRest()) return;
    CWindowListItem* row = m_list.Model().items.FindItem(m_rows.RowOf(recordset.Name()));
    // Where the program itself goes back to the user's row, hosts have yet to hear of it, unless they just do.
    m_isResting &= !m_isTelling && IsSelected(row);
    m_isOnNone = !row;
    m_user.Follow(row);
}
