// The element "Cell": an item has one for each column, in the order of their indexes.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"

class CWindowListCell;

namespace documents {

void SaveCell(DocumentText& document, CWindowListCell& cell);
// What its column sorts or edits as dates or numbers comes as such.
void LoadCell(const CElementReader& element, CWindowListCell& cell);

}  // namespace documents
