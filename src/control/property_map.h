// The properties that are saved with a form, in the order in which they are written, and where a designer edits them.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <span>

struct PropertyRow {
    const wchar_t* name;
    DISPID id;
    const CLSID* page = nullptr;  // null: only in the designer's own list of properties
};

std::span<const PropertyRow> PropertyMap();
