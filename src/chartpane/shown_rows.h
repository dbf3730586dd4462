// The rows that the chart shows, as they stand while it is painted or asked.
#pragma once

#include <array>

#include "chartpane/chart_host.h"

// Whoever fires events meanwhile protects the items from being deleted.
class CShownRows {
public:
    explicit CShownRows(IChartHost& host)
        : m_bands{host.Rows(RowBand::Top), host.Rows(RowBand::Scrolled), host.Rows(RowBand::Bottom)} {}

    const CRowGeometry& Of(RowBand band) const { return m_bands[static_cast<size_t>(band)]; }

    // `action` gets each row that is still there, and the area of those that are scrolled together.
    template <class Action>
    void ForEach(Action action) const {
        for (const CRowGeometry& band : m_bands) {
            for (const RowSpan& row : band.Rows()) {
                if (row.item->GetHandle()) action(row, band.Area());
            }
        }
    }

    // The row under a point between the first and the last pixel of the body; null where there is none.
    const RowSpan* At(long y) const {
        for (const CRowGeometry& band : m_bands) {
            if (const RowSpan* row = band.At(y)) return row;
        }
        return nullptr;
    }
    const RowSpan* Of(const CWindowListItem& item) const {
        for (const CRowGeometry& band : m_bands) {
            if (const RowSpan* row = band.Of(item)) return row;
        }
        return nullptr;
    }

private:
    std::array<CRowGeometry, 3> m_bands;  // by RowBand
};
