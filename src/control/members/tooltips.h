// The members for the tooltips of cells and headers, and for one that the host shows itself.
#pragma once

#include "control/members/members.h"
#include "listwindow/list_tooltip.h"

class CTrovelToolTips : public virtual CTrovelMembers {
public:
    // Milliseconds; 0 for either shows none.
    PROPERTY(long, ToolTipDelay, Window().Delays().show, SetDelay(&ToolTipDelays::show, value), Nothing)
    PROPERTY(long, ToolTipPopDelay, Window().Delays().hide, SetDelay(&ToolTipDelays::hide, value), Nothing)
    PROPERTY(long, ToolTipWidth, Window().Look().maxWidth, Window().Look().maxWidth = std::max(value, 32L), Nothing)

    STDMETHODIMP get_ToolTipFont(IFontDisp** font) override;
    STDMETHODIMP put_ToolTipFont(IFontDisp* font) override;
    STDMETHODIMP putref_ToolTipFont(IFontDisp* font) override;

    STDMETHODIMP ShowToolTip(BSTR text, VARIANT title, VARIANT alignment, VARIANT x, VARIANT y) override;

private:
    CWindow_Comment& Window() { return List().ToolTip().Window(); }
    void SetDelay(int ToolTipDelays::*delay, long value);

    static constexpr DISPID FontId = 134;
    CFontWatch m_font{[this] { FontChanged(FontId, Paint); }};
};
