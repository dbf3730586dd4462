// Many changes, one refresh: objects that change together are locked, and refreshed once when the last lock goes.
#pragma once

// What is to be refreshed is told as bits, whose meaning is the deriving class's own.
class CLockRefresh {
public:
    virtual ~CLockRefresh() = default;

    virtual void OnRefresh(unsigned flags) = 0;
    void LockRefresh();
    // The last unlock refreshes with the flags of all of them.
    void UnlockRefresh(unsigned flags);
    bool IsRefreshLocked() const { return m_locks != 0; }

private:
    unsigned m_locks = 0;
    unsigned m_pending = 0;
};

// Locks for a scope, and says at its end what the scope changed.
class CRefreshScope {
public:
    explicit CRefreshScope(CLockRefresh& target, unsigned flags = 0) : m_target(target), m_flags(flags) {
        m_target.LockRefresh();
    }
    ~CRefreshScope() { m_target.UnlockRefresh(m_flags); }
    CRefreshScope(const CRefreshScope&) = delete;
    CRefreshScope& operator=(const CRefreshScope&) = delete;

    void Add(unsigned flags) { m_flags |= flags; }

private:
    CLockRefresh& m_target;
    unsigned m_flags;
};
