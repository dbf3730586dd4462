#include "exchange/recordsets/recordset.h"

#include <algorithm>
#include <span>

#include "exchange/recordsets/field_editor.h"
#include "exchange/recordsets/record_items.h"
#include "platform/com/error.h"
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

bool Offers(IUnknown& object, REFIID id) {
    ComPtr<IUnknown> found;
    return SUCCEEDED(object.QueryInterface(id, reinterpret_cast<void**>(found.GetAddressOf())));
}

}  // namespace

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

bool CRecordset::IsAtRest() { return !Is(L"EOF") && !Is(L"BOF") && VariantToLong(m_object.Call(L"EditMode")) == 0; }

bool CRecordset::CanBeLeft() {
    if (Is(L"EOF") || Is(L"BOF")) return true;
    bool canReturn = false;  // a record that has just been deleted has no bookmark
    Guarded([&] {
        Bookmark();
        canReturn = IsAtRest();
    });
    return canReturn;
}

CVariant CRecordset::Bookmark() { return m_hasBookmarks ? m_object.Call(L"Bookmark") : CVariant(); }

bool CRecordset::IsOn(const CVariant& bookmark) {
    bool isOn = false;  // on a deleted record it has no bookmark
    Guarded([&] { isOn = !Is(L"EOF") && !Is(L"BOF") && KeyOfBookmark(Bookmark()) == KeyOfBookmark(bookmark); });
    return isOn;
}

// Whoever hears of the move may move on.
bool CRecordset::MoveTo(const CVariant& bookmark) {
    constexpr int Tries = 3;
    for (int i = 0; i < Tries && !IsOn(bookmark); i++) m_object.Put(L"Bookmark", bookmark);
    return IsOn(bookmark);
}

// The database may check a record as a whole, so it sees no half of what belongs together. What it computes itself is
// only written where nothing else is: then it says why that can't be.
void CRecordset::Write(const std::vector<FieldValue>& values) {
    try {
        if (!m_isAdo) m_object.Call(L"Edit");
        std::vector<std::pair<CDatabaseObject, const CVariant*>> stored;
        for (const auto& [field, value] : values) stored.emplace_back(Field(field), &value);
        if (std::ranges::any_of(stored, [&](auto& one) { return IsWritable(one.first, m_isAdo); })) {
            std::erase_if(stored, [&](auto& one) { return !IsWritable(one.first, m_isAdo); });
        }
        for (auto& [field, value] : stored) {
            const bool isText = value->Type() == VT_BSTR;
            const bool isEmptied = value->IsEmpty() || (isText && ViewOf(value->Get().bstrVal).empty());
            field.Put(L"Value", isEmptied ? EmptyValueOf(field, m_isAdo) : *value);
        }
        m_object.Call(L"Update");
    } catch (const ComError&) {
        Guarded([&] { m_object.Call(L"CancelUpdate"); });
        throw;
    }
}

CKeptRecord::CKeptRecord(CRecordset& recordset) : m_recordset(recordset) {
    Guarded([&] {
        m_isBehind = recordset.IsBehindLast();
        if (!m_isBehind) m_bookmark = recordset.Bookmark();
    });
}

CKeptRecord::~CKeptRecord() {
    Guarded([&] {
        if (m_isBehind) m_recordset.MoveBehindLast();
        if (!m_bookmark.IsEmpty()) m_recordset.MoveTo(m_bookmark);
    });
}
