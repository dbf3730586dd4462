/*
 * Works out how far a row is indented and cuts its cell into the tree's part and the rest. Layout
 * and LayoutDivider take the width from GetIndentWidth and leave the geometry to Cut. What is
 * learned about siblings stays in m_haveButtons, so one object serves a whole pass but not a list
 * that has changed since.
 */
#include "cells/tree_layout.h"

#include <algorithm>

#include "cells/list_look.h"
#include "model/columns.h"
#include "model/item_level.h"
#include "model/items.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/icon.h"

namespace {

RECT CentredSquare(const RECT& rect, long size) {
    const long left = rect.left + (Width(rect) - size) / 2;
    const long top = rect.top + (Height(rect) - size) / 2;
    return {left, top, left + size, top + size};
}

}  // namespace

bool IsTopLevel(const CWindowListItem& item) { return !item.GetItems().GetParent(item); }

bool HasChildrenToShow(const CWindowListItem& item) { return item.hasChildren || !item.Children().IsEmpty(); }

// Where DPIScaleX leaves the 2 as it is, this gives 9 / 2 * 2 + 1 = 9; where it makes 3 of it, 11.
long ExpandButtonSize() { return (DPIScaleX(2) * 2 + 5) / 2 * 2 + 1; }

CTreeLayout::CTreeLayout(const IListLook& look) : m_look(look), m_step(DPIScaleX(look.Settings().indent)) {}

bool CTreeLayout::NeedsButtonSpace(const CWindowListItem& item) {
    if (m_look.Settings().linesAtRoot != ovGroupLinesOutside) return true;
    const CWindowListItem* parent = item.GetItems().GetParent(item);
    if (!parent) return true;
    // Siblings share one answer, so they stay aligned. The first of them to ask inserts the entry
    // and goes through the children; the others find it.
    const auto [known, isNew] = m_haveButtons.try_emplace(parent, false);
    if (isNew) {
        const CItemList& siblings = parent->Children();
        known->second = std::any_of(siblings.begin(), siblings.end(), [](const CWindowListItem* sibling) {
            return !sibling->IsDivider() && sibling->height > 0 && HasChildrenToShow(*sibling);
        });
    }
    return known->second;
}

long CTreeLayout::GetIndentWidth(const CWindowListItem& item) {
    if (m_look.Items().Locked().IsLocked(item)) return 0;  // it is no part of the tree
    const ListSettings& settings = m_look.Settings();
    const bool showsTree = settings.hasLines != ovNoLine || settings.hasButtons != ovNoButtons;
    long steps = std::max(LevelOf(item) + m_look.LevelsDeeper(), 0L);
    if (settings.linesAtRoot != ovNoLinesAtRoot && showsTree) steps++;
    // On level 2, with a step of 20 and nothing added by LevelsDeeper, the step for the root makes
    // 3, or 60 pixels. Without room for a button 2 remain, or 40.
    if (!NeedsButtonSpace(item)) steps = std::max(steps - 1, 0L);
    return steps * m_step;
}

bool CTreeLayout::HasExpandButton(const CWindowListItem& item) const {
    const ListSettings& settings = m_look.Settings();
    if (settings.hasButtons == ovNoButtons || !HasChildrenToShow(item)) return false;
    return settings.linesAtRoot != ovNoLinesAtRoot || !IsTopLevel(item);
}

// A cell from 0 to 200 with an indent of 40 and a step of 20 leaves 40 to 200 as content and puts
// the button's step at 20 to 40. On the right the content is 0 to 160 and the step 160 to 180.
TreeCell CTreeLayout::Cut(const RECT& cell, long indent, bool isOnRight) const {
    TreeCell tree = {.content = cell, .step = cell, .isOnRight = isOnRight};
    if (isOnRight) {
        tree.content.right = cell.right - indent;
        tree.step.left = tree.content.right;
        tree.step.right = tree.step.left + m_step;
    } else {
        tree.content.left = cell.left + indent;
        tree.step.right = tree.content.left;
        tree.step.left = tree.step.right - m_step;
    }
    const bool isIcon = m_look.Settings().hasButtons == ovCustom;
    tree.button = CentredSquare(tree.step, std::min(isIcon ? DefaultIconSize().cx : ExpandButtonSize(), m_step));
    return tree;
}

TreeCell CTreeLayout::Layout(const CWindowListItem& item, const RECT& cell) {
    const CWindowListColumnInfo* column = item.GetItems().GetColumns().GetColumn(m_look.Items().settings.treeColumn);
    const long indent = GetIndentWidth(item);
    TreeCell tree = Cut(cell, indent, column && column->alignment == RightAlignment);
    // With no indent the step lies outside the cell, so there is no place for a button.
    tree.hasButton = indent > 0 && HasExpandButton(item);
    return tree;
}

TreeCell CTreeLayout::LayoutDivider(const CWindowListItem& item, const RECT& row, bool isGroup, long alignment) {
    if (!isGroup && alignment == CenterAlignment) return {.content = row};
    const bool hasButton = isGroup && m_look.Settings().hasButtons != ovNoButtons && HasChildrenToShow(item);
    // Unlike in Layout, the button gets a step of its own on top of the indent.
    const long indent = GetIndentWidth(item) + (hasButton ? m_step : 0);
    TreeCell tree = Cut(row, indent, alignment == RightAlignment);
    tree.hasButton = hasButton;
    return tree;
}
