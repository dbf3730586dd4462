// The element "Chart": its calendar, its bar types and the levels of its time scale, and how bars hang together. The
// bars themselves stand with their items.
//
// What belongs to rows and bars has a file of its own, as links.h, and one line in SaveChart and one in LoadRelations.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveChart(DocumentText& document, const Plan& plan, const SavedRows& rows);
// Before the rows: they are shown and counted by it.
void LoadChartSettings(const CElementReader& element, const Plan& plan);
// After the rows.
void LoadRelations(const CElementReader& element, const Plan& plan, const CLoadedRows& rows);

}  // namespace documents
