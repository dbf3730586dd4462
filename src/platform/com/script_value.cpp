/*
 * Rewrites a VARIANT in place to a type that scripts accept, going down through arrays of VARIANTs
 * by recursion.
 */
#include "platform/com/script_value.h"

#include "platform/com/safe_array.h"

static void SetNumber(VARIANT& value, ULONG number) {
    if (number <= MAXLONG) {
        value.vt = VT_I4;
        value.lVal = static_cast<LONG>(number);
    } else {
        // A double holds every 32-bit number exactly: 4294967295 stays that, where a LONG would
        // turn it into -1.
        value.vt = VT_R8;
        value.dblVal = number;
    }
}

void MakeReadable(VARIANT& value) {
    switch (value.vt) {
        case VT_I1:
            value.vt = VT_I4;
            // The sign is kept: the byte 0xFF becomes -1.
            value.lVal = static_cast<signed char>(value.cVal);
            return;
        case VT_UI2:
            return SetNumber(value, value.uiVal);
        case VT_UI4:
        case VT_UINT:
            return SetNumber(value, value.ulVal);
        case VT_ARRAY | VT_VARIANT: {
            if (!value.parray) return;
            size_t count = 1;
            // All dimensions lie in one block, so 3 by 2 is walked as 6 elements; an empty
            // dimension gives 0.
            for (USHORT i = 0; i < value.parray->cDims; ++i) count *= value.parray->rgsabound[i].cElements;
            const CArrayData data(value.parray);
            for (VARIANT* element = data.As<VARIANT>(); count--; ++element) MakeReadable(*element);
        }
    }
}
