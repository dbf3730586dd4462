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
    const CFlagScope quiet(m_bars.Cells().areQuiet);  // the host may add a bar for the new item
    const auto fill = [&](CWindowListItem& item) {
        m_records.Add(item.GetHandle(), bookmark);
        for (long i = 0; i < columns.GetCount(); i++) {
            const size_t field = columns.GetColumn(i)->boundFieldIndex;  // -1 is beyond all
            if (field < values.size()) item.GetCell(i)->PutValue(std::move(values[field]));
        }
    };
    return m_list.Model().items.InsertItem(nullptr, {}, std::ref(fill));  // else a copy is made for each record
}

// The bar that some cells show may be ahead of a record that is being written: it hears only what is new to all of us.
void CRecordsetBinding::ShowValues(HITEM handle, const std::vector<CVariant>& values) {
    CListModel& model = m_list.Model();
    CWindowListItem& item = *model.items.FindItem(handle);
    ICellEditing& editing = m_list.Input().Editor().Editing();
    bool isNews = m_written.item != handle;
    long edited = -1;
    for (long i = 0; i < model.columns.GetCount(); i++) {
        const size_t field = model.columns.GetColumn(i)->boundFieldIndex;
        CWindowListCell* cell = field < values.size() ? item.GetCell(i) : nullptr;
        if (!cell) continue;
        if (VariantToText(cell->GetValue()) != VariantToText(values[field])) {
            isNews |= i != m_written.column;
            if (editing.IsOpenOn(*cell)) edited = i;
        }
        cell->PutValue(values[field]);
    }
    if (isNews) TakeFromCells(m_bars, item);
    if (CWindowListCell* cell = edited < 0 ? nullptr : item.GetCell(edited)) editing.OnValueChanged(*cell);
}

void CRecordsetBinding::Write(CellName name, VARIANT& value) {
    const CVariant* known = m_records.FindBookmark(name.item);
    const CWindowListColumnInfo* column = m_list.Model().columns.GetColumn(name.column);
    if (!m_recordset || !known || !column || column->boundFieldIndex < 0) return;

    CRecordset recordset = *m_recordset;  // its events may bind another
    const CVariant bookmark = *known;
    const long field = column->boundFieldIndex;
    std::optional<ComError> refused;
    CVariant held;
    bool isHeld = false;
    {
        const CValueScope writing(m_written, name);
        const CFlagScope moving(m_isMoving);
        const CKeptRecord kept(recordset);
        try {
            if (recordset.MoveTo(bookmark)) recordset.Write(field, CVariant(value));
        } catch (const ComError& error) {
            refused = error;
        }
        Guarded([&] {
            if (!recordset.MoveTo(bookmark)) return;  // else the value is another record's
            held = recordset.Field(field).Call(L"Value");
            isHeld = true;
        });
    }
    CWindowListItem* item = m_list.Model().items.FindItem(name.item);
    if (!isHeld && item && item->GetCell(name.column)) held = item->GetCell(name.column)->GetValue();
    VariantClear(&value);
    value = held.Detach();
    if (!refused) return;
    if (item) TakeFromCells(m_bars, *item);  // the bar may be what changed first
    m_list.Notifications().OnError(refused->Code(), refused->Text());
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
}

void CRecordsetBinding::OnChange(RecordsetChange change) {
    if (m_isLoading || !m_recordset || (m_isMoving && change == RecordsetChange::Moved)) return;
    const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_list.RefreshLock());
    CRecordset recordset = *m_recordset;  // handlers of events may end the link
    const bool isOwn = m_isMoving;
    const CFlagScope moving(m_isMoving);
    switch (change) {
        case RecordsetChange::Added:
            m_isAwaiting = detectAddNew;
            return ShowAdded(recordset);
        case RecordsetChange::Changed:
            ShowChanged(recordset);
            if (!isOwn) FollowMove(recordset);  // a new record comes to rest as it is complete
            return;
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
    if (!item) return;
    const HITEM handle = item->GetHandle();
    std::vector<CDatabaseObject> fields = recordset.Fields();
    ShowValues(handle, ValuesOf(fields));
    if (CWindowListItem* shown = m_list.Model().items.FindItem(handle)) {
        m_list.Model().items.GetOwner().RefreshItem(*shown);
    }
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
