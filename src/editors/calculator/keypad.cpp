/*
 * Turns the host's text into a grid of equal buttons, and answers where each stands, which is
 * under a point and which a typed character means. Rows and columns are set once by the
 * constructor; places are computed from them on request. An empty caption is stored like the
 * others, so callers check KeyOf before they draw or run it.
 */
#include "editors/calculator/keypad.h"

#include <algorithm>

#include "appearance/caption/html_caption.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace {

constexpr long Gap = 4;

}  // namespace

CKeypad::CKeypad(std::wstring_view buttons, SIZE buttonSize) : m_buttonSize(buttonSize) {
    if (buttons.empty()) return;
    for (const std::wstring_view row : SplitText(buttons, L"\r\n")) {
        int column = 0;
        if (!row.empty()) {
            for (const std::wstring_view text : SplitText(row, L";")) {
                CHTMLCaption caption;
                caption.SetText(text);
                m_buttons.push_back({std::wstring(text), caption.GetPlainText(), m_rows, column++});
            }
        }
        m_rows++;
    }
}

SIZE CKeypad::GetSize() const {
    int columns = 0;
    for (const Button& button : m_buttons) columns = std::max(columns, button.column + 1);
    // The gap stands between buttons, not behind the last: three of 24 are 3 * 28 - 4 = 80 wide.
    // Without buttons, -4 is raised to 0.
    return {std::max(columns * (m_buttonSize.cx + Gap) - Gap, 0L),
            std::max(m_rows * (m_buttonSize.cy + Gap) - Gap, 0L)};
}

RECT CKeypad::PlaceOf(int button) const {
    const long left = m_buttons[button].column * (m_buttonSize.cx + Gap);
    const long top = m_buttons[button].row * (m_buttonSize.cy + Gap);
    return {left, top, left + m_buttonSize.cx, top + m_buttonSize.cy};
}

int CKeypad::At(POINT point) const {
    for (int i = 0; i < Count(); i++) {
        const RECT place = PlaceOf(i);
        if (PtInRect(&place, point)) return i;
    }
    return None;
}

int CKeypad::FindByCharacter(wchar_t character) const {
    int only = None, found = 0;
    for (int i = 0; i < Count(); i++) {
        const std::wstring& key = KeyOf(i);
        if (key.empty() || LowerCase(key[0]) != LowerCase(character)) continue;
        // A key of one character wins at once. Longer ones must be alone in beginning with it:
        // beside "sqrt" and "sin", "s" finds none.
        if (key.size() == 1) return i;
        only = i;
        found++;
    }
    return found == 1 ? only : None;
}
