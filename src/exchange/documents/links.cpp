/*
 * Stores each link by the places of the two rows and the keys of the two bars, and finds the bars
 * again by these. The rows and their bars must therefore be saved or loaded before the links. All
 * other values pass through LinkAttributes(), indexed by property from ovLinkVisible on.
 */
#include "exchange/documents/links.h"

#include "exchange/documents/bar_attributes.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

// None if the link lacks this bar or if its row wasn't written.
std::optional<long> PlaceOf(const CItemBar* bar, const SavedRows& rows) {
    return bar ? rows.PlaceOf(bar->GetItem()) : std::nullopt;
}

}  // namespace

void SaveLinks(DocumentText& document, const CLinksBars& links, const SavedRows& rows) {
    if (!links.GetFirst()) return;
    const CElementWriter all(document, L"Links");
    for (const CLinkBars* link = links.GetFirst(); link; link = links.GetNext(link->GetKey())) {
        const auto start = PlaceOf(link->GetStartBar(), rows), end = PlaceOf(link->GetEndBar(), rows);
        // A link needs both ends in the document; with one missing it is left out.
        if (!start || !end) continue;
        CElementWriter element(document, L"Link");
        element.PutText(L"Key", link->GetKey());
        element.Put(L"StartItem", CVariant(*start));
        element.PutUnlessEmpty(L"StartBar", link->GetStartBar()->GetKey());
        element.Put(L"EndItem", CVariant(*end));
        element.PutUnlessEmpty(L"EndBar", link->GetEndBar()->GetKey());
        for (long property = ovLinkVisible; property < CLinkBars::PropertyCount; property++) {
            element.Put(LinkAttributes()[property].name, link->Get(property));
        }
    }
}

void LoadLinks(const CElementReader& element, CLinksBars& links, const CLoadedRows& rows) {
    element.ForEach(L"Link", [&](const CElementReader& of) {
        CItemBar* start = rows.FindBar(of.Integer(L"StartItem"), of.Text(L"StartBar"));
        CItemBar* end = rows.FindBar(of.Integer(L"EndItem"), of.Text(L"EndBar"));
        const CVariant key = of.Text(L"Key");
        // If a bar isn't found or AddLink refuses, the link is skipped, so its values can't end up
        // on another one.
        if (!start || !end || !links.AddLink(key, *start, *end)) return;
        CLinkBars* link = links.FindLink(VariantToText(key));
        for (long property = ovLinkVisible; link && property < CLinkBars::PropertyCount; property++) {
            const BarAttribute& attribute = LinkAttributes()[property];
            const CVariant value = of.Value(attribute.name, attribute.kind);
            // What the document doesn't mention stays as AddLink made it.
            if (!value.IsEmpty()) links.SetProperty(*link, property, value);
        }
    });
}

}  // namespace documents
