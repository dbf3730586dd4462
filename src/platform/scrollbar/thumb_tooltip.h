// The tooltip that stays beside the thumb while it is dragged.
#pragma once

#include <windows.h>

#include <memory>
#include <optional>

#include "platform/scrollbar/model.h"
#include "platform/tooltip/tooltip.h"

namespace OVSCROLLBAR {

// Below a horizontal bar's thumb, to the right of a vertical one's; on the other side where the screen ends.
// Rectangles are those of the screen.
POINT PlaceBesideThumb(const RECT& thumb, SIZE toolTip, bool isHorizontal, bool isFilled, const RECT& workArea);

// Lives as long as the drag, and shares what it needs: the bar may be destroyed meanwhile.
class CThumbToolTip {
public:
    CThumbToolTip(HWND bar, std::shared_ptr<const ScrollBarModel> model, IInput& input)
        : m_bar(bar), m_model(std::move(model)), m_input(input) {}

    void Follow();  // its texts may change from one position to the next

private:
    HWND m_bar;
    std::shared_ptr<const ScrollBarModel> m_model;
    IInput& m_input;
    std::optional<CWindow_Comment> m_toolTip;
    ToolTipContent m_content;  // as last shown
    RECT m_thumb = {};
};

}  // namespace OVSCROLLBAR
