// Answers what the bars ask of the chart, and passes on what happens to them.
#pragma once

#include "bars/chart_model.h"
#include "bars/item/item_working_time.h"

class CWindowPane;
struct IChartNotifications;

class CBarsOfPane final : public IChartOwner {
public:
    CBarsOfPane(IChartNotifications& notifications, CWindowPane& pane);

    void RefreshRow(CWindowListItem& item) override;
    const CViewItemBar* FindTypeDefaults(const std::wstring& type) override;
    bool AllowsResizing(const std::wstring& type) override;
    bool AreTypesOverlaid(const std::wstring& type, const std::wstring& other) override;

    IWorkingTime& WorkingTime() override;
    void StartChanging(BarOperationEnum operation) override;
    void EndChanging(BarOperationEnum operation) override;
    void BarResizing(CItemBar& bar) override;
    void BarResize(CItemBar& bar) override;
    bool AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) override;

    bool IsSelected(const CItemBar& bar) override;
    void Select(CItemBar& bar, bool select) override { SelectObject(&bar, select); }
    bool IsSelected(const CLinkBars& link) override;
    void Select(CLinkBars& link, bool select) override { SelectObject(&link, select); }
    bool AreBarsSelected() override;
    void RepaintSelection() override;
    void SelectionChanged() override;

    bool IsOnCriticalPath(const CItemBar& bar) override;
    std::vector<std::wstring> LinksOf(CItemBar& bar, LinkDirection direction, LinkDepth depth) override;
    std::vector<CItemBar*> LinkedBars(CItemBar& bar, LinkDirection direction, LinkDepth depth) override;
    long StartUpdate(CItemBar& bar) override;
    void EndUpdate(long update) override;

    DATE GetFirstDate() override;
    void SetFirstDate(DATE date) override;

    void RefreshLinks() override;
    void RefreshNotes() override;
    void LinkAdded(const std::wstring& key) override;

private:
    void SelectObject(const ChartObject& object, bool select);

    IChartNotifications& m_notifications;
    CWindowPane& m_pane;
    CItemWorkingTime m_workingTime;
};
