// For tools that explore a program: Ctrl, Shift and the right button drag a description of what lies under the mouse,
// in a format of the control's own.
//
//     o=1F;h=20054;c=0 18 150 36
//     <object>
//
// The first line has the object's number, by which templates of the same control find it (`<1F>`), its window and its
// place there. The second one is a template, in which <object> stands for the number.
#pragma once

#include <windows.h>

#include <string>
#include <string_view>

class CListWithChart;

std::wstring DescribeObject(std::wstring_view reference, HWND window, const RECT& place);
void DragDescription(CListWithChart& view, std::wstring_view description);
