#include "model/automation/host_array.h"

#include <new>

#include "platform/com/error.h"
#include "platform/com/host_value.h"
#include "platform/com/safe_array.h"

std::optional<std::vector<CVariant>> ReadArray(const VARIANT& value) {
    SAFEARRAY* array = ArrayOf(value);
    if (!array || SafeArrayGetDim(array) != 1) return {};
    const VARTYPE type = ElementType(array);
    const ULONG count = array->rgsabound[0].cElements, size = SafeArrayGetElemsize(array);
    if (count == 0 || !IsCellType(type)) return {};

    std::vector<CVariant> values;
    values.reserve(count);
    const CArrayData data(array);
    for (ULONG i = 0; i < count; i++) values.push_back(ReadElement(type, data.As<BYTE>() + size_t{i} * size));
    return values;
}

std::vector<CVariant> ReadValues(const VARIANT& value) {
    if (!IsArray(value)) return {CVariant(value)};
    return ReadArray(value).value_or(std::vector<CVariant>());
}

CVariant MakeArray(const std::vector<long>& numbers) {
    VARIANT made;
    made.vt = VT_ARRAY | VT_VARIANT;
    made.parray = SafeArrayCreateVector(VT_VARIANT, 0, static_cast<ULONG>(numbers.size()));
    if (!made.parray) throw std::bad_alloc();
    CVariant array;
    *array.Out() = made;
    for (long i = 0; i < static_cast<long>(numbers.size()); i++) {
        const CVariant number(numbers[i]);
        Check(SafeArrayPutElement(made.parray, &i, const_cast<VARIANT*>(&number.Get())));
    }
    return array;
}
