// The elements of the system's visual style that a designer can take as skins.
#pragma once

#include <windows.h>

#include <string>
#include <vector>

struct ThemeClass {
    const wchar_t* name;           // null for a line between the classes
    std::vector<BYTE> partStates;  // of each part, from 1: how many states it has; 0 for a part without
};
const std::vector<ThemeClass>& ThemeClasses();

struct ThemeElement {
    const wchar_t* className;
    int part;
    int state;

    std::wstring Source() const;  // "XP:Button 1 5"
};
