/*
 * Splits a format into a list of pieces, one for each run of a letter it knows and one for each
 * text between them, and walks that list in both directions. Write appends the pieces to a text;
 * Read takes them off the front of one and puts what it finds into DateFields, which ToDate turns
 * into a date once the half of the day is known as well. The table of letters serves both ways: it
 * names the member that a number is written from and the one it is read into.
 */
#include "exchange/documents/date_pattern.h"

#include <algorithm>
#include <cwctype>

#include "platform/characters.h"

namespace documents {

namespace {

using Part = CDatePattern::Part;

// The search by letter takes the first row that fits, so Month has to stand before MonthName: an M
// means a month's number until MakeName changes it. Rows without members are parts that aren't
// plain numbers; their null pointers must not be used.
constexpr struct {
    wchar_t letter;
    Part part;
    int DateParts::*written;
    int DateFields::*read;
} Letters[] = {{L'y', Part::Year, &DateParts::year, &DateFields::year},
               {L'M', Part::Month, &DateParts::month, &DateFields::month},
               {L'M', Part::MonthName, nullptr, nullptr},
               {L'd', Part::Day, &DateParts::day, &DateFields::day},
               {L'H', Part::Hour, &DateParts::hour, &DateFields::hour},
               {L'h', Part::HalfDayHour, &DateParts::hour, &DateFields::hour},
               {L'm', Part::Minute, &DateParts::minute, &DateFields::minute},
               {L's', Part::Second, &DateParts::second, &DateFields::second},
               {L't', Part::HalfDay, nullptr, nullptr},
               {L'g', Part::Name, nullptr, nullptr}};

// Yields the end of the table for an unknown letter, so callers compare with that before they use
// the row.
const auto* RowOf(wchar_t letter) {
    return std::ranges::find(Letters, letter, [](const auto& row) { return row.letter; });
}
// Literal has no row, so callers deal with it before they come here.
const auto* RowOf(Part part) {
    return std::ranges::find(Letters, part, [](const auto& row) { return row.part; });
}

bool IsBlank(wchar_t character) {
    constexpr wchar_t NoBreak = 0xA0, NarrowNoBreak = 0x202F;
    return character == L' ' || character == NoBreak || character == NarrowNoBreak;
}

bool StartsWith(std::wstring_view text, std::wstring_view start) {
    return text.size() >= start.size() &&
           std::equal(start.begin(), start.end(), text.begin(),
                      [](wchar_t a, wchar_t b) { return std::towlower(a) == std::towlower(b); });
}

void AppendNumber(std::wstring& text, int number, int width) {
    const std::wstring digits = std::to_wstring(number);
    // Pads with zeros but cuts nothing off: 5 in a width of 2 gives 05, while 2024 in the same
    // width stays 2024. The maximum keeps the unsigned difference from falling below 0.
    text.append(std::max<size_t>(width, digits.size()) - digits.size(), L'0');
    text += digits;
}

// The limit lets numbers stand with nothing between them: of 20240105 a year takes 2024 and leaves
// 0105 to the month and the day.
int ReadDigits(std::wstring_view& text, int most, int& number) {
    int count = 0;
    for (number = 0; count < most && !text.empty() && IsDigit(text.front()); count++) {
        number = number * 10 + (text.front() - L'0');
        text.remove_prefix(1);
    }
    return count;
}

bool ReadLiteral(std::wstring_view literal, std::wstring_view& text, const DateWords& words) {
    for (const wchar_t expected : literal) {
        // A / or : in the format fits the separator from the words, which may have several
        // characters, or else the sign itself.
        const std::wstring_view separator = expected == L'/'   ? words.dateSeparator
                                            : expected == L':' ? words.timeSeparator
                                                               : std::wstring_view();
        // A blank in the format fits a run of blanks of whatever length, none included.
        if (IsBlank(expected)) {
            SkipBlanks(text);
        } else if (!separator.empty() && text.starts_with(separator)) {
            text.remove_prefix(separator.size());
        } else if (text.starts_with(expected)) {
            text.remove_prefix(1);
        } else {
            return false;
        }
    }
    return true;
}

// Hours that count to 24 stand without it.
void ReadHalfDay(std::wstring_view& text, DateFields& fields, const DateWords& words) {
    // StartsWith is true for an empty start, so an empty word would turn every text into a morning
    // or an afternoon.
    if (words.am.empty() || words.pm.empty()) return;
    const bool isMorning = StartsWith(text, words.am);
    if (!isMorning && !StartsWith(text, words.pm)) return;
    text.remove_prefix((isMorning ? words.am : words.pm).size());
    fields.isMorning = isMorning;
}

void SkipWord(std::wstring_view& text) {
    const auto end = std::ranges::find_if_not(text, [](wchar_t character) { return std::iswalpha(character); });
    text.remove_prefix(end - text.begin());
}

}  // namespace

std::optional<DATE> DateFields::ToDate() const {
    // 12 counts as 0 before the half is added: 12 at night gives 0, 12 at noon 12, and 3 in the
    // afternoon 15. An hour above 12 already counts to 24 and stays.
    const int hourOfDay = isMorning && hour <= 12 ? hour % 12 + (*isMorning ? 0 : 12) : hour;
    return DateFromParts(year, month, day, hourOfDay, minute, second);
}

void SkipBlanks(std::wstring_view& text) {
    while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
}

CDatePattern::CDatePattern(std::wstring_view format) {
    bool isQuoted = false;
    for (size_t at = 0; at < format.size();) {
        const wchar_t letter = format[at];
        // At the end of the format find_first_not_of yields npos, which the minimum brings back to
        // the size.
        const size_t end = std::min(format.find_first_not_of(letter, at), format.size());
        const auto* row = RowOf(letter);
        if (letter == L'\'') {  // two of them are one that is seen
            if (format.substr(at).starts_with(L"''"))
                AddLiteral(format[at++]);
            else
                isQuoted = !isQuoted;
            at++;
        } else if (isQuoted || row == std::end(Letters)) {
            AddLiteral(letter);
            at++;
        } else {
            // The run becomes one piece: d.M.yyyy gives a day of width 1, a month of width 1 and a
            // year of width 4, with a literal point between them.
            const int width = static_cast<int>(end - at);
            m_pieces.push_back({row->part, width});
            if (width > 2) MakeName(m_pieces.back());
            at = end;
        }
    }
}

// Only days and months have names: dddd becomes Name and MMM becomes MonthName, while yyyy passes
// unchanged. ReadPiece uses the months without a check, so a MonthName must get them here.
void CDatePattern::MakeName(Piece& piece) {
    if (piece.part == Part::Day) piece.part = Part::Name;
    if (piece.part != Part::Month) return;
    piece.part = Part::MonthName;
    piece.months.emplace(piece.width);
}

// Neighbouring characters share one piece. WithoutSeconds counts on that when it drops all that
// stands between minutes and seconds with a single pop.
void CDatePattern::AddLiteral(wchar_t character) {
    if (m_pieces.empty() || m_pieces.back().part != Part::Literal) m_pieces.push_back({Part::Literal});
    m_pieces.back().literal += character;
}

std::wstring CDatePattern::GetFormat() const {
    std::wstring format;
    for (const Piece& piece : m_pieces) {
        if (piece.part != Part::Literal) {
            format.append(piece.width, RowOf(piece.part)->letter);
        } else if (std::ranges::any_of(piece.literal, [](wchar_t c) { return RowOf(c) != std::end(Letters); })) {
            // Quotes keep letters of the table from being taken for parts again: a literal de
            // comes out as 'de'.
            format += L'\'' + piece.literal + L'\'';
        } else {
            format += piece.literal;
        }
    }
    return format;
}

bool CDatePattern::Has(Part part) const { return std::ranges::find(m_pieces, part, &Piece::part) != m_pieces.end(); }

// AppendNumber writes a year in full even at width 2. The width matters to GetFormat, to the zeros
// before years below 1000, and to ReadNumber, which judges short years by it.
void CDatePattern::WriteLongYears() {
    for (Piece& piece : m_pieces) {
        if (piece.part == Part::Year) piece.width = 4;
    }
}

// The literal before the seconds goes with them: h:mm:ss tt becomes h:mm tt.
CDatePattern CDatePattern::WithoutSeconds() const {
    CDatePattern shorter({});
    for (const Piece& piece : m_pieces) {
        if (piece.part != Part::Second) {
            shorter.m_pieces.push_back(piece);
        } else if (!shorter.m_pieces.empty() && shorter.m_pieces.back().part == Part::Literal) {
            shorter.m_pieces.pop_back();
        }
    }
    return shorter;
}

// Names of months, days and eras have no member to write from and leave nothing in the text.
// CFormats::ForWriting therefore replaces date formats that have them.
void CDatePattern::Write(std::wstring& text, const DateParts& date, const DateWords& words) const {
    for (const Piece& piece : m_pieces) {
        if (piece.part == Part::Literal) {
            text += piece.literal;
        } else if (piece.part == Part::HalfDay) {
            text += date.hour < 12 ? words.am : words.pm;
        } else if (piece.part == Part::HalfDayHour) {
            // Maps 0 and 12 to 12, and 13 to 1.
            AppendNumber(text, (date.hour + 11) % 12 + 1, piece.width);
        } else if (const auto written = RowOf(piece.part)->written) {
            AppendNumber(text, date.*written, piece.width);
        }
    }
}

// The word for the half of the day and a Name may be missing from the text; a month's name or a
// number may not.
bool CDatePattern::ReadPiece(const Piece& piece, std::wstring_view& text, DateFields& fields, const DateWords& words) {
    switch (piece.part) {
        case Part::Literal:
            return ReadLiteral(piece.literal, text, words);
        case Part::MonthName:
            fields.month = piece.months->Read(text);
            return fields.month != 0;
        case Part::HalfDay:
            ReadHalfDay(text, fields, words);
            return true;
        case Part::Name:
            SkipWord(text);
            return true;
        default:
            return ReadNumber(piece, text, fields);
    }
}

bool CDatePattern::ReadNumber(const Piece& piece, std::wstring_view& text, DateFields& fields) {
    const auto read = RowOf(piece.part)->read;
    const bool isYear = piece.part == Part::Year;
    const int count = ReadDigits(text, isYear ? 4 : 2, fields.*read);
    // One or two digits get a century: 29 is 2029, 30 is 1930. Three or four stay as they are.
    if (isYear && count <= 2) {
        constexpr int FirstOfLastCentury = 30;
        fields.year += fields.year < FirstOfLastCentury ? 2000 : 1900;
        fields.hasShortYear = piece.width > 2;
    }
    return count > 0;
}

// Stops at the first piece that doesn't fit, with text and fields already changed up to there, so
// a caller that wants to try something else passes copies. Without the check for pieces an empty
// pattern would fit every text.
bool CDatePattern::Read(std::wstring_view& text, DateFields& fields, const DateWords& words) const {
    return !m_pieces.empty() &&
           std::ranges::all_of(m_pieces, [&](const Piece& piece) { return ReadPiece(piece, text, fields, words); });
}

}  // namespace documents
