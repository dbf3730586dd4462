/*
 * Keeps keys and presses in one queue, so that they act in the order they came although handlers
 * let messages through. A CTurn counts as work in progress; while there are more turns than an
 * open editor allows for, typed keys are queued instead of handled. TakeSoon posts a message to
 * the list when the front entry is due, and TakeNext then takes one entry: it calls a press, or
 * sends a key to the window with the focus. The end of that turn or press looks for the next
 * entry.
 */
#include "listwindow/input/typed_ahead.h"

#include <algorithm>
#include <utility>

#include "listwindow/input/list_input.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "platform/window/message_pump.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_release.h"

namespace {

// Programs that send a key themselves don't count how often it was pressed, and mean it at once.
bool IsTyped(const MSG& message) {
    const bool isKey = message.message == WM_KEYDOWN || message.message == WM_KEYUP || message.message == WM_CHAR;
    return isKey && LOWORD(message.lParam) != 0;
}

// For all who ask the system which keys were down as the message came.
void Hold(const HeldKeys& keys) {
    constexpr BYTE Down = 0x80;
    BYTE state[256] = {};
    GetKeyboardState(state);
    state[VK_SHIFT] = keys.shift ? Down : 0;
    state[VK_CONTROL] = keys.ctrl ? Down : 0;
    state[VK_MENU] = keys.alt ? Down : 0;
    SetKeyboardState(state);
}

}  // namespace

// The default message is no typed key, so a turn without a message begins at once.
CTypedAhead::CTurn::CTurn(CTypedAhead& keys, const MSG& message)
    : m_keys(keys), m_list(keys.m_list), m_hasCome(!keys.Keeps(message)) {
    if (m_hasCome) m_keys.m_turns++;
}

CTypedAhead::CTurn::~CTurn() {
    if (!m_hasCome || m_list.IsDeleted()) return;
    m_keys.m_turns--;
    // Turns begun after the editor opened must count as busy again. If it opened in the second
    // turn, m_opening is 2; when that turn ends it falls to 1, and a new second turn makes the
    // list busy.
    m_keys.m_opening = std::min(m_keys.m_opening, m_keys.m_turns);
    m_keys.TakeSoon();
}

bool CTypedAhead::IsBusy() const { return m_turns > (m_list.Input().Editor().Editing().IsOpen() ? m_opening : 0); }

void CTypedAhead::LetIntoEditor() {
    m_opening = m_turns;
    TakeSoon();
}

// Behind the messages that the list sends itself, as the key would have come.
void CTypedAhead::TakeSoon() {
    const bool isDue = !m_waiting.empty() && (m_waiting.front().press || !IsBusy());
    const HWND list = m_list.GetWindow();
    // m_called holds the window that was sent the message until TakeNext clears it, so no second
    // message is posted to the same window meanwhile.
    if (isDue && std::exchange(m_called, list) != list) PostMessageW(list, message::TypedAhead, 0, 0);
}

bool CTypedAhead::Keeps(const MSG& message) {
    // Lets the key that TakeNext sends pass once, or it would be queued again. Other messages in
    // between don't use up the flag, as IsTyped is asked first.
    if (!IsTyped(message) || std::exchange(m_isTaking, false)) return false;
    // Once anything waits, a new key has to queue even if the list isn't busy, or it would
    // overtake the others.
    if (m_waiting.empty() && !IsBusy()) return false;
    m_waiting.push_back({.key = message, .held = m_list.MouseAndKeys().KeysOfMessage()});
    return true;
}

void CTypedAhead::PutBack(const MSG& key) {
    m_waiting.push_front({.key = key, .held = m_list.MouseAndKeys().KeysOfMessage()});
}

void CTypedAhead::AddCharactersOf(HWND window) {
    MSG key;
    while (TakeCharacter(window, key)) {
        m_waiting.push_back({.key = key, .held = m_list.MouseAndKeys().KeysOfMessage()});
    }
}

// The key at work has its own release and, for Enter or Tab, a character on the way: its handler may wait for a click.
bool CTypedAhead::HoldsUpPresses() const {
    return std::ranges::any_of(m_waiting, [](const Waiting& each) {
        const bool isText = each.key.message == WM_CHAR && each.key.wParam >= L' ';
        return each.press || isText || each.key.message == WM_KEYDOWN;
    });
}

void CTypedAhead::AddPress(const MousePress& press, std::function<void()> act) {
    m_waiting.push_back({.press = std::move(act), .button = press.button});
    // Behind other entries nothing needs to be posted here: taking those leads to this one.
    if (m_waiting.size() == 1) TakeSoon();
}

bool CTypedAhead::AddRelease(const MousePress& release) {
    const auto press = std::ranges::find_if(
        m_waiting, [&](const Waiting& each) { return each.press && each.button == release.button && !each.release; });
    if (press == m_waiting.end()) return false;
    press->release = release.point;
    return true;
}

void CTypedAhead::TakePress(const Waiting& next) {
    const CWindowWatch list(m_list);
    // Posted before the press acts, since its action may run a loop that waits for the button to
    // come up.
    if (next.release) PostRelease(m_list.GetWindow(), ReleaseMessage(next.button), *next.release);
    next.press();
    if (!list.IsDeleted()) TakeSoon();
}

void CTypedAhead::TakeNext() {
    m_called = nullptr;
    const auto isKeyNext = [&] { return !m_waiting.empty() && !m_waiting.front().press; };
    if (isKeyNext() && IsBusy()) return;
    while (isKeyNext() && !m_list.Look().HasFocus()) m_waiting.pop_front();
    if (m_waiting.empty()) return;
    // Moved out of the queue before it acts, because a handler may change the queue or delete the
    // list with it.
    const Waiting next = std::move(m_waiting.front());
    m_waiting.pop_front();
    if (next.press) return TakePress(next);
    const CTurn turn(*this);
    const CWindowWatch list(m_list);
    const bool areOthersHeld = m_list.MouseAndKeys().KeysOfMessage() != next.held;  // by now
    if (areOthersHeld) Hold(next.held);
    m_isTaking = true;
    SendMessageW(GetFocus(), next.key.message, next.key.wParam, next.key.lParam);
    if (list.IsDeleted()) return;
    // If the key never reached Keeps, the flag is still set and would let a later key jump the
    // queue.
    m_isTaking = false;
    if (!areOthersHeld) return;
    const IInput& now = m_list.MouseAndKeys();
    Hold({now.IsKeyDown(VK_SHIFT), now.IsKeyDown(VK_CONTROL), now.IsKeyDown(VK_MENU)});
}
