/*
 * Lets hosts read and change single cells, named by item and column or by a handle alone. The
 * helpers of the base class find the cell, run a small function on it and, after a change, repaint
 * its item's row; merging concerns the layout and opens a refresh scope of its own. Values and
 * captions take into account what is being typed in an open editor. Editors of cells are handed
 * out as objects that refer to the cell's settings.
 */
#include "model/automation/items_cells.h"

#include <algorithm>
#include <map>

#include "model/automation/editor.h"
#include "model/automation/font_copy.h"
#include "model/automation/host_array.h"
#include "model/cell_caption.h"
#include "model/merged_cells.h"
#include "platform/com/enumerator.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/picture.h"

namespace COM {

HRESULT CItemsCells::get_CellValue(VARIANT item, VARIANT column, VARIANT* value) {
    return ReadCell(item, column, value, [&](CWindowListCell& cell) {
        // What is typed in an open editor comes before the value of the cell.
        const VARIANT* typed = List().Editing().GetTypedValue(cell);
        return typed ? CVariant(*typed) : GetCurrentValue(cell);
    });
}

HRESULT CItemsCells::put_CellValue(VARIANT item, VARIANT column, VARIANT value) {
    return Call([&] {
        CWindowListCell* cell = FindCell(item, column);
        // ChangeCell would do nothing without a cell, but here the host is told by E_HANDLE.
        if (!cell) return E_HANDLE;
        EditValue(*cell, CHostValue(value));
        return S_OK;
    });
}

HRESULT CItemsCells::get_CellCaption(VARIANT item, VARIANT column, BSTR* caption) {
    return ReadCell(item, column, caption, [&](CWindowListCell& cell) {
        if (!List().Editing().IsOpenOn(cell)) return GetCaptionText(cell);
        // Nothing uses `typed` by name, but it has to live until the caption is made: while it
        // exists, captions are read with the open editor's input.
        const CTypedReading typed(Items().captions, List().Editing());
        return GetCaptionText(cell);
    });
}

HRESULT CItemsCells::get_ItemCell(HITEM item, VARIANT column, HCELL* cell) {
    // Starts as true, so that a failure before the body runs, such as a missing list, is returned
    // as it is and not reported as a missing column.
    bool hasColumn = true;
    const HRESULT result = Call([&] {
        const long index = FindColumn(column).index;
        hasColumn = index >= 0;
        if (!hasColumn || !cell) return E_POINTER;
        const CWindowListItem* found = FindItem(item);
        if (!found) return E_POINTER;
        // An item without a cell in this column isn't an error; the handle is then 0.
        CWindowListCell* named = found->GetCell(index);
        *cell = named ? named->GetHandle() : 0;
        return S_OK;
    });
    return hasColumn ? result : FailWithText(DISP_E_EXCEPTION, L"Column not found.");
}

HRESULT CItemsCells::get_CellItem(HCELL cell, HITEM* item) {
    return Call([&] {
        const CWindowListCell* found = Items().FindCell(cell);
        if (!found || !item) return E_HANDLE;
        *item = found->GetItem().GetHandle();
        return S_OK;
    });
}

HRESULT CItemsCells::get_Cells(VARIANT column, IUnknown** cells) {
    return Read(cells, [&] {
        std::vector<CVariant> handles;
        const long index = FindColumn(column).index;
        for (CWindowListItem* item : Items().Storage()) {
            // An unknown column gives an empty enumeration.
            if (index < 0) break;
            CWindowListCell* cell = item->GetCell(index);
            // A 0 stands in for a missing cell, so that the handles stay in step with the items.
            handles.emplace_back(cell ? cell->GetHandle() : 0);
        }
        return EnumerateVariants(std::move(handles));
    });
}

HRESULT CItemsCells::get_CellPicture(VARIANT item, VARIANT column, VARIANT* picture) {
    return ReadSetting(item, column, picture, [](auto& cell) { return cell.picture; });
}

HRESULT CItemsCells::put_CellPicture(VARIANT item, VARIANT column, VARIANT picture) {
    return ChangeSetting(item, column, [&](auto& cell) {
        const ComPtr<IPictureDisp> loaded = PictureFromValue(picture, List().OriginOfTexts());
        // A value that yields no picture clears the cell's own. The cast selects the variant that
        // holds an object, as hosts expect a picture.
        cell.picture = loaded ? CVariant(static_cast<IDispatch*>(loaded.Get())) : CVariant();
    });
}

HRESULT CItemsCells::get_CellBackColor(VARIANT item, VARIANT column, OLE_COLOR* colour) {
    return ReadCell(item, column, colour, [&](CWindowListCell& cell) {
        // The cell's own colour comes first, then the one of its item, then the list's. The text
        // colour is looked up in the same order.
        return cell.Attributes().textFont.backColour.value_or(GetBackColour(cell.GetItem()));
    });
}

HRESULT CItemsCells::put_CellBackColor(VARIANT item, VARIANT column, OLE_COLOR colour) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.backColour = colour; });
}

