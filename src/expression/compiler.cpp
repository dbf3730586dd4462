// Turns the text of a formula into a program, with a stack of operators that wait for their right side.
#include <algorithm>
#include <stdexcept>

#include "expression/formula_fault.h"
#include "expression/literals.h"
#include "expression/program.h"
#include "platform/dpi.h"
#include "platform/text_case.h"

namespace EXPR {

namespace {

// Each nested block compiles its branches by recursion, so this bounds the stack: level 64 still
// compiles, 65 throws.
constexpr int kDeepestCase = 64;

// The order that lists are sorted in, which is the system's and not the language's.
bool IsBefore(const CComVariantExpression& a, const CComVariantExpression& b) {
    const auto value = [](const CComVariantExpression& item) { return const_cast<VARIANT*>(&item.Get()); };
    // Values that can't be compared, or Null, count as not before each other.
    return VarCmp(value(a), value(b), LOCALE_USER_DEFAULT, 0) == VARCMP_LT;
}

std::optional<double> ReadResolution(std::wstring_view& text) {
    const CDPI& screen = ProcessDPI();
    const std::pair<std::wstring_view, double> names[] = {
        {L"dpix", screen.FactorX()},
        {L"dpiy", screen.FactorY()},
        {L"dpi", std::min(screen.FactorX(), screen.FactorY())},
    };
    for (const auto& [name, factor] : names) {
        if (!StartsWithWord(text, name)) continue;
        text.remove_prefix(name.size());
        return factor;
    }
    return {};
}

// Writes the steps in postfix order: an operand goes to m_steps at once, an operator waits in
// m_waiting until something that binds no tighter, a parenthesis or the end shows that its right
// side is complete. 1+2*3 becomes 1 2 3 * +. An object serves one run, as nothing is reset.
class CCompiler {
public:
    CCompiler(std::wstring_view text, const Language& language, int nesting)
        : m_source(text), m_text(text), m_language(language), m_nesting(nesting) {}

    ProgramPointer Run();
    std::wstring DescribeFault(std::wstring_view text) const;  // after a run in vain

private:
    bool ReadElement();
    bool ReadOperator(const Operator& found);
    const Operator& ReadSigns();
    bool ReadVariable();
    bool ReadOperand();
    bool ReadWord();
    bool ReadCase();

    bool CloseGroup();
    bool CloseList();
    void Flush(int priority);
    void AddOperand(Step step);

    const std::wstring_view m_source;
    std::wstring_view m_text;     // what is still to be read
    std::wstring_view m_element;  // from the one read last to the end
    const Language& m_language;
    const int m_nesting;

