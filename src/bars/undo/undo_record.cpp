/*
 * Turns changes of bars and links into records, and records into the lines that hosts read. The
 * builders in the namespace undo copy keys, dates and numbers out of the live objects: what is new
 * after a change, what goes before a removal. They fill the values by position and GetText picks
 * its fields by the same positions, so a builder and its case there have to change together.
 * Records name bars and links by number, not by pointer, and so can outlive them.
 */
#include "bars/undo/undo_record.h"

#include <iterator>

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "platform/com/same_value.h"
#include "platform/com/variant_text.h"

namespace {

// The kind is the index, so the order has to be that of UndoKind.
constexpr const wchar_t* Names[] = {L"MoveBar",           L"ParentChangeBar",     L"AddBar",        L"RemoveBar",
                                    L"DefineSummaryBars", L"UndefineSummaryBars", L"PercentChange", L"AddLink",
                                    L"RemoveLink",        L"GroupBars",           L"UngroupBars",   L"UpdateBar",
                                    L"UpdateLink"};

CVariant Date(DATE date) { return CVariant::Date(date); }
HITEM ItemOf(const CItemBar& bar) { return bar.GetItem().GetHandle(); }

// A position is the number of the property, so both lists start at property 0 and the second must
// be no shorter than the first. From {a, 1} to {a, 2} there is one change: property 1, from 1 to
// 2.
std::vector<ChangedProperty> Compare(std::span<const CVariant> before, std::span<const CVariant> after) {
    std::vector<ChangedProperty> changes;
    for (size_t property = 0; property < before.size(); property++) {
        if (IsSameValue(before[property], after[property])) continue;
        changes.push_back({static_cast<long>(property), before[property], after[property]});
    }
    return changes;
}

}  // namespace

std::wstring CChartUndoRedoBasicOperation::GetText() const {
    std::wstring text = Names[static_cast<int>(kind)];
    const auto add = [&](const std::wstring& field) { text += L";" + field; };
    const auto addValues = [&](std::initializer_list<int> indexes) {
        for (int index : indexes) add(VariantToText(values[index]));
    };
    const auto addItem = [&] { add(std::to_wstring(item)); };
    switch (kind) {
        case UndoKind::MoveBar:
            addItem();
            addValues({0, 1, 2, 3, 4});
            break;
        case UndoKind::ParentChangeBar:
            // No item is added in front, as value 2 is already the one that the bar is on now.
            addValues({1, 0, 2});
            break;
        case UndoKind::AddBar:
            addItem();
            addValues({ovBarKey, ovBarName, ovBarStart, ovBarEnd});
            break;
        case UndoKind::RemoveBar:
            addItem();
            addValues({ovBarKey, ovBarName});
            break;
        case UndoKind::DefineSummaryBars:
        case UndoKind::UndefineSummaryBars:
            addValues({0, 1, 2, 3});
            break;
        case UndoKind::PercentChange:
            addItem();
            addValues({0, 1, 2});
            break;
        case UndoKind::AddLink:
            // The key stands behind the properties, at PropertyCount, but comes first in the line.
            addValues({CLinkBars::PropertyCount, 0, 1, 2, 3});
            break;
        case UndoKind::RemoveLink:
            addValues({CLinkBars::PropertyCount});
            break;
        case UndoKind::GroupBars:
            addValues({0, 1, 2, 3, 4, 5, 6});
            // The distance and the kept lengths, at 8 and 9, stay out of the line.
            if (!VariantToText(values[7]).empty()) addValues({7});
            break;
        case UndoKind::UngroupBars:
            addValues({0, 1, 2, 3, 4, 5});
            break;
        case UndoKind::UpdateBar:
            addItem();
            // A bar differs from a link just by the item in front; then come the key and three
            // fields for each changed property.
            [[fallthrough]];
        case UndoKind::UpdateLink:
            addValues({0});
            for (const ChangedProperty& change : changes) {
                add(std::to_wstring(change.property));
                add(VariantToText(change.before));
                add(VariantToText(change.after));
            }
    }
    return text;
}

void AddLine(std::wstring& text, const std::wstring& line) {
    if (line.empty()) return;
    if (!text.empty()) text += L"\r\n";
    text += line;
}

// The records of the other follow in their order, which GetText relies on. Its first dates, marks
// and path look are dropped: those of this action stay.
void CChartUndoRedoOperation::Append(CChartUndoRedoOperation other) {
    std::ranges::move(other.records, std::back_inserter(records));
    std::ranges::move(other.swaps, std::back_inserter(swaps));
    isPulled = isPulled || other.isPulled;
}

std::wstring CChartUndoRedoOperation::GetText() const {
    // An action of swaps alone has no text, and so AddLine leaves it out of a list.
    if (records.empty()) return {};
    if (records.size() == 1) return records.front().GetText();
    std::wstring text = L"StartBlock";
    // Records A and B, in the order in which they happened, become StartBlock, B, A, EndBlock.
    for (auto record = records.rbegin(); record != records.rend(); ++record) AddLine(text, record->GetText());
    AddLine(text, L"EndBlock");
    return text;
}

