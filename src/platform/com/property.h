// Members of automation objects that only read and store a value, in one row each.
//
// The class has `Read`, which gives a host the value of what it reads, and `Change`, which stores and then refreshes.
#pragma once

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
