/*
 * Lays out the tree lines of one row as vertical and horizontal pieces and paints them in a second
 * step. LayOutTreeLines hands the row to a short-lived CLinesOfRow, which adds the row's own
 * lines, then those that pass through it on behalf of its ancestors. All pieces go through Add,
 * which leaves out the button. Rows are handled one at a time, so a line that looks continuous is
 * made of pieces that must meet at the rows' edges.
 */
#include "cells/tree_lines.h"

#include <algorithm>

#include "cells/list_look.h"
#include "model/items.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern_line.h"

namespace {

// Also asked of rows at the top level, for which item.GetParent() has to give a parent too,
// although CWindowListItems::GetParent gives none.
bool HasNext(const CWindowListItem& item) { return item.GetParent()->Children().Next(item); }
bool HasPrevious(const CWindowListItem& item) { return item.GetParent()->Children().Prev(item); }
bool IsOpenGroup(const CWindowListItem& item) { return item.IsExpanded() && !item.Children().IsEmpty(); }

// Built for a single call of LayOut, which moves the lines out. Ends are inclusive: m_bottom is
// the last pixel row of the cell. It keeps references to the layout, the item and the tree cell,
// which must outlive it.
class CLinesOfRow {
public:
    CLinesOfRow(CTreeLayout& layout, const CWindowListItem& item, const TreeCell& tree, const RECT& cell)
        : m_layout(layout),
          m_item(item),
          m_tree(tree),
          m_settings(layout.Look().Settings()),
          m_top(cell.top),
          m_bottom(cell.bottom - 1),
          m_x(Middle(tree.button.left, tree.button.right)),
          m_y(Middle(tree.button.top, tree.button.bottom)),
          m_toText(tree.isOnRight ? -layout.Step() : layout.Step()) {}

    std::vector<TreeLine> LayOut(long contentBottom) {
        if (!IsTopLevel(m_item) || m_settings.linesAtRoot != ovNoLinesAtRoot) {
            if (HasGroupBrackets()) {
                AddBracket();
            } else {
                AddLineToChildren(contentBottom);
                AddConnector();
                AddLineToSiblings();
            }
        }
        AddLinesOfAncestors();
        return std::move(m_lines);
    }

private:
    static long Middle(long from, long to) { return from + (to - from) / 2; }

    LinesAtRootEnum Style() const { return m_settings.linesAtRoot; }
    // Square brackets hold the children of an item together.
    bool HasGroupBrackets() const { return Style() >= ovGroupLinesInside; }
    // Rows at the top have buttons in place of lines, unless these are asked for.
    bool HasLinesAt(const CWindowListItem& item) const {
        return !IsTopLevel(item) || m_settings.hasButtons == ovNoButtons || Style() == ovLinesAtRoot;
    }

    void AddLineToChildren(long contentBottom) {
        if (!m_item.IsExpanded() || !HasChildrenToShow(m_item)) return;
        if (Style() == ovGroupLines) {  // it runs on beside all of them
            AddVertical(m_x, m_y, m_bottom);
        } else {
            // Stands one step further in, below the content, but at least a button's size below
            // the middle: with the middle at 10, a button of 9 and content down to 15 it starts at
            // 19. If that is past the row's end, Add drops it.
            AddVertical(m_x + m_toText, std::max(contentBottom, m_y + ExpandButtonSize()), m_bottom);
        }
    }

    void AddConnector() {
        if (!HasLinesAt(m_item)) return;
        if (Style() == ovGroupLines && (m_tree.hasButton || !IsOpenGroup(m_item))) return;
        // A step from 20 to 40 with its middle at 29 gives a line from 29 to 38. The comparison
        // with m_x keeps the end from falling behind the middle when the step is narrow.
        const long end = m_tree.isOnRight ? std::min(m_tree.step.left + 1, m_x) : std::max(m_tree.step.right - 2, m_x);
        AddHorizontal(m_x, end, m_y);
    }

    void AddLineToSiblings() {
        if (Style() == ovGroupLines) return;
        const bool isTop = IsTopLevel(m_item);
        // Below the top level a row's parent stands above it.
        const bool fromAbove = !isTop || (Style() == ovLinesAtRoot && HasPrevious(m_item));
        const bool toBelow = isTop && Style() == ovGroupLinesAtRoot ? IsOpenGroup(m_item) : HasNext(m_item);
        // A last child thus gets a line from the top to its middle, where it meets the connector.
        if (fromAbove || toBelow) AddVertical(m_x, fromAbove ? m_top : m_y, toBelow ? m_bottom : m_y);
    }

    long BracketOf(const CWindowListItem& item, long x) const {
        return Style() == ovGroupLinesOutside && !IsTopLevel(item) && m_layout.NeedsButtonSpace(item) ? x - m_toText
                                                                                                      : x;
    }

    void AddBracket() {
        if (!HasLinesAt(m_item) || m_item.GetParent()->Children().Count() < 2) return;
        const bool isFirst = !HasPrevious(m_item);
        const bool isLast = !HasNext(m_item);
        const long x = BracketOf(m_item, m_x);
        AddVertical(x, isFirst ? m_y : m_top, isLast ? m_y : m_bottom);
        if (isFirst || isLast || Style() == ovGroupLinesInside) {
            // With a step of 20 the arm reaches 20 / 2 - 2 = 8 pixels towards the text, and as
            // many to the left when the tree is on the right.
            AddHorizontal(x, x + m_toText / 2 - (m_tree.isOnRight ? -2 : 2), m_y);
        }
    }

