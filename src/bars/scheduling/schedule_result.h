// What a schedule answers to its host.
#pragma once

enum class ScheduleResult {
    Done = 0,
    NoBar = 1,
    SingleBar = 2,  // it has no relation to another one
    IsRunning = 3,
    NothingToDo = 4,

    // Failures: no bar has moved.
    NeverSettles = -1,  // bars wait for each other
    RootDoesNotFit = -2,
    BarDoesNotFit = -3,
    NoRoot = -4,
    NoDates = -5,  // of working time that can't be told
    NoDatesOfFirst = -6,
    NoDatesOfStart = -7,
    NoStart = -8,
    LinkedToItself = -9,
};
