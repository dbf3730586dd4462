#include "exchange/recordsets/recordset.h"

#include <algorithm>
#include <span>

#include "exchange/recordsets/field_editor.h"
#include "platform/bytes/streams.h"
#include "platform/com/error.h"
#include "platform/com/typed_date.h"
#include "platform/com/variant_text.h"

namespace {

// The older numbers are those of libraries that came before Windows 7.
constexpr GUID AdoRecordsets[] = {DatabaseInterface(0x1556), DatabaseInterface(0x0556)};
constexpr GUID DaoRecordset = DatabaseInterface(0x31);

constexpr long Open = 1;            // State
constexpr long Bookmarks = 0x2000;  // Supports
constexpr long Notifications = 0x40000;
constexpr long ClientCursor = 3;

// A text may refuse to be nothing, and then it is without letters.
CVariant EmptyValueOf(CDatabaseObject& field, bool isAdo) {
    constexpr long AdoTexts[] = {8, 129, 130, 200, 201, 202, 203}, DaoTexts[] = {10, 12, 18};
    constexpr long IsNullable = 0x20, MayBeNull = 0x40;
    const std::span<const long> texts = isAdo ? std::span<const long>(AdoTexts) : DaoTexts;
    CVariant null;
    null.Out()->vt = VT_NULL;
    if (std::ranges::find(texts, VariantToLong(field.Call(L"Type"))) == texts.end()) return null;
    const bool takesNull = isAdo ? VariantToLong(field.Call(L"Attributes")) & (IsNullable | MayBeNull)
                                 : !VariantToBool(field.Call(L"Required"));
    return takesNull ? null : CVariant(L"");
}

// A time alone, typed over a time stamp, keeps the day. Nothing is no date and no number, but may be a text.
CVariant ValueFor(CDatabaseObject& field, const CVariant& value, bool isAdo) {
    constexpr long AdoStamp = 135;
    const bool isText = value.Type() == VT_BSTR;
    if (value.IsEmpty() || (isText && ViewOf(value.Get().bstrVal).empty())) return EmptyValueOf(field, isAdo);
    if (!isText || !isAdo || VariantToLong(field.Call(L"Type")) != AdoStamp) return value;
    const auto date = ReadTypedDate(value, VariantToDate(field.Call(L"Value")).value_or(0));
    return date ? CVariant::Date(*date) : value;
}

bool Offers(IUnknown& object, REFIID id) {
    ComPtr<IUnknown> found;
    return SUCCEEDED(object.QueryInterface(id, reinterpret_cast<void**>(found.GetAddressOf())));
}

}  // namespace

// Some libraries mark records by numbers, others by bytes.
std::wstring RecordName::GetKey() const {
    const auto bytes = BytesOf(bookmark);
    return bytes ? std::wstring(bytes->begin(), bytes->end()) : VariantToKey(bookmark);
}

bool RecordName::HasCountersOf(const RecordName& other) const {
    return counters == other.counters || counters.empty() || other.counters.empty();
}

CRecordset::CRecordset(IUnknown& source) : m_object(CVariant(&source)) {
    const auto fail = [](const wchar_t* words) { throw ComError(DISP_E_EXCEPTION, words); };
    m_isAdo = Offers(source, AdoRecordsets[0]) || Offers(source, AdoRecordsets[1]);
    if (!m_isAdo) {
        if (!Offers(source, DaoRecordset)) {
            fail(
                L"The current version, supports ADO and DAO Recordsets. Make sure that the object is an ADO recordset, "
                L"or a DAO recordset");
        }
        m_hasBookmarks = Is(L"Bookmarkable");
        FindCounters();
        return;
    }
    if (!IsOpen()) {
        fail(L"The state of the recordset must be opened ( State = adStateOpen ).");
    }
    const auto supports = [&](long what) { return VariantToBool(m_object.Call(L"Supports", {CVariant(what)})); };
    if (!supports(Bookmarks)) fail(L"The recordset must support the bookmarks. ( Supports( adBookmark ) = True )");
    if (!supports(Notifications)) {
        fail(L"The recordset must support notifications. (Supports( adNotify ) = True)");
    }
    FindCounters();
}

void CRecordset::FindCounters() {
    long index = 0;
    for (CDatabaseObject& field : Fields()) {
        if (CountsByItself(field, m_isAdo)) m_counters.push_back(index);
        index++;
    }
}

bool CRecordset::Is(std::wstring_view property) { return VariantToBool(m_object.Call(property)); }

bool CRecordset::HasClientCursor() { return VariantToLong(m_object.Call(L"CursorLocation")) == ClientCursor; }

bool CRecordset::IsOpen() { return !m_isAdo || (VariantToLong(m_object.Call(L"State")) & Open); }

CDatabaseObject CRecordset::Field(long index) {
    return CDatabaseObject(CDatabaseObject(m_object.Call(L"Fields")).Call(L"Item", {CVariant(index)}));
}

std::vector<CDatabaseObject> CRecordset::Fields() {
    CDatabaseObject all(m_object.Call(L"Fields"));
    std::vector<CDatabaseObject> fields;
    const long count = VariantToLong(all.Call(L"Count"));
    for (long i = 0; i < count; i++) fields.emplace_back(all.Call(L"Item", {CVariant(i)}));
    return fields;
}

// An empty recordset stands before its first and behind its last record at once, and refuses to move.
bool CRecordset::MoveFirst() {
    if (Is(L"BOF") && Is(L"EOF")) return false;
    m_object.Call(L"MoveFirst");
    return !Is(L"EOF");
}

