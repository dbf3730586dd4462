// One element of a mask: a run of fixed text, or a place for what is typed, which it holds.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class CaseChange { None, Upper, Lower };

// The smallest number of a range that begins with these digits; none when no number does.
std::optional<long long> GrowIntoRange(long long digits, long minimum, long maximum);

class CMaskElement {
public:
    static constexpr wchar_t Literal = 0, Escaped = L'\\', Set = L'-', Range = L'n', AnyLength = L'*';

    static bool IsPlaceKind(wchar_t character);  // as "0" for a digit
    static CMaskElement MakeLiteral(std::wstring text, wchar_t kind = Literal);
    static CMaskElement MakePlace(wchar_t kind, CaseChange change);
    static CMaskElement MakeSet(std::wstring_view characters, CaseChange change);  // one character is a literal
    static CMaskElement MakeRange(long minimum, long maximum);

    wchar_t GetKind() const { return m_kind; }
    const std::wstring& GetText() const { return m_text; }
    size_t Length() const { return m_text.empty() ? 1 : m_text.size(); }  // an empty place is shown, too

    bool IsEditable() const { return m_kind != Literal && m_kind != Escaped; }
    bool TakesDigits() const { return m_kind == L'0' || m_kind == L'9' || m_kind == L'#'; }
    bool IsOptional() const;
    bool IsVariable() const { return m_kind == AnyLength || m_kind == Range; }
    long Least() const { return m_minimum; }  // of a range
    long Most() const { return m_maximum; }
    bool TakesSameAs(const CMaskElement& other) const {
        return m_kind == other.m_kind && m_change == other.m_change && m_set == other.m_set;
    }
    bool IsFull() const;
    bool IsBlank() const { return m_text.empty() || (IsOptional() && m_text == L" "); }

    // The offset moves behind the character. Refused, it changes nothing.
    bool Accept(wchar_t character, size_t& offset, bool replaces);
    size_t Erase(size_t offset);  // the letter there; tells where it began
    void Clear() { m_text.clear(); }
    void Complete();  // the number that was begun becomes one of its range

private:
    std::optional<wchar_t> Test(wchar_t character) const;  // as it is stored
    bool HoldsHalfLetter() const;
    bool MayBeginWithZeros(const std::wstring& digits) const;
    size_t MostDigits() const { return std::to_wstring(m_maximum).size(); }

    wchar_t m_kind = Literal;
    std::wstring m_text;
    CaseChange m_change = CaseChange::None;
    std::vector<std::pair<wchar_t, wchar_t>> m_set;  // first and last of each run
    long m_minimum = 0, m_maximum = 0;
};
