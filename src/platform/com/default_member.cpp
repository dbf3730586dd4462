#include "platform/com/default_member.h"

std::set<DISPID> PropertiesWithoutArguments(ITypeInfo& description) {
    std::set<DISPID> found;
    FUNCDESC* function = nullptr;
    for (UINT i = 0; SUCCEEDED(description.GetFuncDesc(i, &function)); i++) {
        // Described as a function with a result, or with a last parameter for it.
        const bool hasOnlyResult =
            function->cParams == 0 ||
            (function->cParams == 1 && (function->lprgelemdescParam[0].paramdesc.wParamFlags & PARAMFLAG_FRETVAL));
        if (function->invkind == INVOKE_PROPERTYGET && hasOnlyResult) found.insert(function->memid);
        description.ReleaseFuncDesc(function);
    }
    return found;
}

HRESULT InvokeDefaultMember(const VARIANT& value, WORD flags, DISPPARAMS& arguments, VARIANT* result,
                            EXCEPINFO* exception, UINT* wrongArgument) {
    if (value.vt != VT_DISPATCH || !value.pdispVal) return DISP_E_NOTACOLLECTION;
    return value.pdispVal->Invoke(DISPID_VALUE, IID_NULL, LOCALE_USER_DEFAULT, flags, &arguments, result, exception,
                                  wrongArgument);
}