HRESULT CItemsCells::ClearCellBackColor(VARIANT item, VARIANT column) {
    // Without a colour of its own the cell shows its item's again. Setting that same colour
    // instead would fix it, and later changes to the item wouldn't reach the cell.
    return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.backColour.reset(); });
}

HRESULT CItemsCells::get_CellForeColor(VARIANT item, VARIANT column, OLE_COLOR* colour) {
    return ReadCell(item, column, colour, [&](CWindowListCell& cell) {
        return cell.Attributes().textFont.foreColour.value_or(GetForeColour(cell.GetItem()));
    });
}

HRESULT CItemsCells::put_CellForeColor(VARIANT item, VARIANT column, OLE_COLOR colour) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.foreColour = colour; });
}

HRESULT CItemsCells::ClearCellForeColor(VARIANT item, VARIANT column) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.foreColour.reset(); });
}

HRESULT CItemsCells::get_CellFont(VARIANT item, VARIANT column, IFontDisp** font) {
    return ReadSetting(item, column, font, [](auto& cell) { return cell.textFont.font; });
}

HRESULT CItemsCells::put_CellFont(VARIANT item, VARIANT column, IFontDisp* font) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.font = CopyFont(font); });
}

HRESULT CItemsCells::putref_CellFont(VARIANT item, VARIANT column, IFontDisp* font) {
    // The cell shares the host's object here, so later changes to that font apply to the cell too;
    // put_CellFont stores a copy.
    return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.font = font; });
}

HRESULT CItemsCells::get_CellHAlignment(VARIANT item, VARIANT column, AlignmentEnum* alignment) {
    // An alignment that isn't set also reads as left, so a host can't tell the two apart.
    return ReadSetting(item, column, alignment, [](auto& cell) { return cell.hAlignment.value_or(LeftAlignment); });
}

HRESULT CItemsCells::put_CellHAlignment(VARIANT item, VARIANT column, AlignmentEnum alignment) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.hAlignment = alignment; });
}

HRESULT CItemsCells::ClearCellHAlignment(VARIANT item, VARIANT column) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.hAlignment.reset(); });
}

HRESULT CItemsCells::get_CellFormatLevel(VARIANT item, VARIANT column, BSTR* format) {
    return ReadSetting(item, column, format, [](auto& cell) { return cell.formatLevel.value_or(L""); });
}

HRESULT CItemsCells::put_CellFormatLevel(VARIANT item, VARIANT column, BSTR format) {
    return ChangeSetting(item, column, [&](auto& cell) {
        // A null text removes the cell's own format, while an empty text that isn't null is stored
        // as an empty format. get_CellFormatLevel answers both with an empty text.
        cell.formatLevel.reset();
        if (format) cell.formatLevel = ViewOf(format);
    });
}

HRESULT CItemsCells::get_FormatCell(VARIANT item, VARIANT column, BSTR* formula) {
    return ReadSetting(item, column, formula, [](auto& cell) { return cell.formatCell.GetExpression(); });
}

HRESULT CItemsCells::put_FormatCell(VARIANT item, VARIANT column, BSTR formula) {
    return ChangeSetting(item, column,
                         [&](auto& cell) { cell.formatCell.SetExpression(std::wstring(ViewOf(formula))); });
}

HRESULT CItemsCells::get_CellEnabled(VARIANT item, VARIANT column, VARIANT_BOOL* isEnabled) {
    // Asks the cell and not its attribute `enabled`, which is all that put_CellEnabled writes. The
    // check box and the radio button are read in the same way.
    return ReadCell(item, column, isEnabled, &CWindowListCell::IsEnabled);
}

HRESULT CItemsCells::put_CellEnabled(VARIANT item, VARIANT column, VARIANT_BOOL isEnabled) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.enabled = isEnabled != 0; });
}

