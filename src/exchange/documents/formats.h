// How a document words dates, times and numbers: by the settings of the machine that wrote it, which it records.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <optional>
#include <string>
#include <string_view>

#include "exchange/documents/date_pattern.h"
#include "platform/com/variant.h"

namespace documents {

// As Windows has them for each country: "d.M.yyyy", "HH:mm:ss".
struct FormatTexts {
    std::wstring dateSeparator, shortDate, longDate;
    std::wstring timeSeparator, time, am, pm;
    std::wstring decimal, grouping;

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
    std::wstring WriteNumber(double number) const;

    // None unless the whole text is one. Numbers may have a point in every country: some parsers write it so.
    std::optional<double> ReadNumber(std::wstring_view text) const;
    // A number or a date where it would be written so again. None for other texts, "007" and "1.50" among them.
    std::optional<CVariant> ReadValue(std::wstring_view text) const;
    // Where only numbers are meant, such texts are reworded as this machine has them.
    CVariant ReadNumberOrText(std::wstring_view text) const;
    std::optional<DATE> ReadDate(std::wstring_view text) const;

private:
    DateWords Words() const { return {m_texts.dateSeparator, m_texts.timeSeparator, m_texts.am, m_texts.pm}; }
    std::optional<double> ReadWrittenNumber(std::wstring_view text) const;
    bool ReadTime(std::wstring_view text, DateFields& fields) const;  // the whole text

    FormatTexts m_texts;
    CDatePattern m_date;
    CDatePattern m_time;
    CDatePattern m_timeWithoutSeconds;
};

}  // namespace documents
