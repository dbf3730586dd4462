// One column: its texts, its place and width, what the user may do with it, and what its cells take unless told
// otherwise.
#pragma once

#include <memory>
#include <string>

#include "expression/general_expression.h"
#include "model/column_defaults.h"
#include "model/column_filter.h"
#include "model/draw_parts_order.h"
#include "model/row_numbers.h"
#include "platform/com/variant.h"
#include "platform/drawing/text_font_info.h"

class CEditorSettings;
class CWindowListColumns;

// Whoever changes a column asks the list for the refresh that the change needs.
class CWindowListColumnInfo {
public:
    explicit CWindowListColumnInfo(std::wstring caption = {}) : caption(std::move(caption)) {}
    CWindowListColumnInfo(const CWindowListColumnInfo&) = delete;
    CWindowListColumnInfo& operator=(const CWindowListColumnInfo&) = delete;

    // Null and -1 before the column is added and after it is removed.
    CWindowListColumns* GetColumns() const { return m_columns; }
    long GetIndex() const { return m_index; }            // in the order of adding: by it cells find their column
    long GetPosition() const { return m_position; }      // in the order shown
    long GetRadioGroup() const { return m_radioGroup; }  // of its cells, where the column gives them radio buttons

    std::wstring caption;
    std::wstring htmlCaption;  // shown in place of the caption unless empty
    std::wstring key;
    std::wstring toolTip = L"...";  // "..." shows the caption when it is cut
    CVariant data;
    CVariant levelKey;
    std::wstring formatLevel;
    std::wstring expandColumns;  // those that it opens into, by index: "1,2,3"
    bool displayExpandButton = true;
    std::wstring computedField;
    EXPR::CGeneralExpression formatColumn{{}, CellFormatLanguage()};

    long width = 64;  // pixels
    bool widthAutoResize = false;
    long minWidthAutoResize = 0;
    long maxWidthAutoResize = -1;  // none below 1

    bool visible = true;
    bool comesBack = false;  // hidden by its groups, as long as they last
    bool enabled = true;
    bool selected = false;
    bool allowSizing = true;
    bool allowDragging = true;
    bool allowSort = true;
    bool allowGroupBy = true;
    bool displaySortIcon = true;
    bool defaultSortOrder = false;
    bool partialCheck = false;
    bool fireFormatColumn = false;

    long alignment = 0;
    long headerAlignment = 0;
    long headerImageAlignment = 0;
    long headerImage = 0;  // from 1; 0 is none
    long sortType = 0;
    long autoSearch = 0;
    long boundFieldIndex = -1;  // the field of the recordset it shows
    std::wstring groupByFormatCell = L"value";

    CColumnFilter filter;
    std::wstring customFilter;  // see ReadCustomFilter
    long filterList = 0;        // FilterListEnum
    bool displayFilterButton = false;
    bool displayFilterPattern = true;
    bool displayFilterDate = false;
    bool filterOnType = false;
    double filterBarDropDownWidth = 1;  // a part of the column's own width, or pixels below 0

    CColumnDefaults defaults;
    CCellDrawPartsOrder drawPartsOrder;
    std::shared_ptr<CEditorSettings> editor;  // while it belongs to a list
    TextFontInfo headerFont;

private:
    friend class CWindowListColumns;
    CWindowListColumns* m_columns = nullptr;
    long m_index = -1;
    long m_position = -1;
    long m_radioGroup = 0;
};
