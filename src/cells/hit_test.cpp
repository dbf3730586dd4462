/*
 * Finds what lies under a point by narrowing it down: row, cell, part of a formatted cell, tree
 * signs, piece of a split cell, and at last the parts of the content. Each step writes what it
 * knows into the HitInfo, so a search that ends early still leaves the item and the rectangles
 * found so far. HitTestCell() can be entered directly, but needs hit.item to be set.
 */
#include "cells/hit_test.h"

#include <algorithm>

#include "cells/list_look.h"
#include "cells/row_cells.h"
#include "cells/shown_cell.h"
#include "model/item.h"
#include "model/row_geometry.h"
#include "model/split_layout.h"
#include "platform/deferred_deletion.h"

namespace {

// The code keeps the low word and the index goes above it: index 2 adds 0x20000.
long WithIndex(long code, long index) { return code | index << 16; }

// The code of what lies under the point, and 0 where the cell begins.
long HitTree(const TreeCell& tree, POINT point) {
    // Signs without a frame reach a pixel further.
    RECT button = tree.button;
    InflateRect(&button, 1, 1);
    if (tree.hasButton && PtInRect(&button, point)) return ovHTExpandButton;
    const bool isInIndent = tree.isOnRight ? point.x >= tree.content.right : point.x < tree.content.left;
    return isInIndent ? ovHTCellIndent : 0;
}

long HitParts(CCellTexts& texts, CWindowListCell& cell, const RECT& rect, POINT point, HitInfo& hit) {
    const CListMeasure dc(texts);
    CShownCell shown(texts, dc, cell);
    const CellLayout layout = shown.LayOut(rect);
    hit.text = layout.text;
    hit.isCut = shown.IsCut(rect, layout);
    // Asked first, since an icon within the caption is more precise than the caption. A link alone
    // doesn't end the search: it is noted, and the code still comes from the tests below.
    if (const CHTMLElement* element = shown.CaptionElementAt(layout, point)) {
        hit.link = element->link;
        if (element->icon) return WithIndex(ovHTCellCaptionIcon, element->icon);
    }
    if (PtInRect(&layout.check, point)) return ovHTCellCheck;
    if (PtInRect(&layout.icon, point)) return ovHTCellIcon;
    if (PtInRect(&layout.icons, point)) {
        // Each icon takes its width and a gap of two pixels: with icons of 16, a point 20 pixels
        // in gives 20 / 18, index 1.
        return WithIndex(ovHTCellIcon, (point.x - layout.icons.left) / (shown.Parts().image.cx + 2));
    }
    if (PtInRect(&layout.picture, point)) return ovHTCellPicture;
    // A cell with a button counts as caption wherever none of the other parts is hit.
    return PtInRect(&layout.caption, point) || cell.HasButton() ? ovHTCellCaption : ovHTCellInside;
}

const RowCell* CellAt(const std::vector<RowCell>& cells, long x) {
    // The first line of pixels of a column belongs to the one before it, where there is one.
    const auto holds = [x](const RowCell& cell) { return x <= cell.rect.right; };
    // Relies on cells running from left to right. With cells at 0 to 100 and 100 to 200, x = 100
    // gives the first; a point in a gap finds the next cell, but lies left of it and gives null.
    const auto found = std::find_if(cells.begin(), cells.end(), holds);
    return found == cells.end() || x < found->rect.left ? nullptr : &*found;
}

}  // namespace

HitInfo HitTestRows(CCellTexts& texts, const CRowGeometry& rows, const ColumnArea& area, POINT point) {
    HitInfo hit;
    const RowSpan* row = rows.At(point.y);
    if (!row) return hit;
    const IListLook& look = texts.Look();
    hit.item = row->item;
    hit.row = {area.rect.left, row->top, area.rect.right, row->top + row->height};
    // Stays the whole row if no cell is found.
    hit.rect = hit.row;

    PROTECTDELETEDOBJECT protect;  // computing a caption may fire an event
    const std::vector<RowCell> cells = GetRowCells(look, *row, area);
    const RowCell* found = CellAt(cells, point.x);
    if (found) HitTestCell(texts, *found, point, hit);
    return hit;
}

void HitTestCell(CCellTexts& texts, const RowCell& whole, POINT point, HitInfo& hit) {
    PROTECTDELETEDOBJECT protect;
    CTreeLayout layout(texts.Look());
    RowCell cell = whole;
    if (!cell.format.empty()) {
        const PlacedFormat format = PlaceFormatOf(layout, *hit.item, cell);
        hit.link = LinkAt(texts, format, point);
        // A field's part takes the place of the cell and has no format itself, so the rest treats
        // it as an ordinary cell. Beside the fields the format remains, which ends the search
        // further down.
        if (auto part = GetPartCell(*hit.item, format, format.At(point))) cell = std::move(*part);
    }
    hit.cell = cell.cell;
    hit.column = cell.cell->GetColumnIndex();
    hit.rect = cell.rect;
    hit.rect.bottom -= cell.grid.cy;

    TreeCell tree = GetTreeCell(layout, *hit.item, cell);
    // A button that follows its caption up or down is hit at any height.
    if (cell.cell->GetVAlignment() != ovMiddle) {
        tree.button.top = hit.rect.top;
        tree.button.bottom = hit.rect.bottom;
    }
    hit.code = HitTree(tree, point);
    if (hit.code) return;
    if (!cell.format.empty()) {
        hit.code = ovHTCellInside;  // beside all parts
        return;
    }

    RECT rect = tree.content;
    rect.right -= cell.grid.cx;
    if (hit.cell->GetInner()) {
        const std::vector<CellPiece> pieces = LayoutSplit(*hit.cell, Width(rect));
        const CellPiece& piece = PieceAt(pieces, point.x - rect.left);
        // Only the cell becomes the inner one; column and rectangle in the hit stay those of the
        // outer cell.
        hit.cell = piece.cell;
        // Pieces count from the left of the content: content from 40 and a piece at 100 with a
        // width of 60 give 140 to 200. The right edge needs the left one moved first.
        rect.left += piece.left;
        rect.right = rect.left + piece.width;
    }
    hit.code = HitParts(texts, *hit.cell, rect, point, hit);
}
