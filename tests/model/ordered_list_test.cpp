/*
 * Runs COrderedList beside a plain vector of pointers, makes the same change to both and compares
 * them after each step. The elements live outside both containers, and the list gets a pointer to
 * the member in which it may keep its own number. A fixed seed makes a failing step come up again
 * in the next run.
 */
#include "model/ordered_list.h"

#include <gtest/gtest.h>

#include <deque>
#include <random>

namespace {

struct Element {
    uint32_t place = 0;
};

// Long enough that the elements stand in several blocks, which grow, split and empty.
TEST(OrderedListTest, AnswersLikeAPlainVectorThroughRandomChanges) {
    // A deque, because adding at its end leaves the existing elements where they are, and both
    // containers hold pointers to them.
    std::deque<Element> elements;
    std::vector<Element*> expected;
    COrderedList<Element> list(&Element::place);
    std::mt19937 random(7);
    const auto pick = [&](size_t count) { return static_cast<long>(random() % count); };

    for (int step = 0; step < 6000; step++) {
        // These steps only append. In the others removals outweigh additions, so the list swells
        // and shrinks twice.
        const bool growing = step < 1500 || (step > 3000 && step < 4000);
        if (growing || expected.empty() || pick(4) == 0) {
            expected.push_back(&elements.emplace_back());
            list.Append(elements.back());
        } else if (pick(100) == 0) {
            const long at = pick(expected.size() + 1);
            std::vector<Element*> added;
            // Counts down to 0 inclusive, so between 1 and 600 elements are added.
            for (long count = pick(600); count >= 0; count--) added.push_back(&elements.emplace_back());
            expected.insert(expected.begin() + at, added.begin(), added.end());
            list.Insert(at, added);
        } else if (pick(100) == 0) {
            // The count may be 0 or reach past the end: with 1000 elements, 899 from place 950
            // remove just the last 50.
            const long at = pick(expected.size()), count = pick(900);
            expected.erase(expected.begin() + at, expected.begin() + std::min<long>(at + count, expected.size()));
            list.Remove(at, count);
        } else if (pick(20) == 0) {
            const long from = pick(expected.size()), to = pick(expected.size());
            Element* moved = expected[from];
            // The target is a place in the list without the moved element, so it is taken out
            // before it is put back.
            expected.erase(expected.begin() + from);
            expected.insert(expected.begin() + to, moved);
            list.Move(*moved, to);
        } else {
            const long at = pick(expected.size());
            list.Remove(*expected[at]);
            EXPECT_FALSE(list.Contains(*expected[at]));
            expected.erase(expected.begin() + at);
        }
        ASSERT_EQ(list.Count(), static_cast<long>(expected.size()));
        // An empty list has no place to pick, and pick would divide by zero.
        if (expected.empty()) continue;
        const long at = pick(expected.size());
        ASSERT_EQ(list.At(at), expected[at]) << "step " << step;
        ASSERT_EQ(list.IndexOf(*expected[at]), at);
        ASSERT_EQ(list.Next(*expected[at]), at + 1 < list.Count() ? expected[at + 1] : nullptr);
        ASSERT_EQ(list.Prev(*expected[at]), at ? expected[at - 1] : nullptr);
        const long other = pick(expected.size());
        ASSERT_EQ(list.IsBefore(*expected[at], *expected[other]), at < other);
        if (step % 500 == 0) {
            ASSERT_EQ(list.Elements(), expected);
        }
    }
}

TEST(OrderedListTest, MovesToTheEndWhenThePlaceIsOutOfRange) {
    Element a, b, c;
    // The valid places are 0 to 2, so 3 is the first one beyond. The elements go into a new list
    // each time and still carry the numbers of the one before.
    for (long place : {-1L, 3L, 100L}) {
        COrderedList<Element> list(&Element::place);
        for (Element* element : {&a, &b, &c}) list.Append(*element);
        list.Move(a, place);
        EXPECT_EQ(list.Elements(), (std::vector<Element*>{&b, &c, &a})) << place;
    }
}

}  // namespace
