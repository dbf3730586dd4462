// How a large picture is spread over the pages of a PDF file.
#pragma once

#include <windows.h>

#include "exchange/pdf/paper.h"

namespace PDF {

enum class Pages {
    Tiled,   // as many as it takes, with the picture in its own size
    Fitted,  // one, which the whole picture fills
};

// Where an image stands on its page, in whole points from the lower left corner.
struct ImagePlace {
    int x;
    int y;
    int width;
    int height;
};

class CPageLayout {
public:
    // The paper lies on its side under a picture that isn't higher than wide.
    CPageLayout(SIZE picture, const CPDFPaper& paper, Pages pages);

    const CPDFPaper& Paper() const { return m_paper; }
    // 0 where nothing fits on the paper, and for a mad number of pages.
    int Count() const { return m_columns * m_rows; }
    RECT PartOn(int page) const;  // of the picture: downwards first, then to the right
    ImagePlace PlaceOn(int page) const;

private:
    SIZE m_picture;
    CPDFPaper m_paper;
    CPDFSize m_printable;
    bool m_isFitted;
    SIZE m_step = {};  // from one page to the next, in the picture
    int m_columns = 0;
    int m_rows = 0;
};

}  // namespace PDF
