// Times that stay right on a busy machine: those who are compared take turns, and of each the fastest round counts.
#pragma once

#include <windows.h>

#include <algorithm>
#include <functional>
#include <limits>
#include <numeric>
#include <vector>

// What a window that is measured still has to do.
inline void HandleMessages() {
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
}

// Linux, asked below Wine, whose own answer advances by ten milliseconds at once.
inline double ProcessorTimeOfLinux() {
    constexpr int OfThisProcess = 2;
#ifdef _WIN64
    struct {
        long long seconds, nanoseconds;
    } time = {};
    long long clockGetTime = 228;
    asm volatile("syscall" : "+a"(clockGetTime) : "D"(OfThisProcess), "S"(&time) : "rcx", "r11", "memory");
#else
    struct {
        long seconds, nanoseconds;
    } time = {};
    long clockGetTime = 265;
    asm volatile("int $0x80" : "+a"(clockGetTime) : "b"(OfThisProcess), "c"(&time) : "memory");
#endif
    return 1000.0 * time.seconds + time.nanoseconds / 1e6;
}

// Of the processor, in milliseconds, for this process alone.
inline double ProcessorTime() {
    static const bool isWine = GetProcAddress(GetModuleHandleW(L"ntdll"), "wine_get_version") != nullptr;
    if (isWine) return ProcessorTimeOfLinux();
    FILETIME created, ended, kernel, user;
    GetProcessTimes(GetCurrentProcess(), &created, &ended, &kernel, &user);
    const auto count = [](const FILETIME& time) { return time.dwHighDateTime * 4294967296.0 + time.dwLowDateTime; };
    return (count(kernel) + count(user)) / 10000;
}

inline double ProcessorTimeOf(const std::function<void()>& work) {
    const double before = ProcessorTime();
    work();
    return ProcessorTime() - before;
}

// Long work is done in steps, so that a busy moment spoils a step and not the whole round.
using Step = std::function<void(int)>;

struct Runner {
    std::function<Step()> start;  // what has to stand before each round; it isn't timed
    int steps = 1;
};

// For work that can be repeated as it is.
inline Runner Repeat(std::function<void()> work) {
    return {[work = std::move(work)]() -> Step { return [&work](int) { work(); }; }};
}

// The milliseconds of each runner.
inline std::vector<double> BestTimes(int rounds, const std::vector<Runner>& runners) {
    std::vector<std::vector<double>> best;
    for (const Runner& runner : runners) best.emplace_back(runner.steps, std::numeric_limits<double>::max());
    for (int round = 0; round < rounds; ++round) {
        for (size_t i = 0; i < runners.size(); ++i) {
            const Step step = runners[i].start();
            for (int at = 0; at < runners[i].steps; ++at) {
                best[i][at] = std::min(best[i][at], ProcessorTimeOf([&] { step(at); }));
            }
        }
    }
    std::vector<double> sums;
    for (const auto& steps : best) sums.push_back(std::accumulate(steps.begin(), steps.end(), 0.0));
    return sums;
}
