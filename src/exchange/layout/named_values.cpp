#include "exchange/layout/named_values.h"

#include <charconv>
#include <cmath>
#include <cstdio>

#include "expression/literals.h"
#include "platform/characters.h"
#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"

namespace {

constexpr std::wstring_view LineEnd = L"\r\n", Blanks = L" \t";

// 0 where no separator stands.
size_t SeparatorLength(std::wstring_view text) {
    return text.starts_with(LineEnd) ? LineEnd.size() : text.starts_with(L';') ? 1 : 0;
}

// Cuts a text into lines. Separators between quotes, or between two "#", are a part of the value.
class CLines {
public:
    explicit CLines(std::wstring_view text) : m_text(text) {}

    bool IsAtEnd() const { return m_text.empty(); }

    // The name and the value behind "=", which is empty where there is none.
    struct Line {
        std::wstring_view name, value;
    };
    Line Next() {
        size_t end = 0;
        while (end < m_text.size() && m_text[end] != L'=' && !SeparatorLength(m_text.substr(end))) end++;
        const std::wstring_view name = Take(end);
        if (!m_text.starts_with(L'=')) return {TrimBlanks(name), {}};
        m_text.remove_prefix(1);
        return {TrimBlanks(name), TrimBlanks(TakeValue())};
    }

private:
    // With the separator behind it.
    std::wstring_view Take(size_t length) {
        const std::wstring_view taken = m_text.substr(0, length);
        m_text.remove_prefix(taken.size());
        m_text.remove_prefix(SeparatorLength(m_text));
        return taken;
    }

    std::wstring_view TakeValue() {
        size_t end = std::min(m_text.find_first_not_of(Blanks), m_text.size());
        if (end < m_text.size() && m_text[end] == L'"') {
            end = FindClosingQuote(end + 1);
        } else if (end < m_text.size() && m_text[end] == L'#') {
            end = m_text.find(L'#', end + 1);
        }
        end = std::min(end, m_text.size());
        while (end < m_text.size() && !SeparatorLength(m_text.substr(end))) end++;
        return Take(end);
    }

    // Quotes inside of a value aren't marked as such: the last one is followed by another line, or by nothing.
    size_t FindClosingQuote(size_t start) {
        const size_t first = m_text.find(L'"', start);
        for (size_t quote = first; !m_hasNoMore && quote != m_text.npos; quote = m_text.find(L'"', quote + 1)) {
            if (EndsLine(m_text.substr(quote + 1))) return quote;
        }
        m_hasNoMore = true;  // each line would look through all the rest
        return first;
    }

    static bool EndsLine(std::wstring_view rest) {
        rest.remove_prefix(std::min(rest.find_first_not_of(Blanks), rest.size()));
        if (rest.empty()) return true;
        if (!SeparatorLength(rest)) return false;
        while (const size_t length = SeparatorLength(rest)) rest.remove_prefix(length);
        const size_t end =
            rest.find_first_not_of(L"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789. \t");
        return end == rest.npos || (end > 0 && rest[end] == L'=');
    }

    std::wstring_view m_text;
    bool m_hasNoMore = false;  // quotes that end a line
};

// Signs, digits, and perhaps a fraction. Anything else is 0.
double ReadNumber(std::wstring_view text) {
    bool isNegative = false;
    for (; text.starts_with(L'-') || text.starts_with(L'+'); text.remove_prefix(1)) isNegative ^= text.front() == L'-';
    if (text.ends_with(L'.')) return 0;
    const double number = EXPR::ReadNumber(text).value_or(0);
    return !text.empty() ? 0 : isNegative ? -number : number;
}

// What stands between two marks; nothing where the last one is missing.
std::optional<std::wstring_view> Between(std::wstring_view text, wchar_t mark) {
    if (text.size() < 2 || text.front() != mark || text.back() != mark) return {};
    return text.substr(1, text.size() - 2);
}

std::wstring NameOf(std::wstring_view written) {
    std::wstring name(written);
    for (wchar_t& letter : name) {
        if (letter >= L'A' && letter <= L'Z') letter += L'a' - L'A';
    }
    return name;
}

}  // namespace

