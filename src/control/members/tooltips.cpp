#include "control/members/tooltips.h"

#include "model/automation/font_copy.h"
#include "platform/com/variant_text.h"

namespace {

constexpr DISPID ToolTipFontId = 134;

// A text is a distance from the cursor, -1 the cursor itself.
long PlaceOf(const VARIANT& given, long cursor) {
    const CHostValue value(given);
    const long number = VariantToLong(value, -1);
    if (value->vt == VT_BSTR) return cursor + number;
    return number == -1 ? cursor : number;
}

}  // namespace

void CTrovelToolTips::SetDelay(int ToolTipDelays::*delay, long value) {
    ToolTipDelays delays = Window().Delays();
    delays.*delay = static_cast<int>(std::max(value, 0L));
    Window().SetDelays(delays);
}

HRESULT CTrovelToolTips::get_ToolTipFont(IFontDisp** font) {
    return Read(font, [&] {
        ComPtr<IFontDisp> held;
        Window().Look().font.As(&held);
        return held;
    });
}

HRESULT CTrovelToolTips::put_ToolTipFont(IFontDisp* font) {
    const ComPtr<IFontDisp> copy = font ? CopyFont(font) : nullptr;
    return putref_ToolTipFont(copy.Get());
}

HRESULT CTrovelToolTips::putref_ToolTipFont(IFontDisp* font) {
    if (!font) return S_OK;
    return Link().Call([&](IListView&) -> HRESULT {
        ComPtr<IFont> drawn;
        if (FAILED(font->QueryInterface(IID_PPV_ARGS(&drawn)))) return E_INVALIDARG;
        if (!Events().MayPropertyChange(ToolTipFontId)) return S_FALSE;
        Window().Look().font = drawn;
        Core().SetDirty(true);
        Events().PropertyChanged(ToolTipFontId);
        return S_OK;
    });
}

HRESULT CTrovelToolTips::ShowToolTip(BSTR text, VARIANT title, VARIANT alignment, VARIANT x, VARIANT y) {
    return Change(Nothing, [&] {
        const POINT cursor = List().MouseAndKeys().Cursor();
        ToolTip toolTip = {
            .content = {.title = VariantToText(CHostValue(title)), .caption = std::wstring(ViewOf(text))}};
        toolTip.position = {PlaceOf(x, cursor.x), PlaceOf(y, cursor.y)};
        toolTip.alignment = static_cast<ToolTipAlignment>(VariantToLong(CHostValue(alignment)));
        constexpr long Reach = 4;  // it goes when the mouse moves on
        toolTip.hotRect = {cursor.x - Reach, cursor.y - Reach, cursor.x + Reach, cursor.y + Reach};
        MapWindowPoints(nullptr, List().GetWindow(), reinterpret_cast<POINT*>(&toolTip.hotRect), 2);
        Window().Hold(toolTip, [] { return true; });
    });
}
