// The names of months as dates have them, in the user's language and in English.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace documents {

class CMonthNames {
public:
    explicit CMonthNames(int letters);  // how many M their place in the format has

    // From 1 on, and takes the name off the text; 0 where none stands there.
    int Read(std::wstring_view& text) const;

private:
    std::vector<std::wstring> m_names;  // of one language after the other
};

}  // namespace documents
