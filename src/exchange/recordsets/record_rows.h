// Shows records as rows: which row stands for which record, and what its cells have of the fields.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "exchange/recordsets/recordset.h"
#include "model/handle_table.h"

class CChartBars;
class CListWithChart;
class CWindowList;
class CWindowListItem;
struct EditedRecord;

class CRecordRows {
public:
    explicit CRecordRows(CListWithChart& view);

    void AddColumns(CRecordset& recordset);
    // A row for the current record; 0 where a handler has removed it already. `fields` are those of the recordset.
    HITEM Add(CRecordset& recordset, std::vector<CDatabaseObject>& fields);
    // What the record holds; cells that `edited` still has values of keep theirs. Their bars follow.
    void Show(HITEM row, const std::vector<CVariant>& values, const EditedRecord* edited = nullptr);

    // The same for what a record refused that can't be read.
    void PutBack(const EditedRecord& refused);

    const RecordName* NameOf(HITEM row) const;  // null for a row of the program's own
    // 0 for a record that never had one. The program may have removed it since: then its record doesn't come back.
    HITEM RowOf(const RecordName& record);
    void Clear();
    void Leave(HITEM row);  // its record has gone: it refuses values from now on

private:
    struct Entry {
        HITEM row;
        RecordName record;  // without a bookmark once it has gone
    };

    Entry* Find(HITEM row);
    void EnterInSearch(const Entry& entry);

    CWindowList& m_list;
    CChartBars& m_bars;
    std::vector<Entry> m_entries;  // by the numbers of their rows
    // Both are made when a record is first looked for.
    std::unordered_map<std::wstring, HITEM> m_marked;   // by bookmarks
    std::unordered_map<std::wstring, HITEM> m_counted;  // by counters; 0 for those of several records, as joins have
};