    void AddLinesOfAncestors() {
        CWindowListItems& items = m_item.GetItems();
        long x = m_x;
        const CWindowListItem* child = &m_item;
        for (const CWindowListItem* a = items.GetParent(m_item); a; child = a, a = items.GetParent(*a)) {
            // An item without room for a button stands a step nearer to the root than its level says.
            if (m_layout.NeedsButtonSpace(*child)) x -= m_toText;
            // From a child with room for a button to a parent without it there are two steps; from
            // a child without it to a parent with it there is none.
            if (!m_layout.NeedsButtonSpace(*a)) x -= m_toText;
            // Skipped only after x was moved, since the ancestors further out are placed from it.
            if (a->IsDivider()) continue;  // its own row has no lines that could go on here
            if (Style() == ovGroupLines) {
                AddVertical(x, m_top, m_bottom);
            } else if (!IsTopLevel(*a)) {
                if (HasNext(*a)) AddVertical(BracketOf(*a, x), m_top, m_bottom);
            } else if (Style() == ovGroupLinesAtRoot) {
                AddLineOfGroup(x);
            } else if (Style() != ovNoLinesAtRoot && HasNext(*a) && (!HasGroupBrackets() || HasLinesAt(*a))) {
                AddVertical(x, m_top, m_bottom);
            }
        }
    }

    // It runs beside all rows of the group and closes below the last one.
    void AddLineOfGroup(long x) {
        const CWindowListItem* next = GetNextVisible(m_item);
        // The group closes when no row follows, or one of the top level. With ovThinLine painting
        // adds a pixel on each side, so the closing line is raised by one to stay within the row.
        if (!next || IsTopLevel(*next)) {
            AddHorizontal(x - m_toText / 2, x, m_settings.hasLines == ovThinLine ? m_bottom - 1 : m_bottom);
        }
        AddVertical(x, m_top, m_bottom);
    }

    // The button stands free: lines leave it out.
    void AddVertical(long x, long from, long to) { Add(true, x, from, to, m_tree.button.top, m_tree.button.bottom); }
    void AddHorizontal(long from, long to, long y) {
        Add(false, y, std::min(from, to), std::max(from, to), m_tree.button.left, m_tree.button.right);
    }
    void Add(bool isVertical, long at, long from, long to, long buttonFrom, long buttonTo) {
        const RECT& button = m_tree.button;
        const bool meetsButton = m_tree.hasButton && (isVertical ? at >= button.left && at < button.right
                                                                 : at >= button.top && at < button.bottom);
        const auto add = [&](long first, long last) {
            if (first <= last) m_lines.push_back({isVertical, at, first, last});
        };
        // A vertical line from 0 to 19 that meets a button with its top at 5 and its bottom at 14
        // becomes 0 to 4 and 14 to 19. One that starts at 9, within the button, keeps 14 to 19,
        // since its first piece would end before it begins.
        if (!meetsButton || to < buttonFrom || from >= buttonTo) {
            add(from, to);
        } else {
            add(from, buttonFrom - 1);
            add(buttonTo, to);
        }
    }

    CTreeLayout& m_layout;
    const CWindowListItem& m_item;
    const TreeCell& m_tree;
    const ListSettings& m_settings;
    const long m_top;
    const long m_bottom;
    const long m_x;  // the middle of the button's room
    const long m_y;
    const long m_toText;  // a step of the indentation, with its direction
    std::vector<TreeLine> m_lines;
};

}  // namespace

std::vector<TreeLine> LayOutTreeLines(CTreeLayout& layout, const CWindowListItem& item, const TreeCell& tree,
                                      const RECT& cell, long contentBottom) {
    // Without an indent, as for a locked item, the row has no room for lines.
    if (layout.Look().Settings().hasLines == ovNoLine || layout.GetIndentWidth(item) <= 0) return {};
    return CLinesOfRow(layout, item, tree, cell).LayOut(contentBottom);
}

void PaintTreeLines(HDC dc, const std::vector<TreeLine>& lines, const IListLook& look) {
    const ListSettings& settings = look.Settings();
    const COLORREF colour = ColourValue(settings.treeLineColor);
    const LinePattern pattern = settings.hasLines == ovDotLine ? LinePattern::Dots : LinePattern::Solid;
    const long thickness = settings.hasLines == ovThinLine ? 1 : 0;  // on each side
    for (const TreeLine& line : lines) {
        // With ovThinLine a line at 29 is drawn at 28, 29 and 30. Its ends aren't widened; they
        // are passed as to + 1 because a TreeLine includes its last pixel.
        for (long at = line.at - thickness; at <= line.at + thickness; at++) {
            if (line.isVertical) {
                DrawLineV(dc, at, line.from, line.to + 1, colour, pattern);
            } else {
                DrawLineH(dc, line.from, line.to + 1, at, colour, pattern);
            }
        }
    }
}
