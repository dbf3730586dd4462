// Bars that nobody shows, of the items of a list. Dates are whole numbers, so that days can be counted.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "bars/chart_model.h"
#include "model/list_fixture.h"

inline std::ostream& operator<<(std::ostream& out, const BarDates& dates) {
    return out << dates.start << " to " << dates.end;
}

struct FakeBarsOwner : IBarsOwner {
    std::map<std::wstring, CViewItemBar> types;
    std::wstring events;  // - for the bar that is worked on, + for one that has changed
    std::function<void(CItemBar&)> onResize;
    bool allowsParentChange = true;
    IWorkingTime* time = nullptr;

    const CViewItemBar* FindTypeDefaults(const std::wstring& type) override {
        const auto at = types.find(type);
        return at == types.end() ? nullptr : &at->second;
    }
    IWorkingTime& WorkingTime() override { return time ? *time : IBarsOwner::WorkingTime(); }
    void BarResizing(CItemBar& bar) override { events += L"-" + bar.GetKey(); }
    void BarResize(CItemBar& bar) override {
        events += L"+" + bar.GetKey();
        if (onResize) onResize(bar);
    }
    bool AllowsParentChange(CItemBar&, CWindowListItem&) override { return allowsParentChange; }
    void LinkAdded(const std::wstring& key) override { events += key; }
};

// Every seventh day, from 6 on, is off: 6, 13, 20… With more days off, so are those before it.
struct WeekWithASunday : IWorkingTime {
    int daysOff = 1;
    bool IsOff(DATE date) const { return static_cast<long>(date) % 7 > 6 - daysOff; }

    std::optional<DATE> Add(const CWindowListItem&, DATE from, double days) override {
        const int step = days < 0 ? -1 : 1;
        for (; days * step > 0; from += step) {
            if (!IsOff(step > 0 ? from : from - 1)) days -= step;
        }
        return from;
    }
    double Between(const CWindowListItem&, const BarDates& dates) override {
        double days = 0;
        for (DATE day = dates.start; day < dates.end; day++) days += !IsOff(day);
        return days;
    }
};

struct BarsFixture : ListFixture {
    FakeBarsOwner chart;
    CChartModel plan{items, chart};
    CChartBars& bars = plan.bars;
    CWindowListItem& item = Add();

    CItemBar& AddBar(CWindowListItem& to, const wchar_t* key, DATE start, DATE end, const wchar_t* type = L"Task") {
        return *bars.BarsOf(to).AddBar(CVariant(key), CVariant(type), CVariant::Date(start), CVariant::Date(end), {});
    }
    CItemBar& AddBar(const wchar_t* key, DATE start, DATE end) { return AddBar(item, key, start, end); }
};

inline const CVariant No(false), Yes(true);
