// A recordset in memory: it answers by name as the libraries' own do, and tells what happens to its records.
#pragma once

#include <olectl.h>

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "exchange/recordsets/database_object.h"
#include "exchange/recordsets/recordset_events.h"
#include "platform/bytes/streams.h"
#include "platform/com/connection_point.h"
#include "platform/com/error.h"
#include "platform/com/variant_text.h"

// Calls by name arrive in GetIDsOfNames, which turns a name into a position in a map, and Invoke
// runs the function stored at that position. The recordset fills such a map in its constructor
// with functions that work on its public data, so a test can change records, position or state
// directly while a host sees them through IDispatch. Field objects answer the same way and reach
// back into the recordset that made them. MoveTo, FieldChanged, Close and Complete also tell the
// listeners, who may call back in at once, so data is changed before they are told.
class CNamedMembers : public CComObject<IDispatch, IConnectionPointContainer> {
public:
    struct Member {
        std::function<CVariant(const CVariant& argument)> read;
        std::function<void(const CVariant& value)> write = {};
    };
    std::map<std::wstring, Member> members;
    // Counts down in Invoke: with 3, two calls succeed, the third fails, and the count is then 0,
    // so later calls succeed again. Calls to fields and their properties count too.
    static inline int callsToFailure = 0;  // of all objects; 0 is none

    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR* names, UINT, LCID, DISPID* id) override {
        const auto found = members.find(*names);
        *id = static_cast<DISPID>(std::distance(members.begin(), found));
        return found == members.end() ? DISP_E_UNKNOWNNAME : S_OK;
    }
    STDMETHODIMP Invoke(DISPID id, REFIID, LCID, WORD kind, DISPPARAMS* given, VARIANT* result, EXCEPINFO* failure,
                        UINT*) override {
        // The id is used unchecked, so it must come from a successful GetIDsOfNames on this same
        // object.
        const Member& member = std::next(members.begin(), id)->second;
        // COM passes arguments last to first, and a property's new value comes in the same place.
        // One argument is all that a member here gets.
        const CVariant argument = given->cArgs ? CVariant(given->rgvarg[0]) : CVariant();
        try {
            if (callsToFailure && --callsToFailure == 0) throw ComError(E_FAIL, L"The server is gone.");
            BeforeCall(std::next(members.begin(), id)->first);
            if (kind == DISPATCH_PROPERTYPUT) {
                member.write(argument);
            } else {
                *result = member.read(argument).Detach();
            }
            return S_OK;
        } catch (const ComError& error) {
            // An exception must not cross the COM boundary, so it becomes an EXCEPINFO. The caller
            // owns the description from here on.
            failure->scode = error.Code();
            failure->bstrDescription = CBstr(error.Text()).Detach();
            return DISP_E_EXCEPTION;
        }
    }

    STDMETHODIMP EnumConnectionPoints(IEnumConnectionPoints**) override { return E_NOTIMPL; }
    STDMETHODIMP FindConnectionPoint(REFIID, IConnectionPoint**) override { return E_NOINTERFACE; }

protected:
    virtual void BeforeCall(const std::wstring&) {}  // throws where it is refused
};

class CRecordsetDouble final : public CNamedMembers {
public:
    // The name is kept as a pointer, so it has to outlive the recordset, as a literal does.
    struct Field {
        const wchar_t* name;
        long type;
        long attributes;
        bool counts = false;  // by itself
    };
    struct Record {
        long bookmark;
        // One value for each field, in the order given to the constructor: a field finds its value
        // by its own index.
        std::vector<CVariant> values;
        bool isDeleted = false;  // by somebody else
    };

