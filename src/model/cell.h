// One cell: the value where an item and a column meet, and whatever else the host gave it.
#pragma once

#include <memory>

#include "model/cell_attributes.h"
#include "model/handle_table.h"
#include "platform/com/variant.h"

class CWindowListColumnInfo;
class CWindowListItem;

// There are many times more cells than anything else, so a cell is its value until more is asked of it.
class CWindowListCell {
public:
    explicit CWindowListCell(CWindowListItem& item) : m_item(item) {}
    ~CWindowListCell();
    CWindowListCell(const CWindowListCell&) = delete;
    CWindowListCell& operator=(const CWindowListCell&) = delete;

    CWindowListItem& GetItem() const { return m_item; }
    long GetColumnIndex() const;                // -1 for an inner cell
    CWindowListColumnInfo* GetColumn() const;  // null for an inner cell
    HCELL GetHandle();                          // the cell gets its number here

    const CVariant& GetValue() const { return m_value; }
    void PutValue(CVariant value) { m_value = std::move(value); }

    const CellAttributes& Attributes() const;
    CellAttributes& EditAttributes();

    // Back to a cell that was never touched; its number names nothing any more.
    void Reset();

private:
    struct More {
        HCELL handle = 0;
        std::unique_ptr<CellAttributes> attributes;
    };
    More& NeedMore();

    CVariant m_value;
    CWindowListItem& m_item;
    std::unique_ptr<More> m_more;
};
