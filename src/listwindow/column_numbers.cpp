#include "listwindow/column_numbers.h"

#include "cells/format_levels/format_level.h"
#include "chartpane/chart_setup.h"
#include "model/column_tree.h"
#include "model/list_model.h"

CColumnNumbers::CColumnNumbers(CListModel& list, ChartSetup& chart) : m_list(list), m_chart(chart) {
    m_list.columns.Observers().Add(*this);
}

CColumnNumbers::~CColumnNumbers() { m_list.columns.Observers().Remove(*this); }

void CColumnNumbers::ColumnsRenumbered(long removed) {
    for (long i = 0; i < m_list.columns.GetCount(); i++) {
        CWindowListColumnInfo& column = *m_list.columns.GetColumn(i);
        column.expandColumns = WithoutColumn(column.expandColumns, removed);
        column.formatLevel = WithoutField(column.formatLevel, removed);
        const std::wstring ofCells = column.defaults.GetText(ovCellFormatLevel);
        if (!ofCells.empty()) column.defaults.Set(ovCellFormatLevel, CVariant(WithoutField(ofCells, removed)));
    }
    m_list.items.ForEachItem([&](CWindowListItem& item) {
        for (long i = 0; i < m_list.columns.GetCount(); i++) {
            CWindowListCell* cell = item.GetCell(i);
            if (!cell || cell->IsPlain() || !cell->Attributes().formatLevel) continue;
            std::wstring& format = *cell->EditAttributes().formatLevel;
            format = WithoutField(format, removed);
        }
    });
    std::wstring& inChart = m_chart.settings.columns.format;
    inChart = WithoutField(inChart, removed);
    const auto renumber = [removed](long column) { return column == removed ? 0 : column - (column > removed); };
    long& histogram = m_chart.settings.histogram.view;
    histogram = MAKELONG(histogram, renumber(HIWORD(histogram)));
    for (const auto& type : m_chart.barTypes->GetAll()) {
        type->histogram.cumulativeLegend = renumber(type->histogram.cumulativeLegend);
    }
}
