#include "exchange/recordsets/recordset_binding.h"

#include <functional>

#include "bars/chart_model.h"
#include "bars/item/bars_from_cells.h"
#include "exchange/recordsets/field_editor.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/error.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"
#include "platform/refresh.h"

namespace {

std::vector<CVariant> ValuesOf(std::vector<CDatabaseObject>& fields) {
    std::vector<CVariant> values;
    values.reserve(fields.size());
    for (CDatabaseObject& field : fields) values.push_back(field.Call(L"Value"));
    return values;
}

// Others may have deleted it since the recordset was opened.
bool IsOfDeletedRecord(const ComError& error) {
    constexpr DWORD Deleted = 0x80040E23, DeletedInDao = 0x800A0C5F, NoCurrentRecord = 0x800A0BCD;
    const DWORD code = error.Code();
    return code == Deleted || code == DeletedInDao || code == NoCurrentRecord;
}

}  // namespace

CRecordsetBinding::CRecordsetBinding(CListWithChart& view) : m_list(view.List()), m_bars(view.ChartModel().bars) {
    m_list.Model().items.Observers().Add(*this);
    m_list.Model().columns.Observers().Add(*this);
}

CRecordsetBinding::~CRecordsetBinding() {
    Disconnect();
    m_list.Model().columns.Observers().Remove(*this);
    m_list.Model().items.Observers().Remove(*this);
}

void CRecordsetBinding::ForgetItem(CWindowListItem& item) { m_records.Remove(item.GetHandle()); }

void CRecordsetBinding::AfterColumnRemoved() {
    if (m_list.Model().columns.GetCount() == 0) Disconnect();
}

void CRecordsetBinding::Disconnect() {
    if (const ComPtr<CRecordsetSink> sink = std::move(m_sink)) sink->Disconnect();
    m_recordset.reset();
    m_step.reset();
}

void CRecordsetBinding::Bind(IUnknown* source) {
    if (m_isLoading) throw ComError(DISP_E_EXCEPTION, L"Another recordset is being loaded.");
    const CFlagScope loading(m_isLoading);
    std::optional<CRecordset> recordset;
    if (source) recordset.emplace(*source);
    if (recordset && recordset->IsAdo() && (detectAddNew || detectDelete) && !recordset->HasClientCursor()) {
        m_list.Notifications().OnError(0,
                                       L"The CursorLocation property of the recordset should be adUseClient. "
                                       L"CursorLocation= adUseClient");
    }

    const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Layout);
    Disconnect();
    m_list.Input().Editor().Editing().Discard();
    m_list.Model().Clear();
    if (!recordset) return;
    m_recordset = recordset;
    AddColumns(*recordset);
    try {
        LoadRecords(*recordset);
    } catch (const ComError&) {
        Follow();  // the rows that came belong to their records
        throw;
    }
    Follow();
}

// Not before the records are loaded: it would tell of every step.
void CRecordsetBinding::Follow() {
    if (!m_recordset || !m_recordset->IsAdo()) return;
    m_sink = MakeObject<CRecordsetSink>([this](RecordsetChange change) { OnChange(change); });
    m_sink->Connect(*m_recordset->Object().Get());
}

void CRecordsetBinding::AddColumns(CRecordset& recordset) {
    long index = 0;
    for (CDatabaseObject& field : recordset.Fields()) {
        const auto column = std::make_shared<CWindowListColumnInfo>(VariantToText(field.Call(L"Name")));
        column->boundFieldIndex = index++;
        m_list.Model().columns.AddColumn(column);
        if (column->editor) ChooseEditor(*column->editor, field, recordset.IsAdo());
    }
}

// Handlers of events may end the link.
void CRecordsetBinding::LoadRecords(CRecordset& recordset) {
    if (!recordset.IsOpen()) return;
    const CKeptRecord kept(recordset);
    const CFlagScope quiet(m_bars.Cells().areQuiet);
    std::vector<CDatabaseObject> fields = recordset.Fields();
    for (bool isThere = recordset.MoveFirst(); isThere && m_recordset; isThere = recordset.MoveNext()) {
        try {
            AddRecord(recordset, fields);
        } catch (const ComError& error) {
            if (!IsOfDeletedRecord(error)) throw;
        }
    }
    m_list.Model().items.SortKeys().areItemsNew = true;
    if (m_list.Model().filter.IsOn()) m_list.Model().filter.ChooseItems();
}

