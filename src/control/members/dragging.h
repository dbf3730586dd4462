// The members for dragging: rows inside the control, and data to and from other programs. What data is dragged, and
// what its drop does, is the host's.
#pragma once

#include "control/members/members.h"
#include "control/ole/drop_target.h"
#include "exchange/dragging/copy_rows.h"
#include "exchange/dragging/drag_out.h"
#include "listwindow/dragging/auto_drag.h"
#include "listwindow/dragging/drop_marks.h"
#include "listwindow/dragging/hover_scroll.h"

class CTrovelDragging : public virtual CTrovelMembers, private IDropListener, private IDragProgress {
public:
    PROPERTY(AutoDragEnum, AutoDrag, View().AutoDrag().setting, View().AutoDrag().setting = value, Nothing)
    PROPERTY(ovOLEDropModeEnum, OLEDropMode, m_dropMode, SetDropMode(value), Nothing)

    STDMETHODIMP OLEDrag() override;  // while a button is held; returns when it is up

protected:
    HRESULT AcceptDrops();                                   // in each new window
    virtual std::wstring DescribeObjectAt(POINT point) = 0;  // in client pixels

private:
    void SetDropMode(ovOLEDropModeEnum mode);

    DWORD OnDragOver(IOvDataObject& data, ovOLEDragOverEnum state, const DragPoint& at, DWORD allowed) override;
    DWORD OnDrop(IOvDataObject& data, const DragPoint& at, DWORD chosen) override;
    bool MayGoOn() override { return List().GetWindow() != nullptr; }
    bool ShowsCursorFor(DWORD effect) override;

    ovOLEDropModeEnum m_dropMode = ovOLEDropNone;
    bool m_isDragging = false;
    CDropWindow m_drops{*this};
    CHoverScroll m_scroll;
    CDropMarks m_marks;
    std::optional<CCopyRows> m_copying;
};
