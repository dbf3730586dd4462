#include "template/literal.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <limits>
#include <string>

#include "platform/bytes/base64.h"
#include "platform/bytes/streams.h"
#include "platform/characters.h"
#include "platform/com/date.h"
#include "platform/replace_text.h"
#include "platform/text_case.h"
#include "template/template_text.h"

namespace {

constexpr std::wstring_view HexDigits = L"0123456789ABCDEF";

CVariant Unsigned(ULONG number) {
    CVariant value(0L);
    VARIANT* out = value.Out();
    out->vt = VT_UI4;
    out->ulVal = number;
    return value;
}

// Takes the digits off the text; a number beyond the range is the largest.
int TakeNumber(std::wstring_view& text) {
    constexpr int Largest = 99999999;
    int number = 0;
    for (; !text.empty() && IsDigit(text[0]); text.remove_prefix(1)) {
        number = std::min(number * 10 + (text[0] - L'0'), Largest);
    }
    return number;
}

std::optional<CVariant> ReadText(std::wstring_view text) {
    const auto quoted = ReadQuotedText(text);
    if (!quoted) return {};
    return CVariant(ReplaceAll(ReplaceAll(*quoted, L"\\r\\n", L"\r\n"), L"\\t", L"\t"));
}

std::optional<CVariant> ReadTruth(std::wstring_view text) {
    if (EqualsIgnoringCase(text, L"true")) return CVariant(true);
    if (EqualsIgnoringCase(text, L"false")) return CVariant(false);
    return {};
}

std::optional<CVariant> ReadColour(std::wstring_view text) {
    const auto inner = Between(L"rgb(", text, L")");
    if (!inner || std::count(inner->begin(), inner->end(), L',') != 2) return {};
    long colour = 0;
    size_t start = 0;
    for (int shift : {0, 8, 16}) {
        std::wstring_view part = inner->substr(start);
        part.remove_prefix(std::min(part.find_first_not_of(L" \t"), part.size()));
        colour |= (TakeNumber(part) & 0xFF) << shift;
        start = inner->find(L',', start) + 1;
    }
    return CVariant(colour);
}

std::optional<CVariant> ReadDate(std::wstring_view text) {
    auto rest = Between(L"#", text, L"#");
    if (!rest) return {};
    std::array<int, 6> parts{};  // month, day, year, hour, minute, second
    for (int& part : parts) {
        while (!rest->empty() && !IsDigit((*rest)[0])) rest->remove_prefix(1);
        part = TakeNumber(*rest);
    }
    const auto [month, day, year, hour, minute, second] = parts;
    return CVariant::Date(DateFromParts(year, month, day, hour, minute, second).value_or(CurrentDate()));
}

std::optional<CVariant> ReadHexNumber(std::wstring_view text) {
    if (text.size() < 3 || !EqualsIgnoringCase(text.substr(0, 2), L"0x")) return {};
    ULONG number = 0;
    for (wchar_t character : text.substr(2)) {
        const size_t digit = HexDigits.find(character >= L'a' ? character - L'a' + L'A' : character);
        if (digit == HexDigits.npos) return {};
        number = number << 4 | static_cast<ULONG>(digit);
    }
    return CVariant(static_cast<long>(number));
}

}  // namespace

std::optional<std::wstring> ReadQuotedText(std::wstring_view text) {
    if (text.size() < 2 || text.front() != text.back() || (text[0] != L'"' && text[0] != L'`')) return {};
    return ReplaceAll(text.substr(1, text.size() - 2), std::wstring(2, text[0]), text.substr(0, 1));
}

std::optional<CVariant> ReadNumberLiteral(std::wstring_view text) {
    if (auto number = ReadHexNumber(text)) return number;

    bool isNegative = false;
    for (; !text.empty() && (text[0] == L'-' || text[0] == L'+'); text.remove_prefix(1)) {
        isNegative ^= text[0] == L'-';
    }
    const size_t point = std::min(text.find(L'.'), text.size());
    const bool hasFraction = point < text.size();
    const std::wstring_view fraction = text.substr(point + hasFraction);
    const auto isDigits = [](std::wstring_view part) { return std::all_of(part.begin(), part.end(), IsDigit); };
    if (!isDigits(text.substr(0, point)) || !isDigits(fraction) || (hasFraction ? fraction : text).empty()) return {};

    const std::string digits(text.begin(), text.end());
    double number = 0;
    if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec != std::errc()) return {};
    if (isNegative) number = -number;
    if (hasFraction) return CVariant(number);
    if (isNegative && number >= std::numeric_limits<long>::min()) return CVariant(static_cast<long>(number));
    if (!isNegative && number <= std::numeric_limits<ULONG>::max()) return Unsigned(static_cast<ULONG>(number));
    return CVariant(number);  // larger than an integer
}

std::optional<CVariant> ReadBytes(std::wstring_view text) {
    const auto inner = Between(L"[", text, L"]");
    if (!inner) return {};
    const std::wstring_view digits = inner->substr(0, inner->find_last_not_of(L'=') + 1);
    const bool isBase64 = std::all_of(digits.begin(), digits.end(), [](wchar_t character) {
        return character < 0x80 && (isalnum(character) || character == L'+' || character == L'/');
    });
    if (!isBase64) return {};
    std::wstring padded(digits);
    if (padded.size() % 4 == 1) padded.pop_back();  // six bits are no byte
    padded.resize((padded.size() + 3) / 4 * 4, L'=');
    return ArrayOfBytes(DecodeBase64(padded).value_or(std::vector<BYTE>()));
}

std::optional<CVariant> ReadLiteral(std::wstring_view text) {
    for (auto read : {ReadText, ReadTruth, ReadColour, ReadDate, ReadNumberLiteral}) {
        if (auto value = read(text)) return value;
    }
    return {};
}
