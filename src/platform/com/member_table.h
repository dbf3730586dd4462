// How the members of an automation interface are called, read once from the type library: asking it again for each call
// takes many times as long as the call.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/com/variant.h"
#include "platform/text_case.h"

struct AutomationMember {
    struct Parameter {
        VARTYPE type;  // VT_EMPTY for one that only the type library can fill: an object, or a place for a result
        bool isOptional;
        CVariant whenMissing;
    };

    DISPID id;
    INVOKEKIND kind;
    ULONG_PTR offset;                   // in the table of the interface's functions
    std::vector<Parameter> parameters;  // without the place for the result
    VARTYPE result;  // VT_EMPTY when there is none, VT_ILLEGAL when only the type library can take it
};

class CMemberTable {
public:
    // `description` may be null: then there are no members.
    explicit CMemberTable(ITypeInfo* description);

    DISPID IdOf(std::wstring_view name) const;  // DISPID_UNKNOWN for any other name
    // The first member with that number that can be called so: `flags` may name several ways.
    const AutomationMember* Find(DISPID id, WORD flags) const;
    // What hosts may ask for beside what the type library allows: `Set` also assigns where there is only a plain
    // assignment, and the enumerator is a method for some.
    WORD AcceptedFlags(DISPID id, WORD flags) const;

private:
    void Add(ITypeInfo& functions, const FUNCDESC& function);

    std::map<std::wstring, DISPID, LessIgnoringCase> m_ids;
    std::multimap<DISPID, AutomationMember> m_members;
};
