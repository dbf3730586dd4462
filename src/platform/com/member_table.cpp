#include "platform/com/member_table.h"

#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"

namespace {

// Automation's type for a declared one; VT_ILLEGAL for those that need more than a value.
VARTYPE PlainType(ITypeInfo& owner, const TYPEDESC& declared) {
    switch (declared.vt) {
        case VT_I2:
        case VT_I4:
        case VT_UI4:
        case VT_R4:
        case VT_R8:
        case VT_DATE:
        case VT_BOOL:
        case VT_BSTR:
        case VT_VARIANT:
        case VT_DISPATCH:
        case VT_UNKNOWN:
            return declared.vt;
        case VT_INT:
            return VT_I4;
        case VT_PTR: {  // to an interface
            const VARTYPE pointed = PlainType(owner, *declared.lptdesc);
            return declared.lptdesc->vt == VT_USERDEFINED && (pointed == VT_DISPATCH || pointed == VT_UNKNOWN)
                       ? pointed
                       : VARTYPE{VT_ILLEGAL};
        }
        case VT_USERDEFINED:
            break;
        default:
            return VT_ILLEGAL;
    }
    ComPtr<ITypeInfo> type;
    TYPEATTR* attributes = nullptr;
    if (FAILED(owner.GetRefTypeInfo(declared.hreftype, &type)) || FAILED(type->GetTypeAttr(&attributes))) {
        return VT_ILLEGAL;
    }
    VARTYPE plain = VT_ILLEGAL;
    if (attributes->typekind == TKIND_ENUM) plain = VT_I4;
    if (attributes->typekind == TKIND_ALIAS) plain = PlainType(*type.Get(), attributes->tdescAlias);
    if (attributes->typekind == TKIND_DISPATCH || (attributes->wTypeFlags & TYPEFLAG_FDUAL)) plain = VT_DISPATCH;
    if (attributes->guid == IID_IUnknown) plain = VT_UNKNOWN;
    type->ReleaseTypeAttr(attributes);
    return plain;
}

bool IsObject(VARTYPE type) { return type == VT_DISPATCH || type == VT_UNKNOWN; }

}  // namespace

CMemberTable::CMemberTable(ITypeInfo* description) {
    // Of a dual interface, the library hands out the side without the table of functions.
    constexpr UINT OtherSide = static_cast<UINT>(-1);
    HREFTYPE reference = 0;
    ComPtr<ITypeInfo> functions;
    if (!description || FAILED(description->GetRefTypeOfImplType(OtherSide, &reference)) ||
        FAILED(description->GetRefTypeInfo(reference, &functions))) {
        return;
    }
    FUNCDESC* function = nullptr;
    for (UINT i = 0; SUCCEEDED(functions->GetFuncDesc(i, &function)); ++i) {
        Add(*functions.Get(), *function);
        functions->ReleaseFuncDesc(function);
    }
}

void CMemberTable::Add(ITypeInfo& functions, const FUNCDESC& function) {
    constexpr ULONG_PTR FlagBits = 3;  // some systems keep notes there
    CBstr name;
    UINT count = 0;
    if (SUCCEEDED(functions.GetNames(function.memid, name.Out(), 1, &count)) && count) {
        m_ids.emplace(name.Text(), function.memid);
    }
    AutomationMember member = {
        function.memid, function.invkind, static_cast<ULONG_PTR>(function.oVft) & ~FlagBits, {}, VT_EMPTY};
    for (short i = 0; i < function.cParams; ++i) {
        const ELEMDESC& parameter = function.lprgelemdescParam[i];
        const USHORT flags = parameter.paramdesc.wParamFlags;
        if (flags & PARAMFLAG_FRETVAL) {
            member.result = PlainType(functions, *parameter.tdesc.lptdesc);
            continue;
        }
        const VARTYPE type = PlainType(functions, parameter.tdesc);
        const bool isPlain = type != VT_ILLEGAL && !IsObject(type);
        const bool hasDefault = flags & PARAMFLAG_FHASDEFAULT;
        member.parameters.push_back(
            {isPlain ? type : VARTYPE{VT_EMPTY}, hasDefault || (flags & PARAMFLAG_FOPT),
             hasDefault ? CVariant(parameter.paramdesc.pparamdescex->varDefaultValue) : CVariant::Missing()});
    }
    m_members.emplace(member.id, std::move(member));
}

DISPID CMemberTable::IdOf(std::wstring_view name) const {
    const auto found = m_ids.find(name);
    return found == m_ids.end() ? DISPID_UNKNOWN : found->second;
}

const AutomationMember* CMemberTable::Find(DISPID id, WORD flags) const {
    for (auto [member, end] = m_members.equal_range(id); member != end; ++member) {
        if (member->second.kind & flags) return &member->second;
    }
    return nullptr;
}

WORD CMemberTable::AcceptedFlags(DISPID id, WORD flags) const {
    if (Find(id, flags)) return flags;
    if (flags & DISPATCH_PROPERTYPUTREF) return DISPATCH_PROPERTYPUT;
    return id == DISPID_NEWENUM ? WORD{DISPATCH_METHOD | DISPATCH_PROPERTYGET} : flags;
}
