// The members for columns with a role in the list, for selecting, sorting and grouping, and for its direction.
#pragma once

#include "control/members/members.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_scroller.h"
#include "model/list_model.h"
#include "model/sort_by_column.h"

// Hands the work to parts of the list: its rows hold the roles of columns, the focus, the
// selection, the sort keys and the groups, its input holds a search or an editor, and its scroller
// brings a column into view.
class CTrovelTree : public virtual CTrovelMembers {
public:
    // Written through the groups, unlike the search and selection columns, which go straight into
    // the settings of the rows.
    PROPERTY(long, TreeColumnIndex, Rows().settings.treeColumn.GetTold(), Rows().Groups().SetTreeColumn(value), Layout)
    PROPERTY(long, SearchColumnIndex, Rows().settings.searchColumn.GetTold(), Rows().settings.searchColumn = value,
             Paint)
    PROPERTY(long, SelectColumnIndex, Rows().settings.selectionColumn.GetTold(),
             Rows().settings.selectionColumn = value, Paint)
    PROPERTY(long, FocusColumnIndex, Rows().Focus().GetColumn(), FocusColumn(value), Paint)
    STDMETHODIMP EnsureVisibleColumn(VARIANT column) override {
        return Change(Nothing, [&] { ShowColumn(List().Model().columns.FindColumn(CHostValue(column))); });
    }

    PROPERTY(VARIANT_BOOL, SingleSel, Rows().Selection().GetSingleSel(), Rows().Selection().SetSingleSel(value), Paint)
    PROPERTY(VARIANT_BOOL, ExpandOnSearch, Settings().expandOnSearch, ExpandOnSearch(value), Nothing)
    PROPERTY(VARIANT_BOOL, SingleSort, Rows().SortKeys().IsSingleSort(), Rows().SortKeys().SetSingleSort(value), Order)

    PROPERTY(VARIANT_BOOL, AllowGroupBy, Rows().Groups().IsEnabled(), Rows().Groups().Enable(value), Order)
    // New sort keys come first: left for the next refresh, they would group the list again.
    STDMETHODIMP Group() override {
        return Change(Layout,
                      [&] { Rows().SortKeys().hasChanged ? SortByChangedKeys(Rows()) : Rows().Groups().Group(); });
    }
    STDMETHODIMP Ungroup() override {
        return Change(Order, [&] {
            // Changed sort keys are dealt with before the groups are undone. In the other order,
            // sorting by them later would group the list again.
            SortByChangedKeys(Rows());
            Rows().Groups().Ungroup();
        });
    }
    STDMETHODIMP get_IsGrouping(VARIANT_BOOL* isGrouping) override {
        return Read(isGrouping, [&] { return Rows().Groups().IsGrouped(); });
    }

    PROPERTY(VARIANT_BOOL, RightToLeft, Settings().rightToLeft, List().SetRightToLeft(value), Layout)
    PROPERTY(VARIANT_BOOL, ChartOnLeft, Settings().chartOnLeft, Settings().chartOnLeft = value, Order)
    PROPERTY(OnResizeControlEnum, OnResizeControl, View().Chart().settings.onResizeControl,
             View().Chart().settings.onResizeControl = value, Layout)

private:
    CWindowListItems& Rows() { return List().Model().items; }
    // An index without a column gives null and scrolls nothing, so callers may pass on what a host
    // gave them.
    void ShowColumn(long index) {
        const CWindowListColumnInfo* column = List().Model().columns.GetColumn(index);
        if (column) List().Scroller().ShowColumn(*column);
    }
    void ExpandOnSearch(bool expand) {
        // The search ends before the setting changes, so that no search runs partly under the old
        // value and partly under the new one.
        List().Input().Search().End();
        Settings().expandOnSearch = expand;
    }
    void FocusColumn(long index) {
        // The editor is asked while the old column still has the focus. Setting the same column
        // again doesn't ask, but still scrolls it into view.
        if (index != Rows().Focus().GetColumn()) List().Input().Editor().Ask();
        Rows().Focus().SetColumn(index);
        ShowColumn(index);
    }
};
