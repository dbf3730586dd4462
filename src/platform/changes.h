// Many changes, told as one: whoever is to hear of them hears once, when the outermost ends.
//
//     CChanges m_changes{[this](unsigned what) { if (what) m_owner.FocusChanged(); }};
//     …
//     const CChange change(m_changes);  // what is done until the end of the scope is one change
//     m_changes.Tell(1);                // now that something changed: at once, or at the end of the outermost scope
#pragma once

#include <functional>
#include <utility>

#include "platform/com/error.h"

// What changed is told as bits, whose meaning is the owner's own.
class CChanges {
public:
    explicit CChanges(std::function<void(unsigned what)> tell) : m_tell(std::move(tell)) {}
    CChanges(const CChanges&) = delete;
    CChanges& operator=(const CChanges&) = delete;

    bool AreUnderWay() const { return m_depth != 0; }
    void Tell(unsigned what) {
        Begin();
        End(what);
    }

    // The last end tells what changed since the outermost began, though it may be nothing.
    void Begin() {
        if (m_depth++ == 0) m_what = 0;
    }
    void End(unsigned what) {
        m_what |= what;
        if (m_depth > 0) --m_depth;
        if (m_depth == 0) m_tell(m_what);
    }

private:
    std::function<void(unsigned what)> m_tell;
    unsigned m_depth = 0;
    unsigned m_what = 0;
};

// One change, as long as its scope.
class CChange {
public:
    explicit CChange(CChanges& changes, unsigned what = 0) : m_changes(changes), m_what(what) { m_changes.Begin(); }
    ~CChange() {
        Contained([this] { m_changes.End(m_what); });  // no destructor throws, whoever can't be told
    }
    CChange(const CChange&) = delete;
    CChange& operator=(const CChange&) = delete;

    void Add(unsigned what) { m_what |= what; }

private:
    CChanges& m_changes;
    unsigned m_what;
};
