/*
 * Collects what a type library offers by walking from an object to its library, from there to each
 * class, and from each class to the functions of its default interface. Members that share a name
 * across classes become one entry, whose classes are joined by commas. Load does the walk and
 * sorts at the end; Find and the list box then rely on that order, and indices into it hold until
 * the next Load.
 */
#include "template/editor/members.h"

#include <algorithm>
#include <set>

#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/text_case.h"

namespace {

// MEMBERID_NIL asks for the name of the type itself instead of one of its members.
std::wstring NameOf(ITypeInfo& type) {
    CBstr name;
    type.GetDocumentation(MEMBERID_NIL, name.Out(), nullptr, nullptr, nullptr);
    return std::wstring(ViewOf(name.Get()));
}

// The type as a reader of Basic would see it. Pointers recurse into what they point at, so a
// pointer to VT_I4 becomes "Long*". VT_VOID is empty, which Caption takes as a sign to leave out
// the "As".
std::wstring TypeName(ITypeInfo& owner, const TYPEDESC& type) {
    switch (type.vt) {
        case VT_I2:
            return L"Short";
        case VT_I4:
            return L"Long";
        case VT_R4:
            return L"Float";
        case VT_R8:
            return L"Double";
        case VT_CY:
            return L"Currency";
        case VT_DATE:
            return L"Date";
        case VT_BSTR:
            return L"String";
        case VT_DISPATCH:
            return L"Object";
        case VT_ERROR:
            return L"SCODE";
        case VT_BOOL:
            return L"Boolean";
        case VT_VARIANT:
            return L"Variant";
        case VT_UNKNOWN:
            return L"Any";
        case VT_DECIMAL:
            return L"Decimal";
        case VT_I1:
            return L"Char";
        case VT_UI1:
            return L"Byte";
        case VT_UI2:
            return L"USHORT";
        case VT_UI4:
            return L"ULONG";
        case VT_I8:
            return L"INT64";
        case VT_INT:
            return L"Int";
        case VT_UINT:
            return L"UINT";
        case VT_VOID:
            return L"";
        case VT_HRESULT:
            return L"HRESULT";
        case VT_LPSTR:
            return L"LPSTR";
        case VT_LPWSTR:
            return L"LPWSTR";
        case VT_PTR:
            return TypeName(owner, *type.lptdesc) + L'*';
        case VT_USERDEFINED: {
            ComPtr<ITypeInfo> defined;
            // A reference has meaning only for the type info that declared it, which is why the
            // owner is handed through.
            if (FAILED(owner.GetRefTypeInfo(type.hreftype, &defined))) return L"user_defined";
            return NameOf(*defined.Get());
        }
    }
    // Arrays, among others, end here.
    return L"unknown - type";
}

std::wstring ParametersOf(ITypeInfo& type, const FUNCDESC& function) {
    // One place more than there are parameters, because GetNames puts the member's own name first.
    std::vector<BSTR> names(function.cParams + 1);
    UINT count = 0;
    type.GetNames(function.memid, names.data(), static_cast<UINT>(names.size()), &count);
    std::wstring parameters;
    // If GetNames fails, count stays 0 and the result is empty. For the names "Item", "Row",
    // "Column" it is "Row,Column".
    for (UINT i = 0; i < count; i++) {  // the first is the member's own
        if (i) parameters.append(i > 1 ? L"," : L"").append(ViewOf(names[i]));
        // The strings belong to the caller, including the first, which is not used.
        SysFreeString(names[i]);
    }
    return parameters;
}

}  // namespace

std::wstring TemplateMember::Caption() const {
    constexpr const wchar_t* Faint = L"<fgcolor=3165FF>";
    std::wstring text = classes + L".<b>" + name + L"</b>";
    // An entry shared by several classes keeps the parameters and type of the class met first.
    // They may not fit the others, so they are left out, and " ..." stands in for the type.
    if (!parameters.empty() && !IsOfSeveral()) text += Faint + (L'(' + parameters) + L")</fgcolor>";
    if (!type.empty()) text += IsOfSeveral() ? L" ..." : L" As " + (Faint + type) + L"</fgcolor>";
    return text;
}

