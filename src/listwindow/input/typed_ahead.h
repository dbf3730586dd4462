// Keys that come while the list is still at an earlier one, since a handler of the host lets messages through. They
// wait for their turn, so that what is typed on lands where it was meant to.
#pragma once

#include <deque>

#include "platform/window/input.h"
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

    void TakeNext();                      // message::TypedAhead
    void Forget() { m_waiting.clear(); }  // the user has to stay where he is, or the window goes
    // A program has opened an editor. Its handler may wait for the end of the editing: keys don't wait for the handler.
    void LetIntoEditor();

private:
    struct Key {
        MSG message;
        HeldKeys held;
    };
    bool Keeps(const MSG& message);
    bool IsBusy() const;
    void TakeSoon() const;

    CWindowList& m_list;
    std::deque<Key> m_waiting;
    int m_turns = 0;
    bool m_isTaking = false;  // the next message is a key that has waited
    int m_opening = 0;        // the first turns: in them a program has opened the editor
};
