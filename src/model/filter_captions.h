// The words of the filter bar, its prompt and the drop-down filters, which hosts put into their own language.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "typelib/ovtrovel.h"

class CFilterCaptions {
public:
    CFilterCaptions();

    const std::wstring& operator[](DescriptionTypeEnum which) const;  // empty where there is none
    void Set(DescriptionTypeEnum which, std::wstring_view text);

private:
    std::array<std::wstring, ovColumnsFloatBar + 1> m_texts;
};
