// What a press on a bar takes hold of.
#pragma once

#include <windows.h>

enum class BarGrip { None, Middle, Start, End, Percent };

// Where a bar can be taken, in pixels of the chart.
struct BarHandles {
    RECT bar = {};
    RECT finished = {};  // the part whose right end tells how much is done
    bool canMove = false;
    bool canPullStart = false;
    bool canPullEnd = false;
    bool canPullPercent = false;
};

BarGrip GripAt(const BarHandles& handles, POINT point);