    CRecordsetDouble(bool isAdo, std::vector<Field> fields) : marksByBytes(!isAdo), m_isAdo(isAdo) {
        const auto value = [](auto read) { return Member{[read](const CVariant&) { return CVariant(read()); }}; };
        const auto action = [](auto act) {
            return Member{[act](const CVariant&) {
                act();
                return CVariant();
            }};
        };
        members[L"State"] = value([this] { return state; });
        // One common bit is enough: with 0x42000, asking for 0x2000 or for 0x3000 gives true, and
        // 0x1000 gives false.
        members[L"Supports"] = {
            [this](const CVariant& what) { return CVariant((VariantToLong(what) & supports) != 0); }};
        members[L"CursorLocation"] = value([this] { return cursor; });
        members[L"EditMode"] = value([this] { return editMode; });
        members[L"Bookmarkable"] = value([] { return true; });
        members[L"BOF"] = value([this] { return records.empty(); });
        // One past the last record is a valid position: with three records, MoveNext from 2 leads
        // to 3, where EOF is true and Current throws.
        members[L"EOF"] = value([this] { return at >= records.size(); });
        members[L"MoveFirst"] = action([this] {
            if (records.empty()) throw ComError(E_FAIL, L"No current record.");
            MoveTo(0);
        });
        members[L"MoveNext"] = action([this] { MoveTo(at + 1); });
        members[L"MoveLast"] = action([this] { MoveTo(records.size() - 1); });
        // Reading needs a current record that isn't deleted. Writing searches the records
        // themselves, so it can also lead to a deleted one, which is refused only when it is read.
        // An unknown bookmark leaves the position as it was.
        members[L"Bookmark"] = {[this](const CVariant&) { return MarkOf(Current()); },
                                [this](const CVariant& bookmark) {
                                    size_t found = 0;
                                    while (found < records.size() && !IsSame(MarkOf(records[found]), bookmark)) found++;
                                    if (found == records.size()) throw ComError(E_FAIL, L"No such record.");
                                    MoveTo(found);
                                }};
        members[L"Edit"] = action([this] { calls += L"edit "; });
        members[L"Update"] = action([this] { Update(); });
        members[L"CancelUpdate"] = action([this] {
            calls += L"cancel ";
            // Puts back all values of the record, not just the one written last, and ends the
            // change.
            if (m_beforeEdit) Current().values = *std::exchange(m_beforeEdit, {});
        });

        const auto all = MakeObject<CNamedMembers>();
        all->members[L"Count"] = value([count = static_cast<long>(fields.size())] { return count; });
        for (size_t i = 0; i < fields.size(); i++) {
            const auto field = MakeObject<CNamedMembers>();
            field->members[L"Name"] = value([name = fields[i].name] { return name; });
            field->members[L"Type"] = value([type = fields[i].type] { return type; });
            field->members[L"Attributes"] = value([attributes = fields[i].attributes] { return attributes; });
            // These functions hold a bare pointer to the recordset, which owns the fields. A
            // counted reference would make a circle that never gets released.
            field->members[L"Value"] = {[this, i](const CVariant&) { return Current().values[i]; },
                                        [this, i](const CVariant& given) {
                                            if (refuses) throw ComError(E_FAIL, L"The field is locked.");
                                            // Taken before the first write only: where 1 becomes 7
                                            // and then 9, CancelUpdate gives 1 again.
                                            if (!m_beforeEdit) m_beforeEdit = Current().values;
                                            Current().values[i] = stores ? stores(given) : given;
                                            FieldChanged();
                                        }};
            const auto counter = MakeObject<CNamedMembers>(), properties = MakeObject<CNamedMembers>();
            counter->members[L"Value"] = value([counts = fields[i].counts] { return counts; });
            // The argument is ignored: whatever property is asked for by name, this one answers.
            properties->members[L"Item"] = value([counter] { return static_cast<IDispatch*>(counter.Get()); });
            field->members[L"Properties"] = value([properties] { return static_cast<IDispatch*>(properties.Get()); });
            m_fields.push_back(field);
        }
        all->members[L"Item"] = {[this](const CVariant& index) {
            return CVariant(static_cast<IDispatch*>(m_fields.at(VariantToLong(index)).Get()));
        }};
        members[L"Fields"] = value([all] { return static_cast<IDispatch*>(all.Get()); });
    }

    bool marksByBytes;  // else by numbers
    long state = 1, supports = 0x42000, cursor = 3;
    std::vector<Record> records;
    // Setting it directly moves the recordset without telling anybody and without storing a
    // change, unlike MoveTo.
    size_t at = 0;
    bool refuses = false;                                             // what is written
    // Left empty, the value is stored as given.
    std::function<CVariant(const CVariant& given)> stores;            // makes another value of it
    std::function<void(const std::vector<CVariant>& values)> checks;  // a record as a whole
    long editMode = 0;           // 1 while the host changes a record, 2 for a new one that isn't complete
    bool refusesToMove = false;  // as within some events
    // One word with a space for each call, in order, such as "edit update ".
    std::wstring calls;

