/*
 * Makes one allocation after another fail and checks that the plan stays usable. The global
 * operator new counts down to the failure; a test sets the counter, runs a call under Guarded and
 * then looks at the plan. Each loop raises the number of allocations that succeed by one until the
 * call gets through without a failure, so every allocation of the call has had its turn.
 */
#include <cstdlib>
#include <new>

#include "bars/bars_fixture.h"
#include "bars/types/view_bars.h"

namespace {

constexpr long Never = -1;
long awaited = Never;  // how many allocations succeed before one fails

}  // namespace

void* operator new(size_t size) {
    // With 2, the first two allocations pass and the third finds 0 and fails. The decrement then
    // leaves -1, which is Never, so just one allocation fails and the clean-up after it has memory
    // again.
    const bool fails = awaited != Never && awaited-- == 0;
    // malloc may return null for a size of 0, which would look like a failure here.
    void* memory = fails ? nullptr : std::malloc(size ? size : 1);
    if (!memory) throw std::bad_alloc();
    return memory;
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

// Whichever allocation of a call fails, the host goes on, and so does undo.
TEST_F(BarsFixture, WorksOnAfterAnyAllocationThatFailed) {
    CChartUndoRedoManager& undo = plan.undoRedo;
    CItemBar &a = AddBar(L"a", 1, 3), &b = AddBar(L"b", 3, 5);
    bars.Summaries().Define(AddBar(L"s", 1, 2), a);
    const struct {
        const char* name;
        std::function<void()> call;
    } cases[] = {{"move", [&] { bars.Changes().Move(a, 1); }},
                 {"add again", [&] { AddBar(L"a", 1, 3); }},
                 {"undo", [&] { undo.Undo(); }},
                 {"redo", [&] { undo.Redo(); }}};
    for (const auto& [name, call] : cases) {
        bool hasFailed = true;
        for (long successes = 0; hasFailed; successes++) {
            undo.SetAllowUndoRedo(true);
            // Two moves and one undo leave a step to undo and a step to redo, so those calls have
            // work to do in each round.
            for (int i = 0; i < 2; i++) bars.Changes().Move(a, 1);
            undo.Undo();
            awaited = successes;
            Guarded(call);
            // The counter stands at Never if it ran out, that is, if an allocation failed.
            // Anything else means that the call needed fewer, and the loop ends. The exchange also
            // stops the countdown before the checks below allocate.
            hasFailed = std::exchange(awaited, Never) == Never;

            const BarDates before = b.GetDates();
            bars.Changes().Move(b, 1);
            undo.Undo();
            ASSERT_EQ(b.GetDates(), before) << name << " " << successes;
        }
    }
}

// An empty TestBody makes the fixture a class that can be created as a plain object, so each round
// starts with a fresh plan.
struct NewPlan : BarsFixture {
    void TestBody() override {}
};

TEST(WithoutMemory, NothingIsLeftHalfMade) {
    bool hasFailed = true;
    for (long successes = 0; hasFailed; successes++) {
        NewPlan plan;
        CViewBars types;
        CItemBar &summary = plan.AddBar(L"s", 1, 2), &child = plan.AddBar(L"c", 3, 5);
        awaited = successes;
        // The four calls share one countdown: the failure hits one of them, and those after it run
        // with memory on whatever it left behind.
        Guarded([&] { types.Add(L"Task"); });
        Guarded([&] { plan.bars.Summaries().Define(summary, child); });
        Guarded([&] { plan.items.Selection().Select(plan.item); });
        Guarded([&] { plan.Add(); });
        hasFailed = std::exchange(awaited, Never) == Never;

        types.Clear();
        plan.bars.Changes().Move(child, 1);
        // A summary and its child each keep a list of the other, so an entry in just one of them
        // would be a link half made. The selection likewise has to count what it really holds.
        EXPECT_EQ(summary.SummaryChildren().size(), child.SummaryParents().size()) << successes;
        const auto& selected = plan.items.Selection().Items();
        EXPECT_EQ(std::distance(selected.begin(), selected.end()), selected.Count()) << successes;
        plan.Add();
    }
}
