// The order of a scroll bar's buttons and thumb, as a text such as "t,l,r".
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace OVSCROLLBAR {

class CPartOrder {
public:
    // Parts that the text doesn't name follow in their usual order; unknown names are skipped.
    void SetText(std::wstring_view text);
    const std::wstring& Text() const { return m_text; }
    bool IsUsual() const { return m_text.empty(); }
    const std::vector<unsigned>& Parts() const { return m_parts; }  // from the leading end; none without a text

private:
    std::wstring m_text;
    std::vector<unsigned> m_parts;
};

}  // namespace OVSCROLLBAR
