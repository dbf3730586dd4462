#include "exchange/documents/tied_bars.h"

#include "platform/com/date.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"

namespace documents {

namespace {

// The interval and both limits. Other versions leave out zeros at the front: where there are limits, "1;5" is these.
SGroupBarOption ReadOptions(const CElementReader& element, long flags) {
    constexpr size_t Count = 3;
    const std::wstring text = VariantToText(element.Text(L"Options"));
    std::vector<double> numbers;
    for (const std::wstring_view number : SplitText(text, L";")) {
        numbers.push_back(element.Formats().ReadNumber(number).value_or(0));
    }
    const bool hasLimits = SGroupBarOption::Make(flags, 0, 0, 0).HasLimits();
    if (hasLimits && numbers.size() < Count) numbers.insert(numbers.begin(), Count - numbers.size(), 0);
    numbers.resize(Count);
    return SGroupBarOption::Make(flags, numbers[0], numbers[1], numbers[2]);
}

// Those that make the tie again from where the bars stand now.
SGroupBarOption OptionsFromHere(const CGroupBars& ties, const CItemBar& a, const CItemBar& b, const SGroupBar& tie) {
    SGroupBarOption options = tie;
    if (options.ignoreOriginalInterval) return options;
    const double now = ties.DistanceBetween(a, tie.startA, b, tie.startB, tie.treatAsWorking);
    const double beyond = tie.distance + tie.interval - now;
    options.interval = DatesNear(beyond, 0) ? 0 : beyond;
    return options;
}

// Neither bar goes: the distance that they have now holds the interval.
void Tie(const CGroupBars& ties, CItemBar& a, bool startA, CItemBar& b, bool startB, long flags,
         SGroupBarOption options) {
    if (!options.HasLimits() && !options.ignoreOriginalInterval) options.interval = 0;
    const double distance = ties.DistanceBetween(a, startA, b, startB, options.treatAsWorking);
    CGroupBars::PutTie(a, b, SGroupBar(startA, startB, distance, options), CGroupBars::Place::Last);
    CGroupBars::PutKept(a, b, CGroupBars::GetKept(a, b) | flags);
}

}  // namespace

void SaveTies(DocumentText& document, CChartBars& bars, const SavedRows& rows) {
    std::optional<CElementWriter> all;
    for (const CItemBar* bar : rows.bars) {
        if (bar->IsRemoved()) continue;
        for (const auto& [partner, tie] : bar->Ties()) {
            const auto place = rows.PlaceOf(partner->GetItem());
            if (!place || !BarOrder()(bar, partner)) continue;  // each tie belongs to both
            if (!all) all.emplace(document, L"Groups");
            CElementWriter element(document, L"Group");
            element.Put(L"ItemA", CVariant(*rows.PlaceOf(bar->GetItem())));
            element.PutText(L"KeyA", bar->GetKey());
            element.Put(L"StartA", FlagValue(tie.startA));
            element.Put(L"ItemB", CVariant(*place));
            element.PutText(L"KeyB", partner->GetKey());
            element.Put(L"StartB", FlagValue(tie.startB));
            if (const long flags = CGroupBars::GetFlags(*bar, *partner, tie)) {
                element.Put(L"GroupBarsOptions", CVariant(flags));
            }
            const SGroupBarOption options = OptionsFromHere(bars.Groups(), *bar, *partner, tie);
            if (options.HasNumbers()) element.PutText(L"Options", options.GetNumbers());
        }
    }
}

void LoadTies(const CElementReader& element, CChartBars& bars, const CLoadedRows& rows) {
    element.ForEach(L"Group", [&](const CElementReader& of) {
        CItemBar* a = rows.FindBar(of.Integer(L"ItemA"), of.Text(L"KeyA"));
        CItemBar* b = rows.FindBar(of.Integer(L"ItemB"), of.Text(L"KeyB"));
        if (!a || !b || a == b) return;
        const auto isStart = [&](const wchar_t* name) { return VariantToBool(of.Value(name, Number)); };
        const long flags = of.Integer(L"GroupBarsOptions").value_or(0);
        if (flags == ovGroupBarsNone) return;
        Tie(bars.Groups(), *a, isStart(L"StartA"), *b, isStart(L"StartB"), flags, ReadOptions(of, flags));
    });
}

}  // namespace documents
