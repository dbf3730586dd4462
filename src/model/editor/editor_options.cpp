/*
 * Holds what an editor's options are set to, as a thin layer of changes over one table of defaults
 * that all objects share. Find looks in the changes first and in the table second, and the typed
 * getters go through it, converting on each read, so that an option keeps the variant type it was
 * given. The table also decides which numbers are options at all, since Set drops a number that
 * has no row there. It is built on first use and stays as it is, so the decimal symbol in it is
 * the one of that moment.
 */
#include "model/editor/editor_options.h"

#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "platform/decimal_symbol.h"
#include "platform/drawing/system_colour.h"

namespace {

// Below 0x80 the code fits a signed char and goes in as a number, so L'*' is stored as 42. Above
// that it would be cut off or turn negative, so the character is stored as a text of length one.
// GetCharacter reads both forms.
CVariant Character(wchar_t character) {
    VARIANT value = {};
    value.vt = VT_I1;
    value.cVal = static_cast<char>(character);
    return character < 0x80 ? CVariant(value) : CVariant(std::wstring_view(&character, 1));
}

// Line breaks part the rows and semicolons the buttons within a row: four rows of five, the first
// being 7, 8, 9, / and C. Both helpers append the semicolon themselves, so the last button of a
// row has to be written without them.
std::wstring CalculatorButtons() {
    const auto digit = [](std::wstring_view text) {
        return L"<fgcolor=0000FF><b>" + std::wstring(text) + L"</b></fgcolor>;";
    };
    const auto operation = [](wchar_t sign) { return L"<fgcolor=FF0000>" + std::wstring(1, sign) + L"</fgcolor>;"; };
    const std::wstring symbol(1, DecimalSymbol());
    return digit(L"7") + digit(L"8") + digit(L"9") + operation(L'/') + L"C\r\n" +     //
           digit(L"4") + digit(L"5") + digit(L"6") + operation(L'*') + L"1/x\r\n" +   //
           digit(L"1") + digit(L"2") + digit(L"3") + operation(L'-') + L"sqrt\r\n" +  //
           digit(L"0") + digit(L"+/-") + digit(symbol) + operation(L'+') + L"<fgcolor=000080><b>=</b></fgcolor>";
}

const std::map<long, CVariant>& BuiltIn() {
    // Being constants, these can't hold the colours that the user has at run time.
    constexpr long Highlight = static_cast<long>(SystemColour(COLOR_HIGHLIGHT));
    constexpr long ButtonFace = static_cast<long>(SystemColour(COLOR_BTNFACE));
    // Filled once, at the first call. Find hands out pointers into it, so it must stay const and
    // live as long as the program.
    static const std::map<long, CVariant> options = {
        {ovMemoHScrollBar, CVariant(false)},
        {ovMemoVScrollBar, CVariant(false)},
        {ovMemoAutoSize, CVariant(true)},
        {ovColorListShowName, CVariant(false)},
        {ovColorShowPalette, CVariant(true)},
        {ovColorShowSystem, CVariant(true)},
        {ovMemoDropDownWidth, CVariant(128)},
        {ovMemoDropDownHeight, CVariant(116)},
        {ovMemoDropDownAcceptReturn, CVariant(true)},
        {ovEditRight, CVariant(false)},
        {ovProgressBarBackColor, CVariant(Highlight)},
        {ovProgressBarAlignment, CVariant(0)},
        {ovProgressBarMarkTicker, CVariant(-1)},
        {ovDateAllowNullDate, CVariant(true)},
        {ovCheckValue0, CVariant(0)},
        {ovCheckValue1, CVariant(1)},
        {ovCheckValue2, CVariant(2)},
        {ovEditPassword, CVariant(false)},
        {ovEditPasswordChar, Character(L'*')},
        {ovLeftArrow, CVariant(true)},
        {ovRightArrow, CVariant(true)},
        {ovUpArrow, CVariant(true)},
        {ovDownArrow, CVariant(true)},
        {ovHomeKey, CVariant(true)},
        {ovEndKey, CVariant(true)},
        {ovPageUpKey, CVariant(true)},
        {ovPageDownKey, CVariant(true)},
        {ovDropDownImage, CVariant(true)},
        {ovDateTodayCaption, CVariant(L"Today")},
        {ovDateMonths,
         CVariant(L"January February March April May June July August September October November December")},
        {ovDateWeekDays, CVariant(L"S M T W T F S")},
        {ovDateFirstWeekDay, CVariant(-1)},
        {ovDateShowTodayButton, CVariant(true)},
        {ovDateMarkToday, CVariant(false)},
        {ovDateShowScroll, CVariant(true)},
        {ovEditLimitText, CVariant(0)},
        {ovAutoDropDownList, CVariant(0)},
        {ovExpandOnSearch, CVariant(false)},
        {ovAutoSearch, CVariant(0)},
        {ovSpinStep, CVariant(1)},
        {ovSliderWidth, CVariant(64)},
        {ovSliderStep, CVariant(1)},
        {ovSliderMin, CVariant(0)},
        {ovSliderMax, CVariant(100)},
        {ovKeepSelBackColor, CVariant(false)},
        {ovEditDecimalSymbol, Character(DecimalSymbol())},
        {ovDateWeeksHeader, CVariant(false)},
        {ovEditSelStart, CVariant(0)},
        {ovEditSelLength, CVariant(-1)},
        {ovEditLockedBackColor, CVariant(ButtonFace)},
        {ovEditLockedForeColor, CVariant(0)},
        {ovShowPictureType, CVariant(true)},
        {ovSliderTickFrequency, CVariant(0)},
        {ovPickAllowEmpty, CVariant(false)},
        {ovDropDownBackColor, CVariant(0)},
        {ovDropDownForeColor, CVariant(0)},
        {ovCalcExecuteKeys, CVariant(true)},
        {ovCalcCannotDivideByZero, CVariant(L"Cannot divide by zero.")},
        {ovCalcButtonWidth, CVariant(24)},
        {ovCalcButtonHeight, CVariant(24)},
        {ovCalcButtons, CVariant(CalculatorButtons())},
        {ovCalcPictureUp, CVariant(L"")},
        {ovCalcPictureDown, CVariant(L"")},
        {ovEditAllowOverType, CVariant(false)},
        {ovEditOverType, CVariant(false)},
        {ovEditAllowContextMenu, CVariant(true)},
    };
    return options;
}

}  // namespace

