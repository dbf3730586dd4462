#include "platform/refresh.h"

void CLockRefresh::LockRefresh() {
    if (m_locks++ == 0) m_pending = 0;
}

void CLockRefresh::UnlockRefresh(unsigned flags) {
    m_pending |= flags;
    if (m_locks > 0) --m_locks;
    if (m_locks == 0) OnRefresh(m_pending);
}
