#include "bars/bars_fixture.h"
#include "platform/com/variant_text.h"

using ItemBars = BarsFixture;

TEST_F(ItemBars, WalkInTheOrderOfTheirKeysWhateverTheirType) {
    CItemBars& of = bars.BarsOf(item);
    for (const CVariant& key : {CVariant(L"b"), CVariant(10), CVariant(L"A"), CVariant(2), CVariant(L"\x4e16")}) {
        of.AddBar(key, CVariant(L"Task"), CVariant(1.0), CVariant(2.0), {});
    }
    std::wstring keys;
    for (CItemBar* bar = of.GetFirst(); bar; bar = of.GetNext(*bar)) keys += bar->GetKey() + L" ";
    EXPECT_EQ(keys, L"10 2 A b \x4e16 ");
    EXPECT_EQ(of.FindBar(L"10")->GetProperty(ovBarKey).Type(), VT_I4);
    EXPECT_EQ(of.GetNext(L"a"), nullptr);
}

TEST_F(ItemBars, OfAKeyThatIsThereChangeAsByAnyOtherWay) {
    CItemBar& bar = AddBar(L"a", 10, 12);
    bar.SetProperty(ovBarMaxEnd, CVariant::Date(30));
    bar.SetProperty(ovBarCaption, CVariant(L"Text"));
    CItemBar& follower = AddBar(L"b", 12, 14);
    bars.Groups().GroupBars(bar, false, follower, true, ovPreserveBarLengthB, CVariant());

    EXPECT_EQ(&AddBar(item, L"a", 40, 25, L"Other"), &bar);
    EXPECT_EQ(bar.GetType(), L"Other");
    EXPECT_EQ(bar.GetDates(), (BarDates{25, 30}));
    EXPECT_EQ(follower.GetDates(), (BarDates{30, 32}));
    EXPECT_EQ(VariantToText(bar.GetProperty(ovBarCaption)), L"Text");
}

TEST_F(ItemBars, TakeWhatTheirTypeGives) {
    CViewItemBar& defaults = chart.types[L"Task"];
    defaults.PutValue(ovBarMinDuration, CVariant(5));
    defaults.PutValue(ovBarStart, CVariant::Date(1));
    defaults.PutValue(ovBarKey, CVariant(L"type"));
    const CItemBar& bar = AddBar(L"a", 10, 11);
    EXPECT_EQ(bar.GetDates(), (BarDates{10, 15}));
    EXPECT_EQ(bar.GetKey(), L"a");
}

TEST_F(ItemBars, TakeTheKeyOfAnotherWhichGoes) {
    CItemBar& bar = AddBar(L"a", 1, 2);
    AddBar(L"b", 3, 4);
    bar.SetProperty(ovBarKey, CVariant(L"b"));
    EXPECT_EQ(bars.BarsOf(item).GetCount(), 1);
    EXPECT_EQ(bars.FindBar(item, L"b"), &bar);
}

TEST_F(ItemBars, MoveToAnotherItemUnlessItHasTheirKey) {
    CWindowListItem& other = Add();
    CItemBar& bar = AddBar(L"a", 1, 2);
    CItemBar& stays = AddBar(L"b", 1, 2);
    AddBar(other, L"b", 5, 6);
    stays.SetProperty(ovBarParent, CVariant(other.GetHandle()));
    EXPECT_EQ(&stays.GetItem(), &item);
    chart.allowsParentChange = false;
    bar.SetProperty(ovBarParent, CVariant(other.GetHandle()));
    EXPECT_EQ(&bar.GetItem(), &item);
    chart.allowsParentChange = true;
    bar.SetProperty(ovBarParent, CVariant(other.GetHandle()));
    EXPECT_EQ(&bar.GetItem(), &other);
    EXPECT_EQ(bars.FindBar(other, L"a"), &bar);
}

TEST_F(ItemBars, MayBeRemovedByHandlersOfTheirOwnEvents) {
    CItemBar& first = AddBar(L"a", 1, 2);
    CItemBar& second = AddBar(L"b", 2, 3);
    bars.Groups().GroupBars(first, false, second, true, ovPreserveBarLengthB, CVariant());
    chart.onResize = [&](CItemBar&) { items.RemoveAllItems(); };
    first.SetProperty(ovBarMove, CVariant(3));
    EXPECT_EQ(chart.events, L"-a+a");
}
