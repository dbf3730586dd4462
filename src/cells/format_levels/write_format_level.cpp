/*
 * Turns a level back into text that the parser reads: lines are joined by "/", units by ",", and a
 * "|" precedes those at the bottom or on the right. Default borders and alignments are left out,
 * which is why the writer has to know the borders of the level. The result is a normal form: line
 * breaks turn into "/", and parentheses around a single unit go where they add nothing.
 */
#include "cells/format_levels/format_level.h"
#include "cells/format_levels/format_text.h"

namespace {

void Append(std::wstring& text, std::wstring_view separator, const std::wstring& piece) {
    // No separator comes first, so a level with nothing at the top begins with "|", as in "|/0".
    if (!text.empty()) text += separator;
    text += piece;
}

std::wstring Attribute(std::wstring_view key, const std::wstring& value) {
    std::wstring text = L"[" + std::wstring(key);
    // A flag without a value is written as "[ww]", the form that TakeAttributes reads as an empty
    // value.
    if (!value.empty()) text += L"=" + value;
    return text + L"]";
}

class CFormatWriter {
public:
    explicit CFormatWriter(int borders) : m_borders(borders) {}

    std::wstring Write(const FormatLines& lines) const {
        std::wstring text;
        for (const FormatLine& line : lines.top) Append(text, L"/", Write(line));
        if (!lines.bottom.empty()) Append(text, L"/", L"|");
        for (const FormatLine& line : lines.bottom) Append(text, L"/", Write(line));
        return text;
    }

private:
    std::wstring Write(const FormatLine& line) const {
        std::wstring text;
        for (const FormatUnit& unit : line.left) Append(text, L",", Write(unit));
        if (!line.right.empty()) Append(text, L",", L"|");
        for (const FormatUnit& unit : line.right) Append(text, L",", Write(unit));
        // A height of 0 means none, and so does a size of 0 in units.
        return line.height ? std::to_wstring(line.height) + L";" + text : text;
    }

    std::wstring Write(const FormatUnit& unit) const {
        const bool isGroup = unit.kind == FormatKind::Group;
        std::wstring text = isGroup                            ? Write(unit.group)
                            : unit.kind == FormatKind::Caption ? Quote(unit.caption)
                                                               : std::to_wstring(unit.field);
        // A group without units, as from "(,)", is dropped with its attributes and width. An empty
        // caption isn't, as its quotes remain.
        if (text.empty()) return text;
        if (isGroup && !StandsAlone(unit)) text = L"(" + text + L")";
        if (unit.borders != (isGroup ? 0 : m_borders)) text += Attribute(L"b", std::to_wstring(unit.borders));
        if (unit.kind == FormatKind::Caption) {
            if (unit.alignment != FormatUnit().alignment) text += Attribute(L"a", std::to_wstring(unit.alignment));
            if (unit.wrapsWords) text += Attribute(L"ww", {});
        }
        if (unit.backColour) text += Attribute(L"bg", WriteColour(*unit.backColour));
        if (unit.foreColour) text += Attribute(L"fg", WriteColour(*unit.foreColour));
        // The width comes behind the attributes, because the parser cuts it off the end first:
        // "1[b=0]:64".
        return unit.size ? text + L":" + std::to_wstring(unit.size) : text;
    }

    // A group of one unit needs no parentheses, unless one of them has something that the other doesn't.
    static bool StandsAlone(const FormatUnit& group) {
        const FormatLines& lines = group.group;
        // Borders and colours of the group would fall to the unit if the parentheses went, and
        // several lines would mix with those around them.
        if (group.borders || group.backColour || group.foreColour || lines.top.size() != 1 || !lines.bottom.empty()) {
            return false;
        }
        const FormatLine& line = lines.top.front();
        if (line.height || line.left.size() != 1 || !line.right.empty()) return false;
        const FormatUnit& unit = line.left.front();
        // "(0):64" can become "0:64", but "(0:30):64" can't become "0:30:64": the parser would
        // take 64 as the width and lose the 30. A group within the group has to pass the same
        // test.
        return !unit.size && (unit.kind != FormatKind::Group || StandsAlone(unit));
    }

    int m_borders;
};

}  // namespace

std::wstring WriteFormatLevel(const FormatLevel& level) {
    std::wstring text;
    // Attributes come in the order of their keys, not that of the host's text, and include those
    // without a meaning here.
    for (const auto& [key, value] : level.attributes) {
        if (!key.empty()) text += Attribute(key, value);
    }
    return text + CFormatWriter(level.Borders()).Write(level.lines);
}
