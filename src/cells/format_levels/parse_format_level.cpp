/*
 * Parses by recursive descent: ParseLines cuts text into lines, ParseLine a line into units, and
 * both ParseLine and ParseUnit return to ParseLines for groups. The level's attributes are taken
 * first, because its borders are the default for units. Unit count and depth run through the whole
 * recursion, so a parser serves one text. When a limit is passed, loops over lines stop early and
 * ParseFormatLevel discards the result.
 */
#include <algorithm>

#include "cells/format_levels/format_level.h"
#include "cells/format_levels/format_text.h"

namespace {

constexpr int MaxDepth = 50;     // of groups within each other
constexpr int MostUnits = 1000;  // far more than any screen has room for

class CFormatParser {
public:
    explicit CFormatParser(int borders) : m_borders(borders & 15) {}

    FormatLines ParseLines(std::wstring_view text) {
        FormatLines lines;
        // The outermost lines count as a depth too. The flag is needed since m_depth falls again
        // on the way out, when the excess would be forgotten.
        if (m_depth == MaxDepth) {
            m_isTooDeep = true;
            return lines;
        }
        m_depth++;
        text = TrimAndUnwrap(text);
        std::vector<FormatLine>* to = &lines.top;
        // One line break, even within a quote or an inner group, makes line breaks the separator
        // here, and "/" then separates nothing at this depth. Inner groups decide for themselves.
        const bool hasLineBreaks = text.find(L"\r\n") != text.npos;
        for (const std::wstring_view piece : SplitTopLevel(text, hasLineBreaks ? L"\r\n" : L"/")) {
            if (IsTooLarge()) break;
            if (piece == L"|") {
                to = &lines.bottom;
                continue;
            }
            FormatLine line = ParseLine(piece);
            // Lines without units vanish, so "0//1" leaves no gap.
            if (!line.left.empty() || !line.right.empty()) to->push_back(std::move(line));
        }
        m_depth--;
        return lines;
    }

    bool IsTooLarge() const { return m_isTooDeep || m_count > MostUnits; }

private:
    FormatLine ParseLine(std::wstring_view text) {
        FormatLine line;
        if (!IsGroup(text)) {
            const auto parts = SplitTopLevel(text, L";");
            if (parts.size() > 1) {
                line.height = std::max(NumberAtStart(TrimAndUnwrap(parts[0])), 0L);
                // Only the height and its semicolon go: "20;0,1" leaves "0,1" with a height of 20.
                text.remove_prefix(parts[0].size() + 1);
            }
        }
        if (IsGroup(text)) {
            text = TrimAndUnwrap(text);  // a second pair of parentheses makes no group within the group
            // Initialisers run from left to right, so the group takes its number before the units
            // in it take theirs.
            line.left.push_back(
                {.number = ++m_count, .kind = FormatKind::Group, .group = ParseLines(text), .borders = 0});
            return line;
        }
        std::vector<FormatUnit>* to = &line.left;
        for (const std::wstring_view piece : SplitTopLevel(text, L",")) {
            const std::wstring_view trimmed = TrimAndUnwrap(piece);
            if (trimmed == L"|") {
                to = &line.right;
            } else if (!trimmed.empty()) {
                // The piece goes on untrimmed, since its parentheses and blanks tell ParseUnit
                // whether it is a group.
                to->push_back(ParseUnit(piece));
            }
        }
        return line;
    }

    FormatUnit ParseUnit(std::wstring_view text) {
        FormatUnit unit = {.number = ++m_count};
        const auto parts = SplitTopLevel(text, L":");
        if (parts.size() > 1) {
            // The last piece behind a colon is the width: "1[b=0]:64" gives 64 and leaves
            // "1[b=0]". Colons within a group don't count here, and negative widths become 0.
            unit.size = std::max(NumberAtStart(TrimAndUnwrap(parts.back())), 0L);
            text.remove_suffix(parts.back().size() + 1);
        }
        const bool isGroup = IsGroup(text);  // also by a blank behind its attributes
        // Has to come before the attributes, as "b" overrides it. A group directly followed by
        // attributes isn't recognised yet, so "(0/1)[bg=255]" starts with the level's borders and
        // "(0/1)" with none.
        unit.borders = isGroup ? 0 : m_borders;
        const size_t end = FindAttributes(text);
        ReadAttributes(unit, text.substr(end));
        text = text.substr(0, end);

        if (isGroup || IsGroup(text)) {
            unit.kind = FormatKind::Group;
            unit.group = ParseLines(text);
        } else if (auto caption = Unquote(text)) {
            unit.kind = FormatKind::Caption;
            unit.caption = std::move(*caption);
        } else {
            // What is neither group nor caption is a column, and text without a number means
            // column 0.
            unit.field = NumberAtStart(text);
        }
        return unit;
    }

    // Unknown keys are skipped here and so don't survive rewriting, unlike those of the whole
    // level.
    static void ReadAttributes(FormatUnit& unit, std::wstring_view text) {
        for (const auto& [key, value] : TakeAttributes(text)) {
            if (key == L"b") unit.borders = NumberAtStart(value) & 15;
            if (key == L"a") unit.alignment = NumberAtStart(value);
            if (key == L"ww") unit.wrapsWords = true;
            if (key == L"bg") unit.backColour = ReadColour(value);
            if (key == L"fg") unit.foreColour = ReadColour(value);
        }
    }

    int m_borders;
    int m_count = 0;
    int m_depth = 0;
    bool m_isTooDeep = false;
};

}  // namespace

std::shared_ptr<const FormatLevel> ParseFormatLevel(std::wstring_view text) {
    auto level = std::make_shared<FormatLevel>();
    level->attributes = TakeAttributes(text);
    CFormatParser parser(level->Borders());
    level->lines = parser.ParseLines(text);
    // Attributes alone make no level.
    const bool isEmpty = level->lines.top.empty() && level->lines.bottom.empty();
    return isEmpty || parser.IsTooLarge() ? nullptr : level;
}
