/*
 * Compares two values for a test script and words the difference. AreSame() first sorts both types
 * into kinds, since values of different kinds are never the same, and then compares in the way
 * that suits the kind. DifferenceOf() builds its message with Shown(), whose quotes and number
 * signs keep the kinds apart for the reader.
 */
#include "host/check.h"

#include "host/arguments.h"
#include "platform/com/com_ptr.h"

enum class Kind { Number, Text, Truth, Date, Object, Other };

static Kind KindOf(VARTYPE type) {
    switch (type) {
        case VT_I1:
        case VT_I2:
        case VT_I4:
        case VT_I8:
        case VT_INT:
        case VT_UI1:
        case VT_UI2:
        case VT_UI4:
        case VT_UI8:
        case VT_UINT:
        case VT_R4:
        case VT_R8:
        case VT_CY:
        case VT_DECIMAL:
            return Kind::Number;
        case VT_BSTR:
            return Kind::Text;
        case VT_BOOL:
            return Kind::Truth;
        case VT_DATE:
            // Dates are a kind apart from numbers, so a date doesn't equal the number it is stored
            // as.
            return Kind::Date;
        case VT_DISPATCH:
        case VT_UNKNOWN:
            return Kind::Object;
        default:
            return Kind::Other;
    }
}

static double NumberOf(const VARIANT& value) {
    CVariant number;
    VariantChangeType(number.Out(), const_cast<VARIANT*>(&value), 0, VT_R8);
    return number.Get().dblVal;
}

static ComPtr<IUnknown> IdentityOf(const VARIANT& object) {
    ComPtr<IUnknown> identity;
    // COM promises one IUnknown pointer per object, whichever interface it was reached through.
    // Two empty references both give an empty identity and so count as the same.
    if (object.punkVal) object.punkVal->QueryInterface(IID_PPV_ARGS(&identity));
    return identity;
}

bool AreSame(const VARIANT& one, const VARIANT& other) {
    Kind kind = KindOf(one.vt);
    if (kind != KindOf(other.vt)) return false;
    switch (kind) {
        case Kind::Number:
        case Kind::Date:
            return NumberOf(one) == NumberOf(other);
        case Kind::Object:
            return IdentityOf(one) == IdentityOf(other);
        case Kind::Text:
        case Kind::Truth:
            return TextOf(one) == TextOf(other);
        case Kind::Other:
            return one.vt == other.vt;
    }
    return false;
}

static std::wstring Shown(const VARIANT& value) {
    switch (KindOf(value.vt)) {
        case Kind::Text:
            return L"\"" + TextOf(value) + L"\"";
        case Kind::Date:
            return L"#" + TextOf(value) + L"#";
        case Kind::Object:
            return value.punkVal ? L"an object" : L"Nothing";
        case Kind::Other:
            if (value.vt == VT_EMPTY) return L"Empty";
            if (value.vt == VT_NULL) return L"Null";
            return L"a value of type " + std::to_wstring(value.vt);
        default:
            return TextOf(value);
    }
}

std::optional<std::wstring> DifferenceOf(const VARIANT& came, const VARIANT& expected) {
    CVariant plainCame(came), plainExpected(expected);
    if (AreSame(plainCame, plainExpected)) return std::nullopt;
    // For a 1 that came as text this reads: expected 1, got "1".
    return L"expected " + Shown(plainExpected) + L", got " + Shown(plainCame);
}
