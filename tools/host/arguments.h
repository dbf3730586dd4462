// The arguments of calls between scripts and this program.
#pragma once

#include <vector>

#include <string>

#include "platform/com/variant.h"

// What a script passed, in the order in which it wrote it.
class CArguments {
public:
    explicit CArguments(const DISPPARAMS& passed) : m_passed(passed) {}

    size_t Count() const { return m_passed.cArgs; }
    const VARIANT& operator[](size_t index) const { return m_passed.rgvarg[m_passed.cArgs - 1 - index]; }
    int Number(size_t index) const;
    std::wstring Text(size_t index) const;  // empty when it was left out

private:
    const DISPPARAMS& m_passed;
};

// The value as a script's own conversion to text writes it, in English.
std::wstring TextOf(const VARIANT& value);

// Script engines write back only to references to a VARIANT: this stands in for references to plain types.
class CReferencedArguments {
public:
    explicit CReferencedArguments(const DISPPARAMS& original);

    DISPPARAMS& Get() { return m_passed; }
    // Gives the script's answers to the caller; one that doesn't convert leaves its variable as it was. What the script
    // left alone stays alone: it may have answered through the control itself.
    HRESULT StoreBack();

private:
    const DISPPARAMS& m_original;
    std::vector<CVariant> m_values;
    std::vector<CVariant> m_before;
    std::vector<VARIANT> m_references;
    DISPPARAMS m_passed;
};
