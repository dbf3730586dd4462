// Real keys and mouse, as the system's input queue gives them to every program.
#pragma once

#include <windows.h>

#include <chrono>
#include <string_view>
#include <thread>
#include <vector>

#include "host/key_text.h"
#include "host/message_loop.h"

// Which button a script names, how often it goes down and which keys are held meanwhile: "right double ctrl". With
// "escape" that key ends a drag before the button goes up, with "hold" the mouse rests before it moves.
struct MouseManner {
    DWORD down = MOUSEEVENTF_LEFTDOWN;
    DWORD up = MOUSEEVENTF_LEFTUP;
    bool twice = false;
    bool escapes = false;
    bool rests = false;  // a while before it moves
    std::vector<WORD> held;
};
// Throws at a word that it doesn't know.
MouseManner MouseMannerOf(std::wstring_view words);

// A course of input, put together first and then played while the loop handles what it causes. So a drag goes on
// when the control has entered a loop of its own.
class CInput {
public:
    // Positions are pixels of the screen.
    CInput& MoveTo(POINT position);
    CInput& Click(POINT position, const MouseManner& manner);
    CInput& Drag(POINT from, POINT to, const MouseManner& manner);
    CInput& Wheel(POINT position, double notches);
    CInput& Type(const std::vector<KeyStroke>& strokes);

    void Play(CMessageLoop& loop) const;
    std::jthread Start() const;  // the control handles it in a loop of its own

private:
    void Send() const;
    void Key(WORD key, bool down);
    void Character(wchar_t character, bool down);
    void Mouse(DWORD flags, DWORD data = 0);
    void Hold(const std::vector<WORD>& keys, bool down);
    void MoveHolding(POINT position, const std::vector<WORD>& keys);

    struct Step {
        INPUT input;
        std::chrono::milliseconds pause{0};  // afterwards
    };
    std::vector<Step> m_steps;
};