std::wstring WriteDate(DATE date) {
    const DateParts parts = DateToParts(date).value_or(*DateToParts(0));
    wchar_t text[40];
    int length = std::swprintf(text, std::size(text), L"#%02d/%02d/%04d", parts.month, parts.day, parts.year);
    if (parts.hour || parts.minute || parts.second) {
        length += std::swprintf(text + length, std::size(text) - length, L" %02d:%02d:%02d", parts.hour, parts.minute,
                                parts.second);
    }
    return std::wstring(text, length) + L'#';
}

// Older texts have dates as their country writes them: "#12. 31. 2026#".
DATE ReadDate(std::wstring_view text) {
    std::wstring numbers;
    for (const wchar_t character : Between(text, L'#').value_or(std::wstring_view())) {
        if (IsDigit(character)) {
            numbers += character;
        } else if (!numbers.empty() && numbers.back() != L'/') {
            numbers += L'/';
        }
    }
    std::wstring_view fields = numbers;
    return EXPR::ReadDateFields(fields, L'#').value_or(CurrentDate());
}

std::wstring WriteValues(const std::vector<CVariant>& values) {
    std::wstring text;
    for (const CVariant& value : values) {
        if (&value != &values.front()) text += L',';
        if (value.Type() == VT_DATE) {
            text += WriteDate(value.Get().date);
        } else if (!value.IsEmpty()) {
            char digits[400];  // enough for every number
            char* const end =
                std::to_chars(digits, std::end(digits), VariantToNumber(value), std::chars_format::fixed).ptr;
            text += std::wstring(digits, end);
        }
    }
    return text;
}

std::vector<CVariant> ReadValues(std::wstring_view text) {
    std::vector<CVariant> values;
    for (const std::wstring_view piece : SplitText(text, L",")) {
        values.push_back(piece.empty()             ? CVariant()
                         : piece.starts_with(L'#') ? CVariant::Date(ReadDate(piece))
                                                   : CVariant(ReadNumber(piece)));
    }
    return values;
}

CNamedValues::CNamedValues(std::wstring_view text) {
    for (CLines lines(text); !lines.IsAtEnd();) {
        const auto [name, value] = lines.Next();
        if (!name.empty()) m_values[NameOf(name)] = ReadValue(value);
    }
}

CNamedValues::Value CNamedValues::ReadValue(std::wstring_view text) {
    if (text.starts_with(L'"')) return std::wstring(Between(text, L'"').value_or(std::wstring_view()));
    if (!text.starts_with(L'#')) return ReadNumber(text);
    if (!Between(text, L'#')) return std::wstring();
    return Day{ReadDate(text)};
}

std::wstring CNamedValues::ToText() const {
    std::wstring text;
    for (const auto& [name, value] : m_values) {
        text.append(name).append(L"=");
        if (const auto* number = std::get_if<double>(&value)) text += std::to_wstring(std::lround(*number));
        if (const auto* day = std::get_if<Day>(&value)) text += WriteDate(day->date);
        if (const auto* words = std::get_if<std::wstring>(&value)) text.append(L"\"").append(*words).append(L"\"");
        text += LineEnd;
    }
    return text;
}

std::vector<std::wstring_view> CNamedValues::Names() const {
    std::vector<std::wstring_view> names;
    for (const auto& [name, value] : m_values) names.push_back(name);
    return names;
}

template <class T>
const T* CNamedValues::Find(std::wstring_view name) const {
    const auto found = m_values.find(name);
    return found == m_values.end() ? nullptr : std::get_if<T>(&found->second);
}

// One that is too large is 0.
std::optional<long> CNamedValues::Number(std::wstring_view name) const {
    const double* number = Find<double>(name);
    if (!number) return {};
    return std::abs(*number) <= LONG_MAX ? std::lround(*number) : 0;
}

std::optional<DATE> CNamedValues::Date(std::wstring_view name) const {
    const Day* day = Find<Day>(name);
    return day ? std::optional(day->date) : std::nullopt;
}

std::optional<std::wstring> CNamedValues::Text(std::wstring_view name) const {
    const std::wstring* text = Find<std::wstring>(name);
    return text ? std::optional(*text) : std::nullopt;
}