HRESULT CItemsCells::get_CellHasCheckBox(VARIANT item, VARIANT column, VARIANT_BOOL* has) {
    return ReadCell(item, column, has, &CWindowListCell::HasCheckBox);
}

HRESULT CItemsCells::put_CellHasCheckBox(VARIANT item, VARIANT column, VARIANT_BOOL has) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.hasCheckBox = has != 0; });
}

HRESULT CItemsCells::get_CellHasRadioButton(VARIANT item, VARIANT column, VARIANT_BOOL* has) {
    return ReadCell(item, column, has, &CWindowListCell::HasRadioButton);
}

HRESULT CItemsCells::put_CellHasRadioButton(VARIANT item, VARIANT column, VARIANT_BOOL has) {
    return ChangeSetting(item, column, [&](auto& cell) { cell.hasRadioButton = has != 0; });
}

HRESULT CItemsCells::get_CellRadioGroup(VARIANT item, VARIANT column, long* group) {
    return ReadCell(item, column, group, GetRadioGroup);
}

HRESULT CItemsCells::put_CellRadioGroup(VARIANT item, VARIANT column, long group) {
    return ChangeCell(item, column, [&](CWindowListCell& cell) { SetRadioGroup(cell, group); });
}

HRESULT CItemsCells::get_CellState(VARIANT item, VARIANT column, long* state) {
    return ReadCell(item, column, state, GetCheckState);
}

HRESULT CItemsCells::put_CellState(VARIANT item, VARIANT column, long state) {
    return ChangeCell(item, column, [&](CWindowListCell& cell) { SetCheckState(cell, state); });
}

HRESULT CItemsCells::get_CellChecked(long radioGroup, HCELL* cell) {
    // The return type is spelled out because the plain 0 and a handle needn't have the same type.
    return Read(cell, [&]() -> HCELL {
        const CWindowListRadioGroup* group = Items().RadioGroups().FindGroup(radioGroup);
        if (!group || group->checked.empty()) return 0;
        const auto position = [&](const CWindowListCell* cell) { return group->cells.PositionOf(cell); };
        // If several cells of the group are checked, the one that comes first in the group wins:
        // with checked cells at positions 4 and 1 it is the one at 1. An unknown group, or one
        // with nothing checked, has answered 0 before.
        return (*std::ranges::min_element(group->checked, {}, position))->GetHandle();
    });
}

HRESULT CItemsCells::get_SplitCell(VARIANT item, VARIANT column, VARIANT* innerCell) {
    // Reading this property changes the list: it splits the cell and answers with the handle of
    // the inner one. Hence it goes through ChangeCell, which repaints the row, and a null
    // `innerCell` is allowed for hosts that only want the split.
    return ChangeCell(item, column, [&](CWindowListCell& cell) {
        CWindowListCell& inner = cell.Split();
        if (innerCell) Answer(innerCell, CVariant(inner.GetHandle()));
    });
}

HRESULT CItemsCells::UnsplitCell(VARIANT item, VARIANT column) {
    return ChangeCell(item, column, [](CWindowListCell& cell) { cell.Unsplit(); });
}

HRESULT CItemsCells::get_CellParent(VARIANT item, VARIANT column, VARIANT* cell) {
    return ReadCell(item, column, cell, [](CWindowListCell& inner) {
        CWindowListCell* parent = inner.GetParentCell();
        // A cell that has no parent answers 0, not an error.
        return CVariant(parent ? parent->GetHandle() : 0);
    });
}

HRESULT CItemsCells::get_InnerCell(VARIANT item, VARIANT column, VARIANT index, VARIANT* cell) {
    return ReadCell(item, column, cell, [&](CWindowListCell& root) {
        return CVariant(root.GetInnerCell(VariantToLong(CHostValue(index))).GetHandle());
    });
}

HRESULT CItemsCells::get_CellMerge(VARIANT item, VARIANT column, VARIANT* mergedWith) {
    return ReadSetting(item, column, mergedWith, [](auto& cell) { return CVariant(cell.merge); });
}

