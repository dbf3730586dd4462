/*
 * Stands between the list and its tooltip window and lets the host move or refuse each new
 * tooltip. Until Create has tied it to a list, Show returns at once. Show keeps the last owner and
 * content, and asks the host only when one of them differs.
 */
#include "listwindow/list_tooltip.h"

#include <utility>

CListToolTip::CListToolTip(IListNotifications& notifications, ILook& look, IInput& input)
    : m_notifications(notifications), m_look(look), m_captions(&look.CaptionHost()), m_window(input) {
    m_window.Look().captionMaker = &m_captions;
    m_window.Look().backgroundOf = [&look](int part) {
        return look.BackgroundOf(static_cast<BackgroundPartEnum>(part));
    };
}

void CListToolTip::Create(const CUnkWindowImpl& list) {
    m_list = &list;
    m_window.Look().elements = m_look.Elements();
    m_window.Create(list.GetWindow(), [] { return GetKeyState(VK_LBUTTON) >= 0 && GetKeyState(VK_RBUTTON) >= 0; });
}

void CListToolTip::LookAsPopup(CListToolTip& dropping) {
    m_window.ShowOverInactiveOwner();
    m_window.SetDelays(dropping.m_window.Delays());
    m_window.Look() = dropping.m_window.Look();
    // The copied look brings along a pointer to the other tooltip's caption maker, so it is set
    // back to this one's own.
    m_window.Look().captionMaker = &m_captions;
}

void CListToolTip::Show(const ToolTipContent& content, const Owner& owner) {
    if (!m_list || !m_list->GetWindow()) return;
    const bool isSame = owner.name == m_owner && EqualRect(&owner.rect, &m_shown.hotRect);
    if (!isSame || content != m_shown.content) {
        m_owner = owner.name;
        m_shown = {.content = content, .hotRect = owner.rect, .position = owner.place};
        ClientToScreen(m_list->GetWindow(), &m_shown.position);
        if (!content.IsEmpty() && m_window.Delays().AreOn()) {
            const CWindowWatch window(*m_list);
            bool isVisible = true;
            POINT place = m_shown.position;
            m_notifications.OnToolTip(owner.name, isVisible, place, m_window.Measure(content));
            if (window.IsGone()) return;
            m_shown.position = place;
            // The refused content is dropped, so the next Show with the same text finds a
            // difference and asks the host again.
            if (!isVisible) m_shown.content = {};
        }
    }
    m_window.Update(m_shown);
}

void CListToolTip::Hide() { m_window.Hide(); }
