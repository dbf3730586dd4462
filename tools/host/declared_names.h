// The names that a script in VBScript declares for all others that run with it.
#pragma once

#include <string>
#include <vector>

struct DeclaredName {
    unsigned long line;  // from 1
    std::wstring name;
};

// Variables and constants. Procedures may be declared anew.
std::vector<DeclaredName> DeclaredNames(const std::wstring& script);
