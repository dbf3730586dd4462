// The bars of one item, by their keys.
#pragma once

#include <map>
#include <memory>
#include <ranges>
#include <string>
#include <vector>

#include "bars/following/bar_changes.h"
#include "bars/item/bars_by_dates.h"
#include "bars/item/item_bar.h"
#include "model/item.h"

class CItemBars final : public IItemExtension {
public:
    CItemBars(CChartBars& chart, CWindowListItem& item) : m_chart(chart), m_item(item) {}

    CWindowListItem& GetItem() const { return m_item; }
    CChartBars& GetChart() const { return m_chart; }

    // Keys are texts and compare exactly. All walks go in the order of the keys.
    long GetCount() const { return static_cast<long>(m_bars.size()); }
    CItemBar* FindBar(const std::wstring& key);
    CItemBar* GetFirst() { return m_bars.empty() ? nullptr : &m_bars.begin()->second; }
    CItemBar* GetNext(const std::wstring& key);  // null too when there is no such key
    CItemBar* GetNext(const CItemBar& bar) { return GetNext(bar.GetKey()); }
    auto All() { return std::views::values(m_bars); }  // for loops that neither add nor remove any
    // The same order. Both cost by what they find, however many bars the row has.
    std::vector<CItemBar*> AllAt(const BarDates& dates);  // that show anything there
    std::vector<CItemBar*> AllRelated();                  // with links or summary bars
    CVariant GetProperty(const BarValue& value) override;
    void SetProperty(const BarValue& value, const VARIANT& to) override;
    bool Contains(const CItemBar& bar) const { return !bar.IsRemoved() && &bar.GetBars() == this; }

    // Makes a bar, or gives the one of that key another type, other dates and another text. Null when a handler of an
    // event has removed it again.
    CItemBar* AddBar(const VARIANT& key, const VARIANT& type, const VARIANT& start, const VARIANT& end,
                     const VARIANT& text);
    void RemoveBar(CItemBar& bar);
    // One that was removed, with the number that it had, but nothing else yet. Null when another has its key now.
    CItemBar* RestoreBar(unsigned number, const VARIANT& key, const BarDates& dates);
    void Clear();
    void Abandon();  // as Clear, where all bars of the chart go: nobody is told

    // The bar that has the key already goes.
    void ChangeKey(CItemBar& bar, const VARIANT& key);
    // Refused, when a bar of that key is there.
    bool TakeBar(CItemBar& bar);

    // Of the row, in pixels, so that bars don't cover each other; 0 when they need no other.
    long neededHeight = 0;
    long ownHeight = 0;           // that the row had before
    bool needsNewHeight = false;  // until the row has it
    bool isArranged = false;      // some of them have an ArrangedPlace
    bool showsCells = false;      // when they were painted, a caption or the host asked for cells of the item

    // From the first start to the last end as it is shown; none without bars.
    std::optional<BarDates> GetDates() const;

private:
    friend class CItemBar;
    using Bars = std::map<std::wstring, CItemBar>;

    CItemBar& MakeBar(const std::wstring& key, unsigned number);
    CItemBar& MakeBarOfType(const std::wstring& key, const VARIANT& type);
    void Entered(Bars::iterator bar);
    Bars::node_type Extract(CItemBar& bar);
    void Delete(CItemBar& bar);
    CBarsByDates* ByDates();
    template <class Test>
    std::vector<CItemBar*> AllOf(CBarsByDates::Found found, Test test);

    CChartBars& m_chart;
    CWindowListItem& m_item;
    Bars m_bars;
    std::unique_ptr<CBarsByDates> m_byDates;  // made when a crowded row is first asked
};
