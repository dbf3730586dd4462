/*
 * Keeps a tooltip next to the thumb for as long as the thumb is pressed. Each call of Follow reads
 * the texts and the thumb's place afresh from the shared model, and does nothing when neither has
 * changed since the last showing. The tooltip window is made on the first call that has something
 * to show, then reused.
 */
#include "platform/scrollbar/thumb_tooltip.h"

#include "platform/drawing/gdi.h"
#include "platform/scrollbar/layout.h"
#include "platform/window/map_rect.h"

namespace OVSCROLLBAR {

POINT PlaceBesideThumb(const RECT& thumb, SIZE toolTip, bool isHorizontal, bool isFilled, const RECT& workArea) {
    constexpr int Gap = 4;
    if (isHorizontal) {
        const LONG x = isFilled ? thumb.right - toolTip.cx : (thumb.left + thumb.right - toolTip.cx) / 2;
        // With the thumb's bottom at 100, a tooltip 20 high needs a work area down to 124; if it
        // ends at 120, the tooltip goes directly above the thumb, without the gap.
        const LONG below = thumb.bottom + Gap;
        return {x, below + toolTip.cy <= workArea.bottom ? below : thumb.top - toolTip.cy};
    }
    const LONG y = isFilled ? thumb.bottom - toolTip.cy : (thumb.top + thumb.bottom - toolTip.cy) / 2;
    const LONG right = thumb.right + Gap;
    return {right + toolTip.cx <= workArea.right ? right : thumb.left - toolTip.cx, y};
}

void CThumbToolTip::Follow() {
    const ToolTipContent content = {.title = m_model->toolTipTitle, .caption = m_model->toolTip};
    if (content.IsEmpty() || m_model->press.pressedPart != ovThumbPart || !IsWindow(m_bar)) return;
    const RECT thumb = OnScreen(m_bar, CScrollLayout(*m_model).Thumb());
    if (m_toolTip && content == m_content && EqualRect(&thumb, &m_thumb)) return;
    m_content = content;
    m_thumb = thumb;
    if (!m_toolTip) {
        // The look is copied from the model just once, so later changes to the fonts or colours
        // there don't reach a tooltip that already exists.
        m_toolTip.emplace(m_input);
        m_toolTip->Look().captionMaker = m_model->captionMaker;
        m_toolTip->Look().elements = m_model->elements;
        m_toolTip->Look().backgroundOf = m_model->backgroundOf;
        if (m_model->toolTipFont) m_toolTip->Look().font = *m_model->toolTipFont;
        m_toolTip->Look().hasShadow = false;  // it moves
        m_toolTip->Create(m_bar);
    }
    const SIZE size = m_toolTip->Measure(content);
    const RECT workArea = WorkAreaAt({thumb.left, thumb.top});
    const POINT place = PlaceBesideThumb(thumb, size, m_model->IsHorizontal(), m_model->isFilled, workArea);
    m_toolTip->ShowNow({.content = content, .position = place});
}

}  // namespace OVSCROLLBAR
