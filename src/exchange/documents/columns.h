// The element "Columns": a "Column" for each, in the order of their indexes.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveColumns(DocumentText& document, const Plan& plan);
void LoadColumns(const CElementReader& element, const Plan& plan);  // behind those that are there

}  // namespace documents
