/*
 * Checks the bars of an item as a collection and as objects with properties: keys, defaults of
 * types, moving between items, removal in the middle of an event, and dates near or before day 0.
 * Tests set properties and then look at the same object, because a bar stays the same object when
 * its key, type or item changes. The last test makes random changes to a row and compares what the
 * row finds quickly with a plain pass over all its bars.
 */
#include <random>

#include "bars/bars_fixture.h"
#include "platform/com/date.h"
#include "platform/com/variant_text.h"

using ItemBars = BarsFixture;

TEST_F(ItemBars, WalkInTheOrderOfTheirKeysWhateverTheirType) {
    CItemBars& of = bars.BarsOf(item);
    for (const CVariant& key : {CVariant(L"b"), CVariant(10), CVariant(L"A"), CVariant(2), CVariant(L"\x4e16")}) {
        of.AddBar(key, CVariant(L"Task"), CVariant(1.0), CVariant(2.0), {});
    }
    std::wstring keys;
    for (CItemBar* bar = of.GetFirst(); bar; bar = of.GetNext(*bar)) keys += bar->GetKey() + L" ";
    // Keys are ordered as text, so 10 comes before 2, yet a key given as a number is still read
    // back as a number.
    EXPECT_EQ(keys, L"10 2 A b \x4e16 ");
    EXPECT_EQ(of.FindBar(L"10")->GetProperty(ovBarKey).Type(), VT_I4);
    // Case counts: there is an A but no a, so nothing follows it.
    EXPECT_EQ(of.GetNext(L"a"), nullptr);
}

TEST_F(ItemBars, OfAKeyThatIsThereChangeAsByAnyOtherWay) {
    CItemBar& bar = AddBar(L"a", 10, 12);
    bar.SetProperty(ovBarMaxEnd, CVariant::Date(30));
    bar.SetProperty(ovBarCaption, CVariant(L"Text"));
    CItemBar& follower = AddBar(L"b", 12, 14);
    bars.Groups().GroupBars(bar, false, follower, true, ovPreserveBarLengthB, CVariant());

    // No second bar is made. The dates are put in order, 25 to 40, and then cut at the latest end
    // of 30, and the tied bar follows to 30. The caption, which the call doesn't mention, is kept.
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
    // The shortest duration of 5 stretches 10 to 11 out to 15. A start or a key among the defaults
    // of the type is not taken over.
    EXPECT_EQ(bar.GetDates(), (BarDates{10, 15}));
    EXPECT_EQ(bar.GetKey(), L"a");
}

TEST_F(ItemBars, TakeTheKeyOfAnotherWhichGoes) {
    CItemBar& bar = AddBar(L"a", 1, 2);
    AddBar(L"b", 3, 4);
    // Taking a key by property removes the bar that had it. Moving to an item where the key is in
    // use is refused instead, as the next test shows.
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
    // The tied bar has changed as well, but it is gone before its turn, so nothing may be reported
    // for it.
    chart.onResize = [&](CItemBar&) { items.RemoveAllItems(); };
    first.SetProperty(ovBarMove, CVariant(3));
    EXPECT_EQ(chart.events, L"-a+a");
}

// There a later hour is a lower number.
TEST_F(ItemBars, CountHoursForwardBefore1900) {
    const auto at = [](int day, int hour) { return *DateFromParts(1850, 1, day, hour); };
    // In such dates the fraction counts forward from midnight even below 0: -2.25 is six o'clock
    // on day -2 and -2.5 is noon. Compared as plain numbers, these two ends would look reversed
    // and be exchanged.
    CItemBar& bar = AddBar(L"a", at(5, 8), at(5, 16));
    EXPECT_EQ(bar.GetDates(), (BarDates{at(5, 8), at(5, 16)}));
    bar.SetProperty(ovBarMove, CVariant(0.5));
    EXPECT_EQ(bar.GetDates(), (BarDates{at(5, 20), at(6, 4)}));
    bar.SetProperty(ovBarEnd, CVariant::Date(at(5, 22)));
    EXPECT_EQ(bar.GetDates(), (BarDates{at(5, 20), at(5, 22)}));

    CItemBar &phase = AddBar(L"p", at(1, 0), at(2, 0)), &other = AddBar(L"b", at(5, 21), at(5, 23));
    for (CItemBar* task : {&bar, &other}) bars.Summaries().Define(phase, *task);
    EXPECT_EQ(phase.GetDates(), (BarDates{at(5, 20), at(5, 23)}));
    // Two hours earlier is 19 to 21. Together with the other bar, 20 to 22, the summary spans 19
    // to 22.
    other.SetProperty(ovBarMove, CVariant(-1.0 / 12));
    EXPECT_EQ(phase.GetDates(), (BarDates{at(5, 19), at(5, 22)}));
}

