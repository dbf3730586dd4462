// What the members of the control share. One interface has them all; each topic beside this file adds its own, and
// control/trovel.h lists the topics. What a topic keeps ends after the list.
#pragma once

#include "control/events/event_source.h"
#include "control/members/font_watch.h"
#include "control/ole/control_core.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/automation/list_link.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/property.h"

class CTrovelMembers : public CAutomationObject<ITrovel>, protected CMembers {
protected:
    virtual CListWithChart& View() = 0;
    virtual CListLink& Link() = 0;
    virtual CControlCore& Core() = 0;
    virtual CEventSource& Events() = 0;
    virtual bool IsRestricted() const = 0;  // by a browser: nothing may create objects or open files

    CWindowList& List() { return View().List(); }
    CWindowLook& Look() { return List().Look(); }
    ListSettings& Settings() { return Look().settings; }

    HRESULT Run(const std::function<HRESULT()>& body) override {
        return Link().Call([&](IListView&) { return Guarded(body); });
    }
    void Changed(::Refresh refresh) override {
        Core().SetDirty(true);  // or the designer's container would drop what was set
        RefreshList(refresh);
    }
    void RefreshList(::Refresh refresh) {
        if (refresh == Nothing) return;
        List().RefreshState().Changed(refresh);
        if (!List().GetWindow()) Core().ViewChanged();  // the container draws the control
    }

    // A host may change the object that it gets, or the one that it gave: Trovel.Font.Bold = True. The font's watch
    // leads to FontChanged then, and when another is stored. None changes nothing.
    HRESULT ReadFont(IFontDisp** font, const ComPtr<IFont>& held, CFontWatch& watch);
    HRESULT StoreFont(IFontDisp* font, ComPtr<IFont>& held, CFontWatch& watch, DISPID property);
    void FontChanged(DISPID property, ::Refresh refresh);
};
