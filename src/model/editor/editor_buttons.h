// The buttons that a host adds to an editor, in their order.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/com/variant.h"

struct EditorButton {
    std::wstring key;
    CVariant picture;  // as the host gave it
    long image = 0;    // the number of an icon, from 1
    bool isAtRight = false;
    std::wstring toolTip;
    std::wstring toolTipTitle;
    long shortcutKey = 0;
};

class CEditorButtons {
public:
    const std::vector<EditorButton>& All() const { return m_buttons; }
    bool Has(std::wstring_view key) const {
        for (const EditorButton& button : m_buttons) {
            if (button.key == key) return true;
        }
        return false;
    }
    void Add(EditorButton button) {  // the first one with a key stays
        if (!Has(button.key)) m_buttons.push_back(std::move(button));
    }
    void Remove(std::wstring_view key) {
        std::erase_if(m_buttons, [key](const EditorButton& button) { return button.key == key; });
    }
    void Clear() { m_buttons.clear(); }

private:
    std::vector<EditorButton> m_buttons;
};
