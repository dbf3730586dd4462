// Lists and what looks into them.
#include "expression/functions.h"
#include "expression/text_search.h"

namespace EXPR {

namespace {

bool Holds(const CListItems& items, size_t first, const Value& value, CBudget& budget) {
    if (!CanCompare(value, items.Count(), budget) || !budget.Spend(items.Count())) return false;
    for (size_t i = first; i < items.Count(); ++i) {
        if (value.IsEqual(items[i])) return true;
    }
    return false;
}

Value In(Value& value, Value& list, CBudget& budget) {
    if (!list.IsList()) return value.IsEqual(list);
    return Holds(CListItems(list), 0, value, budget);
}

// The value itself when it is among the items after the first, else the first.
Value Switch(Value& value, Value& list, CBudget& budget) {
    if (!list.IsList()) return value.IsEqual(list) ? std::move(value) : Value(0);
    const CListItems items(list);
    if (Holds(items, 1, value, budget)) return std::move(value);
    return items.Count() > 0 ? Value(items[0].Get()) : Value();
}

// A list of one item has none: it can't be written, and never was one.
Value Item(Value& index, Value& list) {
    const CListItems items(list);
    const long at = index.AsLong();
    if (items.Count() < 2 || at < 0 || static_cast<size_t>(at) >= items.Count()) return {};
    return Value(items[at].Get());
}

Value Split(std::wstring_view text, std::wstring_view separator, CBudget& budget) {
    std::vector<Value> pieces;
    if (!text.empty() && !separator.empty()) {
        CutAt(text, separator, budget, [&](std::wstring_view piece) {
            if (budget.Spend(Value::ItemSize)) pieces.emplace_back(piece);
        });
    }
    return Value::List(pieces);
}

// The larger of both, and for MAX the smaller: a bound that the left side is raised or lowered to.
Value Min(Value& left, Value& right) { return left.IsLess(right) ? std::move(right) : std::move(left); }
Value Max(Value& left, Value& right) { return left.IsLess(right) ? std::move(left) : std::move(right); }

constexpr Operator kListFunctions[] = {
    {L"in", 5, 2, Of<In>},
    {L"switch", 5, 2, Of<Switch>, ListOrder::FirstThenSorted},
    {L"array", 5, 2, Of<Item>, ListOrder::AsWritten},
    {L"split", 10, 2, OfTexts<Split>},
    {L"MIN", 5, 2, Of<Min>},
    {L"MAX", 5, 2, Of<Max>},
    {L"type", 30, 1, Of<[](Value& operand) -> Value { return static_cast<long>(operand.Type()); }>},
};

}  // namespace

constinit const Operators ListFunctions = kListFunctions;

}  // namespace EXPR
