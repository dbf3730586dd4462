/*
 * Collects edited values by record and by act, and stores the records of an act together. Await
 * and Put add to the current act, Take hands over the first act whose records may all be written,
 * and StoreWhole writes them or takes back what it had written. m_awaited points into the deques
 * of m_acts, which keep their elements in place when more are appended.
 */
#include "exchange/recordsets/record_writer.h"

#include <algorithm>

#include "platform/com/error.h"
#include "platform/com/variant_text.h"

namespace {

bool IsSame(const CVariant& one, const CVariant& other) {
    // Objects such as pictures have no text to compare, so they count as different and are
    // written.
    return !one.HoldsObjects() && !other.HoldsObjects() && VariantToText(one) == VariantToText(other);
}

}  // namespace

const EditedRecord::Field* EditedRecord::Find(long field) const {
    const auto at = std::ranges::find(fields, field, &Field::field);
    return at == fields.end() ? nullptr : &*at;
}

void EditedRecord::Enter() {
    if (!recordset.MoveTo(name)) {
        throw ComError(DISP_E_EXCEPTION, L"The record of this row has been deleted, or can't be found again.");
    }
    name = recordset.Name();  // it won't look the same once it is written
    // Read just before writing, so that TakeBack restores what the record held then and not what
    // its cell showed.
    for (Field& edited : fields) edited.held = recordset.Field(edited.field).Call(L"Value");
}

void EditedRecord::Write() {
    if (fields.empty()) return;  // nobody gave it anything in the end
    Enter();
    std::vector<FieldValue> given;
    for (const Field& edited : fields) {
        if (!IsSame(edited.held, edited.value)) given.push_back({edited.field, edited.value});
    }
    // A new record is written even without a changed value, since Update is what stores it.
    if (!given.empty() || recordset.IsAddingNew()) recordset.Write(given);
    Read();
}

void EditedRecord::TakeBack() {
    std::vector<FieldValue> given;
    for (const Field& edited : fields) given.push_back({edited.field, edited.held});
    if (recordset.MoveTo(name)) recordset.Write(given);
}

// Whoever has heard of what was written may have moved on. New records are counted now.
void EditedRecord::Read() {
    // Emptied first, so a record that can't be read leaves none.
    values.clear();
    Guarded([&] {
        if (!recordset.MoveTo(name)) return;
        name = recordset.Name();
        values = recordset.Read();
    });
}

const EditedRecord* CRecordWriter::Find(HITEM row) const {
    const auto at = m_awaited.find(row);
    return at == m_awaited.end() ? nullptr : at->second;
}

void CRecordWriter::LookAgain(const std::function<std::optional<RecordName>(HITEM row)>& nameOf) {
    for (const auto& [row, record] : m_awaited) {
        if (auto name = nameOf(row)) record->name = *std::move(name);
    }
}

EditedRecord& CRecordWriter::Await(const RecordField& place) {
    EditedRecord*& record = m_awaited[place.row];
    // A row that is already awaited stays in its first act: edited in act 1 and again in act 2, it
    // gets both values in act 1.
    if (!record) record = &m_acts[m_act].records.emplace_back(EditedRecord{place});
    return *record;
}

void CRecordWriter::Remember(const std::vector<BarPlace>& bars) {
    std::vector<BarPlace>& known = m_acts[m_act].bars;
    known.insert(known.end(), bars.begin(), bars.end());
}

void CRecordWriter::Put(const RecordField& place, const VARIANT& value) {
    EditedRecord& record = Await(place);
    const auto known = std::ranges::find(record.fields, place.field, &EditedRecord::Field::field);
    if (known != record.fields.end()) {
        known->value = CVariant(value);
    } else {
        record.fields.push_back({place.field, CVariant(value), place.before});
    }
}

std::optional<EditedAct> CRecordWriter::Take(const std::function<bool(EditedRecord&)>& mayWrite) {
    for (auto act = m_acts.begin(); act != m_acts.end(); ++act) {
        // An act that only remembers bars has no records, so it passes.
        if (!std::ranges::all_of(act->second.records, mayWrite)) continue;
        // The pointers go before the act does; a later edit of the row then starts a new record.
        for (const EditedRecord& record : act->second.records) m_awaited.erase(record.row);
        return std::move(m_acts.extract(act).mapped());
    }
    m_act = ++m_lastAct;  // what waits doesn't belong to what comes
    return {};
}

// What loses its values, as the row from which a bar is taken, is written last: they are never in no record.
void StoreWhole(std::deque<EditedRecord>& act) {
    const auto getsOne = [](const EditedRecord& record) {
        return std::ranges::any_of(record.fields,
                                   [](const auto& edited) { return !VariantToText(edited.value).empty(); });
    };
    std::ranges::stable_partition(act, getsOne);
    size_t written = 0;
    try {
        // If the third of three records fails, written is 2, and the records at 1 and 0 are taken
        // back, in that order.
        for (; written < act.size(); written++) act[written].Write();
    } catch (const ComError&) {
        while (written-- > 0) Guarded([&] { act[written].TakeBack(); });
        for (EditedRecord& record : act) record.Read();
        throw;
    }
}
