// The members that scroll the list and set up its scroll bars.
#pragma once

#include <map>

#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "control/members/members.h"
#include "listwindow/list_scroller.h"
#include "model/automation/font_copy.h"

// A property of each part of each scroll bar.
#define PART_PROPERTY(type, name, reading, storing)                                           \
    STDMETHODIMP get_##name(ScrollBarEnum index, ScrollPartEnum part, type* value) override { \
        return Read(value, [&] { return reading; });                                          \
    }                                                                                         \
    STDMETHODIMP put_##name(ScrollBarEnum index, ScrollPartEnum part, type value) override {  \
        return Change(Nothing, [&] { storing; });                                             \
    }

class CTrovelScrolling : public virtual CTrovelMembers {
public:
    STDMETHODIMP Scroll(ScrollEnum direction, VARIANT to) override;  // nothing without a window, or where no bar is
    INDEXED_PROPERTY(VARIANT_BOOL, long, ScrollPos, List().Scroller().GetPosition(index ? ovVScroll : ovHScroll),
                     List().Scroller().SetPosition(index ? ovVScroll : ovHScroll, value), Nothing)

    // By the user: pulling the header of the chart, and with buttons in its bar for a whole page.
    PROPERTY(VARIANT_BOOL, AllowChartScrollHeader, View().Chart().settings.scrollsByHeader,
             View().Chart().settings.scrollsByHeader = value, Nothing)
    PROPERTY(VARIANT_BOOL, AllowChartScrollPage, Bar(ovHChartScroll).IsPartVisible(PageButtons),
             Edit(ovHChartScroll).ShowPart(PageButtons, value), Nothing)

    PART_PROPERTY(VARIANT_BOOL, ScrollPartVisible, Bar(index).IsPartVisible(part), Edit(index).ShowPart(part, value))
    PART_PROPERTY(VARIANT_BOOL, ScrollPartEnable, Bar(index).IsPartEnabled(part), Edit(index).EnablePart(part, value))
    PART_PROPERTY(BSTR, ScrollPartCaption, CaptionOf(index, part).text, Edit(index).captions[part].text = ViewOf(value))
    PART_PROPERTY(AlignmentEnum, ScrollPartCaptionAlignment, CaptionOf(index, part).alignment,
                  Edit(index).captions[part].alignment = value)

    INDEXED_PROPERTY(ScrollBarEnum, BSTR, ScrollToolTip, Bar(index).toolTip, Edit(index).toolTip = ViewOf(value),
                     Nothing)
    INDEXED_PROPERTY(ScrollBarEnum, BSTR, ScrollOrderParts, Bar(index).order.Text(),
                     Edit(index).order.SetText(ViewOf(value)), Nothing)
    INDEXED_PROPERTY(ScrollBarEnum, long, ScrollThumbSize, Bar(index).thumbSize,
                     Edit(index).thumbSize = std::max(value, -1L), Nothing)
    INDEXED_PROPERTY(ScrollBarEnum, IFontDisp*, ScrollFont, FontOf(index), SetFont(index, CopyFont(value)), Nothing)
    STDMETHODIMP putref_ScrollFont(ScrollBarEnum bar, IFontDisp* font) override {
        return Change(Nothing, [&] { SetFont(bar, font); });
    }

    // Of the buttons: the width where they stand side by side, the height where they stand one above the other.
    PROPERTY(long, ScrollButtonWidth, Bar(ovHScroll).buttonWidth, SetButtons(&Model::buttonWidth, value), Nothing)
    PROPERTY(long, ScrollButtonHeight, Bar(ovVScroll).buttonHeight, SetButtons(&Model::buttonHeight, value), Nothing)

private:
    using Model = OVSCROLLBAR::ScrollBarModel;
    static constexpr unsigned PageButtons = ovLeftB5Part | ovRightB1Part;

    OVSCROLLBAR::CWindowScrollBar& Window(ScrollBarEnum bar);
    const Model& Bar(ScrollBarEnum bar) { return Window(bar).Model(); }
    Model& Edit(ScrollBarEnum bar) { return Window(bar).Change(); }

    OVSCROLLBAR::PartCaption CaptionOf(ScrollBarEnum bar, ScrollPartEnum part);
    ComPtr<IFontDisp> FontOf(ScrollBarEnum bar);
    void SetFont(ScrollBarEnum bar, ComPtr<IFontDisp> font);  // none changes nothing
    void WatchFont(ScrollBarEnum bar);
    void SetButtons(int Model::*size, long value);

    std::map<const Model*, CFontWatch> m_fonts;  // that hosts may change in place, by their bars
};

#undef PART_PROPERTY
