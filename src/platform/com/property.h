// Members of automation objects: how they run, and those that only read and store a value, in one row each.
#pragma once

#include <functional>
#include <type_traits>

#include "platform/com/error.h"
#include "platform/com/member_value.h"
#include "platform/refresh.h"

// What the members of a class have in common. It overrides `Run` where something has to be found or kept alive first,
// and `Changed` where a change is to be seen.
class CMembers {
protected:
    using enum Refresh;

    virtual ~CMembers() = default;
    virtual HRESULT Run(const std::function<HRESULT()>& body) { return Guarded(body); }
    virtual void Changed(::Refresh) {}

    // The body returns an HRESULT or nothing.
    template <class Body>
    HRESULT Call(Body body) {
        auto run = [&] { return ResultOf(body); };
        return Run(std::ref(run));
    }
    template <class Body>
    static HRESULT ResultOf(Body& body) {
        if constexpr (std::is_void_v<std::invoke_result_t<Body&>>) {
            body();
            return S_OK;
        } else {
            return body();
        }
    }
    // Gives a host the value of what it reads.
    template <class Out, class Reading>
    HRESULT Read(Out* out, Reading read) {
        if (!out) return E_POINTER;
        return Call([&] { Answer(out, read()); });
    }
    template <class Changing>
    HRESULT Change(::Refresh refresh, Changing change) {
        return Call([&] {
            change();
            Changed(refresh);
        });
    }
};

// A property in one row: type, member, what it reads, how `value` is stored, and the refresh that a change needs.
#define PROPERTY(type, name, reading, storing, refresh) \
    STDMETHODIMP get_##name(type* value) override {     \
        return Read(value, [&] { return reading; });    \
    }                                                   \
    STDMETHODIMP put_##name(type value) override {      \
        return Change(refresh, [&] { storing; });       \
    }

// One with a value for each `index`.
#define INDEXED_PROPERTY(index_type, type, name, reading, storing, refresh) \
    STDMETHODIMP get_##name(index_type index, type* value) override {       \
        return Read(value, [&] { return reading; });                        \
    }                                                                       \
    STDMETHODIMP put_##name(index_type index, type value) override {        \
        return Change(refresh, [&] { storing; });                           \
    }