// The pointer leads into this object's map or into the shared table. Setting the same option again
// changes the value behind a pointer into the map, whereas a pointer into the table goes on
// showing the default.
const CVariant* CEditorOptions::Find(long option) const {
    if (const auto changed = m_changed.find(option); changed != m_changed.end()) return &changed->second;
    const auto builtIn = BuiltIn().find(option);
    return builtIn == BuiltIn().end() ? nullptr : &builtIn->second;
}

void CEditorOptions::Set(long option, CVariant value) {
    // The value is neither checked nor converted here, so a getter may meet a type other than that
    // of the default. Setting an option to its default still stores it, and nothing takes it out
    // again.
    if (BuiltIn().contains(option)) m_changed[option] = std::move(value);
}

long CEditorOptions::GetLong(EditorOptionEnum option) const {
    const CVariant* value = Find(option);
    // A number without a row gives 0, which the caller can't tell from an option that is set to 0.
    return value ? VariantToLong(*value) : 0;
}

double CEditorOptions::GetNumber(EditorOptionEnum option) const {
    const CVariant* value = Find(option);
    return value ? VariantToNumber(*value) : 0;
}

bool CEditorOptions::GetBool(EditorOptionEnum option) const {
    const CVariant* value = Find(option);
    return value && VariantToBool(*value);
}

std::wstring CEditorOptions::GetText(EditorOptionEnum option) const {
    const CVariant* value = Find(option);
    return value ? VariantToText(*value) : std::wstring();
}

wchar_t CEditorOptions::GetCharacter(EditorOptionEnum option) const {
    const CVariant* value = Find(option);
    if (!value) return 0;
    // A number is taken as the character's code: 42 gives L'*', while the text "42" gives L'4'
    // below.
    if (value->Type() != VT_BSTR) return static_cast<wchar_t>(VariantToLong(*value));
    const std::wstring_view text = ViewOf(value->Get().bstrVal);
    return text.empty() ? L'\0' : text.front();
}
