#include "exchange/documents/summary_bars.h"

namespace documents {

namespace {

CItemBar* FindBar(const CElementReader& element, const CLoadedRows& rows) {
    return rows.FindBar(element.Integer(L"Item"), element.Text(L"Key"));
}

void PutBar(CElementWriter& element, const CItemBar& bar, long place) {
    element.Put(L"Item", CVariant(place));
    element.PutText(L"Key", bar.GetKey());
}

}  // namespace

void SaveSummaries(DocumentText& document, const SavedRows& rows) {
    std::optional<CElementWriter> all;
    for (const CItemBar* summary : rows.bars) {
        if (summary->IsRemoved() || !summary->IsSummary()) continue;
        if (!all) all.emplace(document, L"SummaryBars");
        CElementWriter element(document, L"SummaryBar");
        PutBar(element, *summary, *rows.PlaceOf(summary->GetItem()));
        for (const CItemBar* child : summary->SummaryChildren()) {
            const auto place = rows.PlaceOf(child->GetItem());
            if (!place) continue;
            CElementWriter of(document, L"Bar");
            PutBar(of, *child, *place);
        }
    }
}

void LoadSummaries(const CElementReader& element, const CLoadedRows& rows) {
    element.ForEach(L"SummaryBar", [&](const CElementReader& of) {
        CItemBar* summary = FindBar(of, rows);
        if (!summary) return;
        of.ForEach(L"Bar", [&](const CElementReader& within) {
            CItemBar* child = FindBar(within, rows);
            if (child && !summary->IsRemoved()) CSummaryBars::Join(*summary, *child);
        });
    });
}

}  // namespace documents
