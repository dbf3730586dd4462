// Lines of text for whoever started this program: UTF-8 into files and pipes, or straight to a console.
#pragma once

#include <windows.h>

#include <string>

// `stream` is STD_OUTPUT_HANDLE or STD_ERROR_HANDLE.
void Print(DWORD stream, std::wstring line);
