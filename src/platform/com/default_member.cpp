#include "platform/com/default_member.h"

#include "platform/com/com_ptr.h"

bool IsPropertyWithoutArguments(ITypeInfo& description, DISPID member) {
    ComPtr<ITypeInfo2> search;
    UINT index = 0;
    FUNCDESC* function = nullptr;
    if (FAILED(description.QueryInterface(IID_PPV_ARGS(&search))) ||
        FAILED(search->GetFuncIndexOfMemId(member, INVOKE_PROPERTYGET, &index)) ||
        FAILED(search->GetFuncDesc(index, &function))) {
        return false;
    }
    const bool hasOnlyResult = function->cParams == 0 ||
                               (function->cParams == 1 &&
                                (function->lprgelemdescParam[0].paramdesc.wParamFlags & PARAMFLAG_FRETVAL));
    search->ReleaseFuncDesc(function);
    return hasOnlyResult;
}

HRESULT InvokeDefaultMember(const VARIANT& value, WORD flags, DISPPARAMS& arguments, VARIANT* result,
                            EXCEPINFO* exception, UINT* wrongArgument) {
    if (value.vt != VT_DISPATCH || !value.pdispVal) return DISP_E_NOTACOLLECTION;
    return value.pdispVal->Invoke(DISPID_VALUE, IID_NULL, LOCALE_USER_DEFAULT, flags, &arguments, result, exception,
                                  wrongArgument);
}
