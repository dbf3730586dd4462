// What bars, and types for their bars, have as attributes: one for each property that is stored.
#pragma once

#include <span>
#include <string>

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"

namespace documents {

struct BarAttribute {
    long property;
    const wchar_t* name;
    ValueKind kind;
};

// Each stands at the place that its property has as a number: ItemBarPropertyEnum, and for links LinkPropertyEnum.
std::span<const BarAttribute> BarAttributes();
std::span<const BarAttribute> LinkAttributes();

// The captions beside a bar's own may be several. Those behind the first have attributes that other versions skip:
// Extra, Extra.1, Extra.2 and the numbers that place them.
bool IsOfExtraCaptions(long property);

// A property of a bar, as the model keeps it. The name may have more before it than the table says.
void PutBarProperty(CElementWriter& element, const std::wstring& name, long property, const VARIANT& value);
CVariant ReadBarProperty(const CElementReader& element, const std::wstring& name, long property);

}  // namespace documents
