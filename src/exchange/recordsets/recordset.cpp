/*
 * Drives ADO and DAO recordsets through one set of methods that call their members by name. The
 * constructor settles which library it is, whether records have bookmarks and which fields are
 * counters; the other methods rely on that. A record is known by a RecordName: its bookmark, its
 * counters and its look, a hash of its values. MoveTo remembers the place, lets Find go to the
 * record by its bookmark or by a search, and returns if it isn't found. Write changes the current
 * record, so callers move to it first. CKeptRecord brings the recordset back to its place when its
 * scope ends.
 */
#include "exchange/recordsets/recordset.h"

#include <algorithm>
#include <bit>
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
    // So a text field that refuses null gets an empty text, while a number or a date gets null
    // even where the field is required.
    return takesNull ? null : CVariant(L"");
}

// A time alone, typed over a time stamp, keeps the day. Nothing is no date and no number, but may be a text.
CVariant ValueFor(CDatabaseObject& field, const CVariant& value, bool isAdo) {
    constexpr long AdoStamp = 135;
    const bool isText = value.Type() == VT_BSTR;
    if (value.IsEmpty() || (isText && ViewOf(value.Get().bstrVal).empty())) return EmptyValueOf(field, isAdo);
    if (!isText || !isAdo || VariantToLong(field.Call(L"Type")) != AdoStamp) return value;
    // 14:30 typed over the 3rd at 09:00 gives the 3rd at 14:30, so the field must still hold its
    // old value here. Where it holds no date, 0 stands in; what can't be read as a date goes on as
    // it was typed.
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

bool RecordName::MayBe(const RecordName& other) const {
    // Counters decide alone where both have them: 7 and 8 differ even if the looks agree. A look
    // of 0 is unknown and speaks against nothing.
    if (!counters.empty() && !other.counters.empty()) return counters == other.counters;
    return look == other.look || !look || !other.look;
}

// A hash that spreads well over 64 bits, also in the 32-bit build. Pictures tell nobody apart.
ULONGLONG LookOf(const std::vector<CVariant>& values) {
    constexpr ULONGLONG Start = 0xCBF29CE484222325, Prime = 0x100000001B3;
    ULONGLONG look = Start;
    const auto add = [&look](ULONGLONG part) { look = (look ^ part) * Prime; };
    for (const CVariant& value : values) {
        // The type goes in too, so an empty value and a number 0 give different looks; each step
        // multiplies, so the order of the fields counts as well.
        add(value.Type());
        if (value.Type() == VT_BSTR) {
            for (const wchar_t letter : ViewOf(value.Get().bstrVal)) add(letter);
        } else if (!(value.Type() & VT_ARRAY) && !value.HoldsObjects()) {
            add(std::bit_cast<ULONGLONG>(VariantToNumber(value)));
        }
    }
    return look;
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
        // DAO recordsets may lack bookmarks. Bookmark() then gives an empty one, and MoveTo
        // refuses a name without one.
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

// An empty recordset is at both ends, so it doesn't count as behind its last record.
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
        // The result isn't needed: where the call throws, canBeLeft stays false.
        Bookmark();  // a record that has just been deleted has none
        canBeLeft = IsAtRest();
    });
    return canBeLeft;
}

// In some events the library refuses any move, also to where it stands.
bool CRecordset::CanMove() {
    return SUCCEEDED(Guarded([&] {
        // Setting the bookmark to itself asks for a move without going anywhere; a refusal comes
        // back as a failed result.
        if (IsOpen() && !Is(L"EOF") && !Is(L"BOF")) m_object.Put(L"Bookmark", Bookmark());
    }));
}

bool CRecordset::IsAddingNew() {
    constexpr long AddingNew = 2;
    return EditMode() == AddingNew;
}

// DAO drops unsaved changes when the current record is left, whereas ADO tries to save them.
bool CRecordset::LosesEdits() { return !m_isAdo && EditMode() != 0; }

CVariant CRecordset::Bookmark() { return m_hasBookmarks ? m_object.Call(L"Bookmark") : CVariant(); }

RecordName CRecordset::Name(const std::function<CVariant(long field)>& read) {
    RecordName name = {Bookmark()};
    for (const long field : m_counters) {
        const std::wstring counter = VariantToText(read(field));
        // A new record may not be counted yet, so a part that is missing or 0 voids all the
        // counters.
        if (counter.empty() || counter == L"0") return {name.bookmark};
        // The blank keeps the parts apart: 1 and 27 give other counters than 12 and 7.
        name.counters += counter + L' ';
    }
    return name;
}

RecordName CRecordset::Name() {
    return Name([this](long field) { return Field(field).Call(L"Value"); });
}

RecordName CRecordset::Name(const std::vector<CVariant>& values) {
    RecordName name = Name([&](long field) { return values[field]; });
    name.look = LookOf(values);
    return name;
}

