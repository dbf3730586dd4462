// The numbers by which the texts of the design-time tools name living objects: `<1F>`.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <string>
#include <string_view>

#include "platform/com/com_ptr.h"

// An object lives as long as it has its number: whoever gives out numbers clears them when its window closes.
class CObjectReferences {
public:
    std::wstring Add(IDispatch* object);                   // the text that names it in a template
    ComPtr<IDispatch> Find(std::wstring_view text) const;  // null unless the number was given out
    void Clear() { m_objects.clear(); }

private:
    std::map<long, ComPtr<IDispatch>> m_objects;
    long m_last = 0;  // no number is given out twice
};
