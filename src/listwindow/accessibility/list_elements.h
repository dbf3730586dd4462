// The branches of the list's tree.
#pragma once

#include "model/row_geometry.h"
#include "platform/accessibility/element.h"

class CWindowList;
class CWindowListCell;
struct PlacedFormat;

CElement::Ptr MakeSortBarElement(CWindowList& list);
CElement::Ptr MakeHeaderElement(CWindowList& list);
CElement::Ptr MakeFilterBarElement(CWindowList& list);
CElement::Ptr MakeRowsElement(CWindowList& list, RowBand band);
CElement::Ptr MakeCellElement(CWindowList& list, CWindowListCell& cell);
// The texts that a format level writes itself, where they are seen in the area.
std::vector<CElement::Ptr> MakeCaptionElements(const PlacedFormat& format, const RECT& area);

// The keys act on the list, and on nothing that drops down from it.
bool HasKeys(CWindowList& list);

// Selects as the keys do, and is refused as they are. The flags are SELFLAG_…
bool SelectRow(CWindowList& list, CWindowListItem& item, long flags);
