// Where everything stands on a sheet: its bands, columns, rows and the chart, measured beside the window's own layout.
#pragma once

#include <array>
#include <map>
#include <unordered_map>

#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_sheet.h"
#include "listwindow/list_areas.h"
#include "listwindow/paper_look.h"
#include "model/row_geometry.h"

class CWindowList;

// Its top counts from the top of its band.
struct SheetRow {
    HITEM item;
    long top, height, pitch;
    long Bottom() const { return top + pitch; }
};

class CSheetLayout {
public:
    static constexpr RowBand Bands[] = {RowBand::Top, RowBand::Scrolled, RowBand::Bottom};

    CSheetLayout(CListWithChart& view, const SheetContent& given);

    bool IsOfScreen() const { return content.size && content.items.empty(); }  // and shows what is seen there
    SIZE Size() const { return m_sizes.client; }  // empty where it would be more than GDI can draw
    const ListAreas& Areas() const { return m_areas; }
    const ColumnAreas& Columns() const { return m_columns; }
    bool HasHistogram() const { return m_sizes.histogram > 0; }
    ChartSurroundings Surroundings() const;  // of the chart

    const RECT& AreaOf(RowBand band) const;
    const std::vector<SheetRow>& RowsOf(RowBand band) const { return m_rows[static_cast<size_t>(band)]; }
    // Those that the part cuts, and the last one where it lies below all of them: what goes on there is in step with
    // it.
    CRowGeometry RowsIn(RowBand band, const RECT& part);
    std::optional<RowSpan> FindRow(const CWindowListItem& item);
    bool isWhole = true;  // false once a row was asked for that a handler has removed

    // What it is measured with, and painted.
    const SheetContent content;
    CPaperLook look;
    CCellTexts texts{look};
    std::optional<CChartSheet> chart;

private:
    void MeasureBands();
    void MeasureChart();
    void MeasureColumns();
    void LeaveOutScrolled();
    void PlaceColumns(const RECT& rows);
    void MeasureRows();
    void MeasureNotes();
    void PlaceAll();
    void AddRow(RowBand band, CWindowListItem* item);
    long HeightOf(RowBand band) const { return RowsOf(band).empty() ? 0 : std::max(RowsOf(band).back().Bottom(), 0L); }

    CListWithChart& m_view;
    CWindowList& m_list;
    CWindowListItems& m_items;
    const bool m_hasList;

    bool m_datesFit = true;  // into a picture
    BandSizes m_sizes;
    ListAreas m_areas = {};
    std::map<long, long> m_widths;  // of the columns, by their index
    long m_listWidth = 0, m_scrolledBy = 0;
    long m_roomForNotes = 0;  // below the last row
    ColumnAreas m_columns;
    std::array<std::vector<SheetRow>, 3> m_rows;                     // by RowBand
    std::unordered_map<HITEM, std::pair<RowBand, size_t>> m_places;  // of them, once somebody has asked
};
