// The cells of items: their values and captions, their look, what they carry, and how they are split and merged.
#pragma once

#include "model/automation/items_base.h"
#include "model/check_states.h"

namespace COM {

// A setting that hosts read and store as it is.
#define CELL_SETTING(type, name, field)                                                     \
    STDMETHODIMP get_##name(VARIANT item, VARIANT column, type* value) override {           \
        return ReadSetting(item, column, value, [](auto& cell) { return cell.field; });     \
    }                                                                                       \
    STDMETHODIMP put_##name(VARIANT item, VARIANT column, type value) override {            \
        return ChangeSetting(item, column, [&](auto& cell) { Accept(cell.field, value); }); \
    }

// A style reads 1 and not -1, and the lowest bit sets it.
#define CELL_STYLE(name, field)                                                                          \
    STDMETHODIMP get_##name(VARIANT item, VARIANT column, VARIANT_BOOL* value) override {                \
        return ReadSetting(item, column, value, [](auto& cell) { return cell.textFont.field ? 1 : 0; }); \
    }                                                                                                    \
    STDMETHODIMP put_##name(VARIANT item, VARIANT column, VARIANT_BOOL value) override {                 \
        return ChangeSetting(item, column, [&](auto& cell) { cell.textFont.field = value & 1; });        \
    }

class CItemsCells : public virtual CItemsBase {
public:
    STDMETHODIMP get_CellValue(VARIANT item, VARIANT column, VARIANT* value) override;
    STDMETHODIMP put_CellValue(VARIANT item, VARIANT column, VARIANT value) override;
    STDMETHODIMP get_CellCaption(VARIANT item, VARIANT column, BSTR* caption) override;

    STDMETHODIMP get_ItemCell(HITEM item, VARIANT column, HCELL* cell) override;
    STDMETHODIMP get_CellItem(HCELL cell, HITEM* item) override;
    STDMETHODIMP get_Cells(VARIANT column, IUnknown** cells) override;

    CELL_SETTING(VARIANT, CellData, data)
    CELL_SETTING(BSTR, CellToolTip, toolTip)
    CELL_SETTING(VARIANT_BOOL, CellSingleLine, singleLine)
    CELL_SETTING(VARIANT_BOOL, CellHasButton, hasButton)
    CELL_SETTING(VARIANT_BOOL, CellButtonAutoWidth, buttonAutoWidth)
    CELL_SETTING(VARIANT_BOOL, CellHyperLink, hyperLink)
    CELL_SETTING(VAlignmentEnum, CellVAlignment, vAlignment)
    CELL_SETTING(ValueFormatEnum, CellValueFormat, valueFormat)
    CELL_SETTING(long, CellWidth, width)

    CELL_SETTING(long, CellImage, image)
    CELL_SETTING(VARIANT, CellImages, images)
    CELL_SETTING(long, CellPictureWidth, pictureWidth)
    CELL_SETTING(long, CellPictureHeight, pictureHeight)
    STDMETHODIMP get_CellPicture(VARIANT item, VARIANT column, VARIANT* picture) override;
    STDMETHODIMP put_CellPicture(VARIANT item, VARIANT column, VARIANT picture) override;

    CELL_STYLE(CellBold, bold)
    CELL_STYLE(CellItalic, italic)
    CELL_STYLE(CellUnderline, underline)
    CELL_STYLE(CellStrikeOut, strikeout)
    STDMETHODIMP get_CellBackColor(VARIANT item, VARIANT column, OLE_COLOR* colour) override;
    STDMETHODIMP put_CellBackColor(VARIANT item, VARIANT column, OLE_COLOR colour) override;
    STDMETHODIMP ClearCellBackColor(VARIANT item, VARIANT column) override;
    STDMETHODIMP get_CellForeColor(VARIANT item, VARIANT column, OLE_COLOR* colour) override;
    STDMETHODIMP put_CellForeColor(VARIANT item, VARIANT column, OLE_COLOR colour) override;
    STDMETHODIMP ClearCellForeColor(VARIANT item, VARIANT column) override;
    STDMETHODIMP get_CellFont(VARIANT item, VARIANT column, IFontDisp** font) override;
    STDMETHODIMP put_CellFont(VARIANT item, VARIANT column, IFontDisp* font) override;
    STDMETHODIMP putref_CellFont(VARIANT item, VARIANT column, IFontDisp* font) override;
    STDMETHODIMP get_CellHAlignment(VARIANT item, VARIANT column, AlignmentEnum* alignment) override;
    STDMETHODIMP put_CellHAlignment(VARIANT item, VARIANT column, AlignmentEnum alignment) override;
    STDMETHODIMP ClearCellHAlignment(VARIANT item, VARIANT column) override;
    STDMETHODIMP get_CellFormatLevel(VARIANT item, VARIANT column, BSTR* format) override;
    STDMETHODIMP put_CellFormatLevel(VARIANT item, VARIANT column, BSTR format) override;
    STDMETHODIMP get_FormatCell(VARIANT item, VARIANT column, BSTR* formula) override;
    STDMETHODIMP put_FormatCell(VARIANT item, VARIANT column, BSTR formula) override;