bool CRecordset::IsOn(const RecordName& record) {
    bool isOn = false;  // on a deleted record it has no bookmark
    Guarded([&] {
        if (Is(L"EOF") || Is(L"BOF")) return;
        const RecordName name = Name();
        // The name read here has no look, so LooksLike has to read all fields. That is costly, and
        // left out while the load lives.
        isOn = name.GetKey() == record.GetKey() && name.MayBe(record) && (!record.load.expired() || LooksLike(record));
    });
    return isOn;
}

bool CRecordset::LooksLike(const RecordName& record) { return !record.look || LookOf(Read()) == record.look; }

bool CRecordset::MoveTo(const RecordName& record) {
    if (record.bookmark.IsEmpty()) return false;
    const Place before = GetPlace();
    if (Find(record)) return true;
    ReturnTo(before);
    return false;
}

CRecordset::Place CRecordset::GetPlace() {
    Place place;
    Guarded([&] {
        // Where the current record has been deleted, reading its name throws and the place stays
        // empty; ReturnTo then does nothing.
        place.isBehind = IsBehindLast();
        if (!place.isBehind) place.record = Name();
    });
    return place;
}

void CRecordset::ReturnTo(const Place& place) {
    Guarded([&] {
        if (place.isBehind) MoveBehindLast();
        if (!place.record.bookmark.IsEmpty()) Find(place.record);
    });
}

// Whoever hears of a move may move on. Bookmarks may be others by now, or those of other records. Joined tables repeat
// their counters, and records may look alike: then nobody can tell which one it was.
bool CRecordset::Find(const RecordName& record) {
    if (LosesEdits()) throw ComError(DISP_E_EXCEPTION, L"The program is still changing another record.");
    constexpr int Tries = 3;
    try {
        // Being there already costs no move. Up to three attempts are made against handlers that
        // move on during one.
        for (int i = 0; i < Tries && !IsOn(record); i++) m_object.Put(L"Bookmark", record.bookmark);
    } catch (const ComError&) {
        // A bookmark that no longer holds leads to the search below; a recordset that is closed or
        // can't be left can't be searched either.
        if (!IsOpen() || !CanBeLeft()) throw;
    }
    if (IsOn(record)) return true;
    // Without counters or a look nothing would tell one record from the next, and the search would
    // match them all.
    if (record.counters.empty() && !record.look) return false;
    CVariant found;
    for (bool isThere = MoveFirst(); isThere; isThere = MoveNext()) {
        CVariant bookmark;
        Guarded([&] {  // it may be deleted
            const RecordName name = Name();
            const bool isCountedSo = record.counters.empty() || name.counters == record.counters;
            if (isCountedSo && LooksLike(record)) bookmark = name.bookmark;
        });
        if (bookmark.IsEmpty()) continue;
        // The search goes on after a match to notice a second one, which makes the answer false;
        // MoveTo then returns to the old place.
        if (!found.IsEmpty()) return false;
        found = bookmark;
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
        // DAO takes values only between Edit or AddNew and Update; a new record has had its
        // AddNew.
        if (!m_isAdo && !isNew) m_object.Call(L"Edit");
        std::vector<std::pair<CDatabaseObject, const CVariant*>> stored;
        for (const auto& [field, value] : values) stored.emplace_back(Field(field), &value);
        // Given a counter and a name, only the name is stored; given the counter alone, it is kept
        // and the library's refusal is thrown.
        if (std::ranges::any_of(stored, [&](auto& one) { return IsWritable(one.first, m_isAdo); })) {
            std::erase_if(stored, [&](auto& one) { return !IsWritable(one.first, m_isAdo); });
        }
        for (auto& [field, value] : stored) field.Put(L"Value", ValueFor(field, *value, m_isAdo));
        m_object.Call(L"Update");
    } catch (const ComError&) {
        // Cancelling would discard a new record altogether, so that is left as it stands. A
        // failure to cancel mustn't replace the first error.
        if (!isNew) Guarded([&] { m_object.Call(L"CancelUpdate"); });
        throw;
    }
}

// One entry for each living CKeptRecord on this thread, so scopes over the same recordset may
// nest. The pointers own nothing.
static thread_local std::vector<IDispatch*> keptRecordsets;

bool CKeptRecord::IsOf(const CRecordset& recordset) {
    return std::ranges::find(keptRecordsets, recordset.Object().Get()) != keptRecordsets.end();
}

CKeptRecord::CKeptRecord(const CRecordset& recordset) : m_recordset(recordset) {
    keptRecordsets.push_back(recordset.Object().Get());
    m_place = m_recordset.GetPlace();
}

CKeptRecord::~CKeptRecord() {
    // The return comes before the entry goes, so IsOf still answers true during the moves it
    // makes.
    m_recordset.ReturnTo(m_place);
    keptRecordsets.erase(std::ranges::find(keptRecordsets, m_recordset.Object().Get()));
}
