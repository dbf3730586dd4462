// What a control of others tells of its events in its type library.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/com/com_ptr.h"

struct CMethodInformation {
    DISPID id = 0;
    std::wstring name;
    std::vector<std::wstring> arguments;  // their names
};

class CInterfaceInformation {
public:
    // The events that a host of the control gets by default; none where it describes none.
    static std::optional<CInterfaceInformation> Load(IUnknown* control);

    REFIID GetIdentifier() const { return m_iid; }
    const CMethodInformation* FindMethod(DISPID id);  // null for one that isn't described

private:
    explicit CInterfaceInformation(ComPtr<ITypeInfo> events);

    ComPtr<ITypeInfo> m_events;
    IID m_iid = {};
    std::map<DISPID, CMethodInformation> m_methods;  // those that were asked for
};
