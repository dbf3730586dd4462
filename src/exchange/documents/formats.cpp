#include "exchange/documents/formats.h"

#include <algorithm>
#include <charconv>
#include <cwctype>
#include <utility>

#include "platform/characters.h"
#include "platform/com/date.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

std::wstring Setting(LCTYPE type) {
    wchar_t text[81] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, type, text, ARRAYSIZE(text));
    return text;
}

bool IsBlank(wchar_t character) {
    constexpr wchar_t NoBreak = 0xA0, NarrowNoBreak = 0x202F;
    return character == L' ' || character == NoBreak || character == NarrowNoBreak;
}

void SkipBlanks(std::wstring_view& text) {
    while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
}

bool StartsWith(std::wstring_view text, std::wstring_view start) {
    return text.size() >= start.size() &&
           std::equal(start.begin(), start.end(), text.begin(),
                      [](wchar_t a, wchar_t b) { return std::towlower(a) == std::towlower(b); });
}

void AppendNumber(std::wstring& text, int number, int width) {
    const std::wstring digits = std::to_wstring(number);
    text.append(std::max<size_t>(width, digits.size()) - digits.size(), L'0');
    text += digits;
}

}  // namespace

FormatTexts FormatTexts::OfUser() {
    FormatTexts texts = {.dateSeparator = Setting(LOCALE_SDATE),
                         .shortDate = Setting(LOCALE_SSHORTDATE),
                         .longDate = Setting(LOCALE_SLONGDATE),
                         .timeSeparator = Setting(LOCALE_STIME),
                         .time = Setting(LOCALE_STIMEFORMAT),
                         .am = Setting(LOCALE_S1159),
                         .pm = Setting(LOCALE_S2359),
                         .decimal = Setting(LOCALE_SDECIMAL)};
    if (texts.decimal.empty()) texts.decimal = L".";
    return texts;
}

CFormats::CFormats(FormatTexts texts)
    : m_texts(std::move(texts)),
      m_date(ReadPattern(m_texts.shortDate)),
      m_time(ReadPattern(m_texts.time)),
      m_timeWithoutSeconds(WithoutSeconds(m_time)) {}

CFormats CFormats::ForWriting() {
    FormatTexts texts = FormatTexts::OfUser();
    Pattern date = ReadPattern(texts.shortDate);
    const auto has = [](const Pattern& pattern, Part part) {
        return std::ranges::find(pattern, part, &Piece::part) != pattern.end();
    };
    if (HasNames(date) || !has(date, Part::Year) || !has(date, Part::Month) || !has(date, Part::Day)) {
        date = ReadPattern(L"yyyy-MM-dd");
    }
    for (Piece& piece : date) {
        if (piece.part == Part::Year) piece.width = 4;
    }
    texts.shortDate = FormatOf(date);

    const Pattern time = ReadPattern(texts.time);
    const bool needsHalfDay = has(time, Part::HalfDayHour);
    const bool hasHalfDay = has(time, Part::HalfDay) && !texts.am.empty() && !texts.pm.empty() && texts.am != texts.pm;
    if (!has(time, Part::Minute) || !has(time, Part::Second) || needsHalfDay != hasHalfDay) texts.time = L"HH:mm:ss";
    return CFormats(std::move(texts));
}

CFormats::Pattern CFormats::ReadPattern(std::wstring_view format) {
    constexpr std::pair<wchar_t, Part> Letters[] = {
        {L'y', Part::Year},   {L'M', Part::Month},       {L'd', Part::Day},
        {L'H', Part::Hour},   {L'h', Part::HalfDayHour}, {L'm', Part::Minute},
        {L's', Part::Second}, {L't', Part::HalfDay},     {L'g', Part::Name}};
    Pattern pattern;
    const auto literal = [&](wchar_t character) {
        if (pattern.empty() || pattern.back().part != Part::Literal) pattern.push_back({Part::Literal});
        pattern.back().literal += character;
    };
    for (size_t at = 0; at < format.size();) {
        const wchar_t letter = format[at];
        if (letter == L'\'') {
            for (at++; at < format.size(); at++) {
                if (format[at] != L'\'') {
                    literal(format[at]);
                } else if (at + 1 < format.size() && format[at + 1] == L'\'') {
                    literal(format[at++]);
                } else {
                    break;
                }
            }
            at++;
            continue;
        }
        const auto known = std::ranges::find(Letters, letter, &std::pair<wchar_t, Part>::first);
        if (known == std::end(Letters)) {
            literal(letter);
            at++;
            continue;
        }
        const size_t end = std::min(format.find_first_not_of(letter, at), format.size());
        const int width = static_cast<int>(end - at);
        const bool isName = width > 2 && (known->second == Part::Month || known->second == Part::Day);
        pattern.push_back({isName ? Part::Name : known->second, width});
        at = end;
    }
    return pattern;
}

