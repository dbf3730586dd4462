#include "platform/track/operation.h"

#include <initializer_list>

#include "platform/track/auto_scroll.h"

namespace track {
namespace {

Operation ScrollOperation(unsigned sides) {
    switch (sides) {
        case OutLeft:
        case OutRight:
            return Operation::ScrollSideways;
        case OutAbove:
        case OutBelow:
            return Operation::ScrollUpDown;
    }
    return Operation::Default;
}

}  // namespace

Operation ChooseOperation(const MousePointers& pointers, const OperationChoice& choice) {
    const auto first = [&](std::initializer_list<Operation> wanted) {
        for (const Operation operation : wanted) {
            if (pointers.contains(operation)) return operation;
        }
        return Operation::Default;
    };
    const Operation scroll = ScrollOperation(choice.scrollSides);
    const Operation otherwise = scroll == Operation::Default ? Operation::Default : first({scroll, Operation::Scroll});
    if (choice.isCancelled) return first({Operation::Cancel, otherwise});
    if (choice.isShiftDown) return first({Operation::WithShift, Operation::WithCtrl, otherwise});
    if (choice.isCtrlDown) return first({Operation::WithCtrl, Operation::WithShift, otherwise});
    return otherwise;
}

}  // namespace track
