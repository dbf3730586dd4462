#include "platform/window/selection_watch.h"

#include <utility>

namespace {

bool MovesCaret(const MSG& message) {
    switch (message.message) {
        case WM_LBUTTONDOWN:
        case WM_LBUTTONUP:
        case WM_RBUTTONDOWN:
        case WM_RBUTTONUP:
        case WM_MBUTTONDOWN:
        case WM_MBUTTONUP:
            return true;
        case WM_KEYDOWN:
            return message.wParam == VK_BACK || message.wParam == VK_RETURN || message.wParam == VK_ESCAPE ||
                   (message.wParam >= VK_PRIOR && message.wParam <= VK_DOWN);
    }
    return false;
}

}  // namespace

bool CSelectionWatch::End(const MSG& message, const TextSelection& selection) {
    return std::exchange(m_selection, selection) != selection || MovesCaret(message);
}
