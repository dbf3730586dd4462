// How DrawText aligns what an AlignmentEnum asks for.
#pragma once

#include <windows.h>

constexpr UINT AlignmentFlag(long alignment) {
    constexpr UINT Flags[] = {DT_LEFT, DT_CENTER, DT_RIGHT, DT_LEFT};
    return Flags[alignment & 3];
}
