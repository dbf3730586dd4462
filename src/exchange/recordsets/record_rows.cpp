/*
 * Fills list rows from database records and translates between a row's handle and the name of its
 * record, in both directions. Add stores an entry for the row in m_entries, sorted by row, which
 * Find searches by halves. The other direction uses three maps, by bookmark, counters and look,
 * which MakeSearch builds when first needed and Add, Show and Leave then keep up to date. Filling
 * cells can run handlers that remove the row, so handles are tested afterwards.
 */
#include "exchange/recordsets/record_rows.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "bars/chart_model.h"
#include "bars/item/bars_from_cells.h"
#include "exchange/recordsets/field_editor.h"
#include "exchange/recordsets/record_writer.h"
#include "listwindow/input/edit_request.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"

CRecordRows::CRecordRows(CListWithChart& view) : m_list(view.List()), m_bars(view.ChartModel().bars) {}

void CRecordRows::AddColumns(CRecordset& recordset) {
    long index = 0;
    for (CDatabaseObject& field : recordset.Fields()) {
        const auto column = std::make_shared<CWindowListColumnInfo>(VariantToText(field.Call(L"Name")));
        // Fields are numbered from 0 in their own order, whatever columns the list has already;
        // Add and Show use the number as an index into the values.
        column->boundFieldIndex = index++;
        m_list.Model().columns.AddColumn(column);
        if (column->editor) ChooseEditor(*column->editor, field, recordset.IsAdo());
    }
}

// All that the database has to say is asked before the row is there.
HITEM CRecordRows::Add(CRecordset& recordset, std::vector<CDatabaseObject>& fields) {
    std::vector<CVariant> values;
    values.reserve(fields.size());
    for (CDatabaseObject& field : fields) values.push_back(field.Call(L"Value"));
    // The name is made while the values are complete, since filling the cells moves them out.
    const RecordName record = recordset.Name(values);
    const CWindowListColumns& columns = m_list.Model().columns;
    const CFlagScope unrecorded = m_bars.GetModel().undoRedo.Pause();  // Undo doesn't take the record back either
    const CValueScope known(m_bars.Cells().source, HITEM(0));
    const auto fill = [&](CWindowListItem& item) {
        const HITEM row = item.GetHandle();
        m_bars.Cells().source = row;                                          // the host may add a bar for it
        const bool isLast = m_entries.empty() || m_entries.back().row < row;  // as nearly always
        const auto place = isLast ? m_entries.end() : std::ranges::upper_bound(m_entries, row, {}, &Entry::row);
        // The entry goes in before the cells are filled, so that whoever hears of a cell can
        // already ask for the row's record.
        m_entries.insert(place, {row, record});
        if (!m_marked.empty()) EnterInSearch({row, record});
        for (long i = 0; i < columns.GetCount(); i++) {
            const size_t field = columns.GetColumn(i)->boundFieldIndex;  // -1 is beyond all
            if (field < values.size()) item.GetCell(i)->PutValue(std::move(values[field]));
        }
    };
    // By reference: else a copy is made for each record.
    const CWindowListItem* item = m_list.Model().items.InsertItem(nullptr, {}, std::ref(fill));
    return item ? item->GetHandle() : 0;
}

// What is still to be written stays, and so does what bars have told only some of their cells.
void CRecordRows::Show(HITEM row, const std::vector<CVariant>& values, const EditedRecord* edited) {
    CListModel& model = m_list.Model();
    if (!model.items.FindItem(row)) return;
    if (Entry* entry = Find(row)) {
        // The old look stays in m_looks and still leads to this row; RowOf compares the looks
        // before it believes it.
        entry->record.look = LookOf(values);
        if (!m_marked.empty()) EnterInSearch(*entry);
    }
    // Handlers may remove the row while its cells are filled; the item must outlive that, and its
    // handle is tested before the last refresh.
    PROTECTDELETEDOBJECT protect;
    CWindowListItem& item = *model.items.FindItem(row);
    ICellEditing& editing = m_list.Input().Editor().Editing();
    bool areBarsAhead = m_bars.Cells().AreBehind(row);
    bool isNews = false;
    HCELL open = 0;
    // This takes a pass of its own: a pending value in the last column also holds back the bar
    // cells in the first.
    for (long i = 0; i < model.columns.GetCount(); i++) {
        const long field = model.columns.GetColumn(i)->boundFieldIndex;
        const CWindowListCell* cell = item.GetCell(i);
        areBarsAhead |= edited && cell && cell->GetBarValue() && edited->Find(field);
    }
    for (long i = 0; i < model.columns.GetCount(); i++) {
        const long field = model.columns.GetColumn(i)->boundFieldIndex;
        CWindowListCell* cell = static_cast<size_t>(field) < values.size() ? item.GetCell(i) : nullptr;
        if (!cell || (edited && edited->Find(field)) || (areBarsAhead && cell->GetBarValue())) continue;
        if (VariantToText(GetEffectiveValue(*cell)) != VariantToText(values[field])) {
            isNews = true;
            // A handle is kept and not the cell, which a handler may have removed by the time the
            // editor is told.
            if (editing.IsOpenOn(*cell)) open = cell->GetHandle();
        }
        cell->PutValue(values[field]);
    }
    // Where the bars are ahead, reading them from the cells would undo what they have and the
    // cells don't show yet.
    if (isNews && !areBarsAhead) TakeFromCells(m_bars, item);
    if (CWindowListCell* cell = open ? model.items.FindCell(open) : nullptr) editing.OnValueChanged(*cell);
    if (item.GetHandle()) model.items.GetOwner().RefreshItem(item);
}

