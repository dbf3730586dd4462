/*
 * Converts between the SAFEARRAYs of hosts and vectors of variants.
 */
#include "model/automation/host_array.h"

#include "platform/com/host_value.h"
#include "platform/com/safe_array.h"

std::optional<std::vector<CVariant>> ReadArray(const VARIANT& value) {
    SAFEARRAY* array = ArrayOf(value);
    if (!array || SafeArrayGetDim(array) != 1) return {};
    const VARTYPE type = ElementType(array);
    const ULONG count = array->rgsabound[0].cElements, size = SafeArrayGetElemsize(array);
    // An empty array is refused like an unfit one.
    if (count == 0 || !IsCellType(type)) return {};

    std::vector<CVariant> values;
    values.reserve(count);
    const CArrayData data(array);
    // Elements lie `size` bytes apart: with 4-byte numbers the one at index 3 starts at byte 12.
    // Widening `i` first keeps the product from overflowing.
    for (ULONG i = 0; i < count; i++) values.push_back(ReadElement(type, data.As<BYTE>() + size_t{i} * size));
    return values;
}

std::vector<CVariant> ReadValues(const VARIANT& value) {
    if (!IsArray(value)) return {CVariant(value)};
    return ReadArray(value).value_or(std::vector<CVariant>());
}

CVariant MakeArray(const std::vector<CVariant>& values) {
    CVariant array = MakeArray(VT_VARIANT, {static_cast<ULONG>(values.size())});
    if (values.empty()) return array;
    const CArrayData data(ArrayOf(array));
    // Detach leaves the copy to the array, which frees it when destroyed.
    for (size_t i = 0; i < values.size(); i++) data.As<VARIANT>()[i] = CVariant(values[i]).Detach();
    return array;
}
