// A number that is grouped while it is typed, as 1,234.50.
#pragma once

#include <vector>

#include "model/editor/mask/guided_text.h"
#include "model/editor/mask/mask_element.h"

struct NumberFormat {
    wchar_t decimal = L'.';
    wchar_t grouping = L',';  // 0 for none
    bool mayBeNegative = true;
    size_t integerDigits = 9, fractionDigits = 2;    // at most
    size_t integerPadding = 0, fractionPadding = 0;  // at least, once it is typed
};
// The user's own, as far as neither the mask nor its options say otherwise.
NumberFormat FindNumberFormat(const std::vector<CMaskElement>& mask, const MaskOptions& options);

// As the user's country writes it, all of it. None where the last digits would be lost.
std::optional<double> ReadLocalNumber(std::wstring_view text);
// A number as another country writes it, "1.234,50", in the words of the user's. Other texts stay.
std::wstring RewordNumber(std::wstring_view text, wchar_t decimal, wchar_t grouping);

class CNumberEntry final : public IGuidedText {
public:
    explicit CNumberEntry(NumberFormat format) : m_format(format) {}

    std::unique_ptr<IGuidedText> Copy() const override { return std::make_unique<CNumberEntry>(*this); }
    std::wstring GetShown() const override;
    std::wstring GetValue(TextMode mode) const override;
    std::optional<double> GetNumber() const override;
    void SetValue(const VARIANT& value, TextMode mode) override;
    bool IsComplete() const override { return !IsEmpty(); }
    bool IsEmpty() const override { return m_text.empty(); }
    Typing Type(TextSpan& selection, wchar_t character, bool overwrites) override;
    bool Paste(TextSpan& selection, std::wstring_view text) override;
    void Backspace(TextSpan& selection, bool overwrites) override;
    void Delete(TextSpan& selection, bool overwrites) override;
    void PadNumbers(size_t, wchar_t) override {}
    std::vector<NumberPlace> FindNumbers() const override { return {}; }
    void SetNumbers(const std::vector<std::wstring>&) override {}
    size_t NearestBefore(size_t position) const override { return position; }
    size_t NearestBehind(size_t position) const override { return position; }
    std::vector<TextSpan> FindPlaces() const override { return {}; }
    TextSpan RunAt(size_t) const override { return {0, GetShown().size()}; }
    TextSpan FindEmpty(bool) const override { return {0, GetShown().size()}; }

private:
    // Positions in the text as it is shown, and in the one without grouping.
    size_t Ungrouped(size_t position) const;
    size_t Grouped(size_t position) const;
    std::optional<std::wstring> ReadWhole(std::wstring_view text) const;
    void CutFraction();
    void EraseAll(TextSpan& selection);
    bool HasSign() const { return m_text.starts_with(L'-'); }
    size_t IntegerEnd() const;

    NumberFormat m_format;
    std::wstring m_text;  // without grouping
};
