// Scripts pass references to VARIANTs also where a member fills a number, which the system refuses. Each of them gets
// a number of its own for the call, and takes it over afterwards.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <utility>
#include <vector>

#include "platform/com/variant.h"

class CTypedReferences {
public:
    CTypedReferences(ITypeInfo& description, DISPID member, WORD flags, const DISPPARAMS& arguments);

    bool HasAny() const { return !m_lent.empty(); }
    DISPPARAMS* Arguments() { return &m_call; }
    void StoreInVariables();

private:
    struct Lent {
        VARIANT* variable;
        CVariant number;
    };
    std::vector<VARIANT> m_arguments;
    std::vector<Lent> m_lent;
    DISPPARAMS m_call;
};
