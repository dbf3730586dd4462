// What the members of the control share. One interface has them all; each layer above adds those of one kind.
#pragma once

#include "control/events/event_source.h"
#include "control/ole/control_core.h"
#include "listwindow/list_window.h"
#include "model/automation/list_link.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/member_value.h"
#include "typelib/not_implemented.h"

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
