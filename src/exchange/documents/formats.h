// How a document words dates, times and numbers: by the settings of the machine that wrote it, which it records.
#pragma once

#include <oaidl.h>
#include <windows.h>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace documents {

// As Windows has them for each country: "d.M.yyyy", "HH:mm:ss".
struct FormatTexts {
    std::wstring dateSeparator, shortDate, longDate;
    std::wstring timeSeparator, time, am, pm;
    std::wstring decimal;

    static FormatTexts OfUser();
};

class CFormats {
public:
    explicit CFormats(FormatTexts texts);
    // Those of this machine, made so that every other one can read them: years with four digits, times with seconds,
    // no names of months or days.
    static CFormats ForWriting();

    const FormatTexts& Texts() const { return m_texts; }

    // None for what has no text, such as an object or an array. Numbers are written as the user has them.
    std::optional<std::wstring> Write(const VARIANT& value) const;
    std::wstring WriteDate(DATE date) const;

    // None unless the whole text is one.
    std::optional<double> ReadNumber(std::wstring_view text) const;
    std::optional<DATE> ReadDate(std::wstring_view text) const;

private:
    enum class Part { Literal, Year, Month, Day, Hour, HalfDayHour, Minute, Second, HalfDay, Name };
    struct Piece {
        Part part;
        int width = 0;         // how often its letter stands there
        std::wstring literal;  // between the others
    };
    using Pattern = std::vector<Piece>;
    struct Moment {
        int year = 1899, month = 12, day = 30, hour = 0, minute = 0, second = 0;
        bool hasShortYear = false;  // though the format has a long one
        std::optional<DATE> ToDate() const;
    };

    static Pattern ReadPattern(std::wstring_view format);
    static std::wstring FormatOf(const Pattern& pattern);
    static bool HasNames(const Pattern& pattern);
    static Pattern WithoutSeconds(const Pattern& pattern);
    static bool ReadDigits(std::wstring_view& text, size_t most, int& number, size_t& count);
    bool ReadPiece(const Piece& piece, std::wstring_view& text, Moment& moment) const;
    bool ReadLiteral(std::wstring_view literal, std::wstring_view& text) const;
    bool ReadHalfDay(std::wstring_view& text, Moment& moment) const;
    bool ReadPieces(const Pattern& pattern, std::wstring_view& text, Moment& moment) const;
    bool ReadTime(std::wstring_view text, Moment& moment) const;  // the whole text

    FormatTexts m_texts;
    Pattern m_date;
    Pattern m_time;
    Pattern m_timeWithoutSeconds;
};

}  // namespace documents
