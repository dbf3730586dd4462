// What may follow a mask behind a ";": the form of its value, the character of empty places, and keywords.
#pragma once

#include <optional>
#include <string>
#include <string_view>

enum class TextMode { Shown, WithLiterals, WithoutLiterals, WithEscapedLiterals };

struct MaskOptions {
    TextMode mode = TextMode::Shown;
    std::optional<wchar_t> maskChar;

    bool isNumber = false;
    std::optional<wchar_t> grouping;  // 0: digits aren't grouped
    std::optional<wchar_t> decimal;
    std::optional<bool> mayBeNegative;
    std::optional<size_t> fractionDigits;

    std::optional<wchar_t> password;
    bool isRight = false;
    bool isReadOnly = false;
    bool isMultiLine = false;
    bool isRich = false;  // the places of an incomplete text have a colour of their own
    bool hasContextMenu = true;
    std::optional<bool> overwrites;   // none: as the editor does
    bool togglesOverwriting = false;  // with the Insert key
    bool isEmptyValid = false;        // and then its value is an empty text
    bool hidesEmpty = false;          // the places of an empty field, until something is typed
    bool mustBeDate = false;
    bool padsNumbers = false;  // when a typed separator ends them
    wchar_t leading = L'0';    // before the single digits of a date
    bool beeps = false;
    std::wstring warning;  // shown when a character is refused
    std::wstring invalid;  // shown when the field is left incomplete
    long select = 0;
};
MaskOptions ParseMaskOptions(std::wstring_view text);
