/*
 * Checks the geometry of rows on a picture kept in memory, here how far grid lines push the next
 * row down.
 */
#include "listwindow/rows/cell_layout.h"
#include "listwindow/rows/hit_test.h"
#include "listwindow/rows/list_picture.h"
#include "listwindow/rows/row_painter.h"
#include "platform/drawing/colour.h"

namespace {

constexpr COLORREF White = RGB(255, 255, 255);
constexpr COLORREF Selected = RGB(0, 0, 255);

struct Rows : ListPicture {
    CMemoryContext canvas{300, 200};

    void Paint() {
        const ColumnArea area = Area(300, 200);
        FillSolid(canvas, area.rect, White);
        // Rows alone would name this struct, so the method of the base needs its qualified name.
        const CRowGeometry rows = Rows::ListPicture::Rows(area);
        PaintRows(texts, canvas, rows, area);
        PaintBelowLastRow(texts, canvas, rows, area);
    }
    HitInfo Hit(long x, long y) {
        const ColumnArea area = Area(300, 200);
        return HitTestRows(texts, ListPicture::Rows(area), area, {x, y});
    }
};

TEST_F(Rows, AddAPixelForTheLineBelowThem) {
    Add();
    Add();
    look.settings.drawGridLines = ovAllLines;
    // The first row takes 18 pixels and one more for its line; vertical lines alone add none.
    EXPECT_EQ(ListPicture::Rows(Area(300, 200)).Rows()[1].top, 19);
    look.settings.drawGridLines = ovVLines;
    EXPECT_EQ(ListPicture::Rows(Area(300, 200)).Rows()[1].top, 18);
}

}  // namespace