    std::vector<Step> m_steps;
    std::vector<const Operator*> m_waiting;  // for their right side; none marks an open parenthesis
    // Falls below 0 at a parenthesis that closes nothing, by which DescribeFault knows it.
    int m_open = 0;
    // Of the list being read; CloseList sets it back to 0.
    size_t m_commas = 0;
    ListOrder m_listOrder = ListOrder::Sorted;  // of the operator read last
    bool m_afterOperand = false;                // else a sign has no left side
};

ProgramPointer CCompiler::Run() {
    while (!m_text.empty()) {
        m_element = m_text;
        if (!ReadElement()) return nullptr;
    }
    // Everything has been read, so a fault from here on has no place in the text.
    m_element = {};
    if (m_open != 0 || !CloseList()) return nullptr;
    // The lowest priority there is releases every operator that still waits.
    Flush(INT_MIN);
    return MakeProgram(std::move(m_steps), CompilingBudget(m_source));
}

std::wstring CCompiler::DescribeFault(std::wstring_view text) const {
    if (m_element.empty()) {
        return m_open > 0 ? L"a parenthesis isn't closed" : L"a value or an operator is missing";
    }
    constexpr size_t Enough = 20;
    // Counts from 1: in `12 )` the parenthesis is one of 4 characters, so it stands at 4 - 1 + 1 =
    // 4. `text` must be the one that was compiled.
    const std::wstring place = L"`" + std::wstring(m_element.substr(0, Enough)) + L"` at " +
                               std::to_wstring(text.size() - m_element.size() + 1);
    switch (m_element.front()) {
        case L')':
            return place + (m_open < 0 ? L" closes nothing" : L" ends a list of more than constants");
        case L'%':
            return place + L" names no column";
        case L'#':
            return place + L" is no date";
        case L'"':
        case L'\'':
        case L'`':
            return place + L" has no closing quotation mark";
        default:
            return place + L" is neither a value nor an operator";
    }
}

bool CCompiler::ReadElement() {
    // Operators come first; ReadOperand gets only what is none.
    if (const Operator* found = m_language.Find(m_text)) return ReadOperator(*found);
    switch (m_text.front()) {
        case L' ':
            break;
        case L',':
            ++m_commas;
            break;
        case L'(':
            ++m_open;
            m_afterOperand = false;
            // The mark stops Flush, so that operators outside the parenthesis keep waiting.
            m_waiting.push_back(nullptr);
            break;
        case L')':
            if (!CloseGroup()) return false;
            break;
        case L'%':
            return ReadVariable();
        default:
            return ReadOperand();
    }
    m_text.remove_prefix(1);
    return true;
}

bool CCompiler::ReadOperator(const Operator& found) {
    const bool isSign = found.name == L"+" || found.name == L"-";
    const Operator& op = isSign ? ReadSigns() : found;
    if (!isSign) m_text.remove_prefix(op.name.size());
    // A sign without a left side gets 0 as one: -3 is read as 0 - 3.
    if (isSign && !m_afterOperand) AddOperand({.value = 0.0});

    // Equal priorities are released too, which makes operators group from the left: 10-4-3 is
    // (10-4)-3 = 3.
    Flush(op.priority);
    m_listOrder = op.list;
    m_afterOperand = false;
    // `case` never waits, as its block follows directly and holds for the value before it. Since
    // the flush has already run, `%1+1 case (...)` chooses by the sum.
    if (!op.handler) return ReadCase();
    m_waiting.push_back(&op);
    return true;
}

// Signs written together count as one: 3--2 is 5.
const Operator& CCompiler::ReadSigns() {
    bool negative = false;
    for (; m_text.starts_with(L'+') || m_text.starts_with(L'-'); m_text.remove_prefix(1)) {
        if (m_text.front() == L'-') negative = !negative;
    }
    // A language with one of the signs must have the other too, since the result is used
    // unchecked.
    return *m_language.Find(negative ? L"-" : L"+");
}

// %3 is variable 3. The prefix of %C3 or %CS3 stands in the top byte.
bool CCompiler::ReadVariable() {
    m_text.remove_prefix(1);
    const auto isLetter = [&](wchar_t first, wchar_t last) {
        return !m_text.empty() && LowerCase(m_text.front()) >= first && LowerCase(m_text.front()) <= last;
    };
    unsigned long prefix = 0;
    if (isLetter(L'c', L'c')) {
        prefix = 0x80;
        m_text.remove_prefix(1);
        if (isLetter(L'a', L'z')) {
            // For %CS3 the prefix is 0x80 + 0x53 = 0xD3 and the id 0xD3000003; %C3 has 0x80000003.
            prefix += LowerCase(m_text.front()) - L'a' + L'A';
            m_text.remove_prefix(1);
        }
    }
    const std::optional<unsigned long> number = ReadDigits(m_text);
    if (number) AddOperand({.kind = Step::Variable, .id = static_cast<long>(*number + (prefix << 24))});
    return number.has_value();
}

bool CCompiler::ReadOperand() {
    const auto add = [&](auto literal) {
        if (literal) AddOperand({.value = *literal});
        return literal.has_value();
    };
    // Here numbers are cut to integers, and texts, dates and hexadecimal numbers aren't read at
    // all.
    if (m_language.integersOnly) {
        const std::optional<double> number = ReadNumber(m_text);
        return number && add(std::optional(CComVariantExpression(*number).AsLong()));
    }
    switch (m_text.front()) {
        case L'"':
        case L'\'':
        case L'`':
            return add(ReadQuoted(m_text));
        case L'#':
            return add(ReadDate(m_text));
    }
    // Asked before ReadNumber, which might be content with the 0.
    if (m_text.starts_with(L"0x")) {
        m_text.remove_prefix(2);
        return add(ReadHex(m_text));
    }
    // Each attempt that fails must leave the text as it was for the next one.
    return ReadWord() || add(ReadResolution(m_text)) || add(ReadNumber(m_text));
}

bool CCompiler::ReadWord() {
    for (const Word& word : m_language.words) {
        if (!StartsWithWord(m_text, word.name)) continue;
        m_text.remove_prefix(word.name.size());
        AddOperand({.kind = Step::Variable, .id = word.id});
        return true;
    }
    return false;
}

bool CCompiler::ReadCase() {
    std::shared_ptr<const CaseTable> cases = ReadCaseBlock(m_text, m_language, m_nesting + 1);
    if (!cases) return false;
    AddOperand({.kind = Step::Case, .cases = std::move(cases)});
    return true;
}

bool CCompiler::CloseGroup() {
    // The list is closed before Flush, which would put operators behind its items, where CloseList
    // looks for constants. Then only the mark is left to pop.
    if (--m_open < 0 || !CloseList()) return false;
    Flush(INT_MIN);
    m_waiting.pop_back();
    return true;
}

// The items of a list are the last constants read. An operator before them is still waiting and gets the list.
bool CCompiler::CloseList() {
    if (m_commas == 0) return true;
    // A list has one item more than commas: 1,2,3 has two and needs three steps.
    if (m_steps.size() <= m_commas) return false;
    const auto first = m_steps.end() - 1 - m_commas;
    std::vector<CComVariantExpression> items;
    for (auto item = first; item != m_steps.end(); ++item) {
        if (item->kind != Step::Constant) return false;
        items.push_back(std::move(item->value));
    }
    m_commas = 0;
    // The step of the first item stays and takes the whole list.
    m_steps.erase(first + 1, m_steps.end());
    if (m_language.integersOnly) {
        // Without lists the last item counts: (1,2,3) is 3.
        first->value = items.back();
        return true;
    }

    // Items of different kinds may have no consistent order, which only a merge sort survives.
    if (m_listOrder != ListOrder::AsWritten) {
        // FirstThenSorted leaves the first item in its place: 5,3,1 becomes 5,1,3, where Sorted
        // gives 1,3,5.
        std::stable_sort(items.begin() + (m_listOrder == ListOrder::FirstThenSorted), items.end(), IsBefore);
    }
    first->value = CComVariantExpression::List(items);
    return true;
}

// Every operator back to the open parenthesis that binds at least as tightly has its right side now.
void CCompiler::Flush(int priority) {
    for (; !m_waiting.empty() && m_waiting.back() && m_waiting.back()->priority >= priority; m_waiting.pop_back()) {
        const Operator* op = m_waiting.back();
        m_steps.push_back({.kind = op->operands == 1 ? Step::Unary : Step::Binary, .op = op});
    }
}

void CCompiler::AddOperand(Step step) {
    m_steps.push_back(std::move(step));
    m_afterOperand = true;
}

}  // namespace

ProgramPointer Compile(std::wstring_view text, const Language& language, int nesting) {
    // Too much ends the whole compilation: a branch that is merely wrong would give 0 in silence.
    if (nesting > kDeepestCase) throw std::length_error("case blocks nest too deeply");
    try {
        return CCompiler(text, language, nesting).Run();
    } catch (const std::exception&) {
        // Inner levels pass the exception on, and only the outermost turns it into null.
        if (nesting > 0) throw;
        return nullptr;
    }
}

std::wstring DescribeFault(std::wstring_view text, const Language& language) {
    CCompiler compiler(text, language, 0);
    try {
        const ProgramPointer program = compiler.Run();
        // A run can succeed and still leave a program that isn't complete, so both are asked.
        return program && program->complete ? std::wstring() : compiler.DescribeFault(text);
    } catch (const std::exception&) {
        return L"it is nested too deeply";
    }
}

}  // namespace EXPR
