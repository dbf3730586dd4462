/*
 * Follows a selection of tree rows as it becomes one movable block, finds a place to drop it and
 * moves there. Take selects rows by their letters and calls FindRowBlock, FindDropPlace turns the
 * row below a gap into a place, MoveBlock carries the move out, and Tree writes the result with
 * brackets around children. The last test looks at CloseUp alone, which lays out the rows around
 * the gap of a held block. A block belongs to the items it was taken from, so it has to be taken
 * again after each Fill.
 */
#include "model/row_block.h"

#include <sstream>

#include "model/cell_caption.h"
#include "model/lifted_rows.h"
#include "model/list_fixture.h"

namespace {

// Items are named by their captions, 0 for none.
struct RowBlockTest : ListFixture {
    // Take selects several rows in turn, which needs single selection to be off.
    RowBlockTest() {
        items.Selection().SetSingleSel(false);
        Fill();
    }

    // Builds a(b(cd)e)f(g)h. Each pair is a parent and a new child, and an empty parent name
    // matches no caption, so Find returns null and the item lands at the top level. A parent has
    // to come before its children in the list.
    void Fill() {
        items.RemoveAllItems();
        for (const auto& [parent, name] : {std::pair(L"", L"a"), {L"a", L"b"}, {L"b", L"c"}, {L"b", L"d"}, {L"a", L"e"},
                                           {L"", L"f"}, {L"f", L"g"}, {L"", L"h"}}) {
            items.Expand(Add(Find(parent), name), true);
        }
    }

    CWindowListItem* Find(const std::wstring& name) {
        for (long i = 0; i < items.GetItemCount(); i++) {
            if (NameOf(items.GetItemAt(i)) == name) return items.GetItemAt(i);
        }
        return nullptr;
    }
    static std::wstring NameOf(const CWindowListItem* item) {
        return item ? GetCaptionText(*item->GetCell(0)) : L"0";
    }
    std::wstring NameOf(HITEM item) { return NameOf(items.FindItem(item)); }

