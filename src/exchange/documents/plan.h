// What a document holds of a control: the data of list and chart, and the settings that belong to it. No window is
// needed.
#pragma once

#include <unordered_map>
#include <vector>

#include "bars/chart_model.h"
#include "bars/types/view_bars.h"
#include "cells/list_settings.h"
#include "chartpane/chart_settings.h"
#include "chartpane/row_colours.h"
#include "chartpane/time_axis.h"
#include "model/list_model.h"
#include "platform/refresh.h"

class CListWithChart;

namespace documents {

struct Plan {
    CListModel& list;
    ListSettings& listSettings;
    CChartModel& chart;
    ChartSettings& chartSettings;
    CTimeAxis& time;
    CViewBars& barTypes;
    CRowColours& rowColours;
    CLockRefresh& refresh;

    static Plan Of(CListWithChart& view);
};

// The rows that were written. Links, ties, summaries and notes name them by their places: 0, 1, 2 as they stand in the
// document, each before its children.
struct SavedRows {
    std::unordered_map<const CWindowListItem*, long> places;
    std::vector<CItemBar*> bars;  // in that order

    std::optional<long> PlaceOf(const CWindowListItem& item) const {
        const auto found = places.find(&item);
        return found == places.end() ? std::nullopt : std::optional(found->second);
    }
};

// The rows that were read, by their places; one that a handler has removed keeps its own.
class CLoadedRows {
public:
    explicit CLoadedRows(const CWindowListItems& items) : m_items(items) {}

    size_t AddPlace() {
        m_rows.push_back(0);
        return m_rows.size() - 1;
    }
    void Put(size_t place, const CWindowListItem& item) { m_rows[place] = item.GetHandle(); }

    // Null for a place without a row, and for a row without such a bar. What names no place means the first.
    CWindowListItem* Find(std::optional<long> named) const {
        const long place = named.value_or(0);
        const bool isPlace = place >= 0 && place < static_cast<long>(m_rows.size());
        return isPlace ? m_items.FindItem(m_rows[place]) : nullptr;
    }
    CItemBar* FindBar(std::optional<long> place, const CVariant& key) const;

private:
    const CWindowListItems& m_items;
    std::vector<HITEM> m_rows;
};

}  // namespace documents
