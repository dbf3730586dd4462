// The classes that a host can create, and what the registry tells of each.
#pragma once

#include <windows.h>

#include <span>

#include "platform/com/class_factory.h"

enum class ClassKind { Control, Automation, PropertyPage };

struct ClassRow {
    const wchar_t* id;
    const wchar_t* progId;  // without its version, which is 1
    const wchar_t* description;
    ClassKind kind;
    CClassFactory* factory;
};

std::span<const ClassRow> Classes();

// Null for an identifier that no class has.
const ClassRow* FindClass(REFCLSID id);
