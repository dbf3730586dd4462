// The texts that the cells of one column show, for searches that look at every item: what the cells have in common is
// asked once. Passwords are no texts to be found.
#pragma once

#include <string>
#include <string_view>

#include "model/cell.h"
#include "platform/com/bstr.h"

class CWindowListItems;

// Its cells show values of the type as they are, unless they have attributes of their own.
bool ShowsValues(const CWindowListColumnInfo& column, VARTYPE type);

// Texts among them are seen letter by letter.
bool ShowsTexts(const CWindowListItems& items, const CWindowListColumnInfo& column);

class CColumnTexts {
public:
    CColumnTexts(const CWindowListItems& items, const CWindowListColumnInfo& column);

    // Holds until the cell changes or another one is read.
    std::wstring_view Of(CWindowListCell& cell) {
        const VARIANT& value = cell.GetValue();
        return m_areValues && value.vt == VT_BSTR && cell.IsPlain() ? ReadText(value.bstrVal) : Make(cell);
    }

private:
    // The bytes are counted in front of a text. Calling the system for that takes longer than many a search in it.
    static std::wstring_view ReadText(BSTR text) {
        if (!text) return {};
        return {text, reinterpret_cast<const UINT*>(text)[-1] / sizeof(wchar_t)};
    }
    std::wstring_view Make(CWindowListCell& cell);

    // Where the cells have no attributes of their own:
    bool m_areSecret;
    bool m_areValues;
    std::wstring m_made;
};
