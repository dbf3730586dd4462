// Adding up what 10,000 bars load in a year by days, beside a look at what each bar says about it.
#include <cstdio>

#include "bars/chart_model.h"
#include "bars/types/view_bars.h"
#include "chartpane/histogram/loaded_bars.h"
#include "chartpane/histogram/loaded_items.h"
#include "model/row_geometry.h"
#include "rounds.h"

// Measures three ways to the sums of 365 days: reading all bars and adding them up, adding up bars
// read before, and reading one item again into sums that exist. The yardstick is a visit to each
// bar that asks for its type, dates and effort. `known` and `loads` are made before the runners,
// because the second and third ways start from them. All runners add to one `sum`, which decides
// the exit code.
int main() {
    constexpr int Bars = 10000, Rounds = 50;
    CListModel model;
    CChartModel chart{model};
    model.columns.AddColumn(model.columns.NewColumn(L"Task"));
    for (int bar = 0; bar < Bars; bar++) {
        // Starts run from 0 to 349, so the latest bar ends at 358 and all stay within the 365
        // days.
        const DATE start = bar % 350;
        chart.bars.BarsOf(*model.items.InsertItem(nullptr))
            .AddBar(CVariant(L"bar"), CVariant(L"Task"), CVariant::Date(start), CVariant::Date(start + 9), CVariant::Missing());
    }
    CViewBars types;
    types.AddDefaults();
    // Must follow AddDefaults: the result of Find is used unchecked, here and in the yardstick, so
    // the type of the bars has to exist.
    types.Find(L"Task")->histogram.pattern = ovPatternSolid;
    std::vector<LoadUnit> days;
    // Days touch without gaps, each two units wide: day 10 goes from 10 to 11 and from 20 to 22.
    for (int day = 0; day < 365; day++) days.push_back({double(day), double(day + 1), day * 2, day * 2 + 2});

    const CRowGeometry noRows = CRowGeometry::OfGiven({}, {});
    // Builds everything anew on each call, which is what a first histogram costs.
    const auto read = [&] {
        const HistogramSettings settings = {.view = ovHistogramAllItems};
        CLoadedBars bars({chart.bars, types});
        ForEachLoadedItem(model, chart, noRows, settings,
                          [&](const CWindowListItem& item, HITEM head) { bars.Read(item, head); });
        return bars;
    };
    CLoadedBars known = read();
    Loads loads = known.Sum(days, false);
    double sum = 0;
    const auto look = [&] {
        chart.bars.ForEachBar([&](CItemBar& bar) {
            sum += types.Find(bar.GetType())->look.height + bar.GetDates().Length() + bar.GetEffort();
        });
    };
    const std::vector<double> times =
        BestTimes(Rounds, {Repeat(look), Repeat([&] { sum += read().Sum(days, false).scale; }),
                           Repeat([&] { sum += known.Sum(days, false).scale; }), Repeat([&] {
                               // Only the first item is read again. Its bar is in fact unchanged,
                               // so the runner can repeat this without altering the model.
                               known.ReadAgain(**model.items.Storage().begin(), &loads);
                               sum += loads.scale;
                           })});
    // `most` is printed for comparison with the ratio; exceeding it does not change the exit code.
    const auto print = [&](const char* what, double time, double most) {
        printf("%-36s %6.2f ms   a look at each bar %6.2f ms   %5.2f   at most %.1f\n", what, time, times[0],
               time / times[0], most);
    };
    print("the first histogram", times[1], 2);
    print("after scrolling through time", times[2], 1);
    print("after a bar was moved", times[3], 1);
    // Using the sum here obliges the compiler to keep the measured work. Any sum but zero gives
    // exit code 0.
    return sum == 0;
}
