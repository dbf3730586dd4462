// Many changes, one refresh: objects that change together are locked, and refreshed once when the last lock goes.
#pragma once

#include "platform/changes.h"

// What is to be refreshed is told as bits, whose meaning is the deriving class's own.
class CLockRefresh : public CChanges {
public:
    CLockRefresh() : CChanges([this](unsigned flags) { OnRefresh(flags); }) {}
    virtual ~CLockRefresh() = default;

    virtual void OnRefresh(unsigned flags) = 0;
    void LockRefresh() { Begin(); }
    void UnlockRefresh(unsigned flags) { End(flags); }  // the last one refreshes with the flags of all
    bool IsRefreshLocked() const { return AreUnderWay(); }
};

// Locks for a scope, and says at its end what the scope changed.
using CRefreshScope = CChange;
