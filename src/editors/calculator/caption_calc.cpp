/*
 * Works a calculator on a list of at most three texts: a number, an operator and a second number.
 * OnKey sends each key to one of the private steps, which change that list; GetDisplay reads from
 * it what to show. m_beginsAnew tells whether the next digit starts over or goes on with the
 * number shown. A message about a division by zero takes a number's place in the list, so callers
 * ask ShowsNumber before they use the display as a value.
 */
#include "editors/calculator/caption_calc.h"

#include <cmath>

#include "editors/text/number_check.h"
#include "platform/characters.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "typelib/ovtrovel.h"

namespace {

double ToNumber(const std::wstring& token) { return VariantToNumber(CVariant(token)); }

// A token is never empty, so Erase can take off its last character without a check.
std::wstring ToToken(double number) {
    std::wstring text = NumberToText(number);
    return text.empty() ? L"0" : text;
}

bool IsOperator(std::wstring_view text) { return text == L"+" || text == L"-" || text == L"*" || text == L"/"; }

}  // namespace

void CCaptionCalc::SetCannotDivideByZero(std::wstring_view message) {
    if (!message.empty() && !IsOperator(message)) m_cannotDivideByZero = message;
}

void CCaptionCalc::SetValue(std::wstring_view text) {
    m_tokens.clear();
    m_lastOperator.clear();
    m_beginsAnew = true;
    // An operator can't stand first: GetDisplay looks at the token before it.
    if (!text.empty() && !IsOperator(text)) m_tokens.emplace_back(text);
    m_lastOperand = GetDisplay();
}

std::wstring CCaptionCalc::GetDisplay() const {
    if (m_tokens.empty()) return L"0";
    return IsOperator(m_tokens.back()) ? m_tokens[m_tokens.size() - 2] : m_tokens.back();
}

// No key begins a number below 0.
std::wstring CCaptionCalc::GetKeys() const {
    std::wstring keys;
    if (!IsComputing() || m_tokens.front().starts_with(L'-') || m_tokens.back().starts_with(L'-')) return keys;
    for (const std::wstring& token : m_tokens) keys += token;
    return keys;
}

bool CCaptionCalc::ShowsNumber() const {
    const std::wstring display = GetDisplay();
    return display != L"+" && display != L"-" && MayBeNumber(display, ovFloat, m_decimalSymbol);
}

std::wstring* CCaptionCalc::CurrentNumber() {
    return m_tokens.empty() || IsOperator(m_tokens.back()) ? nullptr : &m_tokens.back();
}

void CCaptionCalc::OnKey(std::wstring_view key) {
    const bool isDigit = key.size() == 1 && IsDigit(key[0]);
    if (key == Backspace) {
        Erase();
    } else if (key == L"C") {
        SetValue({});
    } else if (key == L"=") {
        Compute();
    } else if (isDigit) {
        Type(key[0]);
    } else if (key == std::wstring_view(&m_decimalSymbol, 1) || key == L"." || key == L",") {
        Type(m_decimalSymbol);
    } else if (key == L"+/-" || key == L"1/x" || key == L"sqrt") {
        ChangeNumber(key);
    } else if (IsOperator(key)) {
        TakeOperator(key);
    }
}

void CCaptionCalc::Erase() {
    std::wstring* number = CurrentNumber();
    if (!number) return;
    number->pop_back();
    // Backspace on a result makes it a number that is being typed, so "=" has nothing left to
    // repeat.
    if (m_beginsAnew) m_lastOperator.clear();
    m_beginsAnew = false;  // what is corrected goes on
    if (number->ends_with(m_decimalSymbol)) number->pop_back();
    // Zeros behind the symbol stay: other digits may follow.
    if (number->find(m_decimalSymbol) != number->npos && MayBeNumber(*number, ovFloatInteger, m_decimalSymbol)) return;
    const double left = ToNumber(*number);
    *number = ToToken(left);
    // A number that is down to 0 leaves the list. Behind an operator the display falls back to the
    // number before it.
    if (left == 0) m_tokens.pop_back();
}

void CCaptionCalc::Compute() {
    m_beginsAnew = true;
    // "=" again: 2+3= gives 5, then the next "=" appends the kept + and 3 and gives 8.
    if (m_tokens.size() == 1 && !m_lastOperator.empty()) {
        m_tokens.push_back(m_lastOperator);
        m_tokens.push_back(m_lastOperand);
    }
    if (std::wstring result = Evaluate(); !result.empty()) m_tokens = {std::move(result)};
}

void CCaptionCalc::Type(wchar_t character) {
    // TakeOperator clears m_beginsAnew, as otherwise the first number would be lost here.
    if (m_beginsAnew) SetValue({});
    m_beginsAnew = false;
    const bool isSymbol = character == m_decimalSymbol;
    if (std::wstring* number = CurrentNumber()) {
        if (isSymbol && number->find(m_decimalSymbol) != number->npos) return;
        *number += character;
    } else {
        m_tokens.push_back(isSymbol ? std::wstring{L'0', character} : std::wstring(1, character));
    }
    m_lastOperand = GetDisplay();
}

void CCaptionCalc::ChangeNumber(std::wstring_view key) {
    // "+/-" leaves the flag as it is: 5 typed, its sign changed and then 2 give -52.
    if (key != L"+/-") m_beginsAnew = true;
    if (std::wstring* number = CurrentNumber()) {
        const double value = ToNumber(*number);
        if (key == L"+/-") {
            *number = ToToken(-value);
        } else if (key == L"sqrt") {
            *number = ToToken(std::sqrt(value));
        } else {
            *number = value == 0 ? m_cannotDivideByZero : ToToken(1 / value);
        }
    }
    m_lastOperand = GetDisplay();
}

void CCaptionCalc::TakeOperator(std::wstring_view key) {
    m_beginsAnew = false;
    if (m_tokens.empty()) return;
    m_lastOperator = key;
    if (IsOperator(m_tokens.back())) {
        m_tokens.back() = key;
        return;
    }
    // With three tokens an operation waits. It is done before the new operator is added, from left
    // to right: 2+3*4 becomes 5 at the "*" and 20 at "=". SetValue lets the next digit start over,
    // so the flag is taken back.
    if (m_tokens.size() == 3) {
        SetValue(Evaluate());
        m_beginsAnew = false;
    }
    m_tokens.emplace_back(key);
}

std::wstring CCaptionCalc::Evaluate() const {
    if (m_tokens.size() < 2) return {};
    const double last = ToNumber(GetDisplay());
    // Without a second number the first serves as both: 5+= gives 10.
    const double first = m_tokens.size() == 3 ? ToNumber(m_tokens[0]) : last;
    switch (m_tokens[1][0]) {
        case L'+':
            return ToToken(first + last);
        case L'-':
            return ToToken(first - last);
        case L'*':
            return ToToken(first * last);
        default:
            return last == 0 ? m_cannotDivideByZero : ToToken(first / last);
    }
}
