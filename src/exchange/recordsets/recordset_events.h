// Hears from an ADO recordset what happens to its records.
#pragma once

#include <functional>

#include "platform/com/object.h"

// Several notifications share a value: a changed field, a new record and an update all come as
// Changed. Leaving is told before a deletion or the undoing of a new record, Deleted after it, and
// a deletion that fails is followed by no Deleted.
enum class RecordsetChange {
    Changed,  // or added
    Leaving,  // it may still be refused
    Deleted,
    Moved,  // to another record
    // Comes in place of Moved when the completed move belongs to a requery.
    Requeried,
    Closed,
};

// The library's own interface: reasons and states are its numbers.
struct IRecordsetEvents : IUnknown {
    // The recordset calls these methods by their place in the table, so their order and signatures
    // are fixed: one added, dropped or moved would send the later calls into the wrong method.
    virtual HRESULT STDMETHODCALLTYPE WillChangeField(long count, VARIANT fields, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE FieldChangeComplete(long count, VARIANT fields, IUnknown* error, long* state,
                                                          IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE WillChangeRecord(long reason, long count, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE RecordChangeComplete(long reason, long count, IUnknown* error, long* state,
                                                           IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE WillChangeRecordset(long reason, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE RecordsetChangeComplete(long reason, IUnknown* error, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE WillMove(long reason, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE MoveComplete(long reason, IUnknown* error, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE EndOfRecordset(VARIANT_BOOL* hasMore, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE FetchProgress(long progress, long end, long* state, IUnknown*) = 0;
    virtual HRESULT STDMETHODCALLTYPE FetchComplete(IUnknown* error, long* state, IUnknown*) = 0;
};
// Gives the interface the id that __uuidof finds. The older library's id is answered in
// FindInterface.
__CRT_UUID_DECL(IRecordsetEvents, 0x00001403, 0x0000, 0x0010, 0x80, 0x00, 0x00, 0xAA, 0x00, 0x6D, 0x2E, 0xA4)

class CRecordsetSink final : public CComObject<IRecordsetEvents> {
public:
    using Listener = std::function<void(RecordsetChange)>;
    // The listener is set here alone; after Disconnect the sink stays silent for good.
    explicit CRecordsetSink(Listener listener) : m_listener(std::move(listener)) {}

    // Until Disconnect, the recordset holds a reference to the sink.
    void Connect(IUnknown& recordset);  // one without events stays silent
    void Disconnect();                  // what the recordset still tells reaches nobody

    // What is announced but not needed is answered with S_OK and an untouched state, so the sink
    // refuses nothing.
    STDMETHODIMP WillChangeField(long, VARIANT, long*, IUnknown*) override { return S_OK; }
    STDMETHODIMP FieldChangeComplete(long, VARIANT, IUnknown*, long*, IUnknown*) override;
    STDMETHODIMP WillChangeRecord(long reason, long, long*, IUnknown*) override;
    STDMETHODIMP RecordChangeComplete(long reason, long, IUnknown*, long* state, IUnknown*) override;
    STDMETHODIMP WillChangeRecordset(long, long*, IUnknown*) override { return S_OK; }
    STDMETHODIMP RecordsetChangeComplete(long reason, IUnknown*, long* state, IUnknown*) override;
    STDMETHODIMP WillMove(long, long*, IUnknown*) override { return S_OK; }
    STDMETHODIMP MoveComplete(long reason, IUnknown*, long* state, IUnknown*) override;
    STDMETHODIMP EndOfRecordset(VARIANT_BOOL*, long*, IUnknown*) override { return S_OK; }
    STDMETHODIMP FetchProgress(long, long, long*, IUnknown*) override { return S_OK; }
    STDMETHODIMP FetchComplete(IUnknown*, long*, IUnknown*) override { return S_OK; }

protected:
    // Answers the older events' id with the same methods.
    void* FindInterface(REFIID iid) override;

private:
    // Gives S_OK in any case, so that the methods can return it directly.
    HRESULT Tell(RecordsetChange change);

    Listener m_listener;
    // Null unless Advise has succeeded; m_cookie means something only while it is set.
    ComPtr<IConnectionPoint> m_point;
    DWORD m_cookie = 0;
};
