// The element "Notes": a "Note" for each, on a bar or a date of a row that stands in the document.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveNotes(DocumentText& document, CNotes& notes, const SavedRows& rows);
void LoadNotes(const CElementReader& element, CNotes& notes, const CLoadedRows& rows);

}  // namespace documents
