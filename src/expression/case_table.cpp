// The block after `case`: (1: 'one'; 2: 'two'; default: 'many').
#include <algorithm>
#include <map>

#include "expression/literals.h"
#include "expression/program.h"
#include "platform/com/variant_text.h"
#include "platform/text_case.h"

namespace EXPR {

namespace {

// The texts of the branches by those of their keys.
using Entries = std::map<std::wstring_view, std::wstring_view>;

bool IsOneOf(wchar_t character, std::wstring_view set) { return set.find(character) != set.npos; }

// Cuts the block into keys and branches without copying: the views point into the formula, which
// must outlive them. On success `text` begins behind the closing parenthesis.
std::optional<Entries> ReadEntries(std::wstring_view& text) {
    text.remove_prefix(std::min(text.find_first_not_of(L' '), text.size()));
    if (!text.starts_with(L'(')) return {};
    text.remove_prefix(1);

    Entries entries;
    std::wstring_view key;
    const wchar_t* start = text.data();
    // Counts the inner parentheses, since separators within them belong to the branch or key.
    for (int open = 0; !text.empty();) {
        const wchar_t character = text.front();
        // Separators in texts and dates (#12/25/2003 14:30#) separate nothing.
        if (IsOneOf(character, L"\"'`#")) {
            if (!ReadQuoted(text)) return {};
            continue;
        }
        const std::wstring_view part(start, text.data() - start);
        text.remove_prefix(1);
        if (character == L'(') {
            ++open;
        } else if (character == L')' && open > 0) {
            --open;
        } else if (open == 0 && IsOneOf(character, L":;)")) {
            // Blanks are still part of the key here, so only one spelt exactly alike replaces an
            // earlier one. A part without a colon gets an empty key.
            if (character != L':') entries.insert_or_assign(key, part);
            key = character == L':' ? part : std::wstring_view();
            start = text.data();
            if (character == L')') return entries;
        }
    }
    return {};
}

// Unlike the operator `=`, a key doesn't mind capitals.
bool IsSameKey(const CComVariantExpression& key, const CComVariantExpression& value) {
    // As soon as one side is a text, both are compared as texts: the key 1 fits the value '1'.
    if (!key.IsText() && !value.IsText()) return key.AsDouble() == value.AsDouble();
    const CValueText keyText(key);
    const CValueText valueText(value);
    return EqualsIgnoringCase(keyText.View(), valueText.View());
}

}  // namespace

std::shared_ptr<const CaseTable> ReadCaseBlock(std::wstring_view& text, const Language& language, int nesting) {
    const std::wstring_view source = text;
    const std::optional<Entries> entries = ReadEntries(text);
    if (!entries) return nullptr;
    auto cases = std::make_shared<CaseTable>();
    // One budget, measured by the block's own text, has to do for all its keys together.
    CBudget budget = CompilingBudget(source.substr(0, source.size() - text.size()));
    for (const auto& entry : *entries) {
        const std::wstring_view key = TrimBlanks(entry.first);
        const std::wstring_view branch = TrimBlanks(entry.second);
        // A semicolon before the closing parenthesis leaves such an empty pair.
        if (key.empty() && branch.empty()) continue;
        // A faulty branch gives a null program but doesn't fail the block; nesting too deep throws
        // through it.
        ProgramPointer program = Compile(branch, language, nesting);
        if (EqualsIgnoringCase(key, L"default")) {
            cases->otherwise = {{}, std::move(program)};
            continue;
        }
        const ProgramPointer keyProgram = Compile(key, language, nesting);
        cases->branches.push_back({0, std::move(program)});
        // Keys are evaluated once, while compiling. One that doesn't compile keeps the 0 from
        // above.
        if (keyProgram) Evaluate(*keyProgram, nullptr, cases->branches.back().key, budget);
    }
    return cases;
}

const CaseTable::Branch* CaseTable::Find(const CComVariantExpression& value) const {
    // The last fitting branch wins, and they stand in the order of their keys' text, not as
    // written: ('a':2;'A':1) gives 2 for 'A', as capitals sort first.
    const auto found = std::find_if(branches.rbegin(), branches.rend(),
                                    [&](const Branch& branch) { return IsSameKey(branch.key, value); });
    if (found != branches.rend()) return &*found;
    return otherwise ? &*otherwise : nullptr;
}

std::vector<const Program*> CaseTable::Programs() const {
    std::vector<const Program*> programs;
    const auto add = [&](const Branch& branch) {
        // Faulty branches have no program to list. The pointers belong to the table and last as
        // long as it does.
        if (branch.program) programs.push_back(branch.program.get());
    };
    std::for_each(branches.begin(), branches.end(), add);
    if (otherwise) add(*otherwise);
    return programs;
}

}  // namespace EXPR
