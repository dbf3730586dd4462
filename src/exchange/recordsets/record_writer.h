// What is edited on its way to the records: what belongs together is stored whole, or not at all.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "bars/item/bars_owner.h"
#include "exchange/recordsets/recordset.h"
#include "model/handle_table.h"
#include "platform/flag_scope.h"

struct ShownRecord {
    HITEM row;
    CRecordset recordset;  // the list may show another one by now
    RecordName name;
};

// Where a value belongs that somebody gives, whatever becomes of its cell.
struct RecordField : ShownRecord {
    long field;
    CVariant before;  // as the cell shows it
};

struct EditedRecord : ShownRecord {
    struct Field {
        long field;
        CVariant value;
        CVariant before;     // as its cell showed it
        CVariant held = {};  // by the record, until the value was written
    };
    std::vector<Field> fields = {};
    std::vector<CVariant> values = {};  // of all fields, afterwards; none where the record can't be read

    const Field* Find(long field) const;
    void Write();
    void TakeBack();
    void Read();

private:
    void Enter();  // throws where the record has gone
};

struct EditedAct {
    std::deque<EditedRecord> records = {};
    std::vector<BarPlace> bars = {};  // as they were
};

class CRecordWriter {
public:
    // What programs edit as they hear of a value is an act of its own, but in the same record.
    [[nodiscard]] CValueScope<unsigned> BeginAct() { return {m_act, ++m_lastAct}; }

    EditedRecord& Await(const RecordField& place);  // a value is on its way there
    void Put(const RecordField& place, const VARIANT& value);
    void Remember(const std::vector<BarPlace>& bars);  // before they change with what is edited
    const EditedRecord* Find(HITEM row) const;         // null where nothing is awaited
    void LookAgain(const std::function<std::optional<RecordName>(HITEM row)>& nameOf);
    bool IsIdle() const { return m_awaited.empty(); }

    // The first act whose records may all be written now; none when there is no such.
    std::optional<EditedAct> Take(const std::function<bool(EditedRecord&)>& mayWrite);

private:
    std::map<unsigned, EditedAct> m_acts;  // in the order in which they began
    std::map<HITEM, EditedRecord*> m_awaited;
    unsigned m_act = 0;
    unsigned m_lastAct = 0;
};

// All of it, or it throws why not, and nothing is stored.
void StoreWhole(std::deque<EditedRecord>& act);
