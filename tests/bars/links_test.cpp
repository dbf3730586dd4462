/*
 * Exercises the collection of links in a plan: adding, finding and renaming them by key, their
 * connection to bars that are renamed, removed or added later, and the queries that walk from bar
 * to bar. Changes go through the collection, by AddLink, SetProperty and RemoveLink, while the
 * link itself is read. The fixture gives each test three bars and no links.
 */
#include "bars/links/links_bars.h"

#include "bars/bars_fixture.h"
#include "bars/links/link_queries.h"
#include "platform/com/variant_text.h"

namespace {

struct LinksTest : BarsFixture {
    CLinksBars& links = plan.links;
    CItemBar& a = AddBar(L"a", 1, 2);
    CItemBar& b = AddBar(L"b", 2, 3);
    // This bar gets an item of its own, so a test can remove that item and leave the other two
    // bars alone. The members are built in this order, after the plan of the base class that they
    // refer to.
    CItemBar& c = AddBar(Add(), L"c", 3, 4);

    std::wstring Keys(const std::vector<CLinkBars*>& found) {
        std::wstring keys;
        for (const CLinkBars* link : found) keys += link->GetKey() + L" ";
        return keys;
    }
    bool Link(const wchar_t* key, CItemBar& start, CItemBar& end) { return links.AddLink(CVariant(key), start, end); }
};

}  // namespace

TEST_F(LinksTest, AKeyNamesOneLinkThatKeepsItsLookWhenItJoinsOtherBars) {
    Link(L"1", a, b);
    links.SetProperty(*links.FindLink(L"1"), ovLinkColor, CVariant(255L));
    // The number 1 and the text "1" name the same link, so this moves the existing one to b and c
    // and keeps its colour. An empty key is refused.
    EXPECT_TRUE(links.AddLink(CVariant(1L), b, c));
    EXPECT_FALSE(Link(L"", a, b));
    ASSERT_EQ(links.GetCount(), 1);
    EXPECT_EQ(links.GetFirst()->GetLong(ovLinkColor), 255);
    EXPECT_EQ(links.GetFirst()->GetEndBar(), &c);
    EXPECT_EQ(chart.events, L"11");
}

TEST_F(LinksTest, KeysAndMasksFindLinksInTheOrderOfTheirTexts) {
    for (const wchar_t* key : {L"Link2", L"Link10", L"Link1"}) Link(key, a, b);
    EXPECT_EQ(Keys(links.CollectLinks(L"<*>")), L"Link1 Link10 Link2 ");
    EXPECT_EQ(Keys(links.CollectLinks(L"<*1*>")), L"Link1 Link10 ");
    // A new key takes the lowest free number: 1 and 2 are in use here, so it is 3, and once Link1
    // is renamed to x, 1 is free again. A rename to a key that another link has is refused.
    EXPECT_EQ(links.NewKey(), L"Link3");
    EXPECT_FALSE(links.SetProperty(*links.FindLink(L"Link1"), ovLinkKey, CVariant(L"Link2")));
    EXPECT_TRUE(links.SetProperty(*links.FindLink(L"Link1"), ovLinkKey, CVariant(L"x")));
    EXPECT_EQ(links.NewKey(), L"Link1");
}

TEST_F(LinksTest, LinksGoWithTheirBarsAndFollowThemToOtherKeysAndItems) {
    Link(L"ab", a, b);
    Link(L"bc", b, c);
    // The link reports the new key of its bar, so a rename doesn't cut it off. Removing the bar,
    // or the whole item of a bar, takes the links at it along.
    a.GetBars().ChangeKey(a, CVariant(L"new"));
    EXPECT_EQ(VariantToText(links.FindLink(L"ab")->Get(ovLinkStartBar)), L"new");
    a.GetBars().RemoveBar(a);
    EXPECT_EQ(Keys(links.CollectLinks(L"<*>")), L"bc ");
    items.RemoveItem(c.GetItem());
    EXPECT_EQ(links.GetCount(), 0);
}

TEST_F(LinksTest, ALinkToABarThatIsNotThereWaitsForIt) {
    Link(L"ab", a, b);
    CLinkBars& link = *links.FindLink(L"ab");
    // The link stores a key that no bar has yet and counts as having no bars until then. Adding a
    // bar with that key connects it, without another call on the link.
    links.SetProperty(link, ovLinkEndBar, CVariant(L"later"));
    EXPECT_FALSE(link.HasBars());
    CItemBar& later = AddBar(L"later", 5, 6);
    EXPECT_EQ(link.GetEndBar(), &later);
}

TEST_F(LinksTest, ChainsAndRingsAreFollowedOnce) {
    Link(L"1", a, b);
    Link(L"2", b, c);
    Link(L"3", c, a);
    // Links 1 to 3 form a ring and 4 leads from a back to itself. The walk lists the direct links
    // of a first and then those of b and c, and it must remember what it has met, or it would
    // never end. Link 4 shows up among the outgoing links but not among the incoming ones.
    Link(L"4", a, a);
    EXPECT_EQ(Keys(CollectLinksOf(links, a, LinkDirection::Outgoing, LinkDepth::Direct)), L"1 4 ");
    EXPECT_EQ(Keys(CollectLinksOf(links, a, LinkDirection::Outgoing, LinkDepth::All)), L"1 4 2 3 ");
    EXPECT_EQ(Keys(CollectLinksOf(links, a, LinkDirection::Incoming, LinkDepth::Direct)), L"3 ");
    // Going back from a leads to c, b and, round the ring, a itself, which makes three.
    EXPECT_EQ(CollectLinkedBars(links, a, LinkDirection::Incoming, LinkDepth::All).size(), 3u);
}

TEST_F(LinksTest, PositionsTellWhichEndLeadsWhich) {
    struct {
        long from, to;
        // Position 0 is the start of a bar and 2 its end. The middle, 1, matches neither, and a
        // link between two middles counts as finish to start.
        LinkKind kind;
    } const cases[] = {{2, 0, LinkKind::FinishToStart}, {0, 2, LinkKind::StartToFinish}, {0, 0, LinkKind::StartToStart},
                       {2, 2, LinkKind::FinishToFinish}, {1, 1, LinkKind::FinishToStart}};
    Link(L"1", a, b);
    CLinkBars& link = *links.GetFirst();
    for (const auto& [from, to, kind] : cases) {
        links.SetProperty(link, ovLinkStartPos, CVariant(from));
        links.SetProperty(link, ovLinkEndPos, CVariant(to));
        EXPECT_EQ(link.GetKind(), kind) << from << " to " << to;
    }
}

TEST_F(LinksTest, ALinkMayTieItsBars) {
    Link(L"1", a, b);
    CLinkBars& link = *links.GetFirst();
    // Even the value 0 ties the bars, and the tie goes away together with its link.
    links.SetProperty(link, ovLinkGroupBars, CVariant(0L));
    EXPECT_FALSE(a.Ties().empty());
    links.RemoveLink(link);
    EXPECT_TRUE(a.Ties().empty());
}
