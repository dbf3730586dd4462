// The buttons of the calculator, as the host wrote them: which there are, where they stand, and what a key stands for.
#pragma once

#include <windows.h>

#include <string>
#include <string_view>
#include <vector>

class CKeypad {
public:
    static constexpr int None = -1;

    // Rows are parted by line breaks, the captions of a row by ";". An empty one leaves a gap.
    CKeypad(std::wstring_view buttons, SIZE buttonSize);

    int Count() const { return static_cast<int>(m_buttons.size()); }
    const std::wstring& CaptionOf(int button) const { return m_buttons[button].caption; }
    const std::wstring& KeyOf(int button) const { return m_buttons[button].key; }  // the caption without its markup

    // Places count from the corner of the keypad.
    SIZE GetSize() const;
    RECT PlaceOf(int button) const;
    int At(POINT point) const;

    // "s" finds "sqrt"; of several the one that has no other letters, as "1" beside "1/x".
    int FindByCharacter(wchar_t character) const;

private:
    struct Button {
        std::wstring caption;
        std::wstring key;
        int row;
        int column;
    };

    std::vector<Button> m_buttons;
    int m_rows = 0;
    SIZE m_buttonSize;
};
