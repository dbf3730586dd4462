#include "model/automation/host_array.h"

#include "platform/com/host_value.h"

namespace {

// Each element is read as a VARIANT of this type.
VARTYPE ElementType(SAFEARRAY* array) {
    VARTYPE type = VT_EMPTY;
    if (FAILED(SafeArrayGetVartype(array, &type)) || type == VT_EMPTY) {
        if (array->fFeatures & FADF_BSTR) return VT_BSTR;
        if (array->fFeatures & FADF_VARIANT) return VT_VARIANT;
    }
    return type;
}

bool IsAccepted(VARTYPE type) {
    switch (type) {
        case VT_I2:
        case VT_I4:
        case VT_R4:
        case VT_R8:
        case VT_DATE:
        case VT_BSTR:
        case VT_VARIANT:
            return true;
        default:
            return false;
    }
}

CVariant ReadElement(SAFEARRAY* array, VARTYPE type, long index) {
    VARIANT element;
    VariantInit(&element);
    void* place = type == VT_VARIANT ? static_cast<void*>(&element) : &element.llVal;
    if (FAILED(SafeArrayGetElement(array, &index, place))) return {};
    if (type != VT_VARIANT) element.vt = type == VT_DATE ? VT_R8 : type;
    CVariant read{CHostValue(element).Get()};
    VariantClear(&element);
    return read;
}

// Scripts pass references to their variables; the array itself needs no copy.
const VARIANT& Variable(const VARIANT& value) {
    return value.vt == (VT_BYREF | VT_VARIANT) ? *value.pvarVal : value;
}

}  // namespace

std::optional<std::vector<CVariant>> ReadArray(const VARIANT& given) {
    const VARIANT& value = Variable(given);
    if (!(value.vt & VT_ARRAY)) return {};
    SAFEARRAY* array = value.vt & VT_BYREF ? *value.pparray : value.parray;
    if (!array || SafeArrayGetDim(array) != 1) return {};
    const VARTYPE type = ElementType(array);
    const long count = static_cast<long>(array->rgsabound[0].cElements);
    if (count == 0 || !IsAccepted(type)) return {};

    std::vector<CVariant> values;
    values.reserve(count);
    for (long i = 0; i < count; i++) values.push_back(ReadElement(array, type, array->rgsabound[0].lLbound + i));
    return values;
}

std::vector<CVariant> ReadValues(const VARIANT& value) {
    if (!(Variable(value).vt & VT_ARRAY)) return {CVariant(value)};
    return ReadArray(value).value_or(std::vector<CVariant>());
}
