#include "listwindow/column_numbers.h"

#include "cells/format_levels/format_level.h"
#include "chartpane/histogram/histogram_settings.h"
#include "model/column_tree.h"
#include "model/list_model.h"

CColumnNumbers::CColumnNumbers(CListModel& list, HistogramSettings& histogram) : m_list(list), m_histogram(histogram) {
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
    long checked = HIWORD(m_histogram.view);
    checked = checked == removed ? 0 : checked - (checked > removed);
    m_histogram.view = MAKELONG(m_histogram.view, checked);
}
