/*
 * Gathers the edits of each item's record in a list and finds them through a map of iterators,
 * which stay valid while other records come and go.
 */
#include "exchange/recordsets/edited_records.h"

#include <algorithm>

void EditedRecord::Put(long field, const CVariant& value, const CVariant& valueBefore) {
    // The first edit settles what the cell held before: 5 changed to 7 and then to 9 leaves 5 in
    // before and 9 in values.
    if (before.try_emplace(field, valueBefore).second) {
        values.push_back({field, value});
    } else {
        std::ranges::find(values, field, &FieldValue::field)->value = value;
    }
}

EditedRecord& CEditedRecords::Of(HITEM item, const CRecordset& recordset, const CVariant& bookmark) {
    const auto at = m_places.find(item);
    if (at != m_places.end()) return *at->second;
    m_records.push_back({item, recordset, bookmark});
    m_places.emplace(item, std::prev(m_records.end()));
    return m_records.back();
}

const EditedRecord* CEditedRecords::Find(HITEM item) const {
    const auto at = m_places.find(item);
    return at == m_places.end() ? nullptr : &*at->second;
}

void CEditedRecords::Forget(HITEM item) {
    const auto at = m_places.find(item);
    if (at == m_places.end()) return;
    m_records.erase(at->second);
    m_places.erase(at);
}
