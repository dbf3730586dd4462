/*
 * Turns values into the texts of a document and back, by one set of signs and patterns. ForWriting
 * first replaces formats of the user that would lose something, and WriteNumber and WriteDate then
 * work by the result. Reading comes in two degrees: ReadNumber and ReadDate accept what they can
 * understand, while ReadWrittenNumber and ReadValue write the result again and accept it if the
 * same text comes out.
 */
#include "exchange/documents/formats.h"

#include <charconv>
#include <limits>
#include <utility>

#include "model/editor/mask/number_entry.h"
#include "platform/characters.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

std::wstring SettingOfUser(LCTYPE type) {
    // The zeros leave an empty text if the call fails.
    wchar_t text[81] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, type, text, ARRAYSIZE(text));
    return text;
}

// None for a text that can't be a number.
std::optional<std::string> PlainDigits(std::wstring_view text) {
    constexpr size_t Longest = 40;  // the system writes none that is longer
    if (text.size() > Longest) return {};
    std::string digits;
    // Letters are sorted out here because from_chars would also accept words such as inf and nan.
    for (const wchar_t character : text) {
        if (!IsDigit(character) && std::wstring_view(L".+-eE").find(character) == std::wstring_view::npos) return {};
        digits += character == L'E' ? 'e' : static_cast<char>(character);
    }
    return digits;
}

std::optional<double> ParseNumber(std::wstring_view text) {
    text = TrimBlanks(text);
    // from_chars accepts a minus in front but no plus.
    if (text.starts_with(L'+')) text.remove_prefix(1);
    const auto digits = PlainDigits(text);
    if (!digits) return {};
    const char* const end = digits->data() + digits->size();
    double number = 0;
    const auto [rest, error] = std::from_chars(digits->data(), end, number);
    // The whole text has to be used up: 1.2.03 stops behind 1.2 and so is no number. One too large
    // for a double is refused by its error.
    return error == std::errc() && rest == end ? std::optional(number) : std::nullopt;
}

std::wstring Replaced(std::wstring_view text, std::wstring_view what, std::wstring_view by) {
    std::wstring replaced(text);
    // Replaces the first occurrence alone. With a decimal comma 1.234,5 becomes 1.234.5, which
    // ParseNumber then refuses.
    const size_t at = text.find(what);
    if (at != text.npos) replaced.replace(at, what.size(), by);
    return replaced;
}

}  // namespace

FormatTexts FormatTexts::OfUser() {
    FormatTexts texts = {.dateSeparator = SettingOfUser(LOCALE_SDATE),
                         .shortDate = SettingOfUser(LOCALE_SSHORTDATE),
                         .longDate = SettingOfUser(LOCALE_SLONGDATE),
                         .timeSeparator = SettingOfUser(LOCALE_STIME),
                         .time = SettingOfUser(LOCALE_STIMEFORMAT),
                         .am = SettingOfUser(LOCALE_S1159),
                         .pm = SettingOfUser(LOCALE_S2359),
                         .decimal = SettingOfUser(LOCALE_SDECIMAL),
                         .grouping = SettingOfUser(LOCALE_STHOUSAND)};
    // Replaced would find an empty sign at the start of every text, and ReadNumberOrText takes the
    // sign's first character.
    if (texts.decimal.empty()) texts.decimal = L".";
    return texts;
}

// The patterns are made from m_texts because the parameter has been moved from by then.
CFormats::CFormats(FormatTexts texts)
    : m_texts(std::move(texts)),
      m_date(m_texts.shortDate),
      m_time(m_texts.time),
      m_timeWithoutSeconds(m_time.WithoutSeconds()) {
    // ReadNumberOrText takes the first character of this too, so it can't stay empty; the choice
    // differs from the decimal sign.
    if (m_texts.grouping.empty()) m_texts.grouping = m_texts.decimal == L"." ? L"," : L".";
}

CFormats CFormats::ForWriting() {
    using Part = CDatePattern::Part;
    FormatTexts texts = FormatTexts::OfUser();
    CDatePattern date(texts.shortDate);
    // A date that lacks a part couldn't be restored, and CDatePattern writes no names.
    const bool isWhole = date.Has(Part::Year) && date.Has(Part::Month) && date.Has(Part::Day);
    if (!isWhole || date.HasNames()) date = CDatePattern(L"yyyy-MM-dd");
    date.WriteLongYears();
    // Save records these texts and the constructor makes its patterns from them, so the changed
    // format has to go back into them.
    texts.shortDate = date.GetFormat();

    const CDatePattern time(texts.time);
    const bool tellsHalfDays =
        time.Has(Part::HalfDay) && !texts.am.empty() && !texts.pm.empty() && texts.am != texts.pm;
    // Hours that count to 12 need two different words beside them: h:mm:ss alone would write 3 and
    // 15 o'clock alike, so it gives way to HH:mm:ss. Seconds must be there as well, or they would
    // be lost.
    const bool isExact =
        time.Has(Part::Minute) && time.Has(Part::Second) && time.Has(Part::HalfDayHour) == tellsHalfDays;
    if (!isExact) texts.time = L"HH:mm:ss";
    return CFormats(std::move(texts));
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
        case VT_R8:
            return WriteNumber(value.dblVal);
    }
    // The type of an array has a bit more than that of its elements, so none of the cases above
    // catches it.
    return value.vt & VT_ARRAY ? std::nullopt : std::optional(VariantToText(value));
}

