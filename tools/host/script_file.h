// A script as it lies on the disk.
#pragma once

#include <string>

// UTF-8 and UTF-16 are told apart by their marks; without one, text that isn't UTF-8 is in the system's code page.
std::wstring ReadScript(const std::wstring& path);

// The engine for the file's kind: JScript for ".js", otherwise VBScript.
const wchar_t* LanguageOf(const std::wstring& path);
