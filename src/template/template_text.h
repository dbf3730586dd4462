// A template text as its statements, and how one statement is cut into names, arguments and values.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Comments are left out, and so is what stands in more braces than anybody writes.
struct TemplateStatement {
    std::wstring text;                     // empty for a block that no statement on its line leads to
    std::vector<TemplateStatement> block;  // for the object that the statement gives
};
std::vector<TemplateStatement> ReadStatements(std::wstring_view text);

struct TextParts {
    std::wstring_view left, right;
};
// `Chart.Bars.Count` is `Chart` and `Bars.Count`. Nothing for a text without a path: a value with a point neither.
std::optional<TextParts> CutPath(std::wstring_view text);
// `Width = 100`; the right side is empty where nothing is assigned.
TextParts SplitAssignment(std::wstring_view text);

struct CallParts {
    std::wstring_view name;
    std::vector<std::wstring_view> arguments;
};
CallParts SplitCall(std::wstring_view text);
std::vector<std::wstring_view> SplitArguments(std::wstring_view text);

// `Dim a, b`; nothing for any other statement.
std::optional<std::vector<std::wstring_view>> DeclaredNames(std::wstring_view text);

// What stands between a word with its opening bracket and the bracket that ends the text: `rgb(` and `)`.
std::optional<std::wstring_view> Between(std::wstring_view opening, std::wstring_view text, std::wstring_view closing);
