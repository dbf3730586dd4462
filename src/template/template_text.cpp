#include "template/template_text.h"

#include "platform/com/variant_text.h"
#include "platform/text_case.h"
#include "template/literal.h"

namespace {

constexpr size_t MaxBlockDepth = 50;

// Follows a text character by character. Quotes are doubled inside a text, which closes and opens it again.
class CQuotes {
public:
    bool IsQuoted(wchar_t character) {
        if (m_open) {
            if (character == m_open) m_open = 0;
            return true;
        }
        if (character == L'"' || character == L'`') m_open = character;
        return m_open != 0;
    }

private:
    wchar_t m_open = 0;
};

class CStatementReader {
public:
    std::vector<TemplateStatement> Read(std::wstring_view text) {
        CQuotes quotes;
        bool isComment = false;
        for (wchar_t character : text) {
            if (character == L'\n') {
                EndStatement();
                quotes = {};
                isComment = false;
            } else if (character == L'\r' || isComment) {
                continue;
            } else if (quotes.IsQuoted(character)) {
                m_statement += character;
            } else if (character == L'\'') {
                isComment = true;
            } else if (character == L';') {
                EndStatement();
            } else if (character == L'{') {
                OpenBlock();
            } else if (character == L'}' && m_open.size() > 1) {
                EndStatement();
                m_open.pop_back();
            } else {
                m_statement += character;
            }
        }
        EndStatement();
        return std::move(m_top);
    }

private:
    void EndStatement() {
        const std::wstring_view text = TrimBlanks(m_statement);
        if (!text.empty()) m_open.back()->push_back({std::wstring(text), {}});
        m_statement.clear();
    }

    void OpenBlock() {
        m_open.back()->push_back({std::wstring(TrimBlanks(m_statement)), {}});
        m_statement.clear();
        m_open.push_back(m_open.size() <= MaxBlockDepth ? &m_open.back()->back().block : &m_tooDeep);
    }

    std::vector<TemplateStatement> m_top, m_tooDeep;
    std::vector<std::vector<TemplateStatement>*> m_open{&m_top};  // from the outermost block to the innermost
    std::wstring m_statement;
};

// Where one of the characters first stands outside of quotes and brackets.
size_t FindOutside(std::wstring_view text, std::wstring_view wanted) {
    CQuotes quotes;
    int depth = 0;
    for (size_t i = 0; i < text.size(); i++) {
        if (quotes.IsQuoted(text[i])) continue;
        if (depth == 0 && wanted.find(text[i]) != wanted.npos) return i;
        if (text[i] == L'(' || text[i] == L'[') depth++;
        if ((text[i] == L')' || text[i] == L']') && depth > 0) depth--;
    }
    return text.npos;
}

TextParts CutAt(std::wstring_view text, size_t place) {
    if (place == text.npos) return {TrimBlanks(text), {}};
    return {TrimBlanks(text.substr(0, place)), TrimBlanks(text.substr(place + 1))};
}

}  // namespace

std::vector<TemplateStatement> ReadStatements(std::wstring_view text) { return CStatementReader().Read(text); }

std::optional<TextParts> CutPath(std::wstring_view text) {
    const size_t place = FindOutside(text, L".=");
    if (place == text.npos || text[place] == L'=' || ReadNumberLiteral(text)) return {};
    const TextParts parts = CutAt(text, place);
    if (parts.left.empty() || parts.right.empty()) return {};
    return parts;
}

TextParts SplitAssignment(std::wstring_view text) { return CutAt(text, FindOutside(text, L"=")); }

CallParts SplitCall(std::wstring_view text) {
    const size_t open = text.find(L'(');
    if (open == text.npos) return {TrimBlanks(text), {}};
    const size_t close = text.rfind(L')');
    const size_t length = close == text.npos || close < open ? text.npos : close - open - 1;
    return {TrimBlanks(text.substr(0, open)), SplitArguments(text.substr(open + 1, length))};
}

std::vector<std::wstring_view> SplitArguments(std::wstring_view text) {
    std::vector<std::wstring_view> arguments;
    for (size_t comma = 0; comma != text.npos;) {
        comma = FindOutside(text, L",");
        const std::wstring_view argument = TrimBlanks(text.substr(0, comma));
        if (comma != text.npos) text.remove_prefix(comma + 1);
        if (comma != text.npos || !argument.empty()) arguments.push_back(argument);
    }
    return arguments;
}

std::optional<std::vector<std::wstring_view>> DeclaredNames(std::wstring_view text) {
    constexpr std::wstring_view word = L"dim";
    const std::wstring_view left = SplitAssignment(text).left;
    if (left.size() <= word.size() || !EqualsIgnoringCase(left.substr(0, word.size()), word)) return {};
    const std::wstring_view names = left.substr(word.size());
    if (names[0] != L' ' && names[0] != L'\t') return {};
    return SplitArguments(names);
}

std::optional<std::wstring_view> Between(std::wstring_view opening, std::wstring_view text, std::wstring_view closing) {
    if (text.size() < opening.size() + closing.size() || !text.ends_with(closing)) return {};
    if (!EqualsIgnoringCase(text.substr(0, opening.size()), opening)) return {};
    return text.substr(opening.size(), text.size() - opening.size() - closing.size());
}
