/*
 * Collects moves, buttons, keys and pauses as steps and sends them to the system as real input.
 * Click, Drag, Wheel and Type merely add steps; Play or Start sends them. Play has a thread send
 * them while the caller's loop handles messages until it is done, whereas Start returns the
 * running thread at once. A quick drag is sent by the caller itself without pauses. Both kinds of
 * thread wait on the CQuiet they are given and count themselves in its `players`.
 */
#include "host/input.h"

#include <cmath>
#include <memory>
#include <sstream>

#include "host/pointer.h"
#include "platform/com/error.h"

static constexpr std::chrono::milliseconds kNoPause(0);
// Wine takes held keys for released shortly after each move: they wait for that.
static constexpr std::chrono::milliseconds kPauseAroundKeys(30);
static constexpr std::chrono::milliseconds kRest(400);
static constexpr std::chrono::seconds kLongestForKey(1);  // some loops take them away
static constexpr int kMovesOfDrag = 12;

// The words may come in any order, and of "right" and "middle" the last one counts. Empty text
// leaves the manner as it starts.
MouseManner MouseMannerOf(std::wstring_view words) {
    MouseManner manner;
    std::wistringstream stream{std::wstring(words)};
    for (std::wstring word; stream >> word;) {
        if (word == L"right") {
            manner.down = MOUSEEVENTF_RIGHTDOWN;
            manner.up = MOUSEEVENTF_RIGHTUP;
        } else if (word == L"middle") {
            manner.down = MOUSEEVENTF_MIDDLEDOWN;
            manner.up = MOUSEEVENTF_MIDDLEUP;
        } else if (word == L"double") {
            manner.twice = true;
        } else if (word == L"escape") {
            manner.escapes = true;
        } else if (word == L"hold") {
            manner.rests = true;
        } else if (word == L"quick") {
            manner.isQuick = true;
        } else if (word == L"ctrl") {
            manner.held.push_back(VK_CONTROL);
        } else if (word == L"shift") {
            manner.held.push_back(VK_SHIFT);
        } else if (word == L"alt") {
            manner.held.push_back(VK_MENU);
        } else {
            throw ComError(E_INVALIDARG, L"Unknown word \"" + word +
                                             L"\": use right, middle, double, escape, hold, quick, ctrl, shift, alt");
        }
    }
    return manner;
}

void CInput::Mouse(DWORD flags, DWORD data) {
    INPUT input = {};
    input.type = INPUT_MOUSE;
    input.mi.dwFlags = flags;
    input.mi.mouseData = data;
    m_steps.push_back({.input = input});
}