    // The listeners are told as the library does it: `state` is 1 for what has happened and 2 for what hasn't.
    template <class Event>
    void Tell(Event event) {
        m_events.ForEach<IRecordsetEvents>(event);
    }
    // A refused move throws before anything has changed. Where a pending change has to be stored
    // first, `checks` may throw too, and the position stays. The new position is set before the
    // listeners hear of it, so they read the new record; they may also move on from within the
    // event.
    void MoveTo(size_t record, long reason = 10) {
        if (refusesToMove) throw ComError(E_FAIL, L"Not within this event.");
        if (m_isAdo && m_beforeEdit && record != at) Update();  // whoever leaves a record has it stored as it is
        at = record;
        Tell([&](IRecordsetEvents& sink) { sink.MoveComplete(reason, nullptr, nullptr, Own()); });
    }
    // Called once the value is in place, so listeners already read the new one. The empty variant
    // means that they don't learn which field it was.
    void FieldChanged() {
        long happened = 1;
        Tell([&](IRecordsetEvents& sink) { sink.FieldChangeComplete(1, {}, nullptr, &happened, Own()); });
    }
    // The state changes first, so a listener that asks during the event finds the recordset
    // closed. Records and position stay: setting `state` to 1 opens it again at the same place.
    void Close() {
        constexpr long Closed = 9;
        state = 0;
        Tell([](IRecordsetEvents& sink) { sink.RecordsetChangeComplete(Closed, nullptr, nullptr, nullptr); });
    }
    // Only tells; the test changes the records itself beforehand.
    void Complete(long reason, long happened = 1) {
        Tell([&](IRecordsetEvents& sink) { sink.RecordChangeComplete(reason, 1, nullptr, &happened, Own()); });
    }

    STDMETHODIMP FindConnectionPoint(REFIID id, IConnectionPoint** point) override {
        if (id != DatabaseInterface(0x1266)) return CONNECT_E_NOCONNECTION;
        // The caller gets a reference of its own and has to release it.
        m_events.AddRef();
        *point = &m_events;
        return S_OK;
    }

protected:
    void BeforeCall(const std::wstring& member) override {
        // State still answers, or nobody could find out that the recordset is closed. Fields are
        // objects of their own and don't pass through here, which is why Current looks at the
        // state as well.
        if (!state && member != L"State") throw ComError(0x800A0E78, L"The recordset is closed.");
    }
    void* FindInterface(REFIID iid) override {
        // Which of the two interfaces is answered tells a host whether it has ADO or DAO before
        // it.
        return iid == DatabaseInterface(m_isAdo ? 0x1556 : 0x31) ? static_cast<IDispatch*>(this)
                                                                 : CNamedMembers::FindInterface(iid);
    }

private:
    void Update() {
        calls += L"update ";
        // Where this throws, the old values are still kept, so CancelUpdate can restore them. The
        // call has been noted in `calls` by then.
        if (checks) checks(Current().values);
        m_beforeEdit.reset();
    }
    Record& Current() {
        if (!state || at >= records.size()) throw ComError(0x800A0BCD, L"No current record.");
        if (records[at].isDeleted) throw ComError(0x80040E23, L"The row is deleted.");
        return records[at];
    }
    CVariant MarkOf(const Record& record) const {
        // Only the low byte is kept: 40 stays 40, but 257 becomes 1 and would be taken for
        // bookmark 1. Bookmarks from 0 to 255 stay distinct.
        const BYTE byte = static_cast<BYTE>(record.bookmark);
        return marksByBytes ? ArrayOfBytes({&byte, 1}) : CVariant(static_cast<double>(record.bookmark));
    }
    static bool IsSame(const CVariant& one, const CVariant& other) {
        return BytesOf(one) == BytesOf(other) && VariantToNumber(one) == VariantToNumber(other);
    }

    bool m_isAdo;
    // Holds the values from before the first write until Update or CancelUpdate; while it is set,
    // a change is pending.
    std::optional<std::vector<CVariant>> m_beforeEdit;
    std::vector<ComPtr<CNamedMembers>> m_fields;
    CConnectionPoint m_events{*this, __uuidof(IRecordsetEvents)};  // asked for by another number
};
