// The window of the tree-grid: it shows the list and takes the user's mouse and keys.
#pragma once

#include "bars/chart_model.h"
#include "cells/cell_texts.h"
#include "cells/hit_test.h"
#include "chartpane/bars_of_pane.h"
#include "chartpane/window_pane.h"
#include "listwindow/filter/filter_bar.h"
#include "listwindow/filter/show_filter.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/hosting/item_hosts.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_beside_chart.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_model_events.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/overview_band.h"
#include "listwindow/window_look.h"
#include "model/automation/list_view.h"
#include "model/list_model.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/session.h"
#include "platform/window/window.h"

namespace APPEARANCE {
class CSkinApps;
}

// Columns, items and settings are there without the window too, and stay when it ends.
class CWindowList : public CUnkWindowImpl, public IListView {
public:
    CWindowList(IListNotifications& notifications, IChartNotifications& ofChart, IInput& input = SystemInput());
    ~CWindowList() override { DestroyWindow(); }

    bool Open(HWND parent, const RECT& place);
    // Also where there is no window, as in a printed form.
    void Draw(HDC dc, const RECT& bounds);

    CListRefresh& RefreshState() { return m_refresh; }
    CWindowLook& Look() { return m_look; }
    CListLayout& Layout() { return m_layout; }
    CListScroller& Scroller() { return m_scroller; }
    CListInput& Input() { return m_input; }
    CHeaderBar& Header() { return m_header; }  // its settings are the sort bar's too
    CFilterBar& FilterBar() { return m_filterBar; }
    CWindowPane& Chart() { return m_chart; }
    CChartModel& ChartModel() { return m_chartModel; }
    CListToolTip& ToolTip() { return m_toolTip; }
    CCellTexts& Texts() { return m_texts; }
    IInput& MouseAndKeys() { return m_mouseAndKeys; }
    IListNotifications& Notifications() { return m_notifications; }

    // For changing any of the settings.
    ListSettings& Change(Refresh kind);
    void FontChanged();
    void SetSkins(APPEARANCE::CSkinApps& skins);  // that colours can name; they outlive the list
    void SkinsChanged();
    void SetRightToLeft(bool rightToLeft);
    void SetAppearance(long appearance);  // see ListSettings
    void SetBorderStyle(long style);
    void SetChartWidth(long width);

    HitInfo HitTest(POINT point);
    std::shared_ptr<const CaptionLink> AnchorFromPoint(POINT point);  // null where there is none to click
    RECT GetItemRect(const CWindowListItem& item);                    // across all columns; empty when it isn't in view

    // What hosts ask.
    CListModel& Model() override { return m_model; }
    CLockRefresh& RefreshLock() override { return m_refresh; }
    TextOrigin OriginOfTexts() const override { return m_notifications.OriginOfTexts(); }
    OLE_COLOR GetBackColor() const override { return m_look.settings.backColor; }
    OLE_COLOR GetForeColor() const override { return m_look.settings.foreColor; }
    bool AllowsSizingItems() const override { return m_look.settings.itemsAllowSizing != ovNoSizing; }
    bool AutoResizesColumns() const override { return m_look.settings.columnAutoResize; }
    bool DoColumnsFillWindow() const override { return m_layout.DoColumnsFillList(); }
    CWindowListItem* GetTopItem() override { return m_layout.Position().TopItem(); }
    bool IsFilterOn() const override { return m_model.filter.IsOn(); }
    RowPlace GetRowPlace(const CWindowListItem& item) override;
    void ShowFilter(CWindowListColumnInfo& column, const VARIANT& options) override {
        ::ShowFilter(*this, column, options);
    }
    void EnsureVisible(CWindowListItem& item) override { m_scroller.ShowItem(item); }
    void ScrollToTop() override { m_scroller.ShowFromTop(false); }
    void ScrollAfterSort() override { m_scroller.ShowFromTop(m_look.settings.ensureOnSort); }
    bool FinishEdit() override { return m_input.Editor().MoveOn(); }
    const VARIANT* GetTypedValue(const CWindowListCell& cell) override { return Editing().GetTypedValue(cell); }
    void CloseEditor(CWindowListCell& cell) override;
    bool AreEditorsLocked() const override { return m_look.settings.readOnly == ovLocked; }
    void EditTypeChanged(const CEditorSettings& editor) override { Editing().EditTypeChanged(editor); }
    void LoadControl(CWindowListItem& item, const std::wstring& license) override { m_itemHosts.Load(item, license); }
    void LoadControl(CEditorSettings& editor) override { Editing().LoadControl(editor); }
    void DropDown(const CEditorSettings& editor) override { Editing().DropDown(editor); }

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    // What a host may want to store and bring back.
    struct Arrangement {
        std::vector<std::pair<long, long>> widths;  // by the column's index, in the order that they are shown
        std::vector<long> keys;                     // of the sort bar
        bool operator==(const Arrangement&) const = default;
    };

    ICellEditing& Editing() { return m_input.Editor().Editing(); }
    void OnPaint();
    void DrawChart(HDC dc);
    void OnSize();
    void OnRefresh();
    void RepaintRows(const std::vector<CListRefresh::ChangedRow>& rows);
    void PlaceWindows();
    void ShowBorder();
    void KeepSearchColumnVisible();
    Arrangement GetArrangement();
    void TellArrangement();

    IListNotifications& m_notifications;
    IInput& m_mouseAndKeys;
    gdiplus::CGDIPlus m_gdiPlus;  // pictures and decorated texts are drawn with it
    APPEARANCE::CSkinApps* m_skins = nullptr;
    CListRefresh m_refresh;
    CListModelEvents m_modelEvents{*this, m_notifications};
    CWindowLook m_look{*this, m_model};
    CCellTexts m_texts{m_look};
    CListToolTip m_toolTip{m_notifications, m_look, m_mouseAndKeys};
    CHeaderBar m_header{{*this, m_look, m_layout, m_refresh, m_notifications, m_mouseAndKeys, m_toolTip,
                         [this](CWindowListColumnInfo& column, const RECT& header) {
                             ShowFilterAt(*this, column, header);
                         },
                         [this] { return m_model.filter.captions[ovColumnsFloatBar]; }}};
    CFilterBar m_filterBar{*this};
    CListBesideChart m_besideChart;
    CWindowPane m_chart{m_besideChart};
    COverviewBand m_overview{m_chart};
    CListLayout m_layout;
    CListScroller m_scroller{*this, m_chart, m_look, m_layout, m_refresh, m_notifications};
    CListInput m_input{*this};
    CItemHosts m_itemHosts{*this};
    // What OnPaint draws into. It is kept, since new memory costs as much time as the drawing.
    std::unique_ptr<CMemoryContext> m_picture;
    Arrangement m_arrangement;          // as the host knows it
    CListModel m_model{m_modelEvents};  // ends before the others, which it tells
    CBarsOfPane m_barsOfPane;
    CChartModel m_chartModel{m_model.items, m_barsOfPane};
};
