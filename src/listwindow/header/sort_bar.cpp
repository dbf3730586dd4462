#include "listwindow/header/sort_bar.h"

#include <algorithm>

#include "cells/list_look.h"
#include "listwindow/header/column_drag.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/header/header_press.h"
#include "listwindow/list_layout.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/dpi.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/text_alignment.h"

namespace {

constexpr long Edge = 4;  // around the boxes

RECT Inside(RECT band) {
    InflateRect(&band, -DPIScaleX(Edge), -DPIScaleY(Edge));
    return band;
}

}  // namespace

std::vector<RECT> PlaceSortBoxes(const RECT& band, const std::vector<long>& widths, long height, bool rightToLeft) {
    const RECT inside = Inside(band);
    height = std::min<long>(height, Height(inside));
    const long top = inside.top + (Height(inside) - height) / 2;
    std::vector<RECT> boxes;
    long offset = 0;
    for (const long width : widths) {
        const long left = rightToLeft ? inside.right - offset - width : inside.left + offset;
        boxes.push_back({left, top, left + width, top + height});
        offset += width + DPIScaleX(SortBoxGap);
    }
    return boxes;
}

int CSortBar::GetHeight() {
    const SortBarSettings& settings = m_header.settings.sortBar;
    return settings.isVisible && settings.height > 0 ? DPIScaleY(settings.height + 2 * Edge) : 0;
}

std::vector<SortBox> CSortBar::Boxes(const RECT& band) {
    const long columnWidth = m_header.settings.sortBar.columnWidth;
    const CWindowListColumns& all = m_list.look.Items().GetColumns();
    std::vector<SortBox> boxes;
    std::vector<long> widths;
    if (columnWidth == 0) return boxes;
    for (const SortKey& key : m_list.look.Items().SortKeys().Keys()) {
        CWindowListColumnInfo* column = all.GetColumn(key.column);
        boxes.push_back({column, {}});
        const long most = DPIScaleX(std::abs(columnWidth));
        widths.push_back(columnWidth > 0 && column->visible ? std::min(most, column->width) : most);
    }
    const long height = DPIScaleY(m_header.settings.height);
    const std::vector<RECT> places = PlaceSortBoxes(band, widths, height, m_list.look.Settings().rightToLeft);
    for (size_t i = 0; i < boxes.size(); i++) boxes[i].rect = places[i];
    return boxes;
}

void CSortBar::Paint(HDC dc, const RECT& band, const ColumnAreas&) {
    DrawGround(m_list.look.Elements(), m_header.settings.sortBar.backColor, m_list.look.Settings().backColor, dc, band);
    if (m_list.look.Items().SortKeys().Keys().empty()) return PaintCaption(dc, band);

    const COLORREF before = SetTextColor(dc, ColourValue(m_header.settings.foreColor));
    const RECT* previous = nullptr;
    const std::vector<SortBox> boxes = Boxes(band);
    for (const SortBox& box : boxes) {
        PaintHeaderCell(dc, {m_list.look, m_header.settings}, CellOf(box));
        if (previous) PaintLink(dc, *previous, box.rect);
        previous = &box.rect;
    }
    SetTextColor(dc, before);
}

HeaderCell CSortBar::CellOf(const SortBox& box) const {
    const bool isPressed = box.column == m_pressed;
    // A shown column has its filter button in its own header.
    return {.column = *box.column,
            .rect = box.rect,
            .state = isPressed ? HeaderState::Pressed : HeaderState::Normal,
            .showsFilterButton = !box.column->visible};
}

void CSortBar::PaintCaption(HDC dc, const RECT& band) {
    const SortBarSettings& settings = m_header.settings.sortBar;
    RECT inside = Inside(band);
    if (settings.captionBackColor != settings.backColor) {
        DrawColour(m_list.look.Elements(), settings.captionBackColor, dc, inside);
    }
    InflateRect(&inside, -DPIScaleX(Edge), 0);
    const CIntersectClipRect onlyInside(dc, inside);
    const UINT format = DefaultTextFlags | BeginningFlags(m_list.look.Settings().rightToLeft);
    const COLORREF before = SetTextColor(dc, ColourValue(settings.foreColor));
    CaptionOf(m_list.look, settings.caption, format).Draw(dc, inside);
    SetTextColor(dc, before);
}

void CSortBar::PaintLink(HDC dc, const RECT& from, const RECT& to) {
    const long left = std::min(from.right, to.right), right = std::max(from.left, to.left);
    if (const OLE_COLOR colour = m_list.look.BackgroundOf(ovSortBarLinkColor)) {
        return DrawColour(m_list.look.Elements(), colour, dc, {left, to.top, right, to.bottom});
    }
    const COLORREF colour = ColourValue(m_header.settings.sortBar.captionBackColor);
    const long middle = (to.top + to.bottom) / 2;
    for (const long y : {middle - 1, middle + 1}) FillSolid(dc, {left, y, right, y + 1}, colour);
}

CWindowListColumnInfo* CSortBar::ColumnAt(POINT point) {
    for (const SortBox& box : Boxes(m_list.layout.Areas().sortBar)) {
        if (PtInRect(&box.rect, point)) return box.column;
    }
    return nullptr;
}

RECT CSortBar::RectOf(const CWindowListColumnInfo& column) {
    for (const SortBox& box : Boxes(m_list.layout.Areas().sortBar)) {
        if (box.column == &column) return box.rect;
    }
    return {};
}

std::unique_ptr<IPressAim> CSortBar::AimAt(const MousePress& press) {
    const RECT band = m_list.layout.Areas().sortBar;
    const std::vector<SortBox> boxes = Boxes(band);
    const auto isThere = [&](const SortBox& box) { return PtInRect(&box.rect, press.point) != 0; };
    const auto box = std::ranges::find_if(boxes, isThere);
    if (press.button != MouseButton::Primary || box == boxes.end()) return nullptr;

    const SharedColumn column = Share(m_list, *box->column);
    if (IsOnFilterButton({m_list.look, m_header.settings}, CellOf(*box), press.point)) {
        return MakeAim([this, column](const MousePress&) {
            if (CanBePressed(*column)) m_list.showFilter(*column, RectOf(*column));
        });
    }
    const auto show = [this, column](bool isPressed) {
        m_pressed = isPressed ? column.get() : nullptr;
        RepaintBand(m_list, *this, m_list.layout.Areas().sortBar);
    };
    const auto drag = [this, column, rect = box->rect] {
        DragColumn(m_list, m_header, {column, rect, GrabbedHeader::Key});
    };
    const HeaderPress header = {column, box->rect, press.keys.shift, show, drag, true};
    return MakeAim([this, header](const MousePress&) {
        if (m_list.look.Items().SortKeys().Find(header.column->GetIndex())) TrackHeader(m_list, header);
    });
}

std::optional<ColumnDrop> CSortBar::FindDrop(const CWindowListColumnInfo& column, POINT point) {
    const RECT& band = m_list.layout.Areas().sortBar;
    return FindKeyDrop(Boxes(band), band, column, point, m_list.look.Settings().rightToLeft);
}
