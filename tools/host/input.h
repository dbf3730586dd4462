// Real keys and mouse, as the system's input queue gives them to every program.
#pragma once

#include <windows.h>

#include <chrono>
#include <optional>
#include <string_view>
#include <thread>
#include <vector>

#include "host/key_text.h"
#include "host/message_loop.h"
#include "host/quiet.h"

// Which button a script names, how often it goes down and which keys are held meanwhile: "right double ctrl". With
// "escape" that key ends a drag before the button goes up, with "hold" the mouse rests before it moves, with "quick"
// all is over before the control hears of the press.
struct MouseManner {
    DWORD down = MOUSEEVENTF_LEFTDOWN;
    DWORD up = MOUSEEVENTF_LEFTUP;
    bool twice = false;
    bool escapes = false;
    bool rests = false;  // a while before it moves
    bool isQuick = false;
    std::vector<WORD> held;
};
// Throws at a word that it doesn't know.
MouseManner MouseMannerOf(std::wstring_view words);

// A course of input, put together first and then played while the loop handles what it causes. So a drag goes on
// when the control has entered a loop of its own. Each move waits until the control has handled the one before, however
// long that takes.
class CInput {
public:
    // Positions are pixels of the screen.
    CInput& MoveTo(POINT position);
    CInput& Click(POINT position, const MouseManner& manner);
    CInput& Drag(POINT from, POINT to, const MouseManner& manner);
    CInput& Wheel(POINT position, double notches);
    CInput& Type(const std::vector<KeyStroke>& strokes);

    void Play(CMessageLoop& loop, CQuiet& quiet) const;
    // The control handles it in a loop of its own. It begins when the player before has ended.
    std::jthread Start(CQuiet& quiet, std::jthread before) const;

private:
    struct Step {
        std::optional<POINT> move = {};  // in place of the input
        INPUT input = {};
        std::optional<std::chrono::milliseconds> pause = {};  // once the control has handled it
        bool isHeld = false;                                  // a key that must be down for the next step

        void Send() const;
    };

    void Send(CQuiet& quiet, const std::stop_token& stop) const;
    void Key(WORD key, bool down);
    void Character(wchar_t character, bool down);
    void Mouse(DWORD flags, DWORD data = 0);
    void Hold(const std::vector<WORD>& keys, bool down);
    void MoveHolding(POINT position, const std::vector<WORD>& keys);

    std::vector<Step> m_steps;
    bool m_isQuick = false;  // all of it is over before the control hears of the first
};
