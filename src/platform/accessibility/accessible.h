// What screen readers get of a window: its elements, each as an object of the system's kind.
#pragma once

#include "platform/accessibility/element.h"

// The answer to WM_GETOBJECT. Clients may keep what they got: once the window is gone, it says that it isn't connected.
LRESULT AnswerScreenReader(WPARAM wParam, LPARAM lParam,
                           const std::function<std::shared_ptr<CRootElement>()>& makeRoot);
