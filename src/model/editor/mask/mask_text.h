// What was typed into the places of a mask, and the rules of what may stand where.
#pragma once

#include "model/editor/mask/guided_text.h"
#include "model/editor/mask/mask_parser.h"

class CMaskText final : public IGuidedText {
public:
    CMaskText(ParsedMask mask, wchar_t maskChar);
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
    struct Spot {
        size_t element, offset;
    };
    Spot FindCharacter(size_t position) const;  // behind the last element when there is none
    Spot FindCaret(size_t position) const;      // a place of any length takes what is typed at its end, too
    bool IsEditable(Spot spot) const;
    bool IsLiteral(wchar_t character, Spot spot) const;
    size_t StartOf(size_t element) const;
    bool IsEmptyPlaceShownAs(wchar_t character, Spot spot) const;

    Typing Insert(size_t& caret, wchar_t character, bool overwrites);
    bool InsertAll(size_t& caret, std::wstring_view text, bool hasLiterals);  // false when some didn't fit
    void PushOn(size_t element, std::wstring carried);
    size_t Erase(size_t position, bool pulls);  // the letter there; tells where it began
    void EraseAll(TextSpan& selection, bool pulls);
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
