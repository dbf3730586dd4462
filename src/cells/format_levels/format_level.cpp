/*
 * Answers questions about a parsed level by walking its tree of lines, units and groups, and
 * rewrites a level's text when columns change. Rewriting parses the text, changes a copy, since
 * parsed levels are const and shared, and writes the copy back; text that yields no level comes
 * back as it was. ReplaceFields does this for the other two: SwapFields hands it a mapping, while
 * WithoutField first takes units out and then has the rest renumbered.
 */
#include "cells/format_levels/format_level.h"

#include <algorithm>
#include <set>
#include <utility>

#include "cells/format_levels/format_text.h"

namespace {

// Calls visit(unit) for each unit but groups.
template <class Lines, class Visit>
void VisitUnits(Lines& lines, const Visit& visit) {
    // Top before bottom and left before right, with groups entered where they stand: FieldsOf gets
    // its order from this.
    for (auto* part : {&lines.top, &lines.bottom}) {
        for (auto& line : *part) {
            for (auto* side : {&line.left, &line.right}) {
                for (auto& unit : *side) unit.kind == FormatKind::Group ? VisitUnits(unit.group, visit) : visit(unit);
            }
        }
    }
}

bool IsEmpty(const FormatLines& lines) { return lines.top.empty() && lines.bottom.empty(); }

// With the lines and groups that nothing is left of.
void TakeField(FormatLines& lines, long field) {
    for (auto* part : {&lines.top, &lines.bottom}) {
        for (FormatLine& line : *part) {
            for (auto* side : {&line.left, &line.right}) {
                // A group is emptied first and judged afterwards, so removal works from the inside
                // out: taking 1 from "0,(1)" removes the unit, its line and then the group, which
                // leaves "0".
                std::erase_if(*side, [field](FormatUnit& unit) {
                    if (unit.kind != FormatKind::Group) return unit.kind == FormatKind::Field && unit.field == field;
                    TakeField(unit.group, field);
                    return IsEmpty(unit.group);
                });
            }
        }
        std::erase_if(*part, [](const FormatLine& line) { return line.left.empty() && line.right.empty(); });
    }
}

// Lines add up, and each counts as much as its tallest group. Fields and captions have an empty
// group, which counts 0, so the minimum of 1 stands for them: "0/(1/2),3" gives 1 + 2 = 3.
long CountRows(const FormatLines& lines) {
    long rows = 0;
    for (const auto* part : {&lines.top, &lines.bottom}) {
        for (const FormatLine& line : *part) {
            long most = 1;
            for (const auto* side : {&line.left, &line.right}) {
                for (const FormatUnit& unit : *side) most = std::max(most, CountRows(unit.group));
            }
            rows += most;
        }
    }
    return rows;
}

// An attribute without a number, as in "[b]", gives 0 and not the caller's default, which is for
// missing keys.
std::optional<long> NumberIn(const std::map<std::wstring, std::wstring>& attributes, const wchar_t* key) {
    const auto found = attributes.find(key);
    return found == attributes.end() ? std::nullopt : std::optional(NumberAtStart(found->second));
}

}  // namespace

int FormatLevel::Borders() const { return NumberIn(attributes, L"b").value_or(15) & 255; }

// 0 never draws borders and 1 draws them even without grid lines. Other values, and a missing
// "dgl", follow the grid lines.
bool FormatLevel::HasBorders(bool hasGridLines) const {
    const long drawGridLines = NumberIn(attributes, L"dgl").value_or(255) & 255;
    return drawGridLines == 1 || (drawGridLines && hasGridLines);
}

bool FormatLevel::ShowsNumbers() const { return attributes.contains(L"debug"); }

long FormatLevel::RowCount() const { return CountRows(lines); }

std::vector<long> FieldsOf(const FormatLevel& level) {
    std::vector<long> fields;
    std::set<long> found;
    VisitUnits(level.lines, [&](const FormatUnit& unit) {
        if (unit.kind == FormatKind::Field && found.insert(unit.field).second) fields.push_back(unit.field);
    });
    return fields;
}

bool ShowsField(const FormatLevel& level, long field) {
    bool isShown = false;
    VisitUnits(level.lines,
               [&](const FormatUnit& unit) { isShown |= unit.kind == FormatKind::Field && unit.field == field; });
    return isShown;
}

// newField is asked once per unit, so a column that is shown twice is asked for twice.
std::wstring ReplaceFields(const std::wstring& text, const std::function<long(long field)>& newField) {
    const auto level = ParseFormatLevel(text);
    if (!level) return text;
    FormatLevel changed = *level;
    bool hasChanged = false;
    VisitUnits(changed.lines, [&](FormatUnit& unit) {
        if (unit.kind != FormatKind::Field) return;
        const long field = newField(unit.field);
        hasChanged |= std::exchange(unit.field, field) != field;
    });
    // Writing would lose the host's own blanks and line breaks, so unchanged text is returned
    // untouched.
    return hasChanged ? WriteFormatLevel(changed) : text;
}

// The column has to go before the renumbering: "2,3" without 2 becomes "3" and then "2". In the
// other order the former 3 would be taken for the removed one. Where nothing is left to show,
// ReplaceFields can't parse the rest and returns it as it is.
std::wstring WithoutField(const std::wstring& text, long field) {
    const auto level = ParseFormatLevel(text);
    if (!level) return text;
    std::wstring left = text;
    if (ShowsField(*level, field)) {
        FormatLevel changed = *level;
        TakeField(changed.lines, field);
        left = WriteFormatLevel(changed);
    }
    return ReplaceFields(left, [=](long each) { return each - (each > field); });
}

// Both numbers change in one pass; two replacements in a row would merge the columns.
std::wstring SwapFields(const std::wstring& text, long one, long other) {
    return ReplaceFields(text, [=](long field) { return field == one ? other : field == other ? one : field; });
}
