// A recordset that a host hands in, of either of the two libraries: both are read, moved and written alike.
#pragma once

#include "exchange/recordsets/database_object.h"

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
    bool IsAtRest();      // on a record that isn't being edited
    bool CanBeLeft();     // nothing is lost where it moves away and comes back
    CVariant Bookmark();  // of the current record; empty where records can't be found again

    bool IsOn(const CVariant& bookmark);
    bool MoveTo(const CVariant& bookmark);              // false when the record has gone
    void Write(const std::vector<FieldValue>& values);  // of the current record: all or none

private:
    bool Is(std::wstring_view property);

    CDatabaseObject m_object{ComPtr<IDispatch>()};
    bool m_isAdo = false;
    bool m_hasBookmarks = true;
};

// Wherever the recordset is moved meanwhile, it stands on the same record again at the end.
class CKeptRecord {
public:
    explicit CKeptRecord(CRecordset& recordset);
    ~CKeptRecord();
    CKeptRecord(const CKeptRecord&) = delete;
    CKeptRecord& operator=(const CKeptRecord&) = delete;

private:
    CRecordset& m_recordset;
    CVariant m_bookmark;      // empty where it stands on none
    bool m_isBehind = false;  // the last record, as a loop over all of them waits for
};