// As the system does, but with as many digits as it takes to come back the same.
std::wstring CFormats::WriteNumber(double number) const {
    constexpr int DigitsOfSystem = 15, Most = 17;
    char digits[32];
    char* end = digits;
    // NaN equals nothing, so the loop runs at least once; a number that is itself NaN runs to the
    // limit.
    double back = std::numeric_limits<double>::quiet_NaN();
    // 0.1 comes back the same with 15 digits, while 0.1 + 0.2 takes all 17 and gives
    // 0.30000000000000004.
    for (int count = DigitsOfSystem; back != number && count <= Most; ++count) {
        end = std::to_chars(digits, std::end(digits), number, std::chars_format::general, count).ptr;
        std::from_chars(digits, end, back);
    }
    return Replaced(Replaced(std::wstring(digits, end), L"e", L"E"), L".", m_texts.decimal);
}

// As the system does: without the time at midnight, and without the day where there is none.
std::wstring CFormats::WriteDate(DATE date) const {
    const std::optional<DateParts> parts = DateToParts(date);
    if (!parts) return VariantToText(CVariant::Date(date));
    std::wstring text;
    const bool hasTime = parts->hour || parts->minute || parts->second;
    // The day of date 0 counts as none: 0.5 gives a time alone, 2.0 gives the 1st of January 1900
    // alone. Date 0 itself gets its midnight written, or its text would be empty.
    const bool hasDay = parts->year != 1899 || parts->month != 12 || parts->day != 30;
    if (hasDay) m_date.Write(text, *parts, Words());
    if (hasDay && hasTime) text += L' ';
    if (hasTime || !hasDay) m_time.Write(text, *parts, Words());
    return text;
}

// A point is understood even where the decimal sign is another one, so 1.5 can be read in every
// country.
std::optional<double> CFormats::ReadNumber(std::wstring_view text) const {
    return ParseNumber(Replaced(text, m_texts.decimal, L"."));
}

std::optional<double> CFormats::ReadWrittenNumber(std::wstring_view text) const {
    if (m_texts.decimal != L"." && text.find(L'.') != text.npos) return {};  // there it groups digits
    const auto number = ReadNumber(text);
    // Keeps texts that merely look like numbers from changing: 007 would be written as 7 and 1.50
    // as 1.5, so both are refused.
    return number && WriteNumber(*number) == text ? number : std::nullopt;
}

// Numbers are tried before dates, and a date too has to come out as the same text when written
// again.
std::optional<CVariant> CFormats::ReadValue(std::wstring_view text) const {
    if (text.empty() || !(IsDigit(text.front()) || text.front() == L'-')) return {};
    if (const auto number = ReadWrittenNumber(text)) return CVariant(*number);
    const auto date = ReadDate(text);
    return date && WriteDate(*date) == text ? std::optional(CVariant::Date(*date)) : std::nullopt;
}

CVariant CFormats::ReadNumberOrText(std::wstring_view text) const {
    if (const auto number = ReadWrittenNumber(text)) return CVariant(*number);
    return CVariant(RewordNumber(text, m_texts.decimal[0], m_texts.grouping[0]));
}

bool CFormats::ReadTime(std::wstring_view text, DateFields& fields) const {
    // Each attempt works on copies, so one that fails leaves nothing behind. The copies start from
    // the given fields, which keeps a day that was read before. 3:45 fails the first pattern for
    // lack of seconds and fits the second.
    for (const CDatePattern* pattern : {&m_time, &m_timeWithoutSeconds}) {
        std::wstring_view rest = text;
        DateFields read = fields;
        const bool isRead = pattern->Read(rest, read, Words());
        SkipBlanks(rest);
        if (!isRead || !rest.empty()) continue;
        fields = read;
        return true;
    }
    return false;
}

std::optional<DATE> CFormats::ReadDate(std::wstring_view text) const {
    SkipBlanks(text);
    if (text.empty()) return {};
    std::wstring_view rest = text;
    // The separate time starts at date 0, while fields may hold parts of a day from an attempt
    // that failed.
    DateFields fields, time;
    std::optional<DATE> date;
    if (m_date.Read(rest, fields, Words())) {
        SkipBlanks(rest);
        // What stands behind the day has to be a time to its very end, or the date isn't accepted.
        if (rest.empty() || ReadTime(rest, fields)) date = fields.ToDate();
    }
    // Some countries write days and times alike: 1.2.03 is a time where years have four digits.
    if (date && !fields.hasShortYear) return date;
    // Under d.M.yyyy and H:mm:ss the text 10:30 is no date, and gives 0.4375 here. A date with a
    // short year waits until this has failed.
    if (const auto alone = ReadTime(text, time) ? time.ToDate() : std::nullopt) return alone;
    if (date) return date;
    // Names are those of a language that only the system knows.
    return m_date.HasNames() ? VariantToDate(CVariant(text)) : std::nullopt;
}

}  // namespace documents
