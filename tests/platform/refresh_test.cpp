/*
 * Checks when a lockable target refreshes and with what. Recorder notes each call of OnRefresh, so
 * the tests can compare the whole sequence.
 */
#include "platform/refresh.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

struct Recorder : CLockRefresh {
    void OnRefresh(Refresh what) override { refreshes.push_back(what); }
    std::vector<Refresh> refreshes;
};

TEST(Refresh, RunsOnceWithAllThatChangedWhenTheLastLockGoes) {
    Recorder target;
    {
        CRefreshScope outer(target);
        { CRefreshScope inner(target, Refresh::Layout); }
        { CRefreshScope inner(target, Refresh::Rows); }
        EXPECT_TRUE(target.refreshes.empty());
    }
    // Layout and Rows were both asked for, yet Layout alone is reported: it takes the place of
    // Rows.
    EXPECT_EQ(target.refreshes, std::vector{Refresh::Layout});
}

TEST(Refresh, AnUnlockWithoutALockRefreshesAgainWithWhatWasCollected) {
    Recorder target;
    { CRefreshScope scope(target, Refresh::Rows); }
    target.UnlockRefresh(Refresh::Paint);
    { CRefreshScope scope(target); }
    EXPECT_EQ(target.refreshes, (std::vector{Refresh::Rows, Refresh::Rows, Refresh::Paint}));
}

}  // namespace
