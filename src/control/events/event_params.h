// The arguments of the event that a sink is hearing: `EventParam` of the control reads and changes them.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string>

class CEventParams {
public:
    // Beside the numbers of the parameters, which count from 0.
    enum Question : long { Count = -1, Text = -2 };

    // Becomes the current event while it lives; the one around it follows again.
    CEventParams(CEventParams*& current, DISPID event, const DISPPARAMS& arguments);
    ~CEventParams() { m_current = m_outer; }
    CEventParams(const CEventParams&) = delete;
    CEventParams& operator=(const CEventParams&) = delete;

    HRESULT Get(long parameter, VARIANT* value) const;
    // Only what the event passes by reference can be changed.
    HRESULT Put(long parameter, const VARIANT& value) const;

private:
    const VARIANT* Argument(long parameter) const;  // null when there is none
    std::wstring Describe() const;                  // KeyDown/-602( =13 , 0 )

    CEventParams*& m_current;
    CEventParams* m_outer;
    DISPID m_event;
    const DISPPARAMS& m_arguments;
};
