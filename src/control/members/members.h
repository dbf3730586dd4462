// What the members of the control share. One interface has them all; each layer above adds those of one kind.
#pragma once

#include "control/events/event_source.h"
#include "control/ole/control_core.h"
#include "listwindow/list_window.h"
#include "model/automation/list_link.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/member_value.h"
#include "platform/com/property.h"
#include "platform/deferred_deletion.h"
#include "typelib/not_implemented.h"

class CTrovelMembers : public CAutomationObject<ITrovel, NotImplementedITrovel> {
protected:
    virtual CWindowList& List() = 0;
    virtual CListLink& Link() = 0;
    virtual CControlCore& Core() = 0;
    virtual CEventSource& Events() = 0;
    virtual bool IsRestricted() const = 0;  // by a browser: nothing may create objects or open files

    CWindowLook& Look() { return List().Look(); }
    ListSettings& Settings() { return Look().settings; }

    template <class Out, class Reading>
    HRESULT Read(Out* out, Reading read) {
        if (!out) return E_POINTER;
        PROTECTDELETEDOBJECT protect;  // what is asked may be measured, where handlers of events remove rows and columns
        return Guarded([&] { Answer(out, read()); });
    }

    enum Refreshing { Nothing, Paint, Layout };
    template <class Changing>
    HRESULT Change(Refreshing refresh, Changing change) {
        return Link().Call([&](IListView&) {
            return Guarded([&] {
                change();
                Core().SetDirty(true);  // or the designer's container would drop what was set
                RefreshList(refresh);
            });
        });
    }
    void RefreshList(Refreshing refresh) {
        if (refresh == Nothing) return;
        List().RefreshState().Changed(refresh == Layout ? ::Refresh::Layout : ::Refresh::Paint);
        if (!List().GetWindow()) Core().ViewChanged();  // the container draws the control
    }
};
