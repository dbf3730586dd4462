/*
 * Invokes DISPID_VALUE on the object in the value with the caller's arguments; without an object,
 * Nothing included, it answers DISP_E_NOTACOLLECTION.
 */
#include "platform/com/default_member.h"

HRESULT InvokeDefaultMember(const VARIANT& value, WORD flags, DISPPARAMS& arguments, VARIANT* result,
                            EXCEPINFO* exception, UINT* wrongArgument) {
    if (value.vt != VT_DISPATCH || !value.pdispVal) return DISP_E_NOTACOLLECTION;
    return value.pdispVal->Invoke(DISPID_VALUE, IID_NULL, LOCALE_USER_DEFAULT, flags, &arguments, result, exception,
                                  wrongArgument);
}
