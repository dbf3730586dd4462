// Leads the objects that hosts hold to their list, which may end before they do.
#pragma once

#include "model/automation/list_view.h"
#include "platform/com/error.h"
#include "platform/com/object.h"
#include "platform/deferred_deletion.h"

class CListLink {
public:
    CListLink() = default;  // of objects that a host made by themselves: they belong to no list
    CListLink(IListView& list, CComIdentity& control) : m_list(&list), m_control(&control) {}
    void Cut() { m_list = nullptr; }

    // Null once the control is gone.
    IListView* List() const { return m_list; }

    // Runs a member's body. A handler of an event may let go of the control, and remove the items that the body works
    // with: both stay until it is done.
    template <class Body>
    HRESULT Call(Body body) {
        if (!m_list) return CO_E_OBJNOTCONNECTED;
        const ComPtr<IUnknown> control = m_control->Controlling();
        PROTECTDELETEDOBJECT protect;
        return body(*m_list);
    }

private:
    IListView* m_list = nullptr;
    CComIdentity* m_control = nullptr;
};