// All that the database has to say is asked before the item is there.
CWindowListItem* CRecordsetBinding::AddRecord(CRecordset& recordset, std::vector<CDatabaseObject>& fields) {
    std::vector<CVariant> values = ValuesOf(fields);
    const CVariant bookmark = recordset.Bookmark();
    const CWindowListColumns& columns = m_list.Model().columns;
    const CFlagScope unrecorded = m_bars.GetModel().undoRedo.Pause();  // Undo doesn't take the record back either
    const CValueScope known(m_bars.Cells().source, HITEM(0));
    const auto fill = [&](CWindowListItem& item) {
        m_bars.Cells().source = item.GetHandle();  // the host may add a bar for it
        m_records.Add(item.GetHandle(), bookmark);
        for (long i = 0; i < columns.GetCount(); i++) {
            const size_t field = columns.GetColumn(i)->boundFieldIndex;  // -1 is beyond all
            if (field < values.size()) item.GetCell(i)->PutValue(std::move(values[field]));
        }
    };
    return m_list.Model().items.InsertItem(nullptr, {}, std::ref(fill));  // else a copy is made for each record
}

// What is still to be written stays, and so does what bars have told only some of their cells.
void CRecordsetBinding::ShowValues(HITEM handle, const std::vector<CVariant>& values) {
    CListModel& model = m_list.Model();
    PROTECTDELETEDOBJECT protect;
    CWindowListItem& item = *model.items.FindItem(handle);
    ICellEditing& editing = m_list.Input().Editor().Editing();
    const EditedRecord* edited = m_edited.Find(handle);
    const bool areBarsAhead = m_bars.Cells().AreBehind(handle) || (edited && !edited->bars.empty());
    bool isNews = false;
    HCELL open = 0;
    for (long i = 0; i < model.columns.GetCount(); i++) {
        const long field = model.columns.GetColumn(i)->boundFieldIndex;
        CWindowListCell* cell = static_cast<size_t>(field) < values.size() ? item.GetCell(i) : nullptr;
        if (!cell || (edited && edited->Has(field)) || (areBarsAhead && cell->GetBarValue())) continue;
        if (VariantToText(GetEffectiveValue(*cell)) != VariantToText(values[field])) {
            isNews = true;
            if (editing.IsOpenOn(*cell)) open = cell->GetHandle();
        }
        cell->PutValue(values[field]);
    }
    if (isNews && !areBarsAhead) TakeFromCells(m_bars, item);
    if (CWindowListCell* cell = open ? model.items.FindCell(open) : nullptr) editing.OnValueChanged(*cell);
    if (item.GetHandle()) model.items.GetOwner().RefreshItem(item);
}

void CRecordsetBinding::Write(CellName name, const VARIANT& value) {
    CWindowListItems& items = m_list.Model().items;
    const CVariant* bookmark = m_records.FindBookmark(name.item);
    const CWindowListColumnInfo* column = m_list.Model().columns.GetColumn(name.column);
    if (!m_recordset || !bookmark || !column || column->boundFieldIndex < 0) return;

    const CWindowListItem& item = *items.FindItem(name.item);
    const CWindowListCell& cell = *item.GetCell(name.column);
    EditedRecord& record = m_edited.Of(name.item, *m_recordset, *bookmark);
    record.Put(column->boundFieldIndex, CVariant(value), cell.GetValue());
    const CItemBar* bar = CChartBars::FindBar(cell);
    if (bar) record.bars.try_emplace(bar->GetKey(), m_bars.Cells().GetDatesBefore(*bar));
    constexpr unsigned Awaited = 1;
    items.Edits().Tell(Awaited);
}

