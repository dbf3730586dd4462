// A format of dates or times as Windows has it for each country, "d.M.yyyy" or "h:mm:ss tt": writes them, and reads
// them back.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "exchange/documents/month_names.h"
#include "platform/com/date.h"

namespace documents {

// What stands between and behind the numbers.
struct DateWords {
    std::wstring_view dateSeparator, timeSeparator;  // for / and : in a format
    std::wstring_view am, pm;
};

// What was read; the rest is that of date 0.
struct DateFields {
    int year = 1899, month = 12, day = 30, hour = 0, minute = 0, second = 0;
    std::optional<bool> isMorning;  // where hours count to 12; some countries write it before them
    bool hasShortYear = false;      // though the format has a long one

    std::optional<DATE> ToDate() const;
};

class CDatePattern {
public:
    enum class Part {
        Literal,
        Year,
        Month,
        MonthName,
        Day,
        Hour,
        HalfDayHour,
        Minute,
        Second,
        HalfDay,
        Name,  // of the day in its week, or of an era
    };

    explicit CDatePattern(std::wstring_view format);
    std::wstring GetFormat() const;

    bool Has(Part part) const;
    bool HasNames() const { return Has(Part::MonthName) || Has(Part::Name); }  // in one language
    void WriteLongYears();
    CDatePattern WithoutSeconds() const;

    void Write(std::wstring& text, const DateParts& date, const DateWords& words) const;
    // Takes what it has read off the text.
    bool Read(std::wstring_view& text, DateFields& fields, const DateWords& words) const;

private:
    struct Piece {
        Part part;
        int width = 0;  // how often its letter stands there
        std::wstring literal = {};
        std::optional<CMonthNames> months = {};
    };

    static void MakeName(Piece& piece);  // where a number has so many letters
    void AddLiteral(wchar_t character);
    static bool ReadPiece(const Piece& piece, std::wstring_view& text, DateFields& fields, const DateWords& words);
    static bool ReadNumber(const Piece& piece, std::wstring_view& text, DateFields& fields);

    std::vector<Piece> m_pieces;
};

// Those that countries write between numbers, the ones that keep lines together included.
void SkipBlanks(std::wstring_view& text);

}  // namespace documents
