// The band above the column header with the columns that the list is sorted by: a box for each, joined by links. A
// click on one turns its direction around.
#pragma once

#include <optional>
#include <vector>

#include "appearance/caption/html_caption.h"
#include "listwindow/header/column_drop.h"
#include "listwindow/header/header_cell.h"
#include "listwindow/header/header_surroundings.h"
#include "listwindow/list_band.h"

class CHeaderBar;
class CWindowListColumnInfo;

constexpr long SortBoxGap = 6;  // from one key to the next, at 96 DPI

struct SortBox {
    CWindowListColumnInfo* column;
    RECT rect;
};

// Boxes of these widths in a row, from the side where reading starts.
std::vector<RECT> PlaceSortBoxes(const RECT& band, const std::vector<long>& widths, long height, bool rightToLeft);

// Its settings are those of the column header.
class CSortBar final : public IListBand {
public:
    CSortBar(const HeaderSurroundings& list, CHeaderBar& header) : m_list(list), m_header(header) {}

    int GetHeight() override;
    void Paint(HDC dc, const RECT& band, const ColumnAreas& columns) override;
    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;
    CWindowListColumnInfo* ColumnAt(POINT point);
    RECT RectOf(const CWindowListColumnInfo& column);  // empty for one that isn't there

    // While a column is dragged.
    std::optional<ColumnDrop> FindDrop(const CWindowListColumnInfo& column, POINT point);

private:
    std::vector<SortBox> Boxes(const RECT& band);
    HeaderCell CellOf(const SortBox& box) const;
    void PaintCaption(HDC dc, const RECT& band);
    void PaintLink(HDC dc, const RECT& from, const RECT& to);

    HeaderSurroundings m_list;
    CHeaderBar& m_header;
    const CWindowListColumnInfo* m_pressed = nullptr;  // only compared
};
