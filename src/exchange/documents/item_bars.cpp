/*
 * Writes the bars of one row as a "Bars" element and makes them again from it. Both directions
 * walk the table of BarAttributes(), where the index is the number of the property, so names and
 * properties stay paired. On saving, what somebody is typing wins over what is stored, and every
 * bar written is noted in the SavedRows. On loading, a bar is added first, then emptied of its
 * values, and only then given what the document holds.
 */
#include "exchange/documents/item_bars.h"

#include <map>

#include "bars/item/bars_from_cells.h"
#include "bars/item/typed_value.h"
#include "exchange/documents/bar_attributes.h"
#include "model/items.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

// Name, start and end count as present even if the bar's own values lack them. The extra captions
// count as one group: as soon as the bar has one of them, all their properties are written.
bool HasValue(const CItemBar& bar, long property) {
    if (property == ovBarName || property == ovBarStart || property == ovBarEnd) return true;
    return IsOfExtraCaptions(property) ? !bar.ExtraCaptions().All().empty() : bar.Values().Has(property);
}

// What a bar takes from the cell that somebody is typing in, as if it were stored.
std::map<long, CVariant> ReadTypedProperties(CItemBar& bar) {
    const CaptionWork& work = bar.GetItem().GetItems().captions;
    // Only one cell can be typed in at a time, so at most one bar gets a map with entries.
    if (!work.typedCell || CChartBars::FindBar(*work.typedCell) != &bar) return {};
    const long property = work.typedCell->GetBarValue()->property;
    const std::optional<CVariant> typed = ReadTyped(bar, property, work.typed);
    if (!typed) return {};
    const std::optional<BarDates> dates = FindDatesWith(bar, property, *typed);
    // A value that leads to no dates is stored alone under its property. One that does is replaced
    // by both dates, because a change of one property can move start and end together.
    if (!dates) return {{property, *typed}};
    return {{ovBarStart, CVariant::Date(dates->start)}, {ovBarEnd, CVariant::Date(dates->end)}};
}

void LoadBar(const CElementReader& element, CItemBars& bars) {
    const CVariant key = element.Text(L"Key");
    const CVariant start = element.Value(L"Start", Date), end = element.Value(L"End", Date);
    CItemBar* bar = bars.AddBar(key, element.Text(L"Name"), start, end, element.Text(L"Caption"));
    if (!bar) return;

    // What its type gave to it, and limits that moved it, don't count.
    const CVariant caption = bar->Values().Get(ovBarCaption);
    // The caption was read before this line, as the reset drops it together with what the type
    // gave.
    bar->EditValues().Reset();
    if (!bar->ExtraCaptions().All().empty()) bar->EditExtraCaptions() = {};
    if (element.Has(L"Caption")) bar->EditValues().PutValue(ovBarCaption, caption);
    const BarDates dates = InOrder(start.Get().date, end.Get().date);
    // Puts the dates of the document in place of those that AddBar settled on. If one is absent or
    // the pair isn't valid, the bar stays where it is.
    if (!start.IsEmpty() && !end.IsEmpty() && AreValid(dates)) bar->PutDates(dates);

    const bool isTimeOff = VariantToBool(element.Value(L"TreatAsNonworking", Number));
    const auto& attributes = BarAttributes();
    for (long property = ovBarHAlignCaption; property < static_cast<long>(attributes.size()); property++) {
        const wchar_t* name = attributes[property].name;
        // The key went into AddBar already, and a bar that is time off gets no count of working
        // units to keep.
        if (property == ovBarKey || !element.Has(name) || (property == ovBarKeepWorkingCount && isTimeOff)) continue;
        const CVariant value = ReadBarProperty(element, name, property);
        if (value.IsEmpty()) continue;
        if (IsOfExtraCaptions(property)) {
            bar->EditExtraCaptions().Set(property, value);
        } else {
            bar->EditValues().PutValue(property, value);
        }
    }
    bar->KeepPreviousDates();
}

}  // namespace

void SaveBars(DocumentText& document, CWindowListItem& item, SavedRows& rows) {
    CItemBars* bars = CChartBars::FindBars(item);
    if (!bars || !bars->GetFirst()) return;
    const CElementWriter all(document, L"Bars");
    for (CItemBar* bar = bars->GetFirst(); bar; bar = bars->GetNext(*bar)) {
        rows.bars.push_back(bar);
        CElementWriter element(document, L"Bar");
        const auto& attributes = BarAttributes();
        const std::map<long, CVariant> typed = ReadTypedProperties(*bar);
        // A typed value is looked up before a stored one, so a document saved while typing has the
        // new value.
        for (long property = 0; property < static_cast<long>(attributes.size()); property++) {
            if (property == ovBarKey) {
                element.PutUnlessEmpty(attributes[property].name, bar->GetKey());
            } else if (const auto found = typed.find(property); found != typed.end()) {
                PutBarProperty(element, attributes[property].name, property, found->second);
            } else if (HasValue(*bar, property)) {
                const bool isHosts = bar->Values().Has(property);  // whatever the row shows in its place
                PutBarProperty(element, attributes[property].name, property,
                               isHosts ? bar->Values().Get(property) : bar->GetProperty(property));
            }
        }
    }
}

void LoadBars(const CElementReader& element, CWindowListItem& item, CChartBars& bars) {
    // BarsOf is called for each "Bar", so an empty "Bars" doesn't even ask for the row's bars.
    element.ForEach(L"Bar", [&](const CElementReader& of) { LoadBar(of, bars.BarsOf(item)); });
}

}  // namespace documents
