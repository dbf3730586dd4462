#include "platform/refresh.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

struct Recorder : CLockRefresh {
    void OnRefresh(unsigned flags) override { refreshes.push_back(flags); }
    std::vector<unsigned> refreshes;
};

TEST(Refresh, RunsOnceWithAllFlagsWhenTheLastLockGoes) {
    Recorder target;
    {
        CRefreshScope outer(target, 1);
        CRefreshScope inner(target);
        inner.Add(2);
        EXPECT_TRUE(target.refreshes.empty());
    }
    EXPECT_EQ(target.refreshes, std::vector<unsigned>{3});
}

TEST(Refresh, AnUnlockWithoutALockRefreshesAgainWithWhatWasCollected) {
    Recorder target;
    { CRefreshScope scope(target, 1); }
    target.UnlockRefresh(4);
    { CRefreshScope scope(target, 8); }
    EXPECT_EQ(target.refreshes, (std::vector<unsigned>{1, 5, 8}));
}

}  // namespace