std::wstring CFormats::FormatOf(const Pattern& pattern) {
    std::wstring format;
    for (const Piece& piece : pattern) {
        const wchar_t letter = piece.part == Part::Year ? L'y' : piece.part == Part::Month ? L'M' : L'd';
        if (piece.part != Part::Literal) {
            format.append(piece.width, letter);
        } else if (std::ranges::any_of(piece.literal, [](wchar_t c) { return std::iswalpha(c) != 0; })) {
            format += L'\'' + piece.literal + L'\'';
        } else {
            format += piece.literal;
        }
    }
    return format;
}

bool CFormats::HasNames(const Pattern& pattern) {
    return std::ranges::find(pattern, Part::Name, &Piece::part) != pattern.end();
}

CFormats::Pattern CFormats::WithoutSeconds(const Pattern& pattern) {
    Pattern shorter;
    for (const Piece& piece : pattern) {
        if (piece.part != Part::Second) {
            shorter.push_back(piece);
        } else if (!shorter.empty() && shorter.back().part == Part::Literal) {
            shorter.pop_back();
        }
    }
    return shorter;
}

std::optional<std::wstring> CFormats::Write(const VARIANT& value) const {
    switch (value.vt) {
        case VT_EMPTY:
        case VT_NULL:
        case VT_ERROR:
        case VT_DISPATCH:
        case VT_UNKNOWN:
        case VT_RECORD:
            return {};
        case VT_DATE:
            return WriteDate(value.date);
    }
    return value.vt & VT_ARRAY ? std::nullopt : std::optional(VariantToText(value));
}

std::wstring CFormats::WriteDate(DATE date) const {
    const std::optional<DateParts> parts = DateToParts(date);
    if (!parts) return VariantToText(CVariant::Date(date));
    std::wstring text;
    const auto write = [&](const Pattern& pattern) {
        for (const Piece& piece : pattern) {
            switch (piece.part) {
                case Part::Literal:
                    text += piece.literal;
                    break;
                case Part::Year:
                    AppendNumber(text, parts->year, piece.width);
                    break;
                case Part::Month:
                    AppendNumber(text, parts->month, piece.width);
                    break;
                case Part::Day:
                    AppendNumber(text, parts->day, piece.width);
                    break;
                case Part::Hour:
                    AppendNumber(text, parts->hour, piece.width);
                    break;
                case Part::HalfDayHour:
                    AppendNumber(text, (parts->hour + 11) % 12 + 1, piece.width);
                    break;
                case Part::Minute:
                    AppendNumber(text, parts->minute, piece.width);
                    break;
                case Part::Second:
                    AppendNumber(text, parts->second, piece.width);
                    break;
                case Part::HalfDay:
                    text += parts->hour < 12 ? m_texts.am : m_texts.pm;
                    break;
                case Part::Name:
                    break;
            }
        }
    };
    const bool hasTime = parts->hour || parts->minute || parts->second;
    const bool hasDay = parts->year != 1899 || parts->month != 12 || parts->day != 30;
    if (hasDay) write(m_date);
    if (hasDay && hasTime) text += L' ';
    if (hasTime || !hasDay) write(m_time);
    return text;
}

std::optional<double> CFormats::ReadNumber(std::wstring_view text) const {
    SkipBlanks(text);
    while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
    // As the system writes numbers, which are never longer.
    char digits[40];
    size_t count = 0;
    bool hasPoint = false;
    if (text.starts_with(L'+')) text.remove_prefix(1);
    while (!text.empty()) {
        if (count == std::size(digits)) return {};
        if (!hasPoint && !m_texts.decimal.empty() && text.starts_with(m_texts.decimal)) {
            hasPoint = true;
            digits[count++] = '.';
            text.remove_prefix(m_texts.decimal.size());
            continue;
        }
        const wchar_t character = text.front();
        if (!IsDigit(character) && std::wstring_view(L"+-eE").find(character) == std::wstring_view::npos) return {};
        digits[count++] = static_cast<char>(character);
        text.remove_prefix(1);
    }
    double number = 0;
    // Of an exponent the system writes the sign too.
    const auto [end, error] = std::from_chars(digits, digits + count, number);
    return error == std::errc() && end == digits + count ? std::optional(number) : std::nullopt;
}

