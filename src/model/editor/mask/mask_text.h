// What was typed into the places of a mask, and the rules of what may stand where.
#pragma once

#include <compare>

#include "model/editor/mask/guided_text.h"

class CMaskText final : public IGuidedText {
public:
    CMaskText(const ParsedMask& mask, wchar_t maskChar);
    std::vector<CMaskElement>& Elements() { return m_elements; }
    const std::vector<CMaskElement>& Elements() const { return m_elements; }

    std::unique_ptr<IGuidedText> Copy() const override { return std::make_unique<CMaskText>(*this); }
    std::wstring GetShown() const override;
    std::wstring GetValue(TextMode mode) const override;
    void SetValue(const VARIANT& value, TextMode mode) override;
    bool IsComplete() const override;
    bool IsEmpty() const override;
    Typing Type(TextSpan& selection, wchar_t character, bool overwrites) override;
    bool Paste(TextSpan& selection, std::wstring_view text) override;
    void Backspace(TextSpan& selection, bool overwrites) override;
    void Delete(TextSpan& selection, bool overwrites) override;
    void PadNumbers(size_t end, wchar_t leading) override;
    std::vector<NumberPlace> FindNumbers() const override;
    void SetNumbers(const std::vector<std::wstring>& numbers) override;
    size_t NearestBefore(size_t position) const override;
    size_t NearestBehind(size_t position) const override;
    std::vector<TextSpan> FindPlaces() const override;
    TextSpan RunAt(size_t position) const override;
    TextSpan FindEmpty(bool onlyRequired) const override;

private:
    // A character of an element. Long texts are gone through by these: a position has to be counted from the start.
    struct Spot {
        size_t element, offset;
        auto operator<=>(const Spot&) const = default;
    };
    Spot FindCharacter(size_t position) const { return Settle({0, position}); }
    Spot Settle(Spot spot) const;  // at the next element when it is behind its own; behind the last one at the end
    Spot Before(Spot spot) const;
    Spot FindCaret(Spot character) const;  // a place of any length takes what is typed at its end, too
    size_t PositionOf(Spot spot) const { return StartOf(spot.element) + spot.offset; }
    size_t StartOf(size_t element) const;
    size_t EndOfPlace(size_t position) const;  // the last one before a position, cut there; 0 when there is none
    std::vector<TextSpan> FindReach() const;   // the first and the last caret of each place
    bool IsEditable(Spot spot) const;
    bool IsLiteral(wchar_t character, Spot spot) const;
    bool IsEmptyPlaceShownAs(wchar_t character, Spot spot) const;

    Typing Insert(Spot& caret, wchar_t character, bool overwrites);
    bool InsertAll(size_t& caret, std::wstring_view text, bool hasLiterals);  // false when some didn't fit
    void PushOn(size_t element, std::wstring carried);
    size_t Erase(Spot spot);  // the letter there; tells where in its element it began
    void EraseAll(TextSpan& selection, bool pulls);
    bool HoldsOneLetter(size_t element) const { return IsEditable({element, 0}) && !m_elements[element].IsVariable(); }
    // From an element on, so many places are empty: the letters behind them move up, as far as each place takes them.
    void PullUp(size_t element, size_t empty);
    struct Run {
        size_t first, last;  // behind it
    };
    std::vector<Run> FindNumberRuns() const;
    void PadNumber(Run run, wchar_t leading);
    void Write(Run run, std::wstring_view number);
    void Clear();

    std::vector<CMaskElement> m_elements;
    bool m_fillsFromEnd;
    wchar_t m_maskChar;
};
