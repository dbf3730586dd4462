// What bars, and types for their bars, have as attributes: one for each property that is stored.
#pragma once

#include <string>
#include <vector>

#include "exchange/documents/element_reader.h"

namespace documents {

struct BarAttribute {
    const wchar_t* name;
    ValueKind kind;
};

// Their places are the numbers of the properties: ItemBarPropertyEnum.
const std::vector<BarAttribute>& BarAttributes();
// Those of links, by LinkPropertyEnum.
const std::vector<BarAttribute>& LinkAttributes();

// A property of a bar, as the model keeps it. The name may have more before it than the table says.
CVariant ReadBarProperty(const CElementReader& element, std::wstring_view name, long property);

}  // namespace documents
