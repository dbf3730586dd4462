// One column: its texts, its place and width, what the user may do with it, and what its cells take unless told otherwise.
#pragma once

#include <memory>
#include <string>

#include "model/column_defaults.h"
#include "platform/com/variant.h"

class CWindowListColumns;

// Whoever changes a column asks the list for the refresh that the change needs.
class CWindowListColumnInfo {
public:
    explicit CWindowListColumnInfo(std::wstring caption = {}) : caption(std::move(caption)) {}
    CWindowListColumnInfo(const CWindowListColumnInfo&) = delete;
    CWindowListColumnInfo& operator=(const CWindowListColumnInfo&) = delete;

    // Null and -1 before the column is added and after it is removed.
    CWindowListColumns* GetColumns() const { return m_columns; }
    long GetIndex() const { return m_index; }        // in the order of adding: by it cells find their column
    long GetPosition() const { return m_position; }  // in the order shown

    std::wstring caption;
    std::wstring htmlCaption;  // shown in place of the caption unless empty
    std::wstring key;
    std::wstring toolTip = L"...";  // "..." shows the caption when it is cut
    CVariant data;
    CVariant levelKey;
    std::wstring formatLevel;
    std::wstring computedField;

    long width = 64;  // pixels
    bool widthAutoResize = false;
    long minWidthAutoResize = 0;
    long maxWidthAutoResize = -1;  // none below 1

    bool visible = true;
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
    std::wstring groupByTotalFormula = L"count(current,rec,1)";
    std::wstring groupByFormatCell = L"value";

    CColumnDefaults defaults;

private:
    friend class CWindowListColumns;
    CWindowListColumns* m_columns = nullptr;
    long m_index = -1;
    long m_position = -1;
};