// The list is sorted, so the first hit is also the first in the alphabet. A name shorter than the
// beginning is compared whole and cannot match; an empty beginning matches the first member there
// is.
int CTemplateMembers::Find(std::wstring_view beginning) const {
    const auto found = std::ranges::find_if(m_members, [&](const TemplateMember& member) {
        return EqualsIgnoringCase(std::wstring_view(member.name).substr(0, beginning.size()), beginning);
    });
    return found == m_members.end() ? -1 : static_cast<int>(found - m_members.begin());
}

void CTemplateMembers::Load(IDispatch& object) {
    // Emptied before anything can fail, so a failed load leaves no members.
    // CTemplatePage::ShowPreview takes the empty list as a reason to load again.
    m_members.clear();
    ComPtr<ITypeInfo> own;
    ComPtr<ITypeLib> library;
    UINT index = 0;
    if (FAILED(object.GetTypeInfo(0, LOCALE_USER_DEFAULT, &own)) || !own ||
        FAILED(own->GetContainingTypeLib(&library, &index))) {
        return;
    }
    for (UINT i = 0; i < library->GetTypeInfoCount(); i++) {
        TYPEKIND kind;
        ComPtr<ITypeInfo> type;
        // Interfaces, enumerations and aliases are passed over; interfaces are reached through the
        // classes that have them.
        if (SUCCEEDED(library->GetTypeInfoType(i, &kind)) && kind == TKIND_COCLASS &&
            SUCCEEDED(library->GetTypeInfo(i, &type))) {
            AddClass(*type.Get());
        }
    }
    // Only now, since AddMembers appends and looks for equal names while the classes are still
    // being read.
    std::ranges::stable_sort(m_members, LessIgnoringCase(), &TemplateMember::name);
}

void CTemplateMembers::AddClass(ITypeInfo& kind) {
    TYPEATTR* attributes = nullptr;
    if (FAILED(kind.GetTypeAttr(&attributes))) return;
    // Copied out because the attributes may not be read once they are released.
    const UINT count = attributes->cImplTypes;
    kind.ReleaseTypeAttr(attributes);
    for (UINT i = 0; i < count; i++) {
        int flags = 0;
        HREFTYPE reference = 0;
        ComPtr<ITypeInfo> members;
        // Compared as a whole, not by bit: the default event interface has the source flag as
        // well, and its events are not members that a template could use.
        if (SUCCEEDED(kind.GetImplTypeFlags(i, &flags)) && flags == IMPLTYPEFLAG_FDEFAULT &&
            SUCCEEDED(kind.GetRefTypeOfImplType(i, &reference)) &&
            SUCCEEDED(kind.GetRefTypeInfo(reference, &members))) {
            AddMembers(NameOf(kind), *members.Get());
        }
    }
}

void CTemplateMembers::AddMembers(const std::wstring& className, ITypeInfo& members) {
    std::set<MEMBERID> known;  // a property is read and written by one name
    FUNCDESC* function = nullptr;
    // There is no count to ask for here; GetFuncDesc fails behind the last function and so ends
    // the loop.
    for (UINT i = 0; SUCCEEDED(members.GetFuncDesc(i, &function)); i++) {
        CBstr name, description;
        // The order matters: hidden functions are not entered in known, and the second accessor of
        // a property fails at the insertion. Whichever accessor comes first therefore supplies
        // type and parameters.
        const bool isOffered =
            !(function->wFuncFlags & (FUNCFLAG_FRESTRICTED | FUNCFLAG_FHIDDEN)) &&
            known.insert(function->memid).second &&
            SUCCEEDED(members.GetDocumentation(function->memid, name.Out(), description.Out(), nullptr, nullptr));
        if (isOffered) {
            const std::wstring text(ViewOf(name.Get()));
            // Compares exactly, capitals included. A hit only gains the class name, as in
            // "Chart,Column"; description, type and parameters stay those of the first.
            const auto same = std::ranges::find(m_members, text, &TemplateMember::name);
            if (same != m_members.end()) {
                same->classes += L',' + className;
            } else {
                m_members.push_back({text, std::wstring(ViewOf(description.Get())), className,
                                     TypeName(members, function->elemdescFunc.tdesc),
                                     ParametersOf(members, *function)});
            }
        }
        // Every description that was fetched has to be given back, also for functions that are not
        // offered, so nothing may leave the loop's body early.
        members.ReleaseFuncDesc(function);
    }
}
