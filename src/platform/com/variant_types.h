// Which types of VARIANT are plain numbers.
#pragma once

#include <windows.h>
#include <oaidl.h>

// The bytes that a number of the type takes; 0 for a type that is none.
constexpr ULONG NumberSize(VARTYPE type) {
    switch (type) {
        case VT_I1:
        case VT_UI1:
            return 1;
        case VT_I2:
        case VT_UI2:
        case VT_BOOL:
            return 2;
        case VT_I4:
        case VT_UI4:
        case VT_INT:
        case VT_UINT:
        case VT_ERROR:
        case VT_R4:
            return 4;
        case VT_R8:
        case VT_DATE:
        case VT_CY:
            return 8;
        default:
            return 0;
    }
}
