// Calls what runs code of the host: an event, or a loop in which its windows get their messages. An exception that
// comes out would skip what is under way here, and leave it so for ever. It ends here, and goes on to the host by a
// message of its own once nothing is under way.
#pragma once

#include <type_traits>

void CallHost(void (*call)(void*), void* data);

template <class Body>
void CallHost(Body&& body) {
    CallHost([](void* data) { (*static_cast<std::remove_reference_t<Body>*>(data))(); }, &body);
}
