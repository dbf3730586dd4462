// A column as hosts know it. It stores and reads its settings also after it left the list, and after the list's end.
#pragma once

#include <memory>

#include "model/automation/list_link.h"
#include "model/list_model.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/property.h"

namespace COM {

// A setting that hosts read and store as it is; the last argument is what a change needs.
#define COLUMN_SETTING(type, name, field, refresh) \
    PROPERTY(type, name, m_column->field, Accept(m_column->field, value), refresh)

// A style of the header reads 1 and not -1, and the lowest bit sets it.
#define HEADER_STYLE(name, field) \
    PROPERTY(VARIANT_BOOL, name, m_column->headerFont.field ? 1 : 0, m_column->headerFont.field = value & 1, Layout)

// Holds no settings itself: they are in the column, which the list shares. A host can therefore
// keep the object after a removal, and other holders of the column see what it stores.
class CColumn final : public CAutomationObject<IColumn>, private CMembers {
public:
    // A column on its own, with a link that leads to no list. Its settings can be stored, while
    // calls that need a list do nothing.
    CColumn() : CColumn(std::make_shared<CWindowListColumnInfo>(), std::make_shared<CListLink>()) {}
    CColumn(std::shared_ptr<CWindowListColumnInfo> column, std::shared_ptr<CListLink> link)
        : m_column(std::move(column)), m_link(std::move(link)) {}

    // CColumns compares the address of this column to find the object that it made before. The
    // reference is good for as long as the object or another holder keeps the column.
    CWindowListColumnInfo& Column() const { return *m_column; }

    // Both captions are fields of their own, and storing one leaves the other as it is. CColumns
    // finds a column by Caption in any case, but by Key only in the exact spelling.
    COLUMN_SETTING(BSTR, Caption, caption, Rows)
    COLUMN_SETTING(BSTR, HTMLCaption, htmlCaption, Rows)
    COLUMN_SETTING(BSTR, Key, key, Nothing)
    COLUMN_SETTING(BSTR, ToolTip, toolTip, Nothing)
    COLUMN_SETTING(VARIANT, Data, data, Nothing)
    COLUMN_SETTING(VARIANT, LevelKey, levelKey, Layout)
    STDMETHODIMP get_Index(long* index) override;
    // Settles the families before it reads, which Index doesn't. Only the position can be stored.
    STDMETHODIMP get_Position(long* position) override;
    STDMETHODIMP put_Position(long position) override;
    STDMETHODIMP get_Def(DefColumnEnum property, VARIANT* value) override;
    // Asks for a new layout whichever property is stored.
    STDMETHODIMP put_Def(DefColumnEnum property, VARIANT value) override;

    // Gives null and CO_E_OBJNOTCONNECTED when the column has no editor.
    STDMETHODIMP get_Editor(IEditor** editor) override;

    STDMETHODIMP get_Width(long* width) override;
    // Unlike the plain settings, a width stored while the column is in no list is lost, though the
    // call succeeds. Reading works in both cases.
    STDMETHODIMP put_Width(long width) override;
    // Asked of the list's owner on each read and not stored in the column.
    STDMETHODIMP get_AutoWidth(long* width) override;
    // These can be set before the column is in a list. Visible, the last of the group, reads the
    // settled state but stores into the column directly, so settling the families may change what
    // was stored.
    COLUMN_SETTING(VARIANT_BOOL, WidthAutoResize, widthAutoResize, Layout)
    COLUMN_SETTING(long, MinWidthAutoResize, minWidthAutoResize, Layout)
    COLUMN_SETTING(long, MaxWidthAutoResize, maxWidthAutoResize, Layout)
    PROPERTY(VARIANT_BOOL, Visible, Settled().visible, Accept(m_column->visible, value), Layout)

    // Columns that open into others. Setting `Expanded` of any other column does nothing.
    STDMETHODIMP get_ExpandColumns(BSTR* columns) override;
    STDMETHODIMP put_ExpandColumns(BSTR columns) override;
    STDMETHODIMP get_Expanded(VARIANT_BOOL* isExpanded) override;
    // Any value but 0 counts as true. In no list, there is nothing to open and Expanded reads as
    // false.
    STDMETHODIMP put_Expanded(VARIANT_BOOL expand) override;
    COLUMN_SETTING(VARIANT_BOOL, DisplayExpandButton, displayExpandButton, Layout)

