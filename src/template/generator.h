// Writes a template that makes another object like a given one.
//
//     Columns
//         _NewEnum = Add(`%Caption`)
//             Width = 64
//
// names the members to write, with tabs before those of what the line above gives. A value is written where it isn't
// the one that stands there. For each element comes a statement with its own values in place of the names behind "%".
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string>
#include <string_view>

std::wstring GenerateTemplate(IDispatch* object, std::wstring_view members);
