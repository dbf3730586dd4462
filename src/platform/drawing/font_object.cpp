/*
 * Makes OLE font objects from a name and a size in points, and lends out the handles that they
 * keep.
 */
#include "platform/drawing/font_object.h"

#include <olectl.h>

ComPtr<IFont> CreateFontObject(std::wstring name, int points) {
    constexpr int CurrencyUnit = 10000;
    FONTDESC description = {};
    description.cbSizeofstruct = sizeof(description);
    description.lpstrName = name.data();
    // Currency counts in ten-thousandths: 12 points are 120000.
    description.cySize.int64 = static_cast<LONGLONG>(points) * CurrencyUnit;
    description.sWeight = FW_NORMAL;
    description.sCharset = DEFAULT_CHARSET;
    ComPtr<IFont> font;
    OleCreateFontIndirect(&description, IID_PPV_ARGS(&font));
    return font;
}

HFONT FontHandle(IFont* font) {
    HFONT handle = nullptr;
    if (font) font->get_hFont(&handle);
    return handle;
}
