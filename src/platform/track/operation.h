// What a drag would do if the button went up now, and the mouse pointer that says so.
#pragma once

#include <windows.h>

#include <map>

namespace track {

enum class Operation {
    Default = -1,
    Cancel = 0,
    WithCtrl = 1,
    WithShift = 2,
    ScrollSideways = 3,
    ScrollUpDown = 4,
    Scroll = 5  // either way, where the two before have no pointer
};

// An operation without a pointer isn't offered. The pointers stay their owner's.
using MousePointers = std::map<Operation, HCURSOR>;

struct OperationChoice {
    bool isCancelled = false;
    bool isShiftDown = false;
    bool isCtrlDown = false;
    unsigned scrollSides = 0;  // where the window scrolls, as OutCode
};

Operation ChooseOperation(const MousePointers& pointers, const OperationChoice& choice);

}  // namespace track
