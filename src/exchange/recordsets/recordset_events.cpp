/*
 * Turns the notifications of an ADO recordset into the few values of RecordsetChange and passes
 * them to one listener. Connect advises the sink at the first event interface that the recordset
 * offers, and from then on the recordset calls the methods below. They sort by reason and state
 * and end in Tell, or say nothing. Disconnect silences the listener before it leaves the
 * recordset.
 */
#include "exchange/recordsets/recordset_events.h"

#include "exchange/recordsets/database_object.h"
#include "platform/com/error.h"

namespace {

// Why records change.
enum Reason { AddNew = 1, Delete = 2, Update = 3, UndoUpdate = 4, UndoAddNew = 5, Requery = 7, Close = 9 };

// Each has the number of the older library too.
constexpr GUID EventPoints[] = {DatabaseInterface(0x1266), DatabaseInterface(0x0266)};
constexpr GUID OlderEvents = DatabaseInterface(0x0403);

// A missing state counts as success, and so does every number but 2.
bool HasHappened(const long* state) {
    constexpr long Failed = 2;
    return !state || *state != Failed;
}

}  // namespace

void CRecordsetSink::Connect(IUnknown& recordset) {
    ComPtr<IConnectionPointContainer> points;
    if (FAILED(recordset.QueryInterface(IID_PPV_ARGS(points.GetAddressOf())))) return;
    for (const GUID& events : EventPoints) {
        if (SUCCEEDED(points->FindConnectionPoint(events, &m_point)) && m_point) break;
    }
    // Without a valid cookie the point is dropped, so that Disconnect has nothing to unadvise.
    if (m_point && FAILED(m_point->Advise(this, &m_cookie))) m_point.Reset();
}

// The listener goes first: what is told during Unadvise finds none. Moving the point out makes a
// second call harmless.
void CRecordsetSink::Disconnect() {
    m_listener = {};
    if (const ComPtr<IConnectionPoint> point = std::move(m_point)) point->Unadvise(m_cookie);
}

void* CRecordsetSink::FindInterface(REFIID iid) {
    return iid == OlderEvents ? static_cast<IRecordsetEvents*>(this) : CComObject::FindInterface(iid);
}

HRESULT CRecordsetSink::FieldChangeComplete(long, VARIANT, IUnknown*, long*, IUnknown*) {
    return Tell(RecordsetChange::Changed);
}

HRESULT CRecordsetSink::WillChangeRecord(long reason, long, long*, IUnknown*) {
    return reason == Delete || reason == UndoAddNew ? Tell(RecordsetChange::Leaving) : S_OK;
}

// A failed AddNew or Delete is kept back, but Update and UndoUpdate are told whatever the state.
HRESULT CRecordsetSink::RecordChangeComplete(long reason, long, IUnknown*, long* state, IUnknown*) {
    switch (reason) {
        case AddNew:
            return HasHappened(state) ? Tell(RecordsetChange::Changed) : S_OK;
        case Delete:
        case UndoAddNew:
            return HasHappened(state) ? Tell(RecordsetChange::Deleted) : S_OK;
        case Update:
        case UndoUpdate:
            return Tell(RecordsetChange::Changed);
    }
    return S_OK;
}

// A requery isn't told here but by MoveComplete.
HRESULT CRecordsetSink::RecordsetChangeComplete(long reason, IUnknown*, long* state, IUnknown*) {
    return reason == Close && HasHappened(state) ? Tell(RecordsetChange::Closed) : S_OK;
}

HRESULT CRecordsetSink::MoveComplete(long reason, IUnknown*, long* state, IUnknown*) {
    if (!HasHappened(state)) return S_OK;
    return Tell(reason == Requery ? RecordsetChange::Requeried : RecordsetChange::Moved);
}

// The listener may disconnect.
HRESULT CRecordsetSink::Tell(RecordsetChange change) {
    // The copy keeps the function alive while it runs, since Disconnect empties m_listener.
    const Listener listener = m_listener;
    if (listener) Guarded([&] { listener(change); });
    return S_OK;
}
