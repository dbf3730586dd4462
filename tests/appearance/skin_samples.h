// Skins made for tests: a picture of two colours, and objects that show it.
#pragma once

#include "appearance/skin/skin_object.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/picture.h"

namespace skins {

constexpr COLORREF Red = RGB(255, 0, 0);
constexpr COLORREF Green = RGB(0, 255, 0);
constexpr COLORREF Blue = RGB(0, 0, 255);
constexpr COLORREF White = RGB(255, 255, 255);

// 4 by 4 pixels: the left half green, the right half red.
inline void AddPicture(APPEARANCE::COvSkinObjectRoot& skin) {
    CMemoryContext pixels(4, 4);
    FillSolid(pixels, {0, 0, 2, 4}, Green);
    FillSolid(pixels, {2, 0, 4, 4}, Red);
    ComPtr<IPicture> picture;
    PictureFromBitmap(pixels.DetachBitmap()).As(&picture);
    skin.picture = *skin.pictures.AddPicture(picture.Get());
    skin.source = {0, 0, 4, 4};
}

inline APPEARANCE::COvSkinObject Filled(COLORREF colour, APPEARANCE::Dock dock = APPEARANCE::Dock::Client,
                                        const wchar_t* size = L"0") {
    APPEARANCE::COvSkinObject object;
    object.fill = colour;
    object.dock = dock;
    object.client.w = object.client.h = size;
    return object;
}

}  // namespace skins
