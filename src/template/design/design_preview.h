// A control beside the designer's list that shows what the design looks like. The mouse goes through it.
#pragma once

#include <memory>

#include "platform/hosting/hosted_control.h"
#include "platform/window/window.h"
#include "template/design/designer_target.h"
#include "template/design/part_at.h"

class CDesignPreview final : public CUnkWindowImpl {
public:
    ~CDesignPreview() override;

    // False when there is no control to show.
    bool Open(HWND parent, const std::wstring& design);
    CVisualDesignerTarget& Target() { return *m_target; }
    PartPlace PartAt(POINT onScreen) { return ::PartAt(m_target->View(), onScreen); }
    void Repaint();

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::unique_ptr<CHostedControl> m_control;
    CVisualDesignerTarget* m_target = nullptr;
};
