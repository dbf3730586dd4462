// How links look before and after they were clicked, and which ones were.
#pragma once

#include <array>
#include <set>
#include <string>

#include "platform/drawing/text_font_info.h"

class CAnchorFormats {
public:
    CAnchorFormats();

    // A caption whose first run has the look: "<b><fgcolor=FF0000>#". Visited links without a format look as new ones,
    // new ones without a format as the text around them.
    void SetFormatAnchor(const std::wstring& format, bool isNew);
    const std::wstring& GetFormatAnchor(bool isNew) const { return m_formats[!isNew].text; }

    bool IsVisited(const std::wstring& id) const { return m_visited.contains(id); }
    void MarkVisited(const std::wstring& id);

    const TextFontInfo* FormatOf(const std::wstring& id) const;
    unsigned GetVersion() const { return m_version; }  // another one after each change

private:
    struct Format {
        std::wstring text;
        TextFontInfo font;
    };
    std::array<Format, 2> m_formats;  // new, visited
    std::set<std::wstring> m_visited;
    unsigned m_version = 0;
};
