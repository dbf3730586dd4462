// Calls what runs code of the host: an event or, with CallLoop, a loop of ours or of the system in which its windows
// get their messages. An exception that comes out would skip what is under way here, and leave it so for ever. It ends
// here, and goes on by a message of its own to the loop that the host itself runs around the call: that of the program,
// or of a dialog that one of its handlers has opened.
#pragma once

#include <type_traits>

void CallHost(void (*call)(void*), void* data, bool isLoop);

template <class Body>
void CallHost(Body&& body, bool isLoop = false) {
    CallHost([](void* data) { (*static_cast<std::remove_reference_t<Body>*>(data))(); }, &body, isLoop);
}

template <class Body>
void CallLoop(Body&& body) {
    CallHost(body, true);
}
