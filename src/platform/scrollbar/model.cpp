#include "platform/scrollbar/model.h"

#include "platform/dpi.h"

namespace OVSCROLLBAR {

bool ScrollBarModel::IsPartVisible(unsigned part) const {
    if (kind == Kind::SizeBox) return part == ovBackgroundPart;
    if (!Contains(visibleParts, part)) return false;
    if (Contains(visibleParts, ovExtentThumbPart)) return part == ovThumbPart || IsTrack(part);
    if (part == ovThumbPart && disablesAtLimits) return IsPartEnabled(ovLeftBPart) || IsPartEnabled(ovRightBPart);
    return true;
}

bool ScrollBarModel::IsPartEnabled(unsigned part) const {
    if (!isEnabled || !Contains(enabledParts, part)) return false;
    if (!disablesAtLimits) return true;
    if (part == ovRightBPart) return range.Position() < range.MaxPosition();
    if (part == ovLeftBPart) return range.Minimum() < range.Position();
    if (IsTrack(part)) return IsPartEnabled(ovLeftBPart) || IsPartEnabled(ovRightBPart);
    return true;
}

void ScrollBarModel::ShowPart(unsigned parts, bool show) {
    visibleParts = show ? visibleParts | parts : visibleParts & ~parts;
    if (show) EnablePart(parts, true);
}

void ScrollBarModel::EnablePart(unsigned parts, bool enable) {
    enabledParts = enable ? enabledParts | parts : enabledParts & ~parts;
}

int ScrollBarModel::ButtonWidth() const {
    return buttonWidth < 0 ? GetSystemMetrics(SM_CXVSCROLL) : DPIScaleX(buttonWidth);
}

int ScrollBarModel::ButtonHeight() const {
    return buttonHeight < 0 ? GetSystemMetrics(SM_CYHSCROLL) : DPIScaleY(buttonHeight);
}

int ScrollBarModel::ThumbSize() const {
    if (thumbSize < 0) return -1;
    return IsHorizontal() ? DPIScaleX(thumbSize) : DPIScaleY(thumbSize);
}

}  // namespace OVSCROLLBAR
