#include "platform/window/selection_watch.h"

#include <gtest/gtest.h>

namespace {

TEST(SelectionWatch, ReportsChangesClicksAndKeysThatMoveTheCaret) {
    const struct {
        UINT message;
        WPARAM key;
        TextSelection selection;
        bool isReported;
    } cases[] = {
        {WM_KEYDOWN, 'A', {2, 4}, false},       {WM_KEYDOWN, 'A', {3, 3}, true},    {WM_CHAR, 'a', {2, 5}, true},
        {WM_KEYDOWN, VK_HOME, {2, 4}, true},    {WM_KEYUP, VK_HOME, {2, 4}, false}, {WM_LBUTTONUP, 0, {2, 4}, true},
        {WM_KEYDOWN, VK_DELETE, {2, 4}, false},
    };
    for (const auto& now : cases) {
        CSelectionWatch watch;
        watch.Begin({2, 4});
        MSG message = {};
        message.message = now.message;
        message.wParam = now.key;
        EXPECT_EQ(watch.End(message, now.selection), now.isReported) << now.message << " " << now.key;
    }
}

}  // namespace
