// How a press on a row becomes a drag, for whoever drags rows.
#pragma once

#include "platform/window/mouse_target.h"

class CWindowList;

enum class PressKind { Primary, Secondary, Touch, LongTouch };
PressKind PressKindOf(MouseButton button);  // of the message that is being handled

// Where the mouse does something else as it moves, one that rests first drags.
bool AwaitRowDrag(CWindowList& list, const MousePress& press, bool restsFirst);
