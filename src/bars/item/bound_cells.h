// Cells that show a property of a bar are told when it changes, as if the user had edited them.
//
// A record of a database lives longer than the bars of its row. Its cells are told where a bar's properties change, and
// the dates of one that comes. One that goes leaves them, or takes its dates along to another row. What a step has
// written there comes back with it.
#pragma once

#include <initializer_list>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "bars/item/bars_owner.h"
#include "bars/item/item_bar.h"
#include "model/handle_table.h"

class CWindowListCell;

// It sees by itself when bars come, go or get other dates. Who lets that happen calls Tell once handlers may come in.
class CBoundCells final : private IBarObserver {
public:
    explicit CBoundCells(CChartBars& chart);
    ~CBoundCells() override;

    void PropertiesChanged(CItemBar& bar, std::initializer_list<long> properties);  // and tells of it
    // In the order of the changes. Not while an operation of the chart lasts: at its end.
    void Tell();
    void RelationsChanged() const;                  // links, ties or what is selected, which cells of any row may show
    bool AreIn(const CWindowListItem& item) const;  // whatever its bars are, or were

    void ForgetBar(CItemBar& bar) override;  // also where all go at once

    // While cells are told of a property: what they make of it never returns to the bar.
    bool AreToldOf(const CItemBar& bar, long property) const;
    bool HasNews() const { return !m_untold.news.empty(); }
    bool AreBehind(HITEM item) const;                   // its bars have changed, and not all cells know it yet
    void PutBack(const std::vector<BarPlace>& before);  // what records refuse: new bars go

    bool areQuiet = false;  // while records fill the list: its bars come from them
    HITEM source = 0;       // from whose cells bars take their values: these know, and others are told afterwards

private:
    using Place = std::pair<HITEM, std::wstring>;  // the item and the key by which cells find a bar
    struct News {
        unsigned bar;  // that was there before; 0 for none
        BarDates dates;
        size_t turn;
        bool isReplayed;  // the step is undone or redone, with all that it has written
        std::set<long> properties = {};
        bool isRebuilt = false;  // the same bar, but with properties of its own
    };
    struct Untold {
        std::map<Place, News> news = {};
        std::set<unsigned> handedOver = {};                      // bars that have come to another row
        std::vector<std::pair<HCELL, CVariant>> takenBack = {};  // what the step that is undone or redone had replaced
    };
    struct Telling {
        const std::map<Place, News>& news;
        const Telling* outer;  // whose handlers have changed bars again
    };
    class CTelling;

    bool AreShown() const;
    bool Hear(const CWindowListItem& item) const;
    static std::optional<Place> PlaceOf(const CWindowListCell& cell);  // of the bar that it shows
    News& NewsOf(const CWindowListItem& item, const std::wstring& key, unsigned bar, const BarDates& dates);
    bool Tell(const Place& place, const News& news, bool isHandedOver);  // false where a record is asked in its place
    void KeepForUndo(CWindowListCell& cell);
    void TakeBack(HCELL cell, const CVariant& value);

    void BarAdded(CItemBar& bar) override;
    void BarsChanged(const std::vector<BarChange>& changes) override;
    void KeyChanged(CItemBar& bar, const std::wstring& before) override;
    void ItemChanged(CItemBar& bar, CWindowListItem& before) override;

    CChartBars& m_chart;
    Untold m_untold;
    const Telling* m_telling = nullptr;
    std::set<std::pair<Place, long>> m_told;
};
