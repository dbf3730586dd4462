// A compiled formula: its steps in the order of their evaluation, operands before their operator.
#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "expression/general_expression.h"

namespace EXPR {

struct CaseTable;

struct Step {
    enum Kind { Constant, Variable, Unary, Binary, BinaryWithConstant, Case };

    Kind kind = Constant;
    long id = 0;                       // of a variable
    const Operator* op = nullptr;      // of an operator
    CComVariantExpression value = {};  // of a constant, also as the right side of an operator
    std::shared_ptr<const CaseTable> cases = {};

    size_t Operands() const { return kind == Binary ? 2 : kind == Constant || kind == Variable ? 0 : 1; }
};

struct Program {
    std::vector<Step> steps;
    std::vector<long> variables;  // each once
    size_t depth = 0;             // how many values wait at the most
    bool foldable = true;         // nothing but constants decides its value
    bool complete = true;         // else an operator finds too few operands, as in "not not %0", and it always fails
};

// The branches of a `case` block. One without a program didn't compile; it gives 0.
struct CaseTable {
    struct Branch {
        CComVariantExpression key;
        std::shared_ptr<const Program> program;
    };

    std::vector<Branch> branches;  // the last of equal keys counts
    std::optional<Branch> otherwise;

    // The branch for a value, else the one for the others, else none: the value stays what it is.
    const Branch* Find(const CComVariantExpression& value) const;
    std::vector<const Program*> Programs() const;
};

using ProgramPointer = std::shared_ptr<const Program>;

// None when the text is no formula. `nesting` counts the `case` blocks around it.
ProgramPointer Compile(std::wstring_view text, const Language& language, int nesting = 0);

// Cuts the block that follows `case` off the text; none when it isn't one.
std::shared_ptr<const CaseTable> ReadCaseBlock(std::wstring_view& text, const Language& language, int nesting);

// Computes in advance what is constant and stays small; none when the steps don't come down to one value.
ProgramPointer MakeProgram(std::vector<Step> steps, CBudget budget);

// For what is computed while a formula is compiled, and kept with it: its size follows that of the source.
inline CBudget CompilingBudget(std::wstring_view source) { return CBudget(4096 + 64 * source.size()); }

// Fills `value`, or leaves it when there is none.
CResult::State Evaluate(const Program& program, IVariables* variables, CComVariantExpression& value, CBudget& budget);

std::wstring ToText(const Program& program, IVariableTexts& texts);

}  // namespace EXPR
