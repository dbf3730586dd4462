// A formula as its owner keeps it: a text that is compiled at its first use and evaluated as often as needed.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "expression/language.h"
#include "expression/variables.h"

namespace EXPR {

struct Program;

struct CResult {
    enum State { Undefined, HasValue, Failed };  // Undefined: the formula came down to a variable that isn't there

    CComVariantExpression value = 0;
    State state = Failed;
};

// Gives the words for filter criteria that are shown to people.
class IVariableTexts {
public:
    virtual std::optional<std::wstring> VariableText(long id) = 0;  // none when there is no such variable
    virtual std::wstring OperatorText(std::wstring_view name) = 0;

protected:
    ~IVariableTexts() = default;
};

class CGeneralExpression {
public:
    explicit CGeneralExpression(std::wstring text = {}, const Language& language = FormulaLanguage)
        : m_text(std::move(text)), m_language(&language) {}

    void SetExpression(std::wstring text) {
        m_text = std::move(text);
        m_program.reset();
    }
    const std::wstring& GetExpression() const { return m_text; }
    bool HasExpression() const { return !m_text.empty(); }

    bool IsValid() const;
    const std::vector<long>& GetUsedVariables() const;  // each once, those inside of `case` too

    CResult Evaluate(IVariables* variables = nullptr) const;
    CComVariantExpression GetValue(IVariables* variables = nullptr) const;  // 0 when there is none

    // Filter criteria in words; variables that aren't there fall away. Empty when they are invalid.
    std::wstring ToText(IVariableTexts& texts) const;

private:
    const Program* Compiled() const;  // none when the text is no formula
    CResult::State EvaluateInto(CComVariantExpression& value, IVariables* variables) const;

    std::wstring m_text;
    const Language* m_language;
    mutable std::optional<std::shared_ptr<const Program>> m_program;  // copies share it
};

}  // namespace EXPR