    STDMETHODIMP get_CellEnabled(VARIANT item, VARIANT column, VARIANT_BOOL* isEnabled) override;
    STDMETHODIMP put_CellEnabled(VARIANT item, VARIANT column, VARIANT_BOOL isEnabled) override;
    STDMETHODIMP get_CellHasCheckBox(VARIANT item, VARIANT column, VARIANT_BOOL* has) override;
    STDMETHODIMP put_CellHasCheckBox(VARIANT item, VARIANT column, VARIANT_BOOL has) override;
    STDMETHODIMP get_CellHasRadioButton(VARIANT item, VARIANT column, VARIANT_BOOL* has) override;
    STDMETHODIMP put_CellHasRadioButton(VARIANT item, VARIANT column, VARIANT_BOOL has) override;
    STDMETHODIMP get_CellRadioGroup(VARIANT item, VARIANT column, long* group) override;
    STDMETHODIMP put_CellRadioGroup(VARIANT item, VARIANT column, long group) override;
    STDMETHODIMP get_CellState(VARIANT item, VARIANT column, long* state) override;
    STDMETHODIMP put_CellState(VARIANT item, VARIANT column, long state) override;
    STDMETHODIMP get_CellChecked(long radioGroup, HCELL* cell) override;

    STDMETHODIMP get_SplitCell(VARIANT item, VARIANT column, VARIANT* innerCell) override;
    STDMETHODIMP UnsplitCell(VARIANT item, VARIANT column) override;
    STDMETHODIMP get_CellParent(VARIANT item, VARIANT column, VARIANT* cell) override;
    STDMETHODIMP get_InnerCell(VARIANT item, VARIANT column, VARIANT index, VARIANT* cell) override;
    STDMETHODIMP get_CellMerge(VARIANT item, VARIANT column, VARIANT* mergedWith) override;
    STDMETHODIMP put_CellMerge(VARIANT item, VARIANT column, VARIANT columns) override;
    STDMETHODIMP MergeCells(VARIANT first, VARIANT second, VARIANT options) override;
    STDMETHODIMP UnmergeCells(VARIANT cells) override;

    STDMETHODIMP get_CellEditor(VARIANT item, VARIANT column, IEditor** editor) override;
    STDMETHODIMP DeleteCellEditor(VARIANT item, VARIANT column) override;
    STDMETHODIMP get_HasCellEditor(VARIANT item, VARIANT column, VARIANT_BOOL* has) override;
    STDMETHODIMP get_CellEditorVisible(VARIANT item, VARIANT column, EditorVisibleEnum* visible) override;
    STDMETHODIMP put_CellEditorVisible(VARIANT item, VARIANT column, EditorVisibleEnum visible) override;

private:
    template <class Out, class Reading>
    HRESULT ReadSetting(const VARIANT& item, const VARIANT& column, Out* out, Reading read) {
        return ReadCell(item, column, out, [&](CWindowListCell& cell) { return read(cell.Attributes()); });
    }
    template <class Changing>
    HRESULT ChangeSetting(const VARIANT& item, const VARIANT& column, Changing change) {
        return ChangeCell(item, column, [&](CWindowListCell& cell) { change(cell.EditAttributes()); });
    }
};

#undef CELL_SETTING
#undef CELL_STYLE

}  // namespace COM
