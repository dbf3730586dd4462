// One cell: the value where an item and a column meet, and whatever else the host gave it.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "model/cell_attributes.h"
#include "model/handle_table.h"
#include "platform/com/variant.h"

class CWindowListColumnInfo;
class CWindowListItem;

// There are many times more cells than anything else, so a cell is its value until more is asked of it.
class CWindowListCell {
public:
    explicit CWindowListCell(CWindowListItem& item) : m_item(item) {}
    CWindowListCell(const CWindowListCell&) = delete;
    CWindowListCell& operator=(const CWindowListCell&) = delete;

    CWindowListItem& GetItem() const { return m_item; }
    long GetColumnIndex() const;                                 // -1 for an inner cell
    CWindowListColumnInfo* GetColumn() const;                    // null for an inner cell
    HCELL GetHandle();                                           // the cell gets its number here; 0 once it is removed
    bool HasHandle() const { return m_more && m_more->handle; }  // somebody outside may know the cell

    const CVariant& GetValue() const { return m_value; }
    void PutValue(CVariant value);

    // As stored; what is shown and what changes with it is in check_states.h.
    long GetState() const { return m_more ? m_more->state : 0; }
    void PutState(long state);

    // What the host set on the cell itself.
    bool IsPlain() const { return !m_more || !m_more->attributes; }  // nothing
    const CellAttributes& Attributes() const;
    CellAttributes& EditAttributes();

    // What holds for the cell: its own setting, else its column's.
    bool IsEnabled() const;
    bool CanEdit() const;
    bool HasCheckBox() const;
    bool HasRadioButton() const;
    bool HasButton() const;
    bool IsButtonAutoWidth() const;
    bool IsSingleLine() const;
    long GetHAlignment() const;
    long GetVAlignment() const;
    long GetValueFormat() const;
    std::wstring GetFormatLevel() const;
    const std::array<long, 5>& GetDrawPartsOrder() const;  // see CCellDrawPartsOrder
    std::shared_ptr<CEditorSettings> GetEditor() const;
    CEditorSettings& NeedOwnEditor();
    std::optional<BarValue> GetBarValue() const;
    bool ShowsCheckValue() const;  // the value itself is a check box

    // True when the item's ActiveX control lies over the cell.
    bool IsControlHostCell(bool anyNegativeWidth) const;

    // A split cell is a chain: this piece, the inner one, and so on.
    CWindowListCell& Split();  // the inner cell, made if there is none
    void Unsplit();
    CWindowListCell* GetInner() const { return m_more ? m_more->inner.get() : nullptr; }
    CWindowListCell* GetParentCell() const { return m_more ? m_more->parent : nullptr; }
    CWindowListCell& GetInnerCell(long steps);  // the last piece when the chain is shorter
    const CWindowListCell& GetSplitRoot() const;

private:
    friend class CItemCells;
    struct More {
        ~More();
        HCELL handle = 0;
        long state = 0;
        CWindowListCell* parent = nullptr;
        std::unique_ptr<CWindowListCell> inner;
        std::unique_ptr<CellAttributes> attributes;
    };
    More& NeedMore();
    bool ColumnSays(long property) const;

    void Release();  // hosts can't name the cell any more, and its radio group lets it go
    void Reset();    // back to a cell that was never touched

    CVariant m_value;
    CWindowListItem& m_item;
    std::unique_ptr<More> m_more;
};

// The cell that a control lies over, in an item that hosts one; else null.
const CWindowListCell* FindControlHostCell(const CWindowListItem& item);
