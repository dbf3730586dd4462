/*
 * Answers what hosts ask about one bar's place in the chart, through functions of the form that
 * BarProperty wants. Each read works the answer out anew from the dates, ties, links, selection or
 * schedule, so nothing here has to be kept up to date. The overlap reads share one search,
 * FindIntersecting. The link and linked-bar reads are templates, whose arguments set direction,
 * depth and form. Lists of texts end in Answer, which makes them an array or one joined text.
 * BarRelations binds the functions to property numbers; of these only the selection can also be
 * written.
 */
#include "bars/item/bar_relations.h"

#include <string>

#include "bars/chart_model.h"
#include "bars/links/link_queries.h"
#include "model/automation/host_array.h"
#include "model/cell_caption.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace {

CChartModel& Chart(CItemBar& bar) { return bar.GetChart().GetModel(); }

CVariant ReadSelected(CItemBar& bar, long) { return CVariant(Chart(bar).selection.ShowsSelected(bar)); }
void WriteSelected(CItemBar& bar, long, const VARIANT& value) {
    Chart(bar).selection.Select(&bar, VariantToBool(CHostValue(value)));
}
CVariant ReadCriticalPath(CItemBar& bar, long) { return CVariant(Chart(bar).scheduler.IsOnCriticalPath(bar)); }

// Texts as a host asked for them: an array, or all in one text.
CVariant Answer(const std::vector<std::wstring>& texts, bool asText) {
    if (!asText) return MakeArray(std::vector<CVariant>(texts.begin(), texts.end()));
    std::wstring joined;
    // The comma goes before each text but the first, which is known by its address and not by its
    // content: the texts A, B, A become A,B,A. An empty list gives an empty text.
    for (const std::wstring& text : texts) joined += (&text == &texts.front() ? L"" : L",") + text;
    return CVariant(joined);
}

// The dates of the bar narrow the search within its own collection; then each candidate has to
// pass three tests. It must really overlap, it must not be the bar itself, and the chart's owner
// must arrange the two types together. By the default in IBarsOwner that holds for equal types.
std::vector<CItemBar*> FindIntersecting(CItemBar& bar) {
    std::vector<CItemBar*> found;
    for (CItemBar* other : bar.GetBars().AllAt(bar.GetDates())) {
        const bool intersects = DoOverlap(bar.GetDates(), other->GetDates());
        if (other != &bar && intersects && bar.GetChart().GetOwner().AreTypesOverlaid(bar.GetType(), other->GetType()))
            found.push_back(other);
    }
    return found;
}

// Gives the keys as the variants that GetKeyValue returns, while the text form below takes GetKey.
CVariant ReadIntersecting(CItemBar& bar, long) {
    std::vector<CVariant> keys;
    for (const CItemBar* other : FindIntersecting(bar)) keys.push_back(other->GetKeyValue());
    return MakeArray(keys);
}

CVariant ReadIntersectingText(CItemBar& bar, long) {
    std::vector<std::wstring> keys;
    for (const CItemBar* other : FindIntersecting(bar)) keys.push_back(other->GetKey());
    return Answer(keys, true);
}

CVariant ReadIntersectingCount(CItemBar& bar, long) {
    // Runs the whole search for the number alone, so it agrees with the two lists above.
    return CVariant(static_cast<long>(FindIntersecting(bar).size()));
}

// The bars that are tied to it, as arguments that name them: 16777217,"Key".
CVariant ReadGroup(CItemBar& bar, long) {
    std::vector<std::wstring> partners;
    // Two bars can have several ties, which lie side by side under the same partner. upper_bound
    // jumps past them all, so a partner with three ties is named once.
    for (auto at = bar.Ties().begin(); at != bar.Ties().end(); at = bar.Ties().upper_bound(at->first)) {
        partners.push_back(std::to_wstring(at->first->GetItem().GetHandle()) + L",\"" + at->first->GetKey() + L'"');
    }
    return Answer(partners, false);
}

// The links that leave or reach the bar, and the bars at their other ends.
template <LinkDirection direction, LinkDepth depth, bool asText>
CVariant ReadLinks(CItemBar& bar, long) {
    std::vector<std::wstring> keys;
    for (const CLinkBars* link : CollectLinksOf(Chart(bar).links, bar, direction, depth))
        keys.push_back(link->GetKey());
    return Answer(keys, asText);
}

