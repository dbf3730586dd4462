// The element "Groups": a "Group" for each two bars whose ends are tied.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveTies(DocumentText& document, CChartBars& bars, const SavedRows& rows);
void LoadTies(const CElementReader& element, CChartBars& bars, const CLoadedRows& rows);

}  // namespace documents