void CRecordRows::PutBack(const EditedRecord& refused) {
    CWindowListItem* item = m_list.Model().items.FindItem(refused.row);
    if (!item) return;
    for (long i = 0; i < m_list.Model().columns.GetCount(); i++) {
        const EditedRecord::Field* edited = refused.Find(m_list.Model().columns.GetColumn(i)->boundFieldIndex);
        if (edited) item->GetCell(i)->PutValue(edited->before);
    }
    TakeFromCells(m_bars, *item);
    if (item->GetHandle()) m_list.Model().items.GetOwner().RefreshItem(*item);
}

CRecordRows::Entry* CRecordRows::Find(HITEM row) {
    const auto at = std::ranges::lower_bound(m_entries, row, {}, &Entry::row);
    return at == m_entries.end() || at->row != row ? nullptr : &*at;
}

std::optional<RecordName> CRecordRows::NameOf(HITEM row) {
    const Entry* entry = Find(row);
    if (!entry) return {};
    RecordName name = entry->record;
    name.load = m_load;
    MakeSearch();
    // Counters shared by several rows are marked 0 and tell nothing, so the look must do. Unique
    // ones are enough while counters are sure, and dropping the look lets the record be found
    // after its other fields have changed.
    const auto counted = m_counted.find(name.counters);
    if (counted == m_counted.end() || !counted->second) {
        name.counters.clear();
    } else if (m_areCountersSure) {
        name.look = 0;
    }
    return name;
}

HITEM CRecordRows::RowOf(const RecordName& record) {
    if (record.bookmark.IsEmpty()) return 0;
    MakeSearch();
    const auto marked = m_marked.find(record.GetKey());
    Entry* entry = marked == m_marked.end() ? nullptr : Find(marked->second);
    // A living load means that bookmarks still hold; without it, counters or look must not speak
    // against the record.
    if (entry && (!record.load.expired() || entry->record.MayBe(record))) {
        if (entry->record.counters.empty() && !record.counters.empty()) {  // a new record is counted late
            entry->record.counters = record.counters;
            EnterInSearch(*entry);
        }
        return entry->row;
    }
    const auto counted = m_counted.find(record.counters);  // bookmarks may have been given anew
    if (counted != m_counted.end()) return counted->second;
    const auto alike = m_looks.find(record.look);
    entry = alike == m_looks.end() ? nullptr : Find(alike->second);
    return entry && entry->record.look == record.look ? entry->row : 0;  // it may have changed since
}

void CRecordRows::MakeSearch() {
    if (!m_marked.empty()) return;
    for (const Entry& entry : m_entries) EnterInSearch(entry);
}

void CRecordRows::EnterInSearch(const Entry& entry) {
    if (entry.record.bookmark.IsEmpty()) return;
    const auto enter = [&](auto& search, const auto& name) {
        const auto at = search.emplace(name, entry.row).first;
        // With the same counters in row 3 and then in row 5 the entry becomes 0, and it stays 0
        // when either row is entered again.
        if (at->second != entry.row) at->second = 0;
    };
    m_marked[entry.record.GetKey()] = entry.row;
    if (!entry.record.counters.empty()) enter(m_counted, entry.record.counters);
    enter(m_looks, entry.record.look);
}

void CRecordRows::Leave(HITEM row) {
    Entry* entry = Find(row);
    if (!entry) return;
    m_marked.erase(entry->record.GetKey());
    m_counted.erase(entry->record.counters);
    m_looks.erase(entry->record.look);
    // The keys come from the record, so it is emptied last. The entry stays and answers for the
    // row without a bookmark.
    entry->record = {};
}

void CRecordRows::DoubtCounters() {
    // Names given out before hold this weakly, so their load expires at once.
    m_load.reset();
    m_areCountersSure = false;
}

void CRecordRows::Clear() {
    m_load.reset();
    m_areCountersSure = true;
    m_entries.clear();
    m_marked.clear();
    m_counted.clear();
    m_looks.clear();
}