HRESULT CItemsCells::put_CellMerge(VARIANT item, VARIANT column, VARIANT columns) {
    return ChangeCell(item, column, [&](CWindowListCell& cell) {
        // ChangeCell repaints only the row, but a merge needs a new layout. The scope covers the
        // whole loop, however many columns are given.
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Layout);
        for (const CVariant& value : ReadValues(columns)) {
            const long index = VariantToLong(value);
            CWindowListCell* other = cell.GetItem().GetCell(index);
            if (other) SetMergedWith(*other, cell.GetColumnIndex());
            // For a cell in column 0 and the columns 1 and 2, the cells in 1 and 2 are merged with
            // 0, and the cell itself gets 0 as well. A negative number sets the cell's own merge
            // to -1, which undoes it. A number that has no cell in this item changes nothing.
            if (other || index < 0) SetMergedWith(cell, index < 0 ? -1 : cell.GetColumnIndex());
        }
    });
}

namespace {

using CellsByItem = std::map<CWindowListItem*, std::vector<CWindowListCell*>>;

// Sorts cells by their items, because cells are merged within one item. `handles` may be an array
// or a single handle; unknown handles are skipped, and one given twice is entered twice.
void AddCells(CellsByItem& cells, const CWindowListItems& items, const VARIANT& handles) {
    for (const CVariant& handle : ReadValues(handles)) {
        CWindowListCell* cell = items.FindCell(VariantToLong(handle));
        if (cell) cells[&cell->GetItem()].push_back(cell);
    }
}

}  // namespace

HRESULT CItemsCells::MergeCells(VARIANT first, VARIANT second, VARIANT) {
    return Call([&] {
        CellsByItem cells;
        AddCells(cells, Items(), first);
        // Both arguments go into the same map. If `first` names cells of items A and B and
        // `second` another cell of A, then A's two cells are merged with each other, and B's is
        // passed on alone.
        AddCells(cells, Items(), second);
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Layout);
        // The `::` is needed because the member of the same name hides the free function.
        for (const auto& [item, ofItem] : cells) ::MergeCells(ofItem);
    });
}

HRESULT CItemsCells::UnmergeCells(VARIANT handles) {
    return Call([&] {
        CellsByItem cells;
        AddCells(cells, Items(), handles);
        // Opened after the handles are resolved, so that the changes to all items share one scope.
        const CRefreshScope refresh(List().RefreshLock(), Refresh::Layout);
        for (const auto& [item, ofItem] : cells) ::UnmergeCells(ofItem);
    });
}

HRESULT CItemsCells::get_CellEditor(VARIANT item, VARIANT column, IEditor** editor) {
    if (!editor) return E_POINTER;
    *editor = nullptr;
    return Call([&] {
        CWindowListCell* cell = FindCell(item, column);
        if (!cell) return;
        // Asking is enough to give the cell an editor of its own, so that the host's changes apply
        // to this cell. The object refers to the settings weakly and stops working once
        // DeleteCellEditor has dropped them.
        cell->NeedOwnEditor();
        *editor = MakeObject<CEditor>(cell->GetEditor(), Link()).Detach();
    });
}

HRESULT CItemsCells::DeleteCellEditor(VARIANT item, VARIANT column) {
    return ChangeCell(item, column, [&](CWindowListCell& cell) {
        // Looks at the attributes for reading first, so that a cell without an editor isn't opened
        // for a change.
        if (!cell.Attributes().editor) return;
        // The cell lets go of the settings before the editor is closed, and `before` keeps them
        // alive until CloseEditorOf is done with them.
        const auto before = std::exchange(cell.EditAttributes().editor, nullptr);
        List().Editing().CloseEditorOf(*before);
    });
}

HRESULT CItemsCells::get_HasCellEditor(VARIANT item, VARIANT column, VARIANT_BOOL* has) {
    // True only for an editor of the cell's own.
    return ReadSetting(item, column, has, [](auto& cell) { return cell.editor != nullptr; });
}

HRESULT CItemsCells::get_CellEditorVisible(VARIANT item, VARIANT column, EditorVisibleEnum* visible) {
    return ReadSetting(item, column, visible, [](auto& cell) { return cell.editorVisible; });
}

HRESULT CItemsCells::put_CellEditorVisible(VARIANT item, VARIANT column, EditorVisibleEnum visible) {
    return ChangeCell(item, column, [&](CWindowListCell& cell) {
        cell.EditAttributes().editorVisible = visible;
        // An editor that is open on the cell can't stay once it is hidden, and what was typed in
        // it is dropped. Editors open on other cells aren't touched.
        if (visible == ovEditorHidden && List().Editing().IsOpenOn(cell)) List().Editing().Discard();
    });
}

}  // namespace COM