    COLUMN_SETTING(VARIANT_BOOL, Enabled, enabled, Paint)
    STDMETHODIMP get_Selected(VARIANT_BOOL* isSelected) override;
    // Reads as false while the column is disabled. The stored flag stays, so enabling the column
    // again brings the selection back.
    STDMETHODIMP put_Selected(VARIANT_BOOL isSelected) override;
    COLUMN_SETTING(VARIANT_BOOL, AllowSizing, allowSizing, Rows)
    COLUMN_SETTING(VARIANT_BOOL, AllowDragging, allowDragging, Rows)
    COLUMN_SETTING(VARIANT_BOOL, AllowSort, allowSort, Nothing)
    COLUMN_SETTING(VARIANT_BOOL, AllowGroupBy, allowGroupBy, Nothing)
    STDMETHODIMP get_PartialCheck(VARIANT_BOOL* has) override;
    STDMETHODIMP put_PartialCheck(VARIANT_BOOL has) override;
    COLUMN_SETTING(AutoSearchEnum, AutoSearch, autoSearch, Nothing)

    STDMETHODIMP get_SortOrder(SortOrderEnum* order) override;
    // Order and position are kept in the sort keys of the list, not in the column. SortType and
    // DefaultSortOrder below are the column's own and can be stored without a list.
    STDMETHODIMP put_SortOrder(SortOrderEnum order) override;
    STDMETHODIMP get_SortPosition(long* position) override;
    STDMETHODIMP put_SortPosition(long position) override;
    COLUMN_SETTING(SortTypeEnum, SortType, sortType, Nothing)
    COLUMN_SETTING(VARIANT_BOOL, DefaultSortOrder, defaultSortOrder, Nothing)
    COLUMN_SETTING(VARIANT_BOOL, DisplaySortIcon, displaySortIcon, Rows)
    COLUMN_SETTING(BSTR, GroupByFormatCell, groupByFormatCell, Nothing)

    COLUMN_SETTING(AlignmentEnum, Alignment, alignment, Paint)
    COLUMN_SETTING(AlignmentEnum, HeaderAlignment, headerAlignment, Paint)
    COLUMN_SETTING(AlignmentEnum, HeaderImageAlignment, headerImageAlignment, Paint)
    COLUMN_SETTING(long, HeaderImage, headerImage, Rows)
    HEADER_STYLE(HeaderBold, bold)
    HEADER_STYLE(HeaderItalic, italic)
    HEADER_STYLE(HeaderUnderline, underline)
    HEADER_STYLE(HeaderStrikeOut, strikeout)
    HEADER_STYLE(HeaderVertical, vertical)

    COLUMN_SETTING(VARIANT_BOOL, DisplayFilterButton, displayFilterButton, Rows)
    COLUMN_SETTING(VARIANT_BOOL, DisplayFilterPattern, displayFilterPattern, Nothing)
    COLUMN_SETTING(VARIANT_BOOL, DisplayFilterDate, displayFilterDate, Nothing)
    COLUMN_SETTING(double, FilterBarDropDownWidth, filterBarDropDownWidth, Nothing)
    COLUMN_SETTING(VARIANT_BOOL, FilterOnType, filterOnType, Nothing)
    COLUMN_SETTING(FilterListEnum, FilterList, filterList, Nothing)
    COLUMN_SETTING(BSTR, CustomFilter, customFilter, Nothing)
    STDMETHODIMP ShowFilter(VARIANT options) override;
    STDMETHODIMP get_FilterType(FilterTypeEnum* type) override;
    STDMETHODIMP put_FilterType(FilterTypeEnum type) override;
    STDMETHODIMP get_Filter(BSTR* filter) override;
    STDMETHODIMP put_Filter(BSTR filter) override;

    STDMETHODIMP get_ComputedField(BSTR* formula) override;
    // Also sets the default value format of the cells, to computed or back to text.
    STDMETHODIMP put_ComputedField(BSTR formula) override;
    STDMETHODIMP get_FormatColumn(BSTR* formula) override;
    STDMETHODIMP put_FormatColumn(BSTR formula) override;
    COLUMN_SETTING(VARIANT_BOOL, FireFormatColumn, fireFormatColumn, Layout)
    COLUMN_SETTING(BSTR, FormatLevel, formatLevel, Layout)

private:
    void Changed(::Refresh refresh) override;
    const CWindowListColumnInfo& Settled() const;  // as it is to be shown now
    // Does nothing for a column that belongs to no list.
    template <class Body>
    HRESULT WithList(Body body);

    // Must not be null, as the methods use it unchecked. ObjectOf in CColumns tests the column
    // before it makes an object.
    std::shared_ptr<CWindowListColumnInfo> m_column;
    // Must not be null either. It is the list behind it that can go, so List() is tested before
    // use outside WithList.
    std::shared_ptr<CListLink> m_link;
};

#undef COLUMN_SETTING
#undef HEADER_STYLE

}  // namespace COM
