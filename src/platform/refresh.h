// What a change makes out of date, and how many changes lead to one refresh: objects that change together are locked,
// and refreshed once when the last lock goes.
#pragma once

#include "platform/changes.h"

// Each includes those before it. As bits, so that those of several changes join.
enum class Refresh : unsigned {
    Nothing = 0,
    Paint = 0x1,   // everything keeps its place
    Scale = 0x3,   // of the chart: dates may get other places, units other labels, or bars other loads
    Rows = 0x7,    // some came, went, moved or have another size, as columns may
    Order = 0xF,   // other rows and columns are shown, or in another order, but each cell shows what it did
    Layout = 0x1F  // any cell may show something else
};

class CLockRefresh : public CChanges {
public:
    CLockRefresh() : CChanges([this](unsigned what) { OnRefresh(static_cast<Refresh>(what)); }) {}
    virtual ~CLockRefresh() = default;

    virtual void OnRefresh(Refresh what) = 0;
    void LockRefresh() { Begin(); }
    // The last one refreshes what all of them have named.
    void UnlockRefresh(Refresh what) { End(static_cast<unsigned>(what)); }
    bool IsRefreshLocked() const { return AreUnderWay(); }
};

// Locks for a scope, and says at its end what the scope changed.
class CRefreshScope : public CChange {
public:
    explicit CRefreshScope(CLockRefresh& lock, Refresh what = Refresh::Paint)
        : CChange(lock, static_cast<unsigned>(what)) {}
};