std::optional<DATE> CFormats::Moment::ToDate() const { return DateFromParts(year, month, day, hour, minute, second); }

bool CFormats::ReadDigits(std::wstring_view& text, size_t most, int& number, size_t& count) {
    number = 0;
    for (count = 0; count < most && !text.empty() && IsDigit(text.front()); count++) {
        number = number * 10 + (text.front() - L'0');
        text.remove_prefix(1);
    }
    return count > 0;
}

// The slash and the colon stand for the separators that the country has.
bool CFormats::ReadLiteral(std::wstring_view literal, std::wstring_view& text) const {
    for (wchar_t expected : literal) {
        if (IsBlank(expected)) {
            SkipBlanks(text);
            continue;
        }
        const std::wstring& separator = expected == L'/' ? m_texts.dateSeparator : m_texts.timeSeparator;
        const bool isSeparator = (expected == L'/' || expected == L':') && !separator.empty();
        if (isSeparator && text.starts_with(separator)) {
            text.remove_prefix(separator.size());
        } else if (text.starts_with(expected)) {
            text.remove_prefix(1);
        } else {
            return false;
        }
    }
    return true;
}

bool CFormats::ReadHalfDay(std::wstring_view& text, Moment& moment) const {
    const bool isMorning = !m_texts.am.empty() && StartsWith(text, m_texts.am);
    const bool isAfternoon = !isMorning && !m_texts.pm.empty() && StartsWith(text, m_texts.pm);
    if (!isMorning && !isAfternoon) return m_texts.am.empty() || m_texts.pm.empty();
    text.remove_prefix((isMorning ? m_texts.am : m_texts.pm).size());
    if (moment.hour > 12) return true;
    moment.hour = moment.hour % 12 + (isAfternoon ? 12 : 0);
    return true;
}

bool CFormats::ReadPiece(const Piece& piece, std::wstring_view& text, Moment& moment) const {
    size_t count = 0;
    const auto read = [&](int& number) { return ReadDigits(text, 2, number, count); };
    switch (piece.part) {
        case Part::Literal:
            return ReadLiteral(piece.literal, text);
        case Part::Month:
            return read(moment.month);
        case Part::Day:
            return read(moment.day);
        case Part::Hour:
        case Part::HalfDayHour:
            return read(moment.hour);
        case Part::Minute:
            return read(moment.minute);
        case Part::Second:
            return read(moment.second);
        case Part::HalfDay:
            return ReadHalfDay(text, moment);
        case Part::Name:
            return false;
        case Part::Year:
            break;
    }
    if (!ReadDigits(text, 4, moment.year, count)) return false;
    constexpr int FirstOfLastCentury = 30;
    if (count <= 2) moment.year += moment.year < FirstOfLastCentury ? 2000 : 1900;
    moment.hasShortYear = count <= 2 && piece.width > 2;
    return true;
}

bool CFormats::ReadPieces(const Pattern& pattern, std::wstring_view& text, Moment& moment) const {
    return !pattern.empty() &&
           std::ranges::all_of(pattern, [&](const Piece& piece) { return ReadPiece(piece, text, moment); });
}

bool CFormats::ReadTime(std::wstring_view text, Moment& moment) const {
    for (const Pattern* pattern : {&m_time, &m_timeWithoutSeconds}) {
        std::wstring_view rest = text;
        Moment read = moment;
        if (!ReadPieces(*pattern, rest, read)) continue;
        SkipBlanks(rest);
        if (!rest.empty()) continue;
        moment = read;
        return true;
    }
    return false;
}

std::optional<DATE> CFormats::ReadDate(std::wstring_view text) const {
    SkipBlanks(text);
    if (text.empty()) return {};
    std::wstring_view rest = text;
    Moment moment, time;
    std::optional<DATE> date;
    if (ReadPieces(m_date, rest, moment)) {
        SkipBlanks(rest);
        if (rest.empty() || ReadTime(rest, moment)) date = moment.ToDate();
    }
    // Some countries write days and times alike: 1.2.03 is a time where years have four digits.
    if (date && !moment.hasShortYear) return date;
    if (ReadTime(text, time)) {
        if (const auto alone = time.ToDate()) return alone;
    }
    if (date) return date;
    // Names are those of a language that only the system knows.
    return HasNames(m_date) ? VariantToDate(CVariant(text)) : std::nullopt;
}

}  // namespace documents
