// The element "SummaryBars": a "SummaryBar" for each, with the bars that it spans.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveSummaries(DocumentText& document, const SavedRows& rows);
void LoadSummaries(const CElementReader& element, const CLoadedRows& rows);  // which have their dates

}  // namespace documents
