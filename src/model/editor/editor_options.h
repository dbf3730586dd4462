// The numbered options of an editor (EditorOptionEnum). Each editor begins with a copy of the control's own.
#pragma once

#include <map>
#include <string>

#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

class CEditorOptions {
public:
    const CVariant* Find(long option) const;  // null for a number that names none
    void Set(long option, CVariant value);    // ignores such a number

    long GetLong(EditorOptionEnum option) const;
    double GetNumber(EditorOptionEnum option) const;
    bool GetBool(EditorOptionEnum option) const;
    std::wstring GetText(EditorOptionEnum option) const;
    wchar_t GetCharacter(EditorOptionEnum option) const;  // given as a text or as its code; 0 for none

private:
    std::map<long, CVariant> m_changed;  // the others are as they are built in: thousands of cells may have editors
};
