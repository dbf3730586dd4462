// The rows that the chart shows, as they stand while it is painted or asked.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <utility>

#include "chartpane/chart_host.h"
#include "chartpane/keys_by_height.h"

// Filled when the first part of a sheet is painted.
struct SheetKeys {
    std::optional<CKeysByHeight> links, notes;
};

// A sheet of paper holds more rows than are painted at a time, and links lead to all of them.
struct SheetRows {
    RECT area = {};                                                           // of all of them
    RECT part = {};                                                           // that is painted
    const CWindowListItem* first = nullptr;                                   // of those that scroll on the screen
    bool isPaper = true;                                                      // and no picture of the screen
    bool showsSelection = false;                                              // of bars and links
    std::function<std::optional<RowSpan>(const CWindowListItem& item)> find;  // none that isn't on the sheet
    std::function<void(const CWindowListItem& item)> arrange;  // gives bars that overlap their places in its row
    SheetKeys* keys = nullptr;
};

// Whoever fires events meanwhile protects the items from being deleted.
class CShownRows {
public:
    using Bands = std::array<CRowGeometry, 3>;  // by RowBand

    explicit CShownRows(IChartHost& host)
        : m_bands{host.Rows(RowBand::Top), host.Rows(RowBand::Scrolled), host.Rows(RowBand::Bottom)} {}
    CShownRows(Bands part, const SheetRows& sheet) : m_bands(std::move(part)), m_sheet(&sheet) {}

    const SheetRows* Sheet() const { return m_sheet; }  // null on the screen
    bool AreOnPaper() const { return m_sheet && m_sheet->isPaper; }
    bool ShowsSelection() const { return !m_sheet || m_sheet->showsSelection; }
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
    Bands m_bands;
    const SheetRows* m_sheet = nullptr;
};
