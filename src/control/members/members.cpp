#include "control/members/members.h"

HRESULT CTrovelMembers::ReadFont(IFontDisp** font, const ComPtr<IFont>& held) {
    return Read(font, [&] {
        ComPtr<IFontDisp> object;
        held.As(&object);
        return object;
    });
}

HRESULT CTrovelMembers::StoreFont(IFontDisp* font, ComPtr<IFont>& held, DISPID property, Refreshing refresh) {
    if (!font) return S_OK;
    return Call([&]() -> HRESULT {
        ComPtr<IFont> drawn;
        if (FAILED(font->QueryInterface(IID_PPV_ARGS(&drawn)))) return E_INVALIDARG;
        if (!Events().MayPropertyChange(property)) return S_FALSE;
        held = drawn;
        Core().SetDirty(true);
        RefreshList(refresh);
        Core().DataChanged();
        Events().PropertyChanged(property);
        return S_OK;
    });
}
