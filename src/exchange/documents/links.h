// The element "Links": a "Link" for each, between bars that stand in the document.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveLinks(DocumentText& document, const CLinksBars& links, const SavedRows& rows);
void LoadLinks(const CElementReader& element, CLinksBars& links, const CLoadedRows& rows);

}  // namespace documents
