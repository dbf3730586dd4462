// A recordset that a host hands in, of either of the two libraries: both are read, moved and written alike.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "exchange/recordsets/database_object.h"

// A record, however the recordset counts or arranges its records later.
struct RecordName {
    CVariant bookmark;              // empty where records can't be found again
    std::wstring counters = {};     // what the database has counted it with; empty where it counts none, or hasn't yet
    ULONGLONG look = 0;             // of all that it held when it was last read; 0 where it is known without
    std::weak_ptr<void> load = {};  // has gone once the records are read anew: bookmarks may be those of others

    std::wstring GetKey() const;  // of the bookmark
    // Whatever their bookmarks: by the counters where both have them, else by what both hold.
    bool MayBe(const RecordName& other) const;
};

// Of a record with these values: no other looks the same.
ULONGLONG LookOf(const std::vector<CVariant>& values);

struct FieldValue {
    long field;
    CVariant value;
};

class CRecordset {
public:
    explicit CRecordset(IUnknown& source);  // throws, in words for the host, what can't be shown

    const ComPtr<IDispatch>& Object() const { return m_object.Get(); }
    bool IsAdo() const { return m_isAdo; }  // DAO tells nobody of changes
    bool HasClientCursor();
    bool IsOpen();

    CDatabaseObject Field(long index);
    std::vector<CDatabaseObject> Fields();  // each has the value of the current record

    bool MoveFirst();  // false when there are no records
    bool MoveNext();   // false behind the last one
    bool IsBehindLast();
    void MoveBehindLast();
    bool IsAtRest();     // on a record that isn't being edited
    bool CanBeLeft();    // nothing is lost where it moves away and comes back
    bool CanMove();      // not within each event
    bool IsAddingNew();  // on a record that the database hasn't taken yet
    bool LosesEdits();   // by any move: DAO doesn't store them by itself

    RecordName Name();  // of the current record
    RecordName Name(const std::vector<CVariant>& values);
    bool IsOn(const RecordName& record);
    bool MoveTo(const RecordName& record);  // false, and it stays, where not exactly one can be that record

    struct Place {
        RecordName record = {};  // without a bookmark where it stands on none
        bool isBehind = false;   // the last record, as a loop over all of them waits for
    };
    Place GetPlace();
    void ReturnTo(const Place& place);

    std::vector<CVariant> Read();  // all fields of the current record
    // Fields of the current record: all or none. A new one that is refused keeps them until it is complete.
    void Write(const std::vector<FieldValue>& values);

private:
    bool Is(std::wstring_view property);
    void FindCounters();
    RecordName Name(const std::function<CVariant(long field)>& read);
    long EditMode();
    CVariant Bookmark();
    bool LooksLike(const RecordName& record);
    bool Find(const RecordName& record);

    CDatabaseObject m_object{ComPtr<IDispatch>()};
    bool m_isAdo = false;
    bool m_hasBookmarks = true;
    std::vector<long> m_counters;  // the fields that the database counts by itself
};

// Wherever the recordset is moved meanwhile, it stands on the same record again at the end.
class CKeptRecord {
public:
    explicit CKeptRecord(const CRecordset& recordset);
    ~CKeptRecord();
    CKeptRecord(const CKeptRecord&) = delete;
    CKeptRecord& operator=(const CKeptRecord&) = delete;

    static bool IsOf(const CRecordset& recordset);  // in any list: nobody needs to follow its moves then

private:
    CRecordset m_recordset;
    CRecordset::Place m_place;
};
