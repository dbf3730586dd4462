/*
 * Scrolls the list and reads or changes the models of three scroll bars, two of the list and one
 * of the chart. Window picks the bar; readers go through its model and writers through Edit. A
 * font is also watched, so that a change the host makes inside it marks the control dirty and goes
 * through Edit again.
 */
#include "control/members/scrolling.h"

#include "chartpane/chart_scroller.h"
#include "chartpane/window_pane.h"
#include "platform/com/variant_text.h"

HRESULT CTrovelScrolling::Scroll(ScrollEnum direction, VARIANT to) {
    return Change(Nothing, [&] {
        if (List().GetWindow()) List().Scroller().Scroll(direction, VariantToLong(CHostValue(to)));
    });
}

OVSCROLLBAR::CWindowScrollBar& CTrovelScrolling::Window(ScrollBarEnum bar) {
    if (bar == ovHChartScroll) return View().Chart().Scroller().Bar();
    return List().Scroller().Bars().Get(bar);
}

OVSCROLLBAR::PartCaption CTrovelScrolling::CaptionOf(ScrollBarEnum bar, ScrollPartEnum part) {
    const auto& captions = Bar(bar).captions;
    const auto found = captions.find(part);
    return found == captions.end() ? OVSCROLLBAR::PartCaption() : found->second;
}

ComPtr<IFontDisp> CTrovelScrolling::FontOf(ScrollBarEnum bar) {
    ComPtr<IFontDisp> font;
    if (Bar(bar).font) Bar(bar).font.As(&font);
    WatchFont(bar);
    return font;
}

void CTrovelScrolling::SetFont(ScrollBarEnum bar, ComPtr<IFontDisp> font) {
    ComPtr<IFont> drawn;
    if (!font || FAILED(font.As(&drawn))) return;
    Edit(bar).font = drawn;
    WatchFont(bar);
}

void CTrovelScrolling::WatchFont(ScrollBarEnum bar) {
    const auto changed = [this, bar] {
        Core().SetDirty(true);
        Edit(bar);
    };
    // try_emplace keeps a watch that the bar already has, so that setting a font again moves that
    // watch instead of adding a second one.
    m_fonts.try_emplace(&Bar(bar), changed).first->second.Watch(Bar(bar).font.Get());
}

void CTrovelScrolling::SetButtons(int Model::*size, long value) {
    // Anything below -1 is stored as -1: -5 becomes -1, 20 stays 20.
    for (const ScrollBarEnum bar : {ovVScroll, ovHScroll, ovHChartScroll}) Edit(bar).*size = std::max(value, -1L);
}
