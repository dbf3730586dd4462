/*
 * Decides from a finished hit what a cell offers the mouse: a tooltip or a link.
 */
#include "cells/hover.h"

#include "cells/caption_markup.h"
#include "cells/hit_test.h"
#include "model/cell.h"
#include "model/column.h"

ToolTipContent ToolTipOf(const HitInfo& hit) {
    // Tests bits rather than equality, so an icon's index in the high word does no harm.
    if (!hit.cell || !(hit.code & ovHTCellInside)) return {};
    const std::wstring& own = hit.cell->Attributes().toolTip;
    ToolTipContent content;
    // Three dots stand for the caption, shown only where it is cut off; other text is taken as it
    // is, and empty text gives no tooltip, so no title either.
    if (own != L"...") {
        content.caption = own;
    } else if (hit.isCut) {
        content.caption = CaptionAsMarkup(*hit.cell);
    }
    const CWindowListColumnInfo* column = hit.cell->GetColumn();
    if (!content.IsEmpty() && column && column->toolTip != L"...") content.title = column->toolTip;
    return content;
}

bool IsHyperLink(const HitInfo& hit) {
    return hit.cell && hit.code & ovHTCellInside && hit.cell->Attributes().hyperLink && hit.cell->IsEnabled();
}

bool IsLink(const HitInfo& hit) { return IsHyperLink(hit) || (hit.link && hit.cell && hit.cell->IsEnabled()); }