// While others change a record, the recordset must not leave it: all but that one wait.
void CRecordsetBinding::EditsEnded() {
    if (m_written || m_isWriting) return;
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_list.RefreshLock());
    const CFlagScope writing(m_isWriting);
    const auto mayWrite = [this](EditedRecord& record) {
        return !m_isFollowing || record.recordset.IsOn(record.bookmark) || record.recordset.CanBeLeft();
    };
    while (std::optional<EditedRecord> record = m_edited.Take(mayWrite)) {
        WriteRecord(*record);
        m_bars.Cells().Tell();  // what follows where one was refused
    }
    if (!m_isFollowing) m_step.reset();
}

void CRecordsetBinding::WriteRecord(EditedRecord& record) {
    CRecordset& recordset = record.recordset;
    std::optional<ComError> refused;
    bool isWritten = false;
    std::vector<CVariant> held;
    {
        const CValueScope writing(m_written, record.item);
        const CFlagScope moving(m_isMoving);
        const CKeptRecord kept(recordset);
        try {
            if (recordset.MoveTo(record.bookmark)) {
                recordset.Write(record.values);
                isWritten = true;
            }
        } catch (const ComError& error) {
            refused = error;
        }
        Guarded([&] {
            if (!recordset.MoveTo(record.bookmark)) return;  // else the values are another record's
            std::vector<CDatabaseObject> fields = recordset.Fields();
            held = ValuesOf(fields);
        });
    }
    if (CWindowListItem* item = m_list.Model().items.FindItem(record.item)) {
        if (held.empty()) {
            held = GetShownValues(*item);
            for (const auto& [field, before] : record.before) {
                if (!isWritten) held[field] = before;
            }
        }
        if (!isWritten) PutBack(record);
        if (m_list.Model().items.FindItem(record.item)) {
            const CValueScope known(m_bars.Cells().source, isWritten ? 0 : record.item);
            ShowValues(record.item, held);
        }
    }
    if (refused) m_list.Notifications().OnError(refused->Code(), refused->Text());
}

// The cells may leave open where a bar was. Phases follow their tasks.
void CRecordsetBinding::PutBack(const EditedRecord& refused) {
    const CValueScope known(m_bars.Cells().source, refused.item);
    std::vector<NewBarDates> dates;
    for (const auto& [key, before] : refused.bars) {
        CItemBar* bar = CChartBars::FindBar(*m_list.Model().items.FindItem(refused.item), key);
        if (bar && !bar->IsSummary()) dates.push_back({bar, before});
    }
    m_bars.Changes().PutDates(dates);
}

std::vector<CVariant> CRecordsetBinding::GetShownValues(const CWindowListItem& item) const {
    std::vector<CVariant> values;
    const CWindowListColumns& columns = m_list.Model().columns;
    for (long i = 0; i < columns.GetCount(); i++) {
        const long field = columns.GetColumn(i)->boundFieldIndex;
        if (field < 0 || !item.GetCell(i)) continue;
        if (values.size() <= static_cast<size_t>(field)) values.resize(field + 1);
        values[field] = item.GetCell(i)->GetValue();
    }
    return values;
}

void CRecordsetBinding::FollowSelection() {
    const CWindowListItem* item = m_list.Model().items.Selection().At(0);
    const CVariant* known = item ? m_records.FindBookmark(item->GetHandle()) : nullptr;
    if (!known || !m_recordset || m_isMoving || m_isLoading) return;
    CRecordset recordset = *m_recordset;
    const CVariant bookmark = *known;
    try {
        const CFlagScope moving(m_isMoving);
        if (recordset.IsOpen()) recordset.MoveTo(bookmark);
    } catch (const ComError& error) {
        m_list.Notifications().OnError(error.Code(), error.Text());
    }
    WriteFollowers();  // the record that it left may have been written by that
}

void CRecordsetBinding::OnChange(RecordsetChange change) {
    if (m_isLoading || !m_recordset || (m_isMoving && change == RecordsetChange::Moved)) return;
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_list.RefreshLock());
    CRecordset recordset = *m_recordset;  // handlers of events may end the link
    const bool isOwn = m_isMoving;
    {
        const CFlagScope moving(m_isMoving), following(m_isFollowing);
        Show(change, recordset);
        if (!isOwn && change == RecordsetChange::Changed) FollowMove(recordset);  // a new record comes to rest as well
    }
    if (!isOwn) WriteFollowers();
}

