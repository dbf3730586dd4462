// Tables of attributes: a row tells how one comes from an object of the model, and how it gets back into a new one.
#pragma once

#include <type_traits>
#include <utility>

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "platform/com/variant_text.h"

namespace documents {

template <class Object>
struct Attribute {
    const wchar_t* name;
    ValueKind kind;
    CVariant (*get)(Object& object);
    void (*put)(Object& object, const CVariant& value);
    CVariant usual = {};  // of a new object: it isn't written
};

// Rows of fields that are stored as they are. Without a usual value they are always written, but for empty texts.
template <class Object, class Field>
std::type_identity<Object> OwnerOf(Field Object::*);
template <auto field>
using Owner = typename decltype(OwnerOf(field))::type;

template <auto field>
Attribute<Owner<field>> NumberField(const wchar_t* name, CVariant usual = {}) {
    using Object = Owner<field>;
    using Field = std::remove_reference_t<decltype(std::declval<Object&>().*field)>;
    return {name, Number, [](Object& object) { return CVariant(static_cast<long>(object.*field)); },
            [](Object& object, const CVariant& value) { object.*field = static_cast<Field>(VariantToLong(value)); },
            std::move(usual)};
}
template <auto field>
Attribute<Owner<field>> FlagField(const wchar_t* name, CVariant usual = {}) {
    using Object = Owner<field>;
    return {name, Number, [](Object& object) { return FlagValue(object.*field); },
            [](Object& object, const CVariant& value) { object.*field = VariantToBool(value); }, std::move(usual)};
}
template <auto field>
Attribute<Owner<field>> TextField(const wchar_t* name) {
    using Object = Owner<field>;
    return {name, Text, [](Object& object) { return CVariant(object.*field); },
            [](Object& object, const CVariant& value) { object.*field = VariantToText(value); }, CVariant(L"")};
}

template <class Object, size_t count>
void SaveAttributes(CElementWriter& element, Object& object, const Attribute<Object> (&attributes)[count]) {
    for (const Attribute<Object>& row : attributes) element.PutUnlessSame(row.name, row.get(object), row.usual);
}

template <class Object, size_t count>
void LoadAttributes(const CElementReader& element, Object& object, const Attribute<Object> (&attributes)[count]) {
    for (const Attribute<Object>& row : attributes) {
        const CVariant value = element.Value(row.name, row.kind);
        if (!value.IsEmpty()) row.put(object, value);
    }
}

}  // namespace documents
