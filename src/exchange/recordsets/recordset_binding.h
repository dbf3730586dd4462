// Shows the records of a database in the list: a column for each field, an item for each record. What changes there is
// followed here, and cells that are edited reach their records.
//
// Nobody is answered who only follows:
// - What a record holds goes to its cells, and from there to their bars. Nothing is written meanwhile.
// - What is written goes to the cell's own record and returns to cells alone. The recordset then stands where it stood.
// - The recordset goes to the record of the selected row, and the selection to the row of the record that the recordset
//   is moved to. Neither follows the other's following, and nobody is moved away from a cell where he types.
#pragma once

#include <optional>
#include <vector>

#include "exchange/recordsets/record_items.h"
#include "exchange/recordsets/recordset.h"
#include "exchange/recordsets/recordset_events.h"
#include "listwindow/list_notifications.h"
#include "model/observers.h"

class CChartBars;
class CListWithChart;
class CWindowList;

class CRecordsetBinding final : private IItemObserver, private IColumnObserver {
public:
    explicit CRecordsetBinding(CListWithChart& view);
    ~CRecordsetBinding();

    // Records that others add or delete come and go in the list too.
    bool detectAddNew = false;
    bool detectDelete = false;

    // Fills the list anew; without a recordset it is empty then. One that is refused changes nothing.
    void Bind(IUnknown* recordset);
    ComPtr<IDispatch> GetSource() const { return m_recordset ? m_recordset->Object() : nullptr; }

    // The cell's new value goes into its record, and becomes what the record then holds.
    void Write(CellName cell, VARIANT& value);
    void FollowSelection();

private:
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override { m_records.Clear(); }
    void ColumnAdded() override {}
    void ColumnRemoved(long) override {}
    void AfterColumnRemoved() override;  // the link ends with the last one

    void Disconnect();
    void AddColumns(CRecordset& recordset);
    void LoadRecords(CRecordset& recordset);
    CWindowListItem* AddRecord(CRecordset& recordset, std::vector<CDatabaseObject>& fields);
    void ShowValues(HITEM item, const std::vector<CVariant>& values);

    void Follow();
    void OnChange(RecordsetChange change);
    void ShowAdded(CRecordset& recordset);
    void ShowChanged(CRecordset& recordset);
    void RemoveDeleted();
    void FollowMove(CRecordset& recordset);
    void LoadAgain(CRecordset& recordset);
    bool IsTyping();
    CWindowListItem* FindCurrent(CRecordset& recordset);  // the item of the current record

    CWindowList& m_list;
    CChartBars& m_bars;
    std::optional<CRecordset> m_recordset;
    ComPtr<CRecordsetSink> m_sink;
    CRecordItems m_records;
    HITEM m_leaving = 0;        // whose record is being deleted
    bool m_isAwaiting = false;  // a new record that couldn't be read yet
    bool m_isLoading = false;   // what the recordset tells meanwhile is our own doing
    bool m_isMoving = false;    // so are its moves, or the selection is on its way after them
    CellName m_written = {};    // whose value is being written
};