std::wstring NameInTree(CItemBar& bar) {
    const CWindowListItems& items = bar.GetChart().Items();
    // A row may have no cell in the tree column; its name is then empty.
    CWindowListCell* cell = bar.GetItem().GetCell(items.settings.treeColumn);
    return cell ? GetCaptionText(*cell) : std::wstring();
}

enum class BarForm { Array, Text, Debug };

// Each linked bar becomes the handle of its item, then a colon and its key. With handle 16777217
// the key B gives 16777217:B, and an empty key gives 16777217 with no colon. The debug form puts
// the caption from the tree column in place of the handle.
template <LinkDirection direction, LinkDepth depth, BarForm form>
CVariant ReadLinkedBars(CItemBar& bar, long) {
    std::vector<std::wstring> texts;
    for (CItemBar* other : CollectLinkedBars(Chart(bar).links, bar, direction, depth)) {
        std::wstring text = form == BarForm::Debug ? NameInTree(*other) : std::to_wstring(other->GetItem().GetHandle());
        if (!other->GetKey().empty()) text += L':' + other->GetKey();
        texts.push_back(std::move(text));
    }
    // The debug form is joined by commas too; only Array leaves the texts apart.
    return Answer(texts, form != BarForm::Array);
}

// Short names for the template arguments in the table below.
constexpr auto Out = LinkDirection::Outgoing, In = LinkDirection::Incoming;
constexpr auto Direct = LinkDepth::Direct, All = LinkDepth::All;

}  // namespace

// The table is built at the first call and lives until the program ends, so pointers to its
// entries stay good. A new entry has to go where its number belongs. `standard` and `time` keep
// their defaults here: to TimeToldBy's readers these are no dates.
const std::vector<BarProperty>& BarRelations() {
    static const std::vector<BarProperty> properties = {
        {ovBarSelected, ReadSelected, WriteSelected},
        {ovBarCriticalPath, ReadCriticalPath, nullptr},
        {ovBarIntersectWith, ReadIntersecting, nullptr},
        {ovBarIntersectWithAsString, ReadIntersectingText, nullptr},
        {ovBarIntersectWithCount, ReadIntersectingCount, nullptr},
        {ovBarsGroup, ReadGroup, nullptr},
        {ovBarOutgoingLinks, ReadLinks<Out, Direct, false>, nullptr},
        {ovBarOutgoingLinksAsString, ReadLinks<Out, Direct, true>, nullptr},
        {ovBarOutgoingLinksAll, ReadLinks<Out, All, false>, nullptr},
        {ovBarOutgoingLinksAllAsString, ReadLinks<Out, All, true>, nullptr},
        {ovBarOutgoingBars, ReadLinkedBars<Out, Direct, BarForm::Array>, nullptr},
        {ovBarOutgoingBarsAsString, ReadLinkedBars<Out, Direct, BarForm::Text>, nullptr},
        {ovBarOutgoingBarsAll, ReadLinkedBars<Out, All, BarForm::Array>, nullptr},
        {ovBarOutgoingBarsAllAsString, ReadLinkedBars<Out, All, BarForm::Text>, nullptr},
        {ovBarOutgoingBarsDebug, ReadLinkedBars<Out, Direct, BarForm::Debug>, nullptr},
        {ovBarOutgoingBarsAllDebug, ReadLinkedBars<Out, All, BarForm::Debug>, nullptr},
        {ovBarIncomingLinks, ReadLinks<In, Direct, false>, nullptr},
        {ovBarIncomingLinksAsString, ReadLinks<In, Direct, true>, nullptr},
        {ovBarIncomingLinksAll, ReadLinks<In, All, false>, nullptr},
        {ovBarIncomingLinksAllAsString, ReadLinks<In, All, true>, nullptr},
        {ovBarIncomingBars, ReadLinkedBars<In, Direct, BarForm::Array>, nullptr},
        {ovBarIncomingBarsAsString, ReadLinkedBars<In, Direct, BarForm::Text>, nullptr},
        {ovBarIncomingBarsAll, ReadLinkedBars<In, All, BarForm::Array>, nullptr},
        {ovBarIncomingBarsAllAsString, ReadLinkedBars<In, All, BarForm::Text>, nullptr},
        {ovBarIncomingBarsDebug, ReadLinkedBars<In, Direct, BarForm::Debug>, nullptr},
        {ovBarIncomingBarsAllDebug, ReadLinkedBars<In, All, BarForm::Debug>, nullptr},
    };
    return properties;
}
