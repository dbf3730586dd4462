// The element "Items": an "Item" for each row of the tree, with its cells, its bars and, in "Items" of its own, its
// children.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

SavedRows SaveItems(DocumentText& document, const Plan& plan);
CLoadedRows LoadItems(const CElementReader& element, const Plan& plan);  // behind those that are there

}  // namespace documents
