// The window of the tree-grid: it shows the list and takes the user's mouse and keys.
#pragma once

#include <memory>
#include <optional>

#include "model/automation/list_view.h"
#include "platform/window/input.h"
#include "platform/window/window.h"

class CCellTexts;
class CFilterBar;
class CHeaderBar;
class CListInput;
class CListLayout;
class CListRefresh;
class CListScroller;
class CListToolTip;
class CWindowLook;
enum class Refresh : unsigned;
struct CaptionLink;
struct ChangedRow;
struct HitInfo;
struct ICellEditing;
struct IChartRoom;
struct IListNotifications;
struct ListSettings;

namespace APPEARANCE {
class CSkinApps;
}

// Columns, items and settings are there without the window too, and stay when it ends. Whoever uses one of the parts
// includes it.
class CWindowList : public CUnkWindowImpl, public IListView {
public:
    explicit CWindowList(IListNotifications& notifications, IInput& input = SystemInput());  // without a chart
    CWindowList(IListNotifications& notifications, IInput& input, IChartRoom& chart);
    ~CWindowList() override;

    bool Open(HWND parent, const RECT& place);

    CListRefresh& RefreshState();
    CWindowLook& Look();
    CListLayout& Layout();
    CListScroller& Scroller();
    CListInput& Input();
    CHeaderBar& Header();  // its settings are the sort bar's too
    CFilterBar& FilterBar();
    CListToolTip& ToolTip();
    CCellTexts& Texts();
    IChartRoom& Chart() { return m_chart; }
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

    void TellRearranged();  // once for all that was done, even where the columns stand as before

    HitInfo HitTest(POINT point);
    std::shared_ptr<const CaptionLink> AnchorFromPoint(POINT point);  // null where there is none to click
    void ClickAnchor(const CaptionLink& link);      // it looks visited from now on, wherever it stands
    RECT GetItemRect(const CWindowListItem& item);  // across all columns; empty when it isn't in view

    // What hosts ask.
    CListModel& Model() override;
    CLockRefresh& RefreshLock() override;
    TextOrigin OriginOfTexts() const override;
    OLE_COLOR GetBackColor() const override;
    OLE_COLOR GetForeColor() const override;
    bool AllowsSizingItems() const override;
    bool AutoResizesColumns() const override;
    bool DoColumnsFillWindow() const override;
    CWindowListItem* GetTopItem() override;
    bool IsFilterOn() const override;
    RowPlace GetRowPlace(const CWindowListItem& item) override;
    std::vector<CWindowListItem*> GetRowsInView(RowPlace least) override;
    void ShowFilter(CWindowListColumnInfo& column, const VARIANT& options) override;
    void EnsureVisible(CWindowListItem& item) override;
    void ScrollToTop() override;
    void ScrollAfterSort() override;
    ICellEditing& Editing() override;
    bool FinishEdit() override;
    void FinishRecord() override;
    bool AreEditorsLocked() const override;
    void LoadControl(CWindowListItem& item, const std::wstring& license) override;
    HWND GetControlHost(const CWindowListItem& item) override;

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    struct Arrangement;
    struct Parts;

    void OnPaint();
    void OnSize();
    void OnRefresh();
    void WatchCountry();
    void RepaintRows(const std::vector<ChangedRow>& rows);
    void PlaceWindows();
    void ShowBorder();
    void StayInShownColumns();
    Arrangement GetArrangement();
    void TellArrangement();

    IListNotifications& m_notifications;
    IInput& m_mouseAndKeys;
    IChartRoom& m_chart;
    const std::unique_ptr<Parts> m_parts;
};
