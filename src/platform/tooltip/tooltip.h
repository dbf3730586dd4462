// The pop-up that tells more about what lies under the mouse: cells, columns, bars, links, buttons.
//
//     CWindow_Comment m_toolTip;
//     // Once the owner's window exists:
//     m_toolTip.Create(GetWindow(), [this] { return !IsMouseDown(); });
//     // As the mouse moves:
//     m_toolTip.Update({{.title = L"Cost", .caption = L"<b>12</b> days"}, cell, ToScreen(point)});
//     // On clicks, on scrolling, when the mouse leaves:
//     m_toolTip.Hide();
#pragma once

#include <windows.h>

#include <functional>
#include <memory>

#include "platform/tooltip/content.h"
#include "platform/tooltip/placement.h"
#include "platform/tooltip/timing.h"
#include "platform/window/input.h"
#include "platform/window/window.h"

struct ToolTip {
    ToolTipContent content = {};
    RECT hotRect = {};    // the mouse must stay inside, in the owner's client coordinates; empty: the whole owner
    POINT position = {};  // in screen coordinates
    ToolTipAlignment alignment = ToolTipAlignment::BelowRight;
};

// The window appears after the delay, goes by itself, never takes the focus and lets clicks through to its owner.
// Calls before Create and after the owner is gone do nothing.
class CWindow_Comment : public CUnkWindowImpl {
public:
    explicit CWindow_Comment(IInput& input = SystemInput());

    // The owner is asked before the tooltip shows and all the time while it does.
    bool Create(HWND owner, std::function<bool()> mayShow = {});

    // For owners that are pop-ups themselves and never in front.
    void ShowOverInactiveOwner() { m_needsActiveOwner = false; }
    // Changes count from the next time that it shows. Its frame is that of every window: Frame().SetFrame.
    ToolTipLook& Look() { return m_look; }
    const ToolTipDelays& Delays() const { return m_delays; }
    void SetDelays(const ToolTipDelays& delays);

    // On each move of the mouse; an empty content where nothing has a tooltip.
    void Update(const ToolTip& toolTip);
    // A tooltip of the host's, at once: it counts as long as the condition holds, whatever the owner's updates say
    // meanwhile.
    void Hold(const ToolTip& toolTip, std::function<bool()> mayShow);
    // At once, until it is hidden, wherever the mouse is.
    void ShowNow(const ToolTip& toolTip);
    void Hide();

    SIZE Measure(const ToolTipContent& content);  // the window's size with this content

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    class CToolTipElement;

    bool IsShown() const;
    bool IsOwnerActive() const;
    ToolTipMoment Now() const;
    void Request(const ToolTip& toolTip);
    SIZE SizeAround(SIZE content);
    void Show();
    bool HideWindow();

    bool IsThemed() const;
    bool HasShadow() const;
    bool IsOverAnchor() const;
    LRESULT OnTimer();
    LRESULT OnPaint();
    void DrawBackground(HDC dc, RECT& rect) const;
    void PassOn(UINT message, WPARAM wParam, POINT point);

    IInput& m_input;
    HWND m_owner = nullptr;
    std::function<bool()> m_mayShow;
    std::function<bool()> m_holds;  // set while a tooltip of the host's counts
    bool m_needsActiveOwner = true;
    ToolTipLook m_look;
    ToolTipDelays m_delays;
    CToolTipTiming m_timing;
    ToolTip m_toolTip;
    std::unique_ptr<CToolTipPicture> m_picture;  // of what m_toolTip holds
};
