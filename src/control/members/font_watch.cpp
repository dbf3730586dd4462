/*
 * Moves the watch from one font to another; `m_changes` is set only while a connection exists that
 * `m_cookie` can end.
 */
#include "control/members/font_watch.h"

void CFontWatch::Watch(IUnknown* font) {
    if (m_changes) m_changes->Unadvise(m_cookie);
    m_changes.Reset();
    ComPtr<IConnectionPointContainer> points;
    if (!font || FAILED(font->QueryInterface(IID_PPV_ARGS(&points)))) return;
    if (FAILED(points->FindConnectionPoint(IID_IPropertyNotifySink, &m_changes))) return;
    if (FAILED(m_changes->Advise(m_sink->Own(), &m_cookie))) m_changes.Reset();
}