// 30 December 1899 is day 0, which bars that only have a time lie on.
TEST_F(ItemBars, ComeBackToTheFirstMidnight) {
    CItemBar& bar = AddBar(L"a", 0.3, 0.5);
    // In floating point 0.3 - 0.1 - 0.2 comes out a little below 0. Read as the last moment of the
    // day before, that would be a date near -2, so it has to count as 0.
    for (const double days : {-0.1, -0.2}) bar.SetProperty(ovBarMove, CVariant(days));
    EXPECT_NEAR(bar.GetDates().start, 0, 1e-9);
}

// What a crowded row leaves out is nothing that a look at all of its bars finds.
TEST_F(ItemBars, AreFoundByTheirDatesWhateverHappensToThem) {
    // The fixed seed makes each run repeat the same numbers, so a failing step can be found again.
    std::mt19937 random(1);
    const auto any = [&](int below) { return static_cast<int>(random() % below); };
    const auto anyDates = [&] {
        // The second term adds 0 to 0.8 seconds, so that starts also differ by less than a second.
        const DATE start = any(1000) + any(5) * 0.2 / 86400;
        // About one bar in nine is up to 299 days long. The others last at most a day and a half,
        // many of them no time at all.
        return BarDates{start, start + (any(9) ? any(4) * 0.5 : any(300))};
    };
    CWindowListItem& other = Add();
    CItemBars &row = bars.BarsOf(item), &rest = bars.BarsOf(other);
    const auto anyBar = [&](CItemBars& of) -> CItemBar& { return *std::next(of.All().begin(), any(of.GetCount())); };
    const auto add = [&] {
        const BarDates dates = anyDates();
        row.AddBar(CVariant(any(100000)), CVariant(L"Task"), CVariant::Date(dates.start), CVariant::Date(dates.end),
                   {});
    };
    while (row.GetCount() < 2000) add();
    const std::function<void(CItemBar&)> changes[] = {
        [&](CItemBar&) { add(); },
        [&](CItemBar& bar) { row.RemoveBar(bar); },
        [&](CItemBar& bar) { bars.Changes().SetDates(bar, anyDates()); },
        [&](CItemBar& bar) { bar.SetProperty(ovBarShowRange, CVariant(255)); },
        [&](CItemBar&) {
            // Drops the ranges given by the change above. Otherwise such bars, which are found at
            // any dates, would pile up.
            for (CItemBar& bar : row.All()) bar.EditValues().Reset();
        },
        [&](CItemBar&) {
            for (CItemBar* bar : row.AllRelated()) {
                bars.Summaries().ForgetBar(*bar);
                plan.links.RemoveLinksOf(*bar);
            }
        },
        [&](CItemBar& bar) { bar.SetProperty(ovBarKey, CVariant(any(100000))); },
        [&](CItemBar& bar) { bars.Changes().PutItem(bar, other); },
        [&](CItemBar&) {
            // A bar can only be picked when there is one, since a remainder by 0 is not defined.
            if (rest.GetCount()) bars.Changes().PutItem(anyBar(rest), item);
        },
        [&](CItemBar& bar) { plan.links.AddLink(CVariant(any(20)), bar, anyBar(row)); },
        [&](CItemBar& bar) { bars.Summaries().Define(anyBar(row), bar); },
        [&](CItemBar&) { bars.SetShowEmptyBars(any(2)); },
    };
    size_t lookedAt = 0;
    constexpr int Steps = 2000;
    for (int step = 0; step < Steps; step++) {
        // The change is carried out before anything is compared, so whatever the row keeps for its
        // quick search must already be up to date.
        const int change = any(std::size(changes));
        changes[change](anyBar(row));
        const BarDates visible = anyDates();
        const auto isRelated = [&](const CItemBar* bar) {
            return bar->IsSummary() || !bar->SummaryParents().empty() || plan.links.HasLinks(*bar);
        };
        const auto isShown = [&](const CItemBar* bar) {
            const BarDates shown = bars.GetShownDates(bar->GetDates());
            // Bars that only touch the visible dates count as shown.
            const bool isBeside = DateLess(shown.end, visible.start) || DateLess(visible.end, shown.start);
            return !isBeside || bar->Values().Has(ovBarShowRange);
        };
        lookedAt += row.AllAt(visible).size();
        const auto compare = [&](std::vector<CItemBar*> found, auto isMeant) {
            std::vector<CItemBar*> meant;
            for (CItemBar& bar : row.All()) {
                if (isMeant(&bar)) meant.push_back(&bar);
            }
            // The order has to agree as well, and it is that of a walk over all bars.
            ASSERT_EQ(found, meant) << "change " << change << " in step " << step;
        };
        // A failed ASSERT only leaves the lambda, so this wrapper is what ends the test at the
        // first wrong step.
        ASSERT_NO_FATAL_FAILURE(compare(row.AllAt(visible), isShown));
        ASSERT_NO_FATAL_FAILURE(compare(row.AllRelated(), isRelated));
    }
    // Keeps the test meaningful: on average, less than a quarter of the 2000 bars at the start may
    // be found, so that leaving bars out is really tried.
    EXPECT_LT(lookedAt / Steps, 500u);
}
