// The tooltip of cells and headers. The host may move it, or refuse it.
#pragma once

#include "appearance/caption/caption_maker.h"
#include "appearance/look.h"
#include "listwindow/list_notifications.h"
#include "platform/tooltip/tooltip.h"

class CUnkWindowImpl;

class CListToolTip {
public:
    CListToolTip(IListNotifications& notifications, ILook& look, IInput& input);

    void Create(const CUnkWindowImpl& list);
    void LookAsPopup(CListToolTip& dropping);  // for a list that drops down from the other tooltip's
    CWindow_Comment& Window() { return m_window; }

    struct Owner {
        CellName name;  // item 0 for a header
        RECT rect;      // where the mouse stays with it, in client pixels of the list
        POINT place;
    };
    // As the mouse moves; an empty content where nothing has a tooltip.
    void Show(const ToolTipContent& content, const Owner& owner);
    void Leave() { Show({}, {}); }
    void Hide();

private:
    IListNotifications& m_notifications;
    const ILook& m_look;
    CCaptionMaker m_captions;
    CWindow_Comment m_window;
    const CUnkWindowImpl* m_list = nullptr;
    ToolTip m_shown;
    CellName m_owner = {};
};