bool CRecordset::MoveNext() {
    m_object.Call(L"MoveNext");
    return !Is(L"EOF");
}

bool CRecordset::IsBehindLast() { return Is(L"EOF") && !Is(L"BOF"); }

void CRecordset::MoveBehindLast() {
    if (Is(L"EOF")) return;
    m_object.Call(L"MoveLast");
    m_object.Call(L"MoveNext");
}

long CRecordset::EditMode() { return VariantToLong(m_object.Call(L"EditMode")); }

bool CRecordset::IsAtRest() { return !Is(L"EOF") && !Is(L"BOF") && EditMode() == 0; }

bool CRecordset::CanBeLeft() {
    bool canBeLeft = false;
    Guarded([&] {
        canBeLeft = !IsOpen() || Is(L"EOF") || Is(L"BOF");
        if (canBeLeft) return;
        Bookmark();  // a record that has just been deleted has none
        canBeLeft = IsAtRest();
    });
    return canBeLeft;
}

bool CRecordset::IsAddingNew() {
    constexpr long AddingNew = 2;
    return EditMode() == AddingNew;
}

bool CRecordset::LosesEdits() { return !m_isAdo && EditMode() != 0; }

CVariant CRecordset::Bookmark() { return m_hasBookmarks ? m_object.Call(L"Bookmark") : CVariant(); }

RecordName CRecordset::Name(const std::function<CVariant(long field)>& read) {
    RecordName name = {Bookmark()};
    for (const long field : m_counters) {
        const std::wstring counter = VariantToText(read(field));
        if (counter.empty() || counter == L"0") return {name.bookmark};
        name.counters += counter + L' ';
    }
    return name;
}

RecordName CRecordset::Name() {
    return Name([this](long field) { return Field(field).Call(L"Value"); });
}

RecordName CRecordset::Name(const std::vector<CVariant>& values) {
    return Name([&](long field) { return values[field]; });
}

bool CRecordset::IsOn(const RecordName& record) {
    bool isOn = false;  // on a deleted record it has no bookmark
    Guarded([&] { isOn = !Is(L"EOF") && !Is(L"BOF") && Name() == record; });
    return isOn;
}

// Whoever hears of the move may move on. Bookmarks may be others by now, or those of other records.
bool CRecordset::MoveTo(const RecordName& record) {
    if (record.bookmark.IsEmpty()) return false;
    if (LosesEdits()) throw ComError(DISP_E_EXCEPTION, L"The program is still changing another record.");
    constexpr int Tries = 3;
    try {
        for (int i = 0; i < Tries && !IsOn(record); i++) m_object.Put(L"Bookmark", record.bookmark);
    } catch (const ComError&) {
        if (record.counters.empty() || !CanBeLeft()) throw;
    }
    return IsOn(record) || (!record.counters.empty() && MoveToCounted(record.counters));
}

// Joined tables repeat their counters: those of several records name none.
bool CRecordset::MoveToCounted(const std::wstring& counters) {
    CVariant found;
    for (bool isThere = MoveFirst(); isThere; isThere = MoveNext()) {
        RecordName name;
        Guarded([&] { name = Name(); });  // it may be deleted
        if (name.counters != counters) continue;
        if (!found.IsEmpty()) return false;
        found = name.bookmark;
    }
    if (!found.IsEmpty()) m_object.Put(L"Bookmark", found);
    return !found.IsEmpty();
}

std::vector<CVariant> CRecordset::Read() {
    std::vector<CVariant> values;
    for (CDatabaseObject& field : Fields()) values.push_back(field.Call(L"Value"));
    return values;
}

// The database may check a record as a whole, so it sees no half of what belongs together. What it computes itself is
// only written where nothing else is: then it says why that can't be.
void CRecordset::Write(const std::vector<FieldValue>& values) {
    const bool isNew = IsAddingNew();
    try {
        if (!m_isAdo && !isNew) m_object.Call(L"Edit");
        std::vector<std::pair<CDatabaseObject, const CVariant*>> stored;
        for (const auto& [field, value] : values) stored.emplace_back(Field(field), &value);
        if (std::ranges::any_of(stored, [&](auto& one) { return IsWritable(one.first, m_isAdo); })) {
            std::erase_if(stored, [&](auto& one) { return !IsWritable(one.first, m_isAdo); });
        }
        for (auto& [field, value] : stored) field.Put(L"Value", ValueFor(field, *value, m_isAdo));
        m_object.Call(L"Update");
    } catch (const ComError&) {
        if (!isNew) Guarded([&] { m_object.Call(L"CancelUpdate"); });
        throw;
    }
}

static thread_local std::vector<IDispatch*> keptRecordsets;

bool CKeptRecord::IsOf(const CRecordset& recordset) {
    return std::ranges::find(keptRecordsets, recordset.Object().Get()) != keptRecordsets.end();
}

CKeptRecord::CKeptRecord(const CRecordset& recordset) : m_recordset(recordset) {
    keptRecordsets.push_back(recordset.Object().Get());
    Guarded([&] {
        m_isBehind = m_recordset.IsBehindLast();
        if (!m_isBehind) m_record = m_recordset.Name();
    });
}

CKeptRecord::~CKeptRecord() {
    Guarded([&] {
        if (m_isBehind) m_recordset.MoveBehindLast();
        if (!m_record.bookmark.IsEmpty()) m_recordset.MoveTo(m_record);
    });
    keptRecordsets.erase(std::ranges::find(keptRecordsets, m_recordset.Object().Get()));
}
