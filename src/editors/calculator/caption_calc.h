// The calculator: takes one key after the other, as its buttons name them, and says what to show.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class CCaptionCalc {
public:
    static constexpr std::wstring_view Backspace = L"\b";

    explicit CCaptionCalc(wchar_t decimalSymbol) : m_decimalSymbol(decimalSymbol) {}

    void SetCannotDivideByZero(std::wstring_view message);  // an empty one stays as it is built in
    void SetValue(std::wstring_view text);                  // the next digit begins another number
    void GoOn() { m_beginsAnew = false; }                   // it belongs to this one after all
    // A digit, the decimal symbol of any country, + - * / = C +/- 1/x sqrt or Backspace. Others do nothing.
    void OnKey(std::wstring_view key);

    std::wstring GetDisplay() const;
    bool IsEmpty() const { return m_tokens.empty(); }         // and shows 0
    bool IsComputing() const { return m_tokens.size() > 1; }  // an operation waits for its end
    std::wstring GetKeys() const;                             // that lead to an operation which isn't done yet
    bool ShowsNumber() const;                                 // rather than a message

private:
    std::wstring* CurrentNumber();  // that keys add to or change; null behind an operator
    std::wstring Evaluate() const;  // empty when there is nothing to compute
    void Erase();
    void Compute();
    void Type(wchar_t character);
    void ChangeNumber(std::wstring_view key);
    void TakeOperator(std::wstring_view key);

    wchar_t m_decimalSymbol;
    std::wstring m_cannotDivideByZero = L"Cannot divide by zero.";
    std::vector<std::wstring> m_tokens;  // a number, an operator and another number, as far as they are typed
    bool m_beginsAnew = true;            // with the next digit

    // "=" again repeats these.
    std::wstring m_lastOperator;
    std::wstring m_lastOperand;
};
