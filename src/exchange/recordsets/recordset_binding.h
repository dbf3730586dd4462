// Shows the records of a database in the list: a column for each field, an item for each record. What changes there is
// followed here, and cells that are edited reach their records.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "exchange/recordsets/recordset.h"
#include "exchange/recordsets/recordset_events.h"
#include "model/handle_table.h"
#include "model/observers.h"

class CWindowList;
struct CellName;

class CRecordsetBinding final : private IItemObserver, private IColumnObserver {
public:
    explicit CRecordsetBinding(CWindowList& list);
    ~CRecordsetBinding();

    // Records that others add or delete come and go in the list too.
    bool detectAddNew = false;
    bool detectDelete = false;

    // Fills the list anew; without a recordset it is empty then. One that is refused changes nothing.
    void Bind(IUnknown* recordset);
    ComPtr<IDispatch> GetSource() const { return m_recordset ? m_recordset->Object() : nullptr; }

    // The cell's new value goes into its record, and becomes what the record then holds.
    void Write(CellName cell, VARIANT& value);

private:
    struct Bookmark {
        HITEM item;
        CVariant value;
    };
    CVariant* FindBookmark(HITEM item);  // null for an item that belongs to no record

    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override;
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
    CWindowListItem* FindCurrent(CRecordset& recordset);  // the item of the current record

    CWindowList& m_list;
    std::optional<CRecordset> m_recordset;
    ComPtr<CRecordsetSink> m_sink;
    std::vector<Bookmark> m_bookmarks;                // by the numbers of their items; empty for those that have gone
    std::unordered_map<std::wstring, HITEM> m_items;  // by bookmarks; made when a record is first looked for
    HITEM m_leaving = 0;                              // whose record is being deleted
    bool m_isAwaiting = false;                        // a new record that couldn't be read yet
    bool m_isLoading = false;                         // what the recordset tells meanwhile is our own doing
    bool m_isWriting = false;                         // so are its moves
};
