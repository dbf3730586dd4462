// GDI+ runs while somebody needs it: windows and images hold a session each, the last one gone shuts it down.
#pragma once

#include <windows.h>
#include <gdiplus.h>
#include <objidl.h>

#include <optional>
#include <string_view>

namespace gdiplus {

class CGDIPlus {
public:
    CGDIPlus();
    ~CGDIPlus();
    CGDIPlus(const CGDIPlus&) = delete;
    CGDIPlus& operator=(const CGDIPlus&) = delete;

    // False when GDI+ didn't start. Its calls then fail, and features do without it.
    static bool IsLoaded();
};

// The encoder for a file name's extension, with or without its dot, in any case.
std::optional<CLSID> FindEncoder(std::wstring_view extension);

}  // namespace gdiplus
