// A chart that does nothing but show a time scale.
#pragma once

#include <functional>

#include "appearance/plain_look.h"
#include "timescale/scale/time_scale.h"

struct FakeScaleHost : ITimeScaleHost, PlainLook {
    int firstDateChanges = 0;
    std::function<void()> onFirstDate = [] {};

    ILook& Look() override { return *this; }
    void OnScaleChanged() override {}
    void OnFirstDateChanged() override {
        ++firstDateChanges;
        onFirstDate();
    }
};
