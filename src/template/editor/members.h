// The members of every class in a type library, as somebody who writes a template looks them up.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string>
#include <string_view>
#include <vector>

struct TemplateMember {
    std::wstring name;
    std::wstring description;
    std::wstring classes;  // all that have it, joined by commas
    std::wstring type;     // empty for a method that returns nothing
    std::wstring parameters;

    bool IsOfSeveral() const { return classes.find(L',') != classes.npos; }
    std::wstring Caption() const;  // "Chart.<b>ZoomOnFly</b> As Boolean", with markup
};

class CTemplateMembers {
public:
    void Load(IDispatch& object);  // the library that describes it

    const std::vector<TemplateMember>& All() const { return m_members; }  // by name
    // The first whose name begins so, whatever the capitals; -1 for none.
    int Find(std::wstring_view beginning) const;

private:
    void AddClass(ITypeInfo& kind);
    void AddMembers(const std::wstring& className, ITypeInfo& members);

    std::vector<TemplateMember> m_members;
};
