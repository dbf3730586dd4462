// Keys that come while the list is still at an earlier one, since a handler of the host lets messages through. They
// wait for their turn, so that what is typed on lands where it was meant to. A press that comes then waits behind them.
#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "platform/window/mouse_target.h"
#include "platform/window/window.h"

class CWindowList;

class CTypedAhead {
public:
    explicit CTypedAhead(CWindowList& list) : m_list(list) {}

    // Held by whoever acts on a key, or opens or ends an editor.
    class CTurn {
    public:
        explicit CTurn(CTypedAhead& keys, const MSG& message = {});
        ~CTurn();
        CTurn(const CTurn&) = delete;
        CTurn& operator=(const CTurn&) = delete;

        bool HasCome() const { return m_hasCome; }  // false: the key comes again later

    private:
        CTypedAhead& m_keys;
        const CWindowWatch m_list;
        const bool m_hasCome;
    };

    // It comes again at once, to the window that has the focus by then.
    void PutBack(const MSG& key);
    // What the key at work types there, in a window that goes now, comes behind it.
    void AddCharactersOf(HWND window);

    bool HoldsUpPresses() const;  // something that was typed or pressed before still waits
    void AddPress(const MousePress& press, std::function<void()> act);
    // The button that is to act is up again. False where no press of it waits.
    bool AddRelease(const MousePress& release);

    void TakeNext();                      // message::TypedAhead
    void Forget() { m_waiting.clear(); }  // the user has to stay where he is, or the window goes
    // A program has opened an editor. Its handler may wait for the end of the editing: keys don't wait for the handler.
    void LetIntoEditor();

private:
    struct Waiting {
        MSG key = {};
        HeldKeys held = {};
        std::function<void()> press = {};  // in place of a key
        MouseButton button = {};
        std::optional<POINT> release = {};  // of the button, once it has come
    };
    bool Keeps(const MSG& message);
    void TakePress(const Waiting& next);
    bool IsBusy() const;
    void TakeSoon();

    CWindowList& m_list;
    std::deque<Waiting> m_waiting;
    int m_turns = 0;
    HWND m_called = nullptr;  // gets message::TypedAhead: a second one could overtake what a key leads to
    bool m_isTaking = false;  // the next message is a key that has waited
    int m_opening = 0;        // the first turns: in them a program has opened the editor
};
