/*
 * Checks that objects handed to DeleteLater go at once when unprotected, and otherwise once each,
 * in order of first request, when the outermost scope ends.
 */
#include "platform/deferred_deletion.h"

#include <gtest/gtest.h>

#include <string>

namespace {

std::string gone;

struct Named {
    char name;
    Named* friendToo = nullptr;

    // Runs for objects without a friend too, so DeleteLater gets null here.
    ~Named() {
        gone += name;
        DeleteLater(friendToo);
    }
};

}  // namespace

TEST(DeferredDeletion, DeletesOnceAndInOrderWhenTheOutermostProtectionEnds) {
    gone.clear();
    DeleteLater(new Named{'a'});
    EXPECT_EQ(gone, "a") << "nothing is protected yet";
    {
        PROTECTDELETEDOBJECT outer;
        auto* c = new Named{'c'};
        auto* b = new Named{'b', c};
        {
            PROTECTDELETEDOBJECT inner;
            DeleteLater(b);
            DeleteLater(c);
            DeleteLater(b);
        }
        DeleteLater(new Named{'d'});
        EXPECT_EQ(gone, "a");
    }
    EXPECT_EQ(gone, "abcd") << "b deletes c on its way";
}
