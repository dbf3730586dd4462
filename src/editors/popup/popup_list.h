// The list of an editor's entries that drops down: a list window of its own, without a control around it.
#pragma once

#include <unordered_map>

#include "chartpane/chart_notifications.h"
#include "editors/cell_editor.h"
#include "editors/popup/drop_down_content.h"
#include "listwindow/list_window.h"

struct EditorItem;

class CPopupWindowList final : public IDropDownContent, private IListNotifications {
public:
    explicit CPopupWindowList(IDropDownHost& host);
    ~CPopupWindowList() override;

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    void OnTyped(const VARIANT& value) override;
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;

private:
    // What its window tells.
    IUnknown* Holder() override { return m_host.Editor().Keep().Get(); }
    void OnSelectionChanged() override;
    void OnClick() override;

    void TakeLook();
    void Fill();
    void Add(long value, const EditorItem& entry);
    long GetWidth(long widthOfCell);
    void Select(std::optional<long> value);
    void ChooseSelected();

    IDropDownHost& m_host;
    const CEditorSettings& m_settings;
    IChartNotifications m_noChart;
    CWindowList m_list{*this, m_noChart};
    std::unordered_map<long, CWindowListItem*> m_rows;  // by the values of the entries
    bool m_isShowing = false;  // what the field has: the user chose nothing
};
