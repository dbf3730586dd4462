// Shows the records of a database in the list: a column for each field, an item for each record. What changes there is
// followed here, and cells that are edited reach their records.
//
// Nobody is answered who only follows:
// - What a record holds goes to its cells, and from there to their bars. It isn't written meanwhile; other records that
//   follow it, as a phase follows its tasks, are as soon as the recordset may leave it.
// - What is edited together goes to its records together, once all of it is known: the dates of a moved task, or what a
//   bar makes of a typed value. What a record then holds returns to its cells and bars; one that refuses has the old
//   ones. The recordset stands where it stood.
// - The recordset goes to the record of the selected row, and the selection to the row of the record that the recordset
//   is moved to. Neither follows the other's following, and nobody is moved away from a cell where he types.
#pragma once

#include <optional>
#include <vector>

#include "bars/undo/undo_manager.h"
#include "exchange/recordsets/edited_records.h"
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

    // The cell's new value goes into its record with all that is edited with it.
    void Write(CellName cell, const VARIANT& value);
    void FollowSelection();

private:
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override { m_records.Clear(); }
    void ColumnAdded() override {}
    void ColumnRemoved(long) override {}
    void AfterColumnRemoved() override;  // the link ends with the last one
    void EditsEnded() override;

    void Disconnect();
    void AddColumns(CRecordset& recordset);
    void LoadRecords(CRecordset& recordset);
    CWindowListItem* AddRecord(CRecordset& recordset, std::vector<CDatabaseObject>& fields);
    void ShowValues(HITEM item, const std::vector<CVariant>& values);
    void WriteRecord(EditedRecord& record);
    void PutBack(const EditedRecord& refused);
    std::vector<CVariant> GetShownValues(const CWindowListItem& item) const;  // by their fields

    void Follow();
    void OnChange(RecordsetChange change);
    void Show(RecordsetChange change, CRecordset& recordset);
    void WriteFollowers();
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
    HITEM m_leaving = 0;         // whose record is being deleted
    bool m_isAwaiting = false;   // a new record that couldn't be read yet
    bool m_isLoading = false;    // what the recordset tells meanwhile is our own doing
    bool m_isMoving = false;     // so are its moves, or the selection is on its way after them
    bool m_isFollowing = false;  // the recordset is telling of a change that isn't our own
    CEditedRecords m_edited;
    bool m_isWriting = false;
    HITEM m_written = 0;               // whose record is being written
    std::optional<CUndoBlock> m_step;  // all that others change in a record until they are done with it
};
