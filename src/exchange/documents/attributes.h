// Tables of attributes: a row tells how one comes from an object of the model, and how it gets back into a new one.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"

namespace documents {

template <class Object>
struct Attribute {
    const wchar_t* name;
    ValueKind kind;
    CVariant (*get)(Object& object);
    void (*put)(Object& object, const CVariant& value);
    CVariant usual = {};  // of a new object: it isn't written
};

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
