/*
 * Clones a font through its IFont interface, so that later changes to the original don't show.
 */
#include "model/automation/font_copy.h"

ComPtr<IFontDisp> CopyFont(IFontDisp* font) {
    ComPtr<IFont> original, copy;
    ComPtr<IFontDisp> result;
    if (font && SUCCEEDED(font->QueryInterface(IID_PPV_ARGS(&original))) && SUCCEEDED(original->Clone(&copy)) && copy)
        copy.As(&result);
    return result;
}
