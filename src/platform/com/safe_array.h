// Arrays as automation passes them: made here, or a host's own read in place.
#pragma once

#include <initializer_list>

#include "platform/com/variant.h"

// Empty elements, counted from 0. Of two sizes the first is that of the index that runs fastest in memory.
CVariant MakeArray(VARTYPE type, std::initializer_list<ULONG> sizes);

// Scripts pass references to their variables. The array itself needs no copy, however large it is.
bool IsArray(const VARIANT& value);
SAFEARRAY* ArrayOf(const VARIANT& value);  // null for any other value, and for an array that never got a size

// The elements of an array, one after the other in memory. Nobody can free or resize it meanwhile.
class CArrayData {
public:
    explicit CArrayData(SAFEARRAY* array);  // throws when the array can't be locked
    ~CArrayData() { SafeArrayUnaccessData(m_array); }
    CArrayData(const CArrayData&) = delete;
    CArrayData& operator=(const CArrayData&) = delete;

    template <class Element>
    Element* As() const {
        return static_cast<Element*>(m_data);
    }

private:
    SAFEARRAY* m_array;
    void* m_data = nullptr;
};

// VT_EMPTY when the array doesn't tell.
VARTYPE ElementType(SAFEARRAY* array);
// Numbers, dates, texts and VARIANTs can become the value of a cell.
bool IsCellType(VARTYPE type);
// The element at that place of an array of one of these types. A date comes as its number, unless it is a VARIANT.
CVariant ReadElement(VARTYPE type, const void* element);
