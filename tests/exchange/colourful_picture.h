// Stands for the view: blocks of colours, each another one.
#pragma once

#include "exchange/pictures/view_picture.h"

class CColourfulPicture : public IViewPicture {
public:
    CColourfulPicture(int columns, int rows, int block = 1) : m_size{columns * block, rows * block}, m_block(block) {}

    // RGB keeps one byte of each part, so column 3 gives 300 - 256 = 44 in red, not 300.
    static COLORREF ColourOf(int column, int row) { return RGB(100 * column, 100 * row, 0); }

    SIZE Size() const override { return m_size; }
    // The part is in picture coordinates, while the device context starts at the part's own
    // corner. Pixels are set even when the result is false.
    bool Paint(HDC dc, const RECT& part) override {
        for (LONG y = part.top; y < part.bottom; ++y) {
            for (LONG x = part.left; x < part.right; ++x) {
                SetPixel(dc, x - part.left, y - part.top, ColourOf(x / m_block, y / m_block));
            }
        }
        return part.bottom <= wholeRows;
    }

    LONG wholeRows = MAXLONG;  // from there on painting fails

private:
    SIZE m_size;
    int m_block;
};
