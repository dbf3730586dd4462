// The element "Bars" of the chart: a "Bar" for each name of a type.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"

class CViewBars;

namespace documents {

void SaveBarTypes(DocumentText& document, const CViewBars& types);
// In the place of those that are there, unless the element has none.
void LoadBarTypes(const CElementReader& element, CViewBars& types);

}  // namespace documents
