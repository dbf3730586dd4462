// Records whose cells have been edited, until everything that belongs together is known and they are written.
#pragma once

#include <list>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "bars/item/bar_dates.h"
#include "exchange/recordsets/recordset.h"
#include "model/handle_table.h"

struct EditedRecord {
    HITEM item;
    CRecordset recordset;  // the list may show another one by now
    CVariant bookmark;
    std::vector<FieldValue> values = {};
    std::map<long, CVariant> before = {};        // what their cells held, by their fields
    std::map<std::wstring, BarDates> bars = {};  // where those that cells show were, by their keys

    bool Has(long field) const { return before.contains(field); }
    void Put(long field, const CVariant& value, const CVariant& valueBefore);
};

class CEditedRecords {
public:
    bool AreNone() const { return m_records.empty(); }
    EditedRecord& Of(HITEM item, const CRecordset& recordset, const CVariant& bookmark);
    const EditedRecord* Find(HITEM item) const;
    void Forget(HITEM item);

    // The first that may be written now.
    template <class Test>
    std::optional<EditedRecord> Take(Test mayWrite);

private:
    using Records = std::list<EditedRecord>;

    Records m_records;  // in the order in which they were edited
    std::unordered_map<HITEM, Records::iterator> m_places;
};

template <class Test>
std::optional<EditedRecord> CEditedRecords::Take(Test mayWrite) {
    for (EditedRecord& record : m_records) {
        if (!mayWrite(record)) continue;
        EditedRecord taken = std::move(record);
        Forget(taken.item);
        return taken;
    }
    return {};
}
