// What an automation call tells of its failure. Its texts are freed with it.
#pragma once

#include <windows.h>
#include <oaidl.h>

struct CallFailure : EXCEPINFO {
    CallFailure() : EXCEPINFO{} {}
    ~CallFailure() {
        for (BSTR text : {bstrSource, bstrDescription, bstrHelpFile}) SysFreeString(text);
    }
    CallFailure(const CallFailure&) = delete;
    CallFailure& operator=(const CallFailure&) = delete;

    // The result of the call, or the object's own code where it gave one.
    HRESULT Code(HRESULT result) const { return result == DISP_E_EXCEPTION && FAILED(scode) ? scode : result; }
};
