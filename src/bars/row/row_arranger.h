// Arranges the bars of a row before it is painted: writes offsets and transparencies into those that overlap, and gives
// the row the height that they need.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "bars/item/bars_owner.h"
#include "bars/row/bar_geometry.h"
#include "model/handle_table.h"
#include "model/observers.h"

struct ILook;

// Where two bars cover each other, and what is painted there.
struct BarCrossing {
    RECT rect;
    BarLook look;
    bool hidesBars;
};

struct ArrangedRow {
    bool hasNewHeight = false;  // rows are to be laid out, and arranged again, before anything is painted
    std::vector<BarCrossing> crossings;
};

struct ArrangeSettings {
    long standardHeight = 18;           // of rows, pixels at 96 DPI
    const CItemBar* operated = nullptr;  // that the user moves or resizes
    bool keepsHeight = false;           // while the user sizes the row
    bool isForPaper = false;            // bars beside the visible dates take part too
};

class CRowArranger final : private IBarObserver, private IItemObserver {
public:
    CRowArranger(CChartBars& chart, const CViewBars& types);
    ~CRowArranger() override;

    ArrangedRow Arrange(CItemBars& bars, const RECT& row, const CBarGeometry& places, ILook& look,
                        const ArrangeSettings& settings);

private:
    void ForgetBar(CItemBar& bar) override { m_hidden.erase(&bar); }
    void ForgetAllBars() override { m_hidden.clear(); }
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override;

    void Place(CItemBar& bar, long offset, std::optional<long> transparency);
    bool GiveHeight(CWindowListItem& item, int height);

    CChartBars& m_chart;
    const CViewBars& m_types;
    std::map<HITEM, long> m_heights;      // that rows were given last: what the user changes since then stays
    std::set<const CItemBar*> m_hidden;  // here, and not by the host: they come back when there is room
};
