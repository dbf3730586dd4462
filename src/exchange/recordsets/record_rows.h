// Shows records as rows: which row stands for which record, and what its cells have of the fields.
#pragma once

#include <deque>
#include <memory>
#include <optional>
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

    // All that tells its record from the others; none for a row of the program's own.
    std::optional<RecordName> NameOf(HITEM row);
    // 0 for a record that never had one. The program may have removed it since: then its record doesn't come back.
    HITEM RowOf(const RecordName& record);
    bool IsFirst(HITEM row) const { return !m_entries.empty() && m_entries.front().row == row; }

    // Until they are read anew, bookmarks name the same records.
    void TrustBookmarks() { m_load = std::make_shared<char>(); }
    void DoubtBookmarks() { m_load.reset(); }
    void DoubtCounters();  // nor do these: the recordset may be opened on another table
    void Clear();
    void Leave(HITEM row);  // its record has gone: it refuses values from now on

private:
    struct Entry {
        HITEM row;
        RecordName record;  // without a bookmark once it has gone
    };

    Entry* Find(HITEM row);
    void MakeSearch();
    void EnterInSearch(const Entry& entry);

    CWindowList& m_list;
    CChartBars& m_bars;
    std::shared_ptr<void> m_load;  // while bookmarks hold
    bool m_areCountersSure = true;
    std::deque<Entry> m_entries;  // by the numbers of their rows
    // Made when a record is first looked for. 0 for what several records have in common, as joins have counters.
    std::unordered_map<std::wstring, HITEM> m_marked;  // by bookmarks
    std::unordered_map<std::wstring, HITEM> m_counted;
    std::unordered_map<ULONGLONG, HITEM> m_looks;
};
