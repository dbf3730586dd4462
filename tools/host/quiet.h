// Tells a player of input when the control has handled what was played, in whichever loop of its own it is by then.
#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <stop_token>

#include "platform/window/window.h"

class CQuiet : CUnkWindowImpl {
public:
    CQuiet();

    // For the player's thread. Gives up when it is told to stop, and after a long time: some handlers never read.
    void Await(const std::stop_token& stop);

    std::atomic<int> players = 0;  // that haven't ended yet

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    std::mutex m_mutex;
    std::condition_variable_any m_changed;
    int m_beats = 0;  // still to come
};
