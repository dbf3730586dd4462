/*
 * Reads, stores and announces the fonts of the control for the topics that have one.
 */
#include "control/members/members.h"

HRESULT CTrovelMembers::ReadFont(IFontDisp** font, const ComPtr<IFont>& held, CFontWatch& watch) {
    return Read(font, [&] {
        ComPtr<IFontDisp> object;
        held.As(&object);
        // The watch follows the object handed out, since the host may change that one.
        watch.Watch(object.Get());
        return object;
    });
}

HRESULT CTrovelMembers::StoreFont(IFontDisp* font, ComPtr<IFont>& held, CFontWatch& watch, DISPID property) {
    if (!font) return S_OK;
    return Call([&]() -> HRESULT {
        ComPtr<IFont> drawn;
        if (FAILED(font->QueryInterface(IID_PPV_ARGS(&drawn)))) return E_INVALIDARG;
        // Asked only once the font is known to be usable; a refusal leaves the old font and its
        // watch in place.
        if (!Events().MayPropertyChange(property)) return S_FALSE;
        held = drawn;
        watch.Watch(font);
        // Storing a font isn't a change inside it, so its own notice wouldn't come.
        watch.Tell();
        return S_OK;
    });
}

void CTrovelMembers::FontChanged(DISPID property, ::Refresh refresh) {
    Core().SetDirty(true);
    RefreshList(refresh);
    Core().DataChanged();
    Events().PropertyChanged(property);
}
