// Answers what the bars ask of the chart, and passes on what happens to them.
#pragma once

#include "bars/item/bars_owner.h"
#include "bars/item/item_working_time.h"

class CWindowPane;
struct IChartNotifications;

// Keeps references to the notifications and the pane and owns neither, so both must outlive it.
class CBarsOfPane final : public IBarsOwner {
public:
    CBarsOfPane(IChartNotifications& notifications, CWindowPane& pane);

    const CViewItemBar* FindTypeDefaults(const std::wstring& type) override;
    bool AllowsResizing(const std::wstring& type) override;
    bool AreTypesOverlaid(const std::wstring& type, const std::wstring& other) override;
    // Gives out the member itself, not a copy; call it anew instead of keeping the reference, as
    // each call brings allowNonworkingBars up to date.
    IWorkingTime& WorkingTime() override;

    void StartChanging(BarOperationEnum operation) override;
    void EndChanging(BarOperationEnum operation) override;
    void BarResizing(CItemBar& bar) override;
    void BarResize(CItemBar& bar) override;
    // False means that a receiver of the notification has cancelled the move to the new item.
    bool AllowsParentChange(CItemBar& bar, CWindowListItem& newItem) override;
    void LinkAdded(const std::wstring& key) override;
    void SelectionChanged() override;

    void Repaint() override;
    DATE GetFirstDate() override;
    void SetFirstDate(DATE date) override;

private:
    IChartNotifications& m_notifications;
    CWindowPane& m_pane;
    CItemWorkingTime m_workingTime;
};
