// The entries of an editor's list.
#include <gtest/gtest.h>

#include "model/editor/editor_items.h"

namespace {

TEST(EditorItems, AreFoundByValueCaptionAndKey) {
    CEditorItems items;
    items.Add(1, L"k|One");
    // A key belongs to one entry: the second "k" drives out the first.
    items.Add(2, L"k|Two");
    EXPECT_FALSE(items.Get(1)) << "another one took its key";
    EXPECT_EQ(items.ValueOf(CVariant(L"k")), 2);
    items.Add(3, L"b");
    items.Add(4, L"A");
    // Adding value 3 again puts it at the end with its new caption.
    items.Add(3, L"a");
    EXPECT_EQ(items.Order(), (std::vector<long>{2, 4, 3}));
    EXPECT_FALSE(items.Find(CVariant(L"two")));
    // The > asks for a caption and ignores case.
    EXPECT_EQ(items.Find(CVariant(L">two")), 2);
    EXPECT_EQ(items.FindByPrefix(L"tx"), 2);
    EXPECT_EQ(items.Neighbour(2, false), 3);
    items.Add(5, L"Below", 0, 4);
    // Capitals sort before small letters: A, Two, a.
    items.Sort(true);
    EXPECT_EQ(items.Order(), (std::vector<long>{4, 2, 3, 5}));
    items.Remove(2);
    EXPECT_EQ(items.ValueOf(CVariant(L"k")), 0);
}

}  // namespace
