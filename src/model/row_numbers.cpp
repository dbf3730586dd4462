/*
 * Adds operators to the language of cell formats that turn the place of the item being formatted
 * into a number or a path of numbers. The handlers get only operands, so the item reaches them
 * through a thread-local pointer, which CFormattedItem sets and restores. Number and Path are
 * templates over a function that says how an item is counted, and both write their result into the
 * first operand. CountsRows compiles a format with the same language and looks for these operators
 * among its steps.
 */
#include "model/row_numbers.h"

#include <algorithm>
#include <vector>

#include "expression/program.h"
#include "model/items.h"
#include "platform/split_text.h"

namespace {

using Value = EXPR::CComVariantExpression;

thread_local const CWindowListItem* formattedItem = nullptr;

// The start of a range is already in the result when its hyphen is read, so "0-9" adds 0 and then
// 1 to 9. A hyphen at the end stands for itself, and a range that runs backwards adds nothing, not
// even its last character.
std::wstring ExpandDigits(std::wstring_view listed) {
    constexpr size_t MostDigits = 0x10000;  // there are no more characters
    std::wstring digits;
    wchar_t before = L' ';
    for (size_t i = 0; i < listed.size(); i++) {
        if (listed[i] == L'-' && i + 1 < listed.size()) {
            const wchar_t last = listed[++i];
            // The limit keeps a text with many wide ranges from growing the result without bound.
            for (wchar_t digit = before; digit < last && digits.size() <= MostDigits;) digits += ++digit;
        } else {
            digits += listed[i];
        }
        before = listed[i];
    }
    return digits;
}

long IndexOf(const CWindowListItem& item) { return item.GetItems().IndexOf(item); }
long ShownPosition(const CWindowListItem& item) { return item.GetParent()->Children().IndexOf(item); }
long FullPosition(const CWindowListItem& item) { return item.GetParent()->AllChildren().IndexOf(item); }
long PositionInTree(const CWindowListItem& item) { return item.GetItems().TreeNumbers().NumberOf(item); }

using Position = long (*)(const CWindowListItem& item);

Value NumberOf(Position position, const CWindowListItem* item, long first, std::wstring_view digits) {
    // The functions for positions among siblings use the parent without a check, so it is tested
    // here. No item, or one without a parent, counts as 0.
    const long number = item && item->GetParent() ? position(*item) : 0;
    // Only the plain number starts from `first`. With digits the count starts at the first digit:
    // for "A-Z" position 0 gives A, 25 gives Z and 26 gives BA.
    if (digits.empty()) return first + number;
    return FormatNumberWithDigits(number, digits);
}

template <Position position>
void Number(Value& first, Value& digits, EXPR::CBudget&) {
    first = NumberOf(position, formattedItem, first.AsLong(), digits.AsText());
}

// The numbers of an item and of those above it, from the top: "1.2.3". The format is the separator, then the digits
// of each level, as in ".|A-Z|0-9"; deeper levels take the last ones.
template <Position position>
void Path(Value& first, Value& format, EXPR::CBudget&) {
    const std::wstring text = format.AsText();
    // The parts are views into `text`, which therefore has to live until the path is complete.
    std::vector<std::wstring_view> levels = SplitText(text, L"|");
    const std::wstring_view separator = text.empty() ? L"." : levels.front();
    levels.erase(levels.begin());
    // At least one level must remain, or `levels.size() - 1` below would wrap around. An empty one
    // means plain decimal numbers.
    if (levels.empty()) levels.emplace_back();

    std::vector<const CWindowListItem*> chain;
    // Collected from the item upwards and read backwards below. The topmost item, which has no
    // parent, gets no number.
    for (auto* item = formattedItem; item && item->GetParent(); item = item->GetParent()) chain.push_back(item);
    std::wstring path;
    for (size_t level = 0; level < chain.size(); level++) {
        if (level) path += separator;
        const std::wstring_view digits = levels[std::min(level, levels.size() - 1)];
        // For position 4 below position 1, an empty format with `first` 1 gives "2.5", while
        // ".|A-Z|0-9" gives "B.4".
        path += NumberOf(position, chain[chain.size() - 1 - level], first.AsLong(), digits).AsText();
    }
    first = path;
}

constexpr EXPR::Operator Numbering(std::wstring_view name, EXPR::Handler handler) {
    // The result depends on the formatted item too, not on the operands alone, so it must not be
    // folded into a constant.
    return {.name = name, .priority = 30, .operands = 2, .handler = handler, .foldable = false};
}

constexpr EXPR::Operator kRowNumbers[] = {
    Numbering(L"index", Number<IndexOf>),       Numbering(L"rindex", Path<IndexOf>),
    Numbering(L"pos", Number<ShownPosition>),   Numbering(L"rpos", Path<ShownPosition>),
    Numbering(L"opos", Number<FullPosition>),   Numbering(L"ropos", Path<FullPosition>),
    Numbering(L"apos", Number<PositionInTree>), Numbering(L"rapos", Path<PositionInTree>),
};
constexpr EXPR::Operators RowNumbers = kRowNumbers;

// A step with cases holds whole programs of its own, so the search goes down into each branch.
bool HasRowNumbers(const EXPR::Program& program) {
    return std::ranges::any_of(program.steps, [](const EXPR::Step& step) {
        if (step.cases) {
            const std::vector<const EXPR::Program*> branches = step.cases->Programs();
            return std::ranges::any_of(branches, [](const EXPR::Program* branch) { return HasRowNumbers(*branch); });
        }
        // Addresses are compared, which works because the language holds a pointer to this very
        // table and not to a copy.
        return std::ranges::any_of(RowNumbers, [&](const EXPR::Operator& each) { return &each == step.op; });
    });
}

}  // namespace

bool CountsRows(const EXPR::CGeneralExpression& format) {
    if (!format.HasExpression()) return false;
    const EXPR::ProgramPointer program = EXPR::Compile(format.GetExpression(), CellFormatLanguage());
    return program && HasRowNumbers(*program);
}

const EXPR::Language& CellFormatLanguage() {
    static const std::vector<const EXPR::Operators*> families = [] {
        const auto& all = EXPR::FormatLanguage.operators;
        std::vector<const EXPR::Operators*> operators(all.begin(), all.end());
        operators.push_back(&RowNumbers);
        return operators;
    }();
    static const EXPR::Language language = {families, EXPR::FormatLanguage.words};
    return language;
}

// Scopes may nest on a thread: each puts back the item it found, so they have to end in reverse
// order.
CFormattedItem::CFormattedItem(const CWindowListItem& item) : m_before(formattedItem) { formattedItem = &item; }
CFormattedItem::~CFormattedItem() { formattedItem = m_before; }

std::wstring FormatNumberWithDigits(long number, std::wstring_view listed) {
    const std::wstring digits = ExpandDigits(listed);
    // Negated as unsigned, so that the lowest long doesn't overflow. The sign is dropped.
    unsigned long rest = number < 0 ? 0ul - static_cast<unsigned long>(number) : number;
    // Division by a base of 0 or 1 would fail or never end. "#" and 12 give "#12".
    if (digits.size() < 2) return digits + std::to_wstring(rest);
    std::wstring text;
    // Runs at least once, so that 0 gives the first digit.
    do {
        text.insert(text.begin(), digits[rest % digits.size()]);
        rest /= digits.size();
    } while (rest);
    return text;
}
