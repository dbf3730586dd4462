/*
 * Replaces references to VARIANTs in a call's arguments by references to numbers of the type that
 * the member's description asks for. The constructor does this on a copy of the arguments; the
 * call is then made with Arguments, and StoreInVariables afterwards brings the results back. The
 * object must live until then, since the arguments point into it.
 */
#include "platform/com/typed_references.h"

#include "platform/com/com_ptr.h"
#include "platform/com/variant_types.h"

namespace {

// What each parameter points at, in order; VT_EMPTY for one that is no pointer to a number.
std::vector<VARTYPE> PointedNumbers(ITypeInfo& description, DISPID member, WORD flags) {
    std::vector<VARTYPE> types;
    FUNCDESC* function = nullptr;
    // The search ends at the first match that has parameters, or when GetFuncDesc runs out of
    // functions. Reading and writing a property share one DISPID, so the flags have to match too.
    for (UINT i = 0; types.empty() && SUCCEEDED(description.GetFuncDesc(i, &function)); i++) {
        for (short p = 0; function->memid == member && (function->invkind & flags) && p < function->cParams; p++) {
            const TYPEDESC& type = function->lprgelemdescParam[p].tdesc;
            VARTYPE pointed = type.vt == VT_PTR ? type.lptdesc->vt : static_cast<VARTYPE>(VT_EMPTY);
            if (pointed == VT_USERDEFINED) pointed = VT_I4;  // an enumeration
            types.push_back(NumberSize(pointed) ? pointed : static_cast<VARTYPE>(VT_EMPTY));
        }
        description.ReleaseFuncDesc(function);
    }
    return types;
}

}  // namespace

// The copied VARIANTs are shallow: what they hold still belongs to the caller and isn't cleared
// here.
CTypedReferences::CTypedReferences(ITypeInfo& description, DISPID member, WORD flags, const DISPPARAMS& arguments)
    : m_arguments(arguments.rgvarg, arguments.rgvarg + arguments.cArgs), m_call(arguments) {
    const std::vector<VARTYPE> types = PointedNumbers(description, member, flags);
    m_call.rgvarg = m_arguments.data();
    m_lent.reserve(m_arguments.size());  // the numbers must stay where they are
    for (size_t i = 0; i < m_arguments.size(); i++) {
        // Of three arguments, parameter 0 is at place 2 and parameter 2 at place 0.
        VARIANT& argument = m_arguments[m_arguments.size() - 1 - i];  // automation passes the last parameter first
        if (argument.vt != (VT_BYREF | VT_VARIANT) || i >= types.size() || types[i] == VT_EMPTY) continue;
        Lent& lent = m_lent.emplace_back(Lent{argument.pvarVal, {}});
        VARIANT* number = lent.number.Out();
        // A variable that can't be converted, such as one with a text of words, lends 0 of the
        // right type.
        if (FAILED(VariantChangeType(number, argument.pvarVal, 0, types[i]))) *number = {};
        number->vt = types[i];
        argument.vt = VT_BYREF | types[i];
        argument.byref = &number->llVal;
    }
}

void CTypedReferences::StoreInVariables() {
    for (const Lent& lent : m_lent) VariantCopy(lent.variable, const_cast<VARIANT*>(&lent.number.Get()));
}