    // Every letter must name an existing item, and there must be at least one, since the results
    // of Find are dereferenced. The first letter is also the row handed to FindRowBlock, which is
    // why both "be" and "eb" are tried.
    std::optional<RowBlock> Take(std::wstring_view names) {
        items.Selection().Clear();
        for (const wchar_t name : names) items.Selection().Select(*Find({name}));
        return FindRowBlock(items, *Find({names.front()}));
    }
    // Goes depth first through all children, closed or not, and leaves out the name of the parent
    // it starts with.
    std::wstring Tree(const CWindowListItem& parent) {
        std::wstring text;
        for (const CWindowListItem* child : parent.AllChildren()) {
            text += NameOf(child);
            if (!child->AllChildren().IsEmpty()) text += L"(" + Tree(*child) + L")";
        }
        return text;
    }
};

TEST_F(RowBlockTest, IsAnUnbrokenPartWithOneParent) {
    // Empty rows stand for no block. Children come along with a chosen parent, so "be" gives bcde,
    // and "ca" gives abcde because a already covers c. "de" fails since d belongs to b but e to a,
    // while "fh" holds together because the g between them is f's child.
    const struct {
        const wchar_t* chosen;
        const wchar_t* rows;
    } cases[] = {
        {L"h", L"h"},  {L"b", L"bcd"},    {L"be", L"bcde"}, {L"eb", L"bcde"},  {L"ca", L"abcde"},
        {L"bh", L""},  {L"eg", L""},      {L"dc", L"cd"},   {L"fh", L"fgh"},   {L"de", L""},
    };
    for (const auto& now : cases) {
        const auto block = Take(now.chosen);
        std::wstring rows;
        for (const HITEM row : block ? block->rows : std::vector<HITEM>()) rows += NameOf(row);
        EXPECT_EQ(rows, now.rows) << now.chosen;
    }
    // A single row that may not be sorted, here a child of b, is enough to refuse the whole block.
    Find(L"c")->sortable = false;
    EXPECT_FALSE(Take(L"b"));
}

TEST_F(RowBlockTest, TakesWhatAClosedParentHides) {
    for (const wchar_t* name : {L"a", L"f"}) items.Expand(*Find(name), false);
    const auto block = Take(L"a");
    ASSERT_TRUE(block);
    // Only the row that shows is counted, yet the move carries the hidden b to e along.
    EXPECT_EQ(block->rows.size(), 1);
    const auto place = FindDropPlace(items, *block, Find(L"h")->GetHandle(), DropReach::Anywhere);
    ASSERT_TRUE(place);
    MoveBlock(items, *block, *place);
    EXPECT_EQ(Tree(items.Root()), L"f(g)a(b(cd)e)h");
}

TEST_F(RowBlockTest, ComesDownWhereTheTreeAllowsIt) {
    using enum DropReach;
    // The levels count from the block's present level and are held to what the gap allows. Above
    // f, h can stand at the top level, under a or under e, so 1 puts it behind e, 2 makes it a
    // child of e, and 9 ends there too. For e, which starts one level down, -1 leads to the top
    // level.
    const struct {
        const wchar_t* chosen;
        const wchar_t* below;
        DropReach reach;
        long levels;
        const wchar_t* tree;  // empty: nowhere
    } cases[] = {
        {L"h", L"a", SameParent, 0, L"ha(b(cd)e)f(g)"},
        {L"h", L"f", SameParent, 0, L"a(b(cd)e)hf(g)"},
        {L"h", L"e", SameParent, 0, L""},  // inside of another
        {L"b", L"f", SameParent, 0, L"a(eb(cd))f(g)h"},
        {L"b", L"g", SameParent, 0, L""},
        {L"a", L"0", SameParent, 0, L"f(g)ha(b(cd)e)"},
        {L"h", L"e", SameLevel, 0, L"a(b(cd)e)hf(g)"},  // behind the family in which the gap is
        {L"c", L"g", SameLevel, 0, L""},
        {L"e", L"h", SameLevel, 0, L"a(b(cd))f(ge)h"},
        {L"e", L"0", SameLevel, 0, L"a(b(cd))f(g)h(e)"},
        {L"h", L"f", Anywhere, 0, L"a(b(cd)e)hf(g)"},
        {L"h", L"f", Anywhere, 1, L"a(b(cd)eh)f(g)"},
        {L"h", L"f", Anywhere, 2, L"a(b(cd)e(h))f(g)"},
        {L"h", L"f", Anywhere, 9, L"a(b(cd)e(h))f(g)"},
        {L"h", L"e", Anywhere, -5, L"a(b(cd)he)f(g)"},  // not out of the middle of a family
        {L"e", L"f", Anywhere, -1, L"a(b(cd))ef(g)h"},
        {L"g", L"h", Anywhere, 0, L"a(b(cd)e)f(g)h"},  // as it stands
        {L"g", L"h", Anywhere, -1, L"a(b(cd)e)fgh"},
        {L"h", L"a", Anywhere, 3, L"ha(b(cd)e)f(g)"},
        {L"fh", L"b", Anywhere, 0, L"a(f(g)hb(cd)e)"},
    };
    for (const auto& now : cases) {
        SCOPED_TRACE(testing::PrintToString(std::wstring(now.chosen) + now.below) + std::to_string(now.levels));
        const auto block = Take(now.chosen);
        ASSERT_TRUE(block);
        const CWindowListItem* below = Find(now.below);
        // No item is named 0, so Find returns null for it and the handle 0 asks for the place
        // below the last row.
        const auto place = FindDropPlace(items, *block, below ? below->GetHandle() : 0, now.reach, now.levels);
        if (place) MoveBlock(items, *block, *place);
        EXPECT_EQ(place ? Tree(items.Root()) : L"", now.tree);
        // The move has changed the tree, and the next case expects the first arrangement.
        Fill();
    }
}

TEST_F(RowBlockTest, StaysBetweenRowsThatCannotBeSorted) {
    Find(L"f")->sortable = false;
    const auto block = Take(L"h");
    // Above a, h would have to pass f, which holds its place. The gap above g lies between f and
    // h, so it stays in reach.
    EXPECT_FALSE(FindDropPlace(items, *block, Find(L"a")->GetHandle(), DropReach::Anywhere));
    EXPECT_TRUE(FindDropPlace(items, *block, Find(L"g")->GetHandle(), DropReach::Anywhere));
}

TEST_F(RowBlockTest, LeavesAGapWhereItIsHeld) {
    for (long i = 0; i < items.GetItemCount(); i++) items.GetItemAt(i)->height = 10;
    // The area is 60 high and the rows 10, so six rows fit, or five and the gap.
    const RECT area = {0, 100, 50, 160};
    const struct {
        const wchar_t* top;  // of the view
        const wchar_t* chosen;
        // The upper edge of the held block. With the view starting at 100, h held at 104 keeps its
        // gap above a, while at 106 it is past the middle of the first row and the gap moves below
        // a.
        long held;
        const wchar_t* rows;  // with a dash for the gap
    } cases[] = {
        {L"a", L"b", 100, L"-aefgh"},   {L"a", L"h", 104, L"-abcde"}, {L"a", L"h", 106, L"a-bcde"},
        {L"a", L"h", 300, L"abcdef"}, {L"c", L"a", 100, L"-fgh"},   {L"c", L"a", 900, L"fgh-"},
        {L"d", L"b", 900, L"efgh-"},  {L"c", L"b", 100, L"-efgh"},
    };
    for (const auto& now : cases) {
        const auto block = Take(now.chosen);
        const RowsAroundGap around = CloseUp(items, area, Find(now.top), 0,
                                             {.first = block->rows.front(),
                                              .last = block->rows.back(),
                                              .firstInReach = block->firstInReach,
                                              .lastInReach = block->lastInReach,
                                              .height = 10,
                                              .top = now.held});
        std::wstring rows;
        for (const RowSpan& row : around.rows) {
            // The dash goes in front of the first row that starts below the gap's top.
            if (around.top < row.top && rows.find(L'-') == rows.npos) rows += L'-';
            rows += NameOf(row.item);
        }
        // A gap behind the last row is still marked if it begins inside the area. With h held at
        // 300 the six rows fill the view and no dash appears.
        if (around.top < area.bottom && rows.find(L'-') == rows.npos) rows += L'-';
        EXPECT_EQ(rows, now.rows) << now.chosen << now.held;
    }
}

}  // namespace
