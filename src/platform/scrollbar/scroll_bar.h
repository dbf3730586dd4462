// The control's own scroll bar: a child window that its parent drives like the system's, with more parts and skins.
#pragma once

#include <functional>
#include <memory>

#include "platform/scrollbar/model.h"
#include "platform/window/input.h"
#include "platform/window/window.h"

class CMemoryContext;

namespace OVSCROLLBAR {

class CFloatingThumb;

// Sends its parent WM_VSCROLL or WM_HSCROLL, message::ScrollClicking and message::ScrollClick. It never moves itself
// in answer to the mouse: the parent sets the position. While the thumb is dragged, SBM_GETSCROLLINFO tells the parent
// where to (SIF_TRACKPOS).
class CWindowScrollBar : public CUnkWindowImpl {
public:
    explicit CWindowScrollBar(Kind kind, IInput& input = SystemInput());

    bool Create(HWND parent, UINT_PTR identifier);

    const ScrollBarModel& Model() const { return *m_model; }
    // For changing any of it; the bar repaints once, however much is changed.
    ScrollBarModel& Change();

    bool SetPos(long long position);  // true when it changed
    void AskFor(long position);       // of the parent, as if the thumb had been dragged there
    // Until the button goes up: the primary one pulls the thumb from where it is, the secondary one takes it along to
    // the mouse. The function hears where the mouse is, on the screen.
    void PullThumb(POINT cursor, MouseButton button, const std::function<void(POINT cursor)>& follow);
    void ScrollByLine(unsigned button);  // once, as a click on it does
    void SetEnabled(bool enabled);

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::optional<LRESULT> ProcessScrollBarMessage(UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT SetScrollInfo(const SCROLLINFO* info);
    LRESULT GetScrollInfo(SCROLLINFO* info) const;
    LRESULT EnableArrows(WPARAM disabled);

    LRESULT OnPaint();
    std::shared_ptr<CMemoryContext> TakePicture();
    LRESULT OnSize(int width, int height);
    LRESULT OnPress(POINT point, MouseButton button);
    using Follow = std::function<void(POINT cursor)>;
    void Press(POINT point, MouseButton button, POINT shift, const Follow& follow);
    void UpdateFloatingThumb();
    LRESULT OnMouseMove(POINT point);
    LRESULT OnKeyDown(WPARAM key);
    void SetHotPart(unsigned part);

    std::shared_ptr<ScrollBarModel> m_model = std::make_shared<ScrollBarModel>();
    IInput& m_input;
    std::shared_ptr<CMemoryContext> m_picture;        // that it is painted into
    std::shared_ptr<CFloatingThumb> m_floatingThumb;  // where the host shows one
};

}  // namespace OVSCROLLBAR
