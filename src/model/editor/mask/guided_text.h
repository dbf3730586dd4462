// The text of a field that a mask guides while it is typed. Positions are those of the text as it is shown.
#pragma once

#include <oaidl.h>

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/editor/mask/mask_parser.h"

struct TextSpan {
    size_t start = 0, end = 0;

    bool IsEmpty() const { return start == end; }
    bool operator==(const TextSpan&) const = default;
};

enum class Typing {
    Stored,
    Passed,   // the caret went on behind a separator, nothing is stored
    Refused,  // nothing changed
};

// Where one number stands: in adjacent places for digits, or in one for a range.
struct NumberPlace {
    std::wstring typed;  // a blank for each place without a digit
    long least = 0, most = 0;
    bool followsColon = false;
};

struct IGuidedText {
    virtual ~IGuidedText() = default;

    virtual std::unique_ptr<IGuidedText> Copy() const = 0;

    virtual std::wstring GetShown() const = 0;
    virtual std::wstring GetValue(TextMode mode) const = 0;
    virtual std::optional<double> GetNumber() const { return std::nullopt; }  // where a mask takes nothing else
    virtual void SetValue(const VARIANT& value, TextMode mode) = 0;
    virtual bool IsComplete() const = 0;
    virtual bool IsEmpty() const = 0;

    // The selection is replaced, and becomes the caret.
    virtual Typing Type(TextSpan& selection, wchar_t character, bool overwrites) = 0;
    // False when some of it found no place.
    virtual bool Paste(TextSpan& selection, std::wstring_view text) = 0;
    // Without a selection they erase one character. Unless the field overwrites, Backspace pulls the next ones along.
    virtual void Backspace(TextSpan& selection, bool overwrites) = 0;
    virtual void Delete(TextSpan& selection, bool overwrites) = 0;

    // Digits at the start of their places move to the end of them, as far as a position: "1_/" becomes "01/".
    virtual void PadNumbers(size_t end, wchar_t leading) = 0;

    // None when something else may stand before or between the numbers.
    virtual std::vector<NumberPlace> FindNumbers() const = 0;
    virtual void SetNumbers(const std::vector<std::wstring>& numbers) = 0;

    // Where the caret may stand, at or beyond a position.
    virtual size_t NearestBefore(size_t position) const = 0;
    virtual size_t NearestBehind(size_t position) const = 0;
    // Where something may stand, run by run; none when nothing but that is shown.
    virtual std::vector<TextSpan> FindPlaces() const = 0;
    // The places around a position, up to the next literals; empty when it has none.
    virtual TextSpan RunAt(size_t position) const = 0;
    // The first run of places to fill; all of the text when there is none.
    virtual TextSpan FindEmpty(bool onlyRequired) const = 0;
};

struct MaskedText {
    std::wstring mask;  // without the options
    MaskOptions options;
    std::unique_ptr<IGuidedText> text = nullptr;  // null when there is no mask
};
// The options of the mask may name another character for empty places.
MaskedText MakeMaskedText(const ParsedMask& mask, wchar_t maskChar);