namespace undo {

// The bar has to be moved already: the dates after are read from it.
Record Move(const BarChange& change) {
    const BarDates& after = change.bar->GetDates();
    return {UndoKind::MoveBar,
            ItemOf(*change.bar),
            {change.bar->GetKeyValue(), Date(change.before.start), Date(change.before.end), Date(after.start),
             Date(after.end)},
            {change.bar->GetNumber()}};
}

Record ParentChange(CItemBar& bar, HITEM before) {
    return {UndoKind::ParentChangeBar,
            ItemOf(bar),
            {bar.GetKeyValue(), CVariant(before), CVariant(ItemOf(bar))},
            {bar.GetNumber()}};
}

std::vector<CVariant> PropertiesOf(CItemBar& bar) {
    std::vector<CVariant> values;
    values.reserve(ovBarBackgroundExtInflate + 1);
    // Nothing is skipped: a property that wasn't given takes an empty place, so that position and
    // number stay the same.
    for (long property = ovBarName; property <= ovBarBackgroundExtInflate; property++) {
        const bool isExtra = property >= ovBarExtraCaption && property <= ovBarExtraCaptionVOffset;
        // Name, dates and key are read from the bar itself, given or not; extra captions only when
        // it has some.
        const bool isOwn = property == ovBarName || property == ovBarStart || property == ovBarEnd ||
                           property == ovBarKey || (isExtra && !bar.ExtraCaptions().All().empty());
        const bool isGiven = isOwn || (!isExtra && bar.Values().Has(property));
        values.push_back(isOwn ? bar.GetProperty(property) : isGiven ? bar.Values().Get(property) : CVariant());
    }
    return values;
}

Record AddOrRemove(UndoKind kind, CItemBar& bar, std::vector<CNote> notes) {
    return {kind, ItemOf(bar), PropertiesOf(bar), {bar.GetNumber()}, 0, {}, std::move(notes)};
}

Record Summary(UndoKind kind, CItemBar& summary, CItemBar& child, const BarDates& before) {
    return {kind,
            ItemOf(summary),
            {CVariant(ItemOf(summary)), summary.GetKeyValue(), CVariant(ItemOf(child)), child.GetKeyValue(),
             Date(before.start), Date(before.end)},
            {summary.GetNumber(), child.GetNumber()}};
}

Record Percent(CItemBar& bar, double before) {
    return {UndoKind::PercentChange,
            ItemOf(bar),
            {bar.GetKeyValue(), CVariant(before), CVariant(bar.GetPercent())},
            {bar.GetNumber()}};
}

// The bar has its new key already. From A to B, the value is B and the one change goes from A to
// B.
Record Rename(const CItemBar& bar, const std::wstring& before) {
    const CVariant key = bar.GetKeyValue();
    return {UndoKind::UpdateBar, ItemOf(bar), {key}, {bar.GetNumber()}, 0, {{ovBarKey, CVariant(before), key}}};
}

Record Rename(const CLinkBars& link, const CVariant& before) {
    const CVariant& key = link.GetKeyValue();
    return {UndoKind::UpdateLink, 0, {key}, {}, link.GetNumber(), {{ovLinkKey, before, key}}};
}

// The tie and both bars are read here, so an ungrouping has to be recorded while they still exist.
Record Group(UndoKind kind, CItemBar& a, CItemBar& b, const SGroupBar& tie, long kept) {
    return {kind,
            ItemOf(a),
            {CVariant(ItemOf(a)), a.GetKeyValue(), CVariant(tie.startA), CVariant(ItemOf(b)), b.GetKeyValue(),
             CVariant(tie.startB), CVariant(CGroupBars::GetFlags(a, b, tie)), CVariant(tie.GetNumbers()),
             CVariant(tie.distance), CVariant(kept)},
            {a.GetNumber(), b.GetNumber()}};
}

std::vector<CVariant> PropertiesOf(const CLinkBars& link) {
    std::vector<CVariant> values;
    values.reserve(CLinkBars::PropertyCount + 1);
    values.assign(link.GetAll().begin(), link.GetAll().end());
    // Behind the last property, where GetText looks for it.
    values.push_back(link.GetKeyValue());
    return values;
}

LinkEnds EndsOf(const CLinkBars& link) {
    // 0 stands for an end without a bar.
    const auto numberOf = [](const CItemBar* bar) { return bar ? bar->GetNumber() : 0; };
    return {numberOf(link.GetStartBar()), numberOf(link.GetEndBar())};
}

Record AddOrRemove(UndoKind kind, const CLinkBars& link) {
    const auto [start, end] = EndsOf(link);
    return {kind, 0, PropertiesOf(link), {start, end}, link.GetNumber()};
}

Record Update(CItemBar& bar, const std::vector<CVariant>& before) {
    return {UndoKind::UpdateBar, ItemOf(bar), {bar.GetKeyValue()},
            {bar.GetNumber()},   0,           Compare(before, PropertiesOf(bar))};
}

// The key isn't among the properties compared, so a new key alone gives no change here; Rename
// records that.
Record Update(const CLinkBars& link, std::span<const CVariant> before, const LinkEnds& endsBefore) {
    const auto [start, end] = EndsOf(link);
    return {UndoKind::UpdateLink, 0,
            {link.GetKeyValue()}, {endsBefore[0], endsBefore[1], start, end},
            link.GetNumber(),     Compare(before, link.GetAll())};
}

}  // namespace undo
