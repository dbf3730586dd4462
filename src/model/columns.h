// The columns of a list in two orders: by index, as they were added, and by position, as they are shown.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/column.h"
#include "model/editor/editor_options.h"
#include "model/observers.h"
#include "platform/com/bstr.h"

struct IListOwner;

class CWindowListColumns {
public:
    explicit CWindowListColumns(IListOwner& owner) : m_owner(owner) {}
    ~CWindowListColumns();

    // A column outlives its removal as long as somebody else, such as a host, holds it.
    std::shared_ptr<CWindowListColumnInfo> NewColumn(std::wstring_view caption);
    void AddColumn(std::shared_ptr<CWindowListColumnInfo> column);
    void RemoveColumn(CWindowListColumnInfo& column);
    void Clear();

    long GetCount() const { return static_cast<long>(m_columns.size()); }
    bool IsValidIndex(long index) const { return index >= 0 && index < GetCount(); }
    CWindowListColumnInfo* GetColumn(long index) const;  // null for an index out of range
    CWindowListColumnInfo* GetAtPosition(long position) const;
    std::shared_ptr<CWindowListColumnInfo> Share(long index) const;

    // A text names a caption or a key, in the letters' own case; what names none may still be an index. -1 when not
    // found.
    long FindColumn(const VARIANT& key) const;
    long FindByCaptionOrKey(std::wstring_view text) const;
    // For a setting that names a column: the first one stands for those that aren't there. Below 0 is none.
    long IndexOrFirst(long number) const { return number < GetCount() || m_columns.empty() ? number : 0; }

    // A position below 0 means the first place, one beyond the end the last.
    void MoveColumn(long index, long position);
    void ReverseOrder();
    bool IsReversed() const { return m_isReversed; }        // the first to be read stands last
    std::vector<long> GetOrder() const { return m_order; }  // their indexes, as they are shown
    void SetOrder(std::vector<long> order);                 // each of them once

    bool haveFamiliesChanged = false;  // see SettleFamilies

    // The shown columns from left to right and back. Null starts at the edge, and is the answer at the other one.
    CWindowListColumnInfo* NextVisible(const CWindowListColumnInfo* column) const { return Step(column, +1, false); }
    CWindowListColumnInfo* PrevVisible(const CWindowListColumnInfo* column) const { return Step(column, -1, false); }
    // The same, passing over those that the user may not resize.
    CWindowListColumnInfo* NextSizable(const CWindowListColumnInfo* column) const { return Step(column, +1, true); }
    CWindowListColumnInfo* PrevSizable(const CWindowListColumnInfo* column) const { return Step(column, -1, true); }
    long GetVisibleWidth() const;
    // A column that sizes itself takes the width of its content within its limits instead.
    void SetWidth(CWindowListColumnInfo& column, long width);
    bool FitWidth(CWindowListColumnInfo& column, long width);  // the same for the layout itself; true when it changed
    long FittedWidth(const CWindowListColumnInfo& column, long width) const;  // that it would have

    CObservers<IColumnObserver>& Observers() { return m_observers; }

    CEditorOptions editorOptions;  // what new editors begin with

private:
    CWindowListColumnInfo* Step(const CWindowListColumnInfo* from, int step, bool wantSizable) const;
    void NumberPositions();

    IListOwner& m_owner;
    std::vector<std::shared_ptr<CWindowListColumnInfo>> m_columns;
    std::vector<long> m_order;  // position → index
    bool m_isReversed = false;
    bool m_isClearing = false;
    long m_nextRadioGroup = -2;  // hosts number their groups upwards, and -1 is no group
    CObservers<IColumnObserver> m_observers;
};
