// Small arrows around the picture of a copied skin: each click on one moves a side by a pixel.
#pragma once

#include <windows.h>

#include <array>

struct CopyHandle {
    enum class Direction { Left, Right, Up, Down };

    POINT tip;
    Direction direction;
    bool isOutward;  // these are black, the others grey
    int side;        // left, top, right, bottom
    int by;

    RECT Area() const;  // to click
};

std::array<CopyHandle, 8> PlaceCopyHandles(RECT picture);
void DrawCopyHandle(HDC dc, const CopyHandle& handle);
