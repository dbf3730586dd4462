/*
 * Stores the delays and the font of the tooltip window and shows a tooltip with the host's own
 * text. That one is placed on the screen, from the cursor or from given numbers, and is tied to a
 * small area around the cursor.
 */
#include "control/members/tooltips.h"

#include "model/automation/font_copy.h"
#include "platform/com/variant_text.h"
#include "platform/window/map_rect.h"

namespace {

// A text is a distance from the cursor, -1 the cursor itself.
long PlaceOf(const VARIANT& given, long cursor) {
    // With the cursor at 200, the text "15" gives 215, the number 15 gives 15 and the number -1
    // gives 200.
    const CHostValue value(given);
    const long number = VariantToLong(value, -1);
    if (value->vt == VT_BSTR) return cursor + number;
    return number == -1 ? cursor : number;
}

}  // namespace

void CTrovelToolTips::SetDelay(int ToolTipDelays::*delay, long value) {
    // The delays are set as a pair, so the other one is read first and keeps its value.
    ToolTipDelays delays = Window().Delays();
    delays.*delay = static_cast<int>(std::max(value, 0L));
    Window().SetDelays(delays);
}

HRESULT CTrovelToolTips::get_ToolTipFont(IFontDisp** font) { return ReadFont(font, Window().Look().font, m_font); }

HRESULT CTrovelToolTips::put_ToolTipFont(IFontDisp* font) { return putref_ToolTipFont(CopyFont(font).Get()); }

HRESULT CTrovelToolTips::putref_ToolTipFont(IFontDisp* font) {
    return StoreFont(font, Window().Look().font, m_font, FontId);
}

HRESULT CTrovelToolTips::ShowToolTip(BSTR text, VARIANT title, VARIANT alignment, VARIANT x, VARIANT y) {
    return Change(Nothing, [&] {
        const POINT cursor = List().MouseAndKeys().Cursor();
        ToolTip toolTip = {
            .content = {.title = VariantToText(CHostValue(title)), .caption = std::wstring(ViewOf(text))}};
        toolTip.position = {PlaceOf(x, cursor.x), PlaceOf(y, cursor.y)};
        toolTip.alignment = static_cast<ToolTipAlignment>(VariantToLong(CHostValue(alignment)));
        constexpr long Reach = 4;  // it goes when the mouse moves on
        // In screen pixels at first: a cursor at (100, 50) gives 96 to 104 across and 46 to 54
        // down. The next step turns it into pixels of the list's window.
        toolTip.hotRect = {cursor.x - Reach, cursor.y - Reach, cursor.x + Reach, cursor.y + Reach};
        toolTip.hotRect = MapRect(nullptr, List().GetWindow(), toolTip.hotRect);
        Window().Hold(toolTip, [] { return true; });
    });
}
