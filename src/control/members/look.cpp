/*
 * Carries out the changes of look that reach beyond one setting. A colour is stored in the
 * settings first and then handed to the scroll bars and the chart, which keep colours of their
 * own. Fonts go through the shared ReadFont and StoreFont, and pictures and icons to the
 * collections in the window's look. Some members answer less, or refuse, while the control is
 * restricted.
 */
#include "control/members/look.h"

#include <olectl.h>

#include "chartpane/chart_scroller.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_scroller.h"
#include "model/automation/font_copy.h"

// Runs for a new font and for a change inside the present one. What was measured with the old font
// is renewed before FontChanged refreshes the list and tells the host.
void CTrovelLook::OwnFontChanged() {
    List().FontChanged();
    View().Chart().time.scale.Changed();  // other labels fit its units
    FontChanged(DISPID_FONT, Layout);
}

void CTrovelLook::SetBackColor(OLE_COLOR colour) {
    Settings().backColor = colour;
    // After the colour is stored, so that the update finds the new one.
    Look().picture.Update();
    for (OVSCROLLBAR::CWindowScrollBar* bar : List().Scroller().Bars().All()) bar->Change().backColour = colour;
    View().Chart().SetBackColour(colour);
}

void CTrovelLook::SetForeColor(OLE_COLOR colour) {
    Settings().foreColor = colour;
    for (OVSCROLLBAR::CWindowScrollBar* bar : List().Scroller().Bars().All()) bar->Change().foreColour = colour;
    View().Chart().Scroller().Bar().Change().foreColour = colour;
}

void CTrovelLook::SetHot(std::optional<OLE_COLOR>& hot, OLE_COLOR colour, OLE_COLOR usual) {
    hot = colour;
    // With a white BackColor, setting HotBackColor to white leaves it empty, and if BackColor
    // turns red, HotBackColor reads red. Had it been set to blue, it would stay blue.
    if (colour == usual) hot.reset();
}

void CTrovelLook::SetBackground(BackgroundPartEnum part, OLE_COLOR colour) {
    Look().backgrounds[part] = colour;
    // Nothing is written through Change() here; the call alone tells the bars that a background
    // they draw with is another.
    for (OVSCROLLBAR::CWindowScrollBar* bar : List().Scroller().Bars().All()) bar->Change();
    View().Chart().Scroller().Bar().Change();
}

HRESULT CTrovelLook::get_Font(IFontDisp** font) { return ReadFont(font, Look().font, m_font); }

// The copy lives until the whole statement ends, and StoreFont takes its own reference before
// that.
HRESULT CTrovelLook::put_Font(IFontDisp* font) { return putref_Font(CopyFont(font).Get()); }

HRESULT CTrovelLook::putref_Font(IFontDisp* font) { return StoreFont(font, Look().font, m_font, DISPID_FONT); }

CVariant CTrovelLook::FindPicture(std::wstring_view key) {
    return CVariant(static_cast<IDispatch*>(Look().captions.Pictures().FindPicture(std::wstring(key))));
}

void CTrovelLook::SetPicture(std::wstring_view key, const VARIANT& picture) {
    Look().captions.Pictures().PutPicture(std::wstring(key), CHostValue(picture), List().OriginOfTexts());
}

HRESULT CTrovelLook::Images(VARIANT images) {
    const CHostValue value(images);
    // Any number could pass for the handle of a list, and the system would read whatever is there.
    if (IsRestricted() && value->vt != VT_BSTR) return E_ACCESSDENIED;
    // Relative names in a text are resolved by the list's origin of texts, as for the pictures
    // above.
    return Change(Layout, [&] { Look().icons.PutImages(value, List().OriginOfTexts()); });
}

HRESULT CTrovelLook::ReplaceIcon(VARIANT icon, VARIANT index, long* place) {
    return Change(Layout, [&] {
        const long found = Look().icons.PutIcon(CHostValue(icon), CHostValue(index));
        // The caller may pass no place when the index doesn't matter to it.
        if (place) *place = found;
    });
}

HRESULT CTrovelLook::get_TemplateImages(long* handle) {
    // It is an address in memory.
    const bool isShown = !IsRestricted();
    // The refused caller gets 0 as well as the error, so no old value is left in its variable.
    if (handle) *handle = isShown ? HandleToLong(Look().icons.GetHandle()) : 0;
    return isShown ? S_OK : E_ACCESSDENIED;
}

HRESULT CTrovelLook::get_DrawPartItem(HITEM* item) {
    // Answers success even without a place to write to, unlike most getters.
    return item ? Read(item, [&] { return View().Chart().RowBars().DrawnByHost().Item(); }) : S_OK;
}

HRESULT CTrovelLook::get_DrawPartKey(VARIANT* key) {
    return key ? Read(key, [&] { return View().Chart().RowBars().DrawnByHost().Key(); }) : S_OK;
}