// The range runs from page up to the arrow keys. Without the flag the system takes these for their
// twins on the numeric keypad.
static bool IsExtended(WORD key) {
    return (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_INSERT || key == VK_DELETE || key == VK_DIVIDE ||
           key == VK_APPS;
}

void CInput::Key(WORD key, bool down) {
    INPUT input = {};
    input.type = INPUT_KEYBOARD;
    input.ki.wVk = key;
    input.ki.wScan = static_cast<WORD>(MapVirtualKeyW(key, MAPVK_VK_TO_VSC));
    input.ki.dwFlags = (down ? 0 : KEYEVENTF_KEYUP) | (IsExtended(key) ? KEYEVENTF_EXTENDEDKEY : 0);
    m_steps.push_back({.input = input});
}

void CInput::Character(wchar_t character, bool down) {
    INPUT input = {};
    input.type = INPUT_KEYBOARD;
    // With KEYEVENTF_UNICODE the character goes in place of the scan code and the virtual key
    // stays 0, so the keyboard's layout doesn't matter.
    input.ki.wScan = character;
    input.ki.dwFlags = KEYEVENTF_UNICODE | (down ? 0 : KEYEVENTF_KEYUP);
    m_steps.push_back({.input = input});
}

void CInput::Hold(const std::vector<WORD>& keys, bool down) {
    for (WORD key : keys) Key(key, down);
}

CInput& CInput::MoveTo(POINT position) {
    // A pause of zero differs from none: Send then waits for quiet after the move, but doesn't
    // sleep.
    m_steps.push_back({.move = position, .pause = kNoPause});
    return *this;
}

// The keys go down again, as held keys do when they repeat.
void CInput::MoveHolding(POINT position, const std::vector<WORD>& keys) {
    MoveTo(position);
    if (keys.empty()) return;
    m_steps.back().pause = kPauseAroundKeys;
    for (WORD key : keys) {
        Key(key, true);
        // Makes Send repeat this key until the system reports it as down.
        m_steps.back().isHeld = true;
    }
}

CInput& CInput::Click(POINT position, const MouseManner& manner) {
    MoveHolding(position, manner.held);
    for (int i = 0; i < (manner.twice ? 2 : 1); ++i) {
        Mouse(manner.down);
        Mouse(manner.up);
    }
    // Let go after the last button, so that the whole click counts as made with these keys.
    Hold(manner.held, false);
    return *this;
}

CInput& CInput::Drag(POINT from, POINT to, const MouseManner& manner) {
    MoveHolding(from, manner.held);
    Mouse(manner.down);
    m_steps.back().pause = manner.rests ? kRest : kPauseAroundKeys;
    for (int i = 1; i <= kMovesOfDrag; ++i) {
        // Multiplies before it divides, so the last move ends exactly at `to`: from 10 to 34 the
        // places are 12, 14 and so on up to 34.
        POINT position = {from.x + (to.x - from.x) * i / kMovesOfDrag, from.y + (to.y - from.y) * i / kMovesOfDrag};
        MoveHolding(position, manner.held);
    }
    if (manner.escapes) {
        Key(VK_ESCAPE, true);
        Key(VK_ESCAPE, false);
        m_steps.back().pause = kPauseAroundKeys;
        MoveHolding({to.x + 1, to.y}, manner.held);  // no hand stands still
    }
    Mouse(manner.up);
    Hold(manner.held, false);
    m_isQuick = manner.isQuick;
    return *this;
}

CInput& CInput::Wheel(POINT position, double notches) {
    MoveTo(position);
    // One notch is 120, so half a notch gives 60. Turning the wheel back gives a negative number,
    // whose bits pass through the unsigned field unchanged.
    Mouse(MOUSEEVENTF_WHEEL, static_cast<DWORD>(std::lround(notches * WHEEL_DELTA)));
    return *this;
}

CInput& CInput::Type(const std::vector<KeyStroke>& strokes) {
    for (const KeyStroke& stroke : strokes) {
        std::vector<WORD> held;
        if (stroke.control) held.push_back(VK_CONTROL);
        if (stroke.shift) held.push_back(VK_SHIFT);
        if (stroke.alt) held.push_back(VK_MENU);
        Hold(held, true);
        for (bool down : {true, false}) {
            // A stroke without a key is sent as its character.
            if (stroke.key) {
                Key(stroke.key, down);
            } else {
                Character(stroke.character, down);
            }
        }
        Hold(held, false);
    }
    return *this;
}

void CInput::Step::Send() const {
    if (move) return MovePointer(*move);
    INPUT sent = input;
    SendInput(1, &sent, sizeof(sent));
}

void CInput::Send(CQuiet& quiet, const std::stop_token& stop) const {
    for (const Step& step : m_steps) {
        step.Send();
        if (step.pause) quiet.Await(stop);
        // False for a step without a pause too, since an empty optional is less than any value.
        if (step.pause > kNoPause) {
            std::this_thread::sleep_for(*step.pause);
            quiet.Await(stop);
        }
        const auto end = std::chrono::steady_clock::now() + kLongestForKey;
        // Presses a held key again until it is down, but for a second at most, so a loop that
        // takes it away can't keep the sender here forever.
        while (step.isHeld && !stop.stop_requested() && std::chrono::steady_clock::now() < end) {
            quiet.Await(stop);
            if (GetAsyncKeyState(step.input.ki.wVk) < 0) break;
            step.Send();
        }
    }
}

std::jthread CInput::Start(CQuiet& quiet, std::jthread before) const {
    // Counted before the thread starts, so a later call that comes at once already sees it.
    ++quiet.players;
    // Copies the steps, as the caller's CInput may be a temporary. `quiet` is only referred to and
    // must outlive the thread.
    return std::jthread([input = *this, &quiet, before = std::move(before)](const std::stop_token& stop) mutable {
        // Passes a request to stop on to the earlier player; otherwise the join below would wait
        // for all of its input.
        const std::stop_callback stopBoth(stop, [&before] { before.request_stop(); });
        if (before.joinable()) before.join();
        input.Send(quiet, stop);
        quiet.Await(stop);  // the last key too is handled before a later call comes
        --quiet.players;
    });
}

void CInput::Play(CMessageLoop& loop, CQuiet& quiet) const {
    if (m_isQuick) {
        for (const Step& step : m_steps) step.Send();
        return loop.HandleWaiting();
    }
    ++quiet.players;
    // Declared before the thread, which is joined first and so never sets a closed event.
    std::unique_ptr<void, decltype(&CloseHandle)> done(CreateEventW(nullptr, TRUE, FALSE, nullptr), &CloseHandle);
    std::jthread player([this, &quiet, &done](const std::stop_token& stop) {
        Send(quiet, stop);
        // Goes down before the event is set, so the count is right once the loop returns.
        --quiet.players;
        SetEvent(done.get());
    });
    // Should this end early, the thread's destructor asks it to stop and waits, which keeps the
    // references to local variables valid.
    loop.HandleUntil(done.get());
}
