// The window that covers a cell while it is edited. It holds the editor, gives it its colours and has its buttons.
#pragma once

#include "editors/button_strip.h"
#include "editors/editor_place.h"
#include "platform/drawing/gdi.h"
#include "platform/window/window.h"

class CRootElement;
class CWindowList;

class CEditorFrame final : public CUnkWindowImpl {
public:
    CEditorFrame(CWindowList& list, IEditorHost& host) : m_list(list), m_host(host) {}
    ~CEditorFrame() override { DestroyWindow(); }

    bool Open(const EditorPlace& place, ICellEditor& editor, const VARIANT& value);
    void Move(const EditorPlace& place);  // which may look different now
    void Move(RECT rect);
    const EditorLook& Look() const { return m_place.look; }

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    // What border, buttons and image leave to the editor; draws them, if there is a context.
    RECT DrawSurroundings(HDC dc) const;
    RECT Inside() const;                          // without the border of its appearance
    std::shared_ptr<CRootElement> MakeElement();  // for screen readers
    void OnChange();
    void OnPaint();
    void OnPress(POINT point);
    void OnHover(POINT point);

    CWindowList& m_list;
    IEditorHost& m_host;
    ICellEditor* m_editor = nullptr;
    EditorPlace m_place;
    CGdiBrush m_back;
    int m_pressed = CButtonStrip::None;
    CVariant m_value;  // what the editor holds
    long m_image = 0;  // of its entry
};
