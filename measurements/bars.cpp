// Adding, reading and moving the bars of a plan, beside the items that carry them.
#include <cstdio>
#include <memory>

#include "control/trovel.h"
#include "memory.h"
#include "rounds.h"

namespace {

// RowsOfStep has to divide Many, or ForEachRow leaves out the last rows: 100,000 / 500 gives 200
// steps. The captions printed in main spell out these sizes, so they change together with the
// constants.
constexpr int Many = 100000, Grouped = 10000, Rounds = 5, RowsOfStep = 500;

// A control as a program has it, with an item for each bar.
struct Plan {
    ComPtr<CTrovel> control = MakeObject<CTrovel>();
    ComPtr<IItems> items;
    std::vector<HITEM> rows;
    CVariant type{L"Task"}, key{L"bar"}, none = CVariant::Missing();

    // The update begun here stays open as long as the plan lives, so everything measured on a plan
    // runs inside it.
    Plan() {
        ComPtr<IColumns> columns;
        control->get_Columns(&columns);
        control->get_Items(&items);
        columns->Add(CBstr(L"Task").Get(), CVariant().Out());
        control->BeginUpdate();
    }
    // The delegated constructor has to run first: it fetches the items that AddItem uses.
    explicit Plan(int count) : Plan() {
        for (int row = 0; row < count; row++) AddItem();
    }

    void AddItem() {
        HITEM item = 0;
        items->AddItem(type, &item);
        // The handles are kept in the order of adding, so an index into rows is the row number
        // that AddBar and the measured work use.
        rows.push_back(item);
    }
    void AddBar(int row, const CVariant& key) {
        // Bar 7 lasts from date 7 to date 8, where bar 8 starts. The parameter hides the member of
        // the same name.
        items->AddBar(rows[row], type, CVariant::Date(row), CVariant::Date(row + 1), key, none);
    }
    void AddBars() {
        // A missing key is enough here, since no item gets more than one bar; the readers below
        // ask with the same missing key.
        for (size_t row = 0; row < rows.size(); row++) AddBar(static_cast<int>(row), none);
    }
};

// Each bar pulls the next one.
std::shared_ptr<Plan> MakeGroup(int count) {
    const auto plan = std::make_shared<Plan>(count);
    plan->AddBars();
    // Starts at 1 because each tie needs a predecessor: 10,000 bars get 9,999 ties, and a move of
    // bar 0 has to travel down the whole chain.
    for (int row = 1; row < count; row++) {
        plan->items->GroupBars(plan->rows[row - 1], plan->none, VARIANT_FALSE, plan->rows[row], plan->none,
                               VARIANT_TRUE, CVariant(static_cast<long>(ovPreserveBarLength)), plan->none);
    }
    return plan;
}

Runner MoveGroup(int count) {
    return {[=]() -> Step {
        // The group is built when the step is made, not when it runs, and belongs to that step
        // alone.
        return [plan = MakeGroup(count)](int) {
            plan->items->put_ItemBar(plan->rows[0], plan->none, ovBarMove, CVariant(1));
        };
    }};
}

template <class Start, class Work>
Runner ForEachRow(Start start, Work work) {
    // Calling the outer function builds a new plan through start, so work that adds bars or items
    // never meets those of an earlier round.
    return {[=]() -> Step {
                return [plan = start(), work](int step) {
                    // Step 3 covers rows 1500 to 1999. Work that ignores the row, such as adding
                    // items, still runs 500 times.
                    for (int row = step * RowsOfStep; row < (step + 1) * RowsOfStep; row++) work(*plan, row);
                };
            },
            Many / RowsOfStep};
}

void PrintMemory() {
    Plan plan(Many);
    // Taken after the items are in place, so that the difference holds the bars alone.
    const size_t before = PrivateBytes();
    plan.AddBars();
    printf("%-50s %10.0f\n", "bytes for a bar with start, end and type", double(PrivateBytes() - before) / Many);
}

void PrintRatio(const char* what, double time, double other) {
    printf("%-50s %10.1f %10.1f %8.2f\n", what, time, other, time / other);
}

}  // namespace

int main() {
    PrintMemory();  // first: later the heap has free memory to reuse

    // Grows during the measurement: each call of the work appends one item.
    const auto empty = [] { return std::make_shared<Plan>(); };
    const auto items = [] { return std::make_shared<Plan>(Many); };
    const auto full = [] {
        const auto plan = std::make_shared<Plan>(Many);
        plan->AddBars();
        return plan;
    };
    const std::vector<double> times =
        BestTimes(Rounds, {ForEachRow(items, [](Plan& plan, int row) { plan.AddBar(row, plan.none); }),
                           ForEachRow(empty, [](Plan& plan, int) { plan.AddItem(); }),
                           ForEachRow(full,
                                      [](Plan& plan, int row) {
                                          // A new variant for each read, so clearing the value
                                          // counts on both sides of the comparison.
                                          CVariant value;
                                          plan.items->get_ItemBar(plan.rows[row], plan.none, ovBarStart, value.Out());
                                      }),
                           ForEachRow(full,
                                      [](Plan& plan, int row) {
                                          CVariant value;
                                          plan.items->get_CellValue(CVariant(plan.rows[row]), CVariant(0), value.Out());
                                      }),
                           MoveGroup(Grouped), MoveGroup(Grouped / 2)});
    printf("%-50s %10s %10s %8s\n", "milliseconds", "this", "beside", "ratio");
    // Results come in the order of the runners, and each pair stands side by side: the even index
    // is measured against the odd one after it.
    PrintRatio("100,000 bars beside as many items", times[0], times[1]);
    PrintRatio("reading their starts beside cells", times[2], times[3]);
    // If the cost grows in proportion to the group, the ratio is about 2; a clearly higher one
    // shows that it grows faster.
    PrintRatio("moving a group of 10,000 beside one of 5,000", times[4], times[5]);
}
