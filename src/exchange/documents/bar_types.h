// The element "Bars" of the chart: a "Bar" for each name of a type.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"

class CViewBars;

namespace documents {

void SaveBarTypes(DocumentText& document, const CViewBars& types);
void LoadBarTypes(const CElementReader& element,
                  CViewBars& types);  // in the place of those that are there, unless it has none

}  // namespace documents
