// Draws or measures a plain text with its attributes: the one way in which the control puts such texts on screen.
#pragma once

#include <windows.h>

#include <string>
#include <string_view>

struct TextFontInfo;

enum class TextState { Enabled, Greyed, Disabled };

// What most texts of the control are drawn with, beside their alignment.
constexpr UINT DefaultTextFlags = DT_NOPREFIX | DT_EXPANDTABS | DT_WORD_ELLIPSIS;

// With blanks for the ends of lines: the system would show boxes.
std::wstring OnOneLine(std::wstring_view text);

// The flags are those of DrawText. With DT_CALCRECT the rectangle receives the size and nothing is drawn.
void DrawTextExt(std::wstring_view text, HDC dc, RECT& rect, UINT flags, const TextFontInfo* info = nullptr,
                 TextState state = TextState::Enabled);

// Is told of every text that DrawTextExt puts over a point, while it lives. One at a time for each thread.
class CTextProbe {
public:
    explicit CTextProbe(POINT point);
    virtual ~CTextProbe();
    CTextProbe(const CTextProbe&) = delete;
    CTextProbe& operator=(const CTextProbe&) = delete;

    POINT Point() const { return m_point; }
    virtual void OnText(std::wstring_view text, HDC dc, const RECT& rect, UINT flags) = 0;

private:
    POINT m_point;
    CTextProbe* m_before;
};
