// Scheduling linked bars beside a plain search for the longest path through the same net; taking changes back.
#include <cstdio>
#include <memory>
#include <random>

#include "bars/chart_model.h"
#include "rounds.h"

namespace {

constexpr int Rounds = 5;

struct Link {
    int from, to;
};

// Chain(4) gives 0-1, 1-2 and 2-3; a single bar gives no links.
std::vector<Link> Chain(int bars) {
    std::vector<Link> links;
    for (int bar = 1; bar < bars; bar++) links.push_back({bar - 1, bar});
    return links;
}

// Three links into each bar, from some of those shortly before it.
std::vector<Link> Net(int bars) {
    // The fixed seed gives the same net at each call, so the scheduler and the plain search for
    // 10,000 bars work on equal links.
    std::mt19937 random(1);
    std::vector<Link> links;
    for (int bar = 1; bar < bars; bar++) {
        // The source lies at most 20 bars back and never before bar 0: for bar 5 it is one of 0 to
        // 4. As it's always lower than the target, no cycle can arise. The same pair may come up
        // again; bar 1 gets all three links from bar 0.
        for (int link = 0; link < 3; link++) links.push_back({bar - 1 - static_cast<int>(random() % std::min(bar, 20)), bar});
    }
    return links;
}

struct Plan {
    CListModel model;
    CChartModel chart{model};
    std::vector<CItemBar*> all;

    Plan(int count, const std::vector<Link>& given) {
        model.columns.AddColumn(model.columns.NewColumn(L"Task"));
        for (int bar = 0; bar < count; bar++) {
            CWindowListItem& item = *model.items.InsertItem(nullptr);
            // Bars last 1, 2 and 3 days in turn, the same lengths that LongestPath adds up.
            all.push_back(chart.bars.BarsOf(item).AddBar(CVariant(L"bar"), CVariant(L"Task"), CVariant::Date(0),
                                                         CVariant::Date(1 + bar % 3), CVariant::Missing()));
        }
        long key = 0;
        for (const Link& link : given) chart.links.AddLink(CVariant(++key), *all[link.from], *all[link.to]);
    }
};

// The plan is built in the untimed start of each round, so that no round meets a plan that an
// earlier one has already scheduled.
Runner Schedule(int bars, std::vector<Link> (*links)(int)) {
    return {[=]() -> Step {
        return [plan = std::make_shared<Plan>(bars, links(bars))](int) {
            plan->chart.scheduler.Schedule(*plan->all.front());
        };
    }};
}

// What any scheduler has to do at the least.
Runner LongestPath(int bars, std::vector<Link> (*links)(int)) {
    return {[=]() -> Step {
        auto given = std::make_shared<std::vector<Link>>(links(bars));
        return [=](int) {
            std::vector<std::vector<int>> next(bars);
            for (const Link& link : *given) next[link.from].push_back(link.to);
            std::vector<double> start(bars);
            // One pass in order of number is enough: links only lead to higher numbers, so the
            // start of a bar is final once its turn comes. A chain of four bars starts at 0, 1, 3
            // and 6.
            for (int bar = 0; bar < bars; bar++) {
                for (int to : next[bar]) start[to] = std::max(start[to], start[bar] + 1 + bar % 3);
            }
            // Writing to a volatile keeps the optimizer from dropping the whole search as unused.
            volatile double end = start.back();
            (void)end;
        };
    }};
}

void Compare(const char* what, std::vector<Link> (*links)(int)) {
    const std::vector<double> times =
        BestTimes(Rounds, {Schedule(5000, links), Schedule(10000, links), LongestPath(10000, links)});
    std::printf("%-28s 5,000 bars: %6.1f ms   10,000 bars: %6.1f ms = %.1f times the half (2 is linear), %.0f times a "
                "plain longest path (50 at most)\n",
                what, times[0], times[1], times[1] / times[0], times[1] / times[2]);
}

}  // namespace

int main() {
    Compare("schedule a chain", Chain);
    Compare("schedule a net", Net);

    constexpr int Many = 2000;
    const auto plan = std::make_shared<Plan>(Many, std::vector<Link>());
    // Allowed only after the bars are in, so that adding them isn't among the changes to take
    // back.
    plan->chart.undoRedo.SetAllowUndoRedo(true);
    CChartModel& chart = plan->chart;
    // The order of the two matters: in each round the first runner moves every bar once, and the
    // second then calls Undo as many times.
    const std::vector<double> times = BestTimes(
        Rounds, {Repeat([&] {
                     for (CItemBar* bar : plan->all) chart.bars.Changes().Move(*bar, 1);
                 }),
                 Repeat([&] {
                     for (int bar = 0; bar < Many; bar++) chart.undoRedo.Undo();
                 })});
    std::printf("%-28s %.2f times the changes (1 at most)\n", "undo", times[1] / times[0]);
}
