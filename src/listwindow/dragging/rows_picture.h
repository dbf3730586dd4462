// The picture of the rows that the mouse holds, as list and chart show them. Of many, it shows the one under the mouse
// and how many there are.
#pragma once

#include <memory>
#include <vector>

#include "model/handle_table.h"
#include "platform/drawing/gdi.h"
#include "platform/track/drag_widget.h"

class CListWithChart;

enum class HeldRows {
    Lifted,  // out of the list, as they stand there
    Copied   // with the column header above them
};

class CRowsPicture {
public:
    CRowsPicture(CListWithChart& view, const std::vector<HITEM>& rows, HITEM pressed, bool isOneEnough,
                 HeldRows kind = HeldRows::Lifted);

    const RECT& Place() const { return m_place; }  // where the rows stand now, in client pixels of the list
    SIZE Size() const { return {Width(m_place), Height(m_place)}; }
    track::WidgetLook Look() const;

    bool ShowDeeper(long levels);         // in the tree than they stand; false when they are shown so already
    void Draw(HDC dc, const RECT& rect);  // smaller where the rectangle is

private:
    void Paint();
    void PaintFrame(HDC dc, const RECT& rect) const;

    CListWithChart& m_view;
    const HeldRows m_kind;
    std::vector<HITEM> m_rows;  // in the picture
    size_t m_count = 0;         // of all, where it has only one
    RECT m_place = {};
    long m_levelsDeeper = 0;
    std::unique_ptr<CMemoryContext> m_picture;
};