void CRecordsetBinding::Show(RecordsetChange change, CRecordset& recordset) {
    switch (change) {
        case RecordsetChange::Added:
            m_isAwaiting = detectAddNew;
            return ShowAdded(recordset);
        case RecordsetChange::Changed:
            return ShowChanged(recordset);
        case RecordsetChange::Leaving: {
            const CWindowListItem* item = FindCurrent(recordset);
            m_leaving = item ? item->GetHandle() : 0;
            return;
        }
        case RecordsetChange::Deleted:
            return RemoveDeleted();
        case RecordsetChange::Moved:
            return FollowMove(recordset);
        case RecordsetChange::Requeried:
            return LoadAgain(recordset);
    }
}

// Bars that follow, as phases do, have told nobody of it yet.
void CRecordsetBinding::WriteFollowers() {
    const bool isWaiting = m_step || !m_edited.AreNone() || m_bars.Cells().HasNews();
    if (!isWaiting || m_isFollowing || !m_recordset) return;
    bool canBeLeft = false;
    Guarded([&] { canBeLeft = !m_recordset->IsOpen() || m_recordset->CanBeLeft(); });
    if (!canBeLeft) return;
    {
        const CChange edits(m_list.Model().items.Edits(), !m_edited.AreNone());
        m_bars.Cells().Tell();
    }
    m_step.reset();
}

CWindowListItem* CRecordsetBinding::FindCurrent(CRecordset& recordset) {
    return m_list.Model().items.FindItem(m_records.FindItem(recordset.Bookmark()));
}

// A record may tell that it was added before it can be read: then it comes when it tells that it has changed.
void CRecordsetBinding::ShowAdded(CRecordset& recordset) {
    if (!detectAddNew || !recordset.IsOpen() || FindCurrent(recordset)) return;
    std::vector<CDatabaseObject> fields = recordset.Fields();
    CWindowListItem* item = AddRecord(recordset, fields);
    m_isAwaiting = false;
    if (!item || IsTyping()) return;
    m_list.Model().items.Focus().SetItem(item);
    m_list.EnsureVisible(*item);
}

void CRecordsetBinding::ShowChanged(CRecordset& recordset) {
    const CWindowListItem* item = FindCurrent(recordset);
    if (!item && m_isAwaiting) ShowAdded(recordset);
    const HITEM handle = item ? item->GetHandle() : 0;
    if (!handle || handle == m_written) return;  // what we write is shown as it is done
    if (!m_step) m_step.emplace(m_bars.GetModel().undoRedo);
    std::vector<CDatabaseObject> fields = recordset.Fields();
    const CValueScope known(m_bars.Cells().source, handle);
    ShowValues(handle, ValuesOf(fields));
}

void CRecordsetBinding::LoadAgain(CRecordset& recordset) {
    const CFlagScope loading(m_isLoading);
    m_list.Input().Editor().Editing().Discard();
    m_list.Model().items.RemoveAllItems();
    try {
        LoadRecords(recordset);
    } catch (const ComError& error) {
        m_list.Notifications().OnError(error.Code(), error.Text());
    }
}

// An item that stays belongs to no record from now on.
void CRecordsetBinding::RemoveDeleted() {
    CWindowListItem* item = m_list.Model().items.FindItem(std::exchange(m_leaving, 0));
    m_isAwaiting = false;
    if (!item) return;
    m_edited.Forget(item->GetHandle());
    ForgetItem(*item);
    if (detectDelete) m_list.Model().items.RemoveItem(*item);
}

bool CRecordsetBinding::IsTyping() {
    const CWindowListCell* focused = CCellFocus(m_list).Get();
    return focused && m_list.Input().Editor().Editing().GetTypedValue(*focused);
}

void CRecordsetBinding::FollowMove(CRecordset& recordset) {
    CWindowListItem* item = !IsTyping() && recordset.IsAtRest() ? FindCurrent(recordset) : nullptr;
    if (!item) return;
    const HITEM handle = item->GetHandle();
    SelectAlone(m_list.Model().items, *item);
    if ((item = m_list.Model().items.FindItem(handle))) m_list.EnsureVisible(*item);
}
