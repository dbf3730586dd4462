// A control beside the designer's list that shows what the design looks like. The mouse goes through it.
#pragma once

#include "template/design/designer_target.h"
#include "template/design/part_at.h"
#include "template/pages/control_preview.h"

class CDesignPreview final {
public:
    // False when there is no control to show.
    bool Open(HWND designer, IUnknown* edited, const std::wstring& design);
    HWND GetWindow() const { return m_control.GetWindow(); }
    CVisualDesignerTarget& Target() { return *m_target; }
    PartPlace PartAt(POINT onScreen) { return ::PartAt(m_target->View(), onScreen); }
    void Repaint();

private:
    CControlPreview m_control;
    CVisualDesignerTarget* m_target = nullptr;
};
