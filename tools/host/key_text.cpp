/*
 * Turns the text of a key script into a flat list of strokes, each carrying its own modifiers.
 * KeyStrokesOf walks the text once and collects ^, + and % in a pending stroke. The next key takes
 * them over, whether it comes from a plain character through StrokeOf or from braces through
 * NamedStroke. Nothing is sent here, and an unknown name or an open brace throws before any stroke
 * is returned.
 */
#include "host/key_text.h"

#include <charconv>
#include <string>

#include "platform/com/error.h"

static constexpr struct {
    const wchar_t* name;
    WORD key;
} kNamedKeys[] = {
    {L"Enter", VK_RETURN},
    {L"Tab", VK_TAB},
    {L"Esc", VK_ESCAPE},
    {L"Space", VK_SPACE},
    {L"Backspace", VK_BACK},
    {L"Delete", VK_DELETE},
    {L"Insert", VK_INSERT},
    {L"Home", VK_HOME},
    {L"End", VK_END},
    {L"PgUp", VK_PRIOR},
    {L"PgDn", VK_NEXT},
    {L"Up", VK_UP},
    {L"Down", VK_DOWN},
    {L"Left", VK_LEFT},
    {L"Right", VK_RIGHT},
    {L"Menu", VK_APPS},
    {L"Add", VK_ADD},
    {L"Subtract", VK_SUBTRACT},
    {L"Multiply", VK_MULTIPLY},
    {L"Divide", VK_DIVIDE},
    {L"F1", VK_F1},
    {L"F2", VK_F2},
    {L"F3", VK_F3},
    {L"F4", VK_F4},
    {L"F5", VK_F5},
    {L"F6", VK_F6},
    {L"F7", VK_F7},
    {L"F8", VK_F8},
    {L"F9", VK_F9},
    {L"F10", VK_F10},
    {L"F11", VK_F11},
    {L"F12", VK_F12},
};

static KeyStroke StrokeOf(wchar_t character) {
    // The low byte is the key and the high byte the modifiers that the keyboard layout needs for
    // it: on a US layout "A" gives 0x0141, key 0x41 with Shift.
    SHORT key = VkKeyScanW(character);
    if (key == -1) return {.character = character};
    return {.key = LOBYTE(key), .shift = (key & 0x100) != 0, .control = (key & 0x200) != 0, .alt = (key & 0x400) != 0};
}

// What stands between braces, without a count: a key's name or one character.
static KeyStroke NamedStroke(const std::wstring& name) {
    // A single character skips the table, so {+} or {%} gives that character instead of holding a
    // modifier.
    if (name.size() == 1) return StrokeOf(name[0]);
    for (const auto& named : kNamedKeys) {
        if (_wcsicmp(named.name, name.c_str()) == 0) return {.key = named.key};
    }
    throw ComError(E_INVALIDARG, L"Unknown key {" + name + L"}");
}

std::vector<KeyStroke> KeyStrokesOf(std::wstring_view text) {
    std::vector<KeyStroke> strokes;
    KeyStroke held;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == L'^') {
            held.control = true;
        } else if (text[i] == L'+') {
            held.shift = true;
        } else if (text[i] == L'%') {
            held.alt = true;
        } else {
            KeyStroke stroke;
            size_t count = 1;
            if (text[i] == L'{') {
                // The first character may itself be a brace: {}}
                size_t end = text.find(L'}', i + 2);
                if (end == text.npos) throw ComError(E_INVALIDARG, L"A brace isn't closed");
                std::wstring name(text.substr(i + 1, end - i - 1));
                // The search starts at 1 so that a leading blank can itself be the key. "Down 3"
                // has its blank at 4: the count is read from " 3" and the name cut to "Down". A
                // count of 0 adds no stroke.
                size_t blank = name.find(L' ', 1);
                if (blank != name.npos) {
                    count = wcstoul(name.c_str() + blank, nullptr, 10);
                    name.resize(blank);
                }
                stroke = NamedStroke(name);
                i = end;
            } else {
                stroke = StrokeOf(text[i]);
            }
            // Merged, not assigned, because the character may need modifiers of its own: ^A ends
            // up with both Ctrl and Shift.
            stroke.control |= held.control;
            stroke.shift |= held.shift;
            stroke.alt |= held.alt;
            strokes.insert(strokes.end(), count, stroke);
            // Modifiers last for one key, though for all its repeats: +{Down 3} is three shifted
            // strokes.
            held = {};
        }
    }
    return strokes;
}
