// Finds the bars that a crowded row shows at some dates, without a look at each of them.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "bars/item/bar_dates.h"

class CItemBar;

bool ShowsBeside(const CItemBar& bar);  // its dates: a background, or how far it may go
bool IsRelated(const CItemBar& bar);    // by links or summary bars

class CBarsByDates {
public:
    void Add(CItemBar& bar);
    void Remove(CItemBar& bar);                                  // while it has the dates that it was added with
    void LookAgainAt(CItemBar& bar) { m_changed.insert(&bar); }  // its values or relations change

    // In the order of their keys; none where they are so many that a look at all bars is as fast.
    using Found = std::optional<std::vector<CItemBar*>>;
    Found FindAt(const BarDates& dates);  // with some that lie beside, and all that show something beside their dates
    Found FindRelated();

private:
    size_t Most() const { return m_count / 32; }
    void LookAtChanged();
    void LookAt(CItemBar& bar);

    // By a number of days that the bars are shorter than, but not by much; those by their starts.
    std::map<double, std::set<std::pair<DATE, CItemBar*>>> m_byLength;
    std::set<CItemBar*> m_beside;  // they show something there
    std::set<CItemBar*> m_related;
    std::set<CItemBar*> m_changed;
    size_t m_count = 0;
};
