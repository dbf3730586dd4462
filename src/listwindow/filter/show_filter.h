// Opens the drop-down filter of a column, and filters the list by what the user chooses there.
#pragma once

#include <windows.h>
#include <oaidl.h>

class CWindowList;
class CWindowListColumnInfo;

// Below the column's header. The options may say otherwise, in pixels of the screen: "x,y,width,height".
void ShowFilter(CWindowList& list, CWindowListColumnInfo& column, const VARIANT& options);
// Below another box of the list's window that has the column's button.
void ShowFilterAt(CWindowList& list, CWindowListColumnInfo& column, const RECT& box);
