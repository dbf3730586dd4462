/*
 * Takes a plan through changes to bars, links, notes and schedules and checks which steps the undo
 * manager makes of them. Each test starts with bar a on days 1 to 3 and bar b on days 3 to 5 in
 * one row. Changes go through the plan's own objects, which leave records with the manager; blocks
 * and updates gather several records into one step. A bar that comes back may be another object,
 * so tests look it up by key after its removal is undone. The last test compares the history with
 * a small model over random steps.
 */
#include "bars/undo/undo_manager.h"

#include "bars/bars_fixture.h"
#include "bars/item/bar_properties.h"
#include "platform/com/variant_text.h"

#include <random>
#include <sstream>

namespace {

struct UndoTest : BarsFixture {
    CLinksBars& links = plan.links;
    CNotes& notes = plan.notes;
    CChartUndoRedoManager& undo = plan.undoRedo;
    CItemBar& a = AddBar(L"a", 1, 3);
    CItemBar& b = AddBar(L"b", 3, 5);

    // Both bars exist before this body runs, because default member initializers come first. Their
    // drawing is therefore no step, and CanUndo is false once a test's own changes are undone.
    UndoTest() { undo.SetAllowUndoRedo(true); }
    void Move(CItemBar& bar, double days) { bars.Changes().Move(bar, days); }
    CItemBar* Find(const wchar_t* key) { return CChartBars::FindBar(item, key); }
    // Gives the first field of each line of the list, newest first, with a space after each:
    // "PercentChange;7;a;0;0.5" becomes "PercentChange ". An empty list gives an empty string.
    std::wstring Kinds() {
        std::wstring kinds, list = undo.UndoListAction(-1, 100);
        // On the last line find returns npos, and npos + 1 is 0, which would start the list over;
        // the break below leaves the loop before that.
        for (size_t at = 0; at < list.size(); at = list.find(L'\n', at) + 1) {
            kinds += list.substr(at, list.find(L';', at) - at) + L" ";
            if (list.find(L'\n', at) == std::wstring::npos) break;
        }
        return kinds;
    }
};

}  // namespace

TEST_F(UndoTest, EachChangeGoesBackAndForth) {
    // Move adds days to the dates, so a goes from 1-3 to 3-5 and then to 7-9.
    Move(a, 2);
    Move(a, 4);
    undo.Undo();
    EXPECT_EQ(a.GetDates(), (BarDates{3, 5}));
    undo.Undo();
    EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
    EXPECT_FALSE(undo.CanUndo());
    undo.Redo();
    EXPECT_EQ(a.GetDates(), (BarDates{3, 5}));
    // The move to 7-9 could still be redone here; a new change has to drop it.
    Move(a, 1);
    EXPECT_FALSE(undo.CanRedo());
}

TEST_F(UndoTest, AllThatOneCallChangesIsOneStep) {
    bars.Groups().GroupBars(a, false, b, true, ovPreserveBarLengthB, CVariant());
    links.AddLink(CVariant(L"L"), a, b);
    links.SetProperty(*links.FindLink(L"L"), ovLinkColor, CVariant(255L));
    a.SetProperty(ovBarCaption, CVariant(L"Text"));
    a.SetProperty(ovBarExtraCaption, CVariant(L"more"));
    // b is tied to a and moves along, so the one Undo has to bring back b as well.
    Move(a, 10);
    undo.Undo();
    EXPECT_EQ(b.GetDates(), (BarDates{3, 5}));

    // The link cannot stay without one of its bars and goes in the same step. Undo must restore it
    // with its color and with both ends attached, not only the bar.
    a.GetBars().RemoveBar(a);
    EXPECT_EQ(links.GetCount(), 0);
    undo.Undo();
    ASSERT_TRUE(Find(L"a"));
    EXPECT_EQ(VariantToText(Find(L"a")->GetProperty(ovBarCaption)), L"Text");
    EXPECT_EQ(VariantToText(Find(L"a")->GetProperty(ovBarExtraCaption)), L"more");
    ASSERT_EQ(links.GetCount(), 1);
    EXPECT_EQ(links.GetFirst()->GetLong(ovLinkColor), 255);
    EXPECT_TRUE(links.GetFirst()->HasBars());
    undo.Redo();
    EXPECT_FALSE(Find(L"a"));
    EXPECT_EQ(links.GetCount(), 0);
}

TEST_F(UndoTest, ABarComesBackWithItsNotes) {
    notes.TieToBar(CVariant(L"N"), a, CVariant(L"a")).settings.data = CVariant(L"mine");
    notes.TieToBar(CVariant(L"M"), a, CVariant(L"a"));
    notes.TieToBar(CVariant(L"of b"), b, CVariant(L"b"));
    a.GetBars().RemoveBar(a);
    EXPECT_EQ(notes.GetCount(), 1);
    // Tying this note adds no step, so the Undo below still reaches the removal of a. The new M
    // keeps its key, and the old M does not come back: N, the new M and "of b" make three.
    notes.TieToDate(CVariant(L"M"), item, 5);  // another one has its key now
    undo.Undo();
    ASSERT_EQ(notes.GetCount(), 3);
    EXPECT_EQ(VariantToText(notes.FindNote(L"N")->settings.data), L"mine");
    EXPECT_EQ(notes.FindNote(L"N")->GetBar(), Find(L"a"));
    EXPECT_FALSE(notes.FindNote(L"M")->GetBar());
    undo.Redo();
    EXPECT_EQ(notes.GetCount(), 2);
}

TEST_F(UndoTest, BlocksAndMergedActionsAreOneStep) {
    // No block is open yet, so this call must do nothing, and above all not upset the count for
    // the block that starts next.
    undo.EndBlockUndoRedo();
    undo.StartBlockUndoRedo();
    Move(a, 1);
    Move(b, 1);
    undo.EndBlockUndoRedo();
    Move(a, 1);
    // The block is one step and the third move another. Merged, they go back with a single Undo: a
    // from 3-5 to 1-3 and b from 4-6 to 3-5.
    undo.GroupUndoRedoActions(2);
    undo.Undo();
    EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
    EXPECT_EQ(b.GetDates(), (BarDates{3, 5}));
    EXPECT_FALSE(undo.CanUndo());
}

TEST_F(UndoTest, TheQueueKeepsTheNewestActions) {
    undo.SetUndoRedoQueueLength(2);
    for (int i = 0; i < 3; i++) Move(a, 1);
    // Three moves bring a to 4-6. Shortening the queue drops the oldest steps, so only the move
    // from 3-5 to 4-6 is left to undo. A length of 0 turns undo off.
    undo.SetUndoRedoQueueLength(1);
    undo.Undo();
    EXPECT_EQ(a.GetDates(), (BarDates{3, 5}));
    EXPECT_FALSE(undo.CanUndo());
    undo.SetUndoRedoQueueLength(0);
    EXPECT_FALSE(undo.GetAllowUndoRedo());
}

TEST_F(UndoTest, WhatNoLongerAppliesIsSkipped) {
    Move(b, 1);
    Move(a, 1);
    a.GetBars().RemoveBar(a);
    // Without the record of the removal, a cannot come back, and the move of a has no bar to apply
    // to. One Undo has to pass over it and reach the move of b.
    undo.UndoRemoveAction(static_cast<long>(UndoKind::RemoveBar), 1);
    undo.Undo();
    EXPECT_EQ(b.GetDates(), (BarDates{3, 5}));
    EXPECT_FALSE(undo.CanUndo());
}

TEST_F(UndoTest, ABarStaysInItsNewRowWhenTheFirstOneIsGone) {
    CWindowListItem& other = Add();
    AddBar(L"c", 1, 3);
    bars.Changes().MoveToItem(*Find(L"c"), other);
    // The row that the move of c started from is gone now. Undo and Redo must cope with that and
    // leave c in the other row.
    items.RemoveItem(item);
    undo.Undo();
    undo.Redo();
    EXPECT_TRUE(CChartBars::FindBar(other, L"c"));
}

TEST_F(UndoTest, AnEmptyListHasNothingToUndo) {
    undo.StartBlockUndoRedo();
    Move(a, 1);
    // Clearing the list empties the history, including what the open block has gathered. Ending
    // the block afterwards must not bring the move of a back as a step.
    items.RemoveAllItems();
    EXPECT_FALSE(undo.CanUndo());
    undo.EndBlockUndoRedo();
    EXPECT_FALSE(undo.CanUndo());
}

TEST_F(UndoTest, ANewKeyChangesNothingAboutWhatIsUndone) {
    links.AddLink(CVariant(L"L"), a, b);
    links.RemoveLink(*links.FindLink(L"L"));
    const long update = undo.StartUpdate(a);
    a.SetProperty(ovBarCaption, CVariant(L"new"));
    undo.EndUpdate(update);
    Move(a, 1);
    // The new key is no step of its own: the next Undo takes back the move. The older records were
    // made while the bar was called "a" and still have to find it as "A".
    a.SetProperty(ovBarKey, CVariant(L"A"));
    undo.Undo();
    EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
    undo.Undo();
    EXPECT_EQ(VariantToText(a.GetProperty(ovBarCaption)), L"");
    undo.Undo();
    ASSERT_TRUE(links.FindLink(L"L"));
    EXPECT_EQ(links.FindLink(L"L")->GetStartBar(), &a);
    // The record of the added link was made under the key L, yet undoing it must remove the link
    // that is now called M.
    links.SetProperty(*links.GetFirst(), ovLinkKey, CVariant(L"M"));
    undo.Undo();
    EXPECT_EQ(links.GetCount(), 0);
}

TEST_F(UndoTest, ABarThatHasTheKeyOfARemovedOneStays) {
    a.GetBars().RemoveBar(a);
    // The key "a" is taken when the removal is undone, so the removed bar cannot return. b must be
    // neither replaced nor given the old dates.
    b.SetProperty(ovBarKey, CVariant(L"a"));
    undo.Undo();
    EXPECT_EQ(Find(L"a"), &b);
    EXPECT_EQ(b.GetDates(), (BarDates{3, 5}));
}

TEST_F(UndoTest, AnUpdateIsOneRecordOfAllThatChanged) {
    const long update = undo.StartUpdate(a);
    a.SetProperty(ovBarCaption, CVariant(L"new"));
    Move(a, 5);
    undo.EndUpdate(update);
    // An update ends once. A second end with the same number, or one with a number that was not
    // handed out, leaves the history as it is.
    undo.EndUpdate(update);
    undo.EndUpdate(12345);
    EXPECT_EQ(Kinds(), L"UpdateBar ");
    undo.Undo();
    EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
    EXPECT_EQ(VariantToText(a.GetProperty(ovBarCaption)), L"");
    EXPECT_FALSE(undo.CanUndo());
}

TEST_F(UndoTest, AnUpdateTakesAlongWhatWasDoneMeanwhile) {
    Move(b, 1);
    // Moving a makes the handler move b, so the change of b happens inside the update of a and
    // belongs to its step.
    chart.onResize = [&](CItemBar& bar) {
        if (&bar == &a) Move(b, 2);
    };
    const long update = undo.StartUpdate(a);
    a.SetProperty(ovBarCaption, CVariant(L"between"));
    const long inner = undo.StartUpdate(a);
    a.SetProperty(ovBarCaption, CVariant(L"new"));
    undo.EndUpdate(inner);
    // This update is not ended. It must not keep the outer one from closing, nor split off the
    // move that follows.
    undo.StartUpdate(b);  // a dialog that is given up
    // a goes from 1-3 to 6-8, and the handler takes b from 4-6 to 6-8. Undo must stop at 4-6 for
    // b, since the first move is an older step.
    Move(a, 5);
    undo.EndUpdate(update);
    // Without this, Undo and Redo could set off the handler and shift b a second time.
    chart.onResize = {};
    for (int i = 0; i < 2; i++) {
        EXPECT_EQ(VariantToText(a.GetProperty(ovBarCaption)), L"new");
        EXPECT_EQ(a.GetDates(), (BarDates{6, 8}));
        EXPECT_EQ(b.GetDates(), (BarDates{6, 8}));
        undo.Undo();
        EXPECT_EQ(VariantToText(a.GetProperty(ovBarCaption)), L"");
        EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
        EXPECT_EQ(b.GetDates(), (BarDates{4, 6})) << "from the step before";
        undo.Redo();
    }
}

TEST_F(UndoTest, AnUpdateThatEndsAsItBeganLeavesNoStep) {
    Move(b, 1);
    const long update = undo.StartUpdate(a);
    Move(a, 2);
    Move(a, -2);
    // The two moves cancel out, so no step is stored and the next Undo reaches the move of b.
    undo.EndUpdate(update);
    undo.Undo();
    EXPECT_EQ(b.GetDates(), (BarDates{3, 5}));
}

TEST_F(UndoTest, AnUpdateKnowsHowABarWasThatIsDrawnAnewMeanwhile) {
    // The bar is drawn anew once with other dates and once with its old ones. In the second round
    // only the caption and the percentage tell that something has changed.
    for (const BarDates& dates : {BarDates{5, 6}, BarDates{1, 3}}) {
        CItemBar& before = *Find(L"a");
        const long update = undo.StartUpdate(before);
        before.SetProperty(ovBarCaption, CVariant(L"new"));
        undo.StartBlockUndoRedo();
        before.GetBars().RemoveBar(before);
        PutPercent(AddBar(L"a", dates.start, dates.end), 0.5);
        undo.EndBlockUndoRedo();
        // The bar that the update began with is gone, but the update still has to compare the new
        // bar of that key with the state kept at its start.
        undo.EndUpdate(update);
        undo.Undo();
        EXPECT_EQ(VariantToText(Find(L"a")->GetProperty(ovBarCaption)), L"");
        EXPECT_EQ(Find(L"a")->GetDates(), (BarDates{1, 3}));
        EXPECT_EQ(Find(L"a")->GetPercent(), 0);
    }
}

TEST_F(UndoTest, MarksOfAScheduleGoBackAndForth) {
    CScheduler& scheduler = plan.scheduler;
    links.AddLink(CVariant(L"L"), a, b);
    scheduler.SetOption(ovPDMCriticalPathBarColor, CVariant(255L));
    scheduler.Schedule(a);
    scheduler.SetOption(ovPDMCriticalPathBarColor, CVariant(0L));
    Move(a, 1);
    scheduler.Schedule(a);
    EXPECT_FALSE(scheduler.IsOnCriticalPath(b));
    // Two steps lie after the first schedule: the move and the second schedule. Scheduling with
    // the color at 0 took the mark off b, so undoing both has to bring it back.
    for (int i = 0; i < 2; i++) undo.Undo();
    EXPECT_TRUE(scheduler.IsOnCriticalPath(b));
    for (int i = 0; i < 2; i++) undo.Redo();
    EXPECT_FALSE(scheduler.IsOnCriticalPath(b));
}

TEST_F(UndoTest, TheCriticalPathThatIsShownStaysSoThoughAnOlderStepIsUndone) {
    links.AddLink(CVariant(L"L"), a, b);
    plan.scheduler.Schedule(a);
    PutPercent(a, 0.5);
    plan.scheduler.SetOption(ovPDMCriticalPathBarColor, CVariant(255L));
    plan.scheduler.Schedule(a);
    // The second Schedule leaves no step, so this takes back the percentage. The marks it has set
    // since then must survive, although the undone step is older than they are.
    undo.Undo();
    EXPECT_EQ(a.GetPercent(), 0);
    EXPECT_TRUE(plan.scheduler.IsOnCriticalPath(b));
}

TEST_F(UndoTest, WhatTheUserPullsDuringAnUpdateOfAnotherBarIsAStepOfItsOwn) {
    const long update = undo.StartUpdate(a);
    a.SetProperty(ovBarCaption, CVariant(L"new"));
    Move(a, 1);
    // From here to PullEnded the changes are the user's and stay out of the open update, which
    // would otherwise swallow the new dates and row of b.
    bars.Observers().Tell(&IBarObserver::PullStarted);
    Move(b, 2);
    b.SetProperty(ovBarParent, CVariant(Add().GetHandle()));
    bars.Observers().Tell(&IBarObserver::PullEnded);
    undo.EndUpdate(update);
    // The update is the newest step because it is stored when it ends. The two older ones, the
    // dates and the row of b, need two more calls.
    undo.Undo();
    EXPECT_EQ(VariantToText(a.GetProperty(ovBarCaption)), L"");
    EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
    EXPECT_EQ(b.GetDates(), (BarDates{5, 7}));
    EXPECT_NE(&b.GetItem(), &item);
    for (int i = 0; i < 2; i++) undo.Undo();
    EXPECT_EQ(b.GetDates(), (BarDates{3, 5}));
    EXPECT_EQ(&b.GetItem(), &item);
}

// While a program's update of one bar is open, the user removes another one and pulls a third into its place.
struct UndoBesideAnUpdate : UndoTest {
    CItemBar& Replace(const wchar_t* key) {
        CItemBar& other = AddBar(Add(), key, 6, 8);
        // Turning undo on again empties the history, so drawing the other bar is not among the
        // steps.
        undo.SetAllowUndoRedo(true);
        const long update = undo.StartUpdate(a);
        b.GetBars().RemoveBar(b);
        bars.Observers().Tell(&IBarObserver::PullStarted);
        other.SetProperty(ovBarParent, CVariant(item.GetHandle()));
        bars.Observers().Tell(&IBarObserver::PullEnded);
        a.SetProperty(ovBarCaption, CVariant(L"new"));
        undo.EndUpdate(update);
        return other;
    }
};

// Both bars have the key b, and one row cannot hold them together. The removed one can return only
// once the pull of the other has been undone too, hence the loop over the whole history.
TEST_F(UndoBesideAnUpdate, ARemovedBarComesBackWhereAnotherOfItsKeyWas) {
    Replace(L"b");
    while (undo.CanUndo()) undo.Undo();
    ASSERT_TRUE(Find(L"b"));
    EXPECT_EQ(Find(L"b")->GetDates(), (BarDates{3, 5}));
}

TEST_F(UndoBesideAnUpdate, ABarOfAnotherKeyStaysWhereItWasPulled) {
    const CItemBar& other = Replace(L"c");
    // One Undo restores b. The pull is a separate step and stays, since a bar with the key c is
    // not in the way.
    undo.Undo();
    EXPECT_TRUE(Find(L"b"));
    EXPECT_EQ(&other.GetItem(), &item);
}

TEST_F(UndoTest, EachStepChangesSomethingThoughTheUserUndidOneDuringAnUpdate) {
    for (const bool isOfOther : {true, false}) {
        const long update = undo.StartUpdate(a);
        if (isOfOther) Move(a, 1);
        isOfOther ? Move(b, 2) : PutPercent(a, 0.5);
        // With two changes, this Undo and the one below empty the history. With only the
        // percentage, this one does, and ending the update must not add a step in which nothing
        // changes.
        undo.Undo();
        undo.EndUpdate(update);
        if (isOfOther) undo.Undo();
        EXPECT_EQ(a.GetDates(), (BarDates{1, 3}));
        EXPECT_FALSE(undo.CanUndo());
    }
}

TEST_F(UndoTest, LinksThatAProgramDrawsAnewAsARowGoesStay) {
    links.AddLink(CVariant(L"L"), a, b);
    CItemBar &phase = AddBar(L"phase", 1, 3), &last = AddBar(Add(), L"last", 6, 8);
    for (CItemBar* task : {&b, &last}) bars.Summaries().Define(phase, *task);
    // The phase spans 3 to 8 until the row of its last task goes and it shrinks to 3-5. The
    // handler then draws the same link anew in the middle of the removal, and the list must stay
    // as it was.
    chart.onResize = [&](CItemBar&) { links.Clear(), links.AddLink(CVariant(L"L"), a, b); };
    const std::wstring done = undo.UndoListAction(-1, -1);
    items.RemoveItem(last.GetItem());
    EXPECT_EQ(phase.GetDates(), (BarDates{3, 5}));
    EXPECT_EQ(undo.UndoListAction(-1, -1), done);
}

TEST_F(UndoTest, NewNamesGoBackWithTheStepThatTheyBelongTo) {
    links.AddLink(CVariant(L"L"), a, b);
    undo.StartBlockUndoRedo();
    // Within a block the new keys belong to the step of the move, so Undo and Redo change them
    // together with the dates.
    a.SetProperty(ovBarKey, CVariant(L"A"));
    links.SetProperty(*links.GetFirst(), ovLinkKey, CVariant(L"M"));
    Move(a, 1);
    undo.EndBlockUndoRedo();
    undo.Undo();
    EXPECT_TRUE(Find(L"a") && links.FindLink(L"L"));
    undo.Redo();
    EXPECT_TRUE(Find(L"A") && links.FindLink(L"M"));
}

TEST_F(UndoTest, ASummaryGetsItsOwnDatesBack) {
    CItemBar& summary = AddBar(L"s", 20, 30);
    // The summary takes the dates of its task, 1-3. Its own, 20-30, can be worked out from no
    // other bar, so the record has to keep them.
    bars.Summaries().Define(summary, a);
    EXPECT_EQ(summary.GetDates(), (BarDates{1, 3}));
    undo.Undo();
    EXPECT_EQ(summary.GetDates(), (BarDates{20, 30}));
    EXPECT_FALSE(summary.IsSummary());
}

TEST_F(UndoTest, ASummaryFollowsBackBeyondALimitThatItMissed) {
    CItemBar &phase = AddBar(L"s", 0, 1), &project = AddBar(L"t", 0, 1);
    for (CItemBar* task : {&a, &b}) bars.Summaries().Define(phase, *task);
    bars.Summaries().Define(project, phase);
    // The limit comes after both summaries have reached 1-5, so they already end beyond day 4.
    // Moving b to 2-4 pulls them back within it, and Undo must still return them to day 5.
    for (CItemBar* summary : {&phase, &project}) summary->SetProperty(ovBarMaxEnd, CVariant::Date(4));
    Move(b, -1);
    undo.Undo();
    for (const CItemBar* summary : {&phase, &project}) EXPECT_EQ(summary->GetDates(), (BarDates{1, 5}));
}

TEST_F(UndoTest, ASummaryGoesBackToWhereItsLimitHeldIt) {
    CItemBar& phase = AddBar(L"s", 2, 3);
    phase.SetProperty(ovBarMinStart, CVariant::Date(2));
    bars.Summaries().Define(phase, a);
    // a starts on day 1, before the limit of day 2, so the dates of the phase are not simply those
    // of a. They are read here instead of being written out.
    const BarDates held = phase.GetDates();
    Move(a, 3);
    EXPECT_EQ(phase.GetDates(), (BarDates{4, 6}));
    undo.Undo();
    EXPECT_EQ(phase.GetDates(), held);
}

TEST_F(UndoTest, ARemovedBarComesBackWithAllThatItHad) {
    CItemBar &summary = AddBar(L"s", 20, 30), &top = AddBar(L"t", 20, 30);
    bars.Groups().GroupBars(a, false, b, true, ovPreserveBarLengthB | ovFlexibleInterval, CVariant());
    Move(b, 4);
    bars.Summaries().Define(summary, a);
    bars.Summaries().Define(top, summary);
    for (const wchar_t* key : {L"a", L"b", L"s", L"t"}) {
        CItemBar& bar = *Find(key);
        bar.GetBars().RemoveBar(bar);
        undo.Undo();
    }
    // The bars were tied with no gap between day 3 and day 3, and only later was b moved to 7-9. a
    // now ends on day 8 and pushes b to 8-10; a tie restored with the later gap of 4 would put it
    // at 12.
    Move(*Find(L"a"), 5);
    EXPECT_EQ(Find(L"t")->GetDates(), (BarDates{6, 8}));
    EXPECT_EQ(Find(L"b")->GetDates(), (BarDates{8, 10})) << "tied as far away as it was at first";
}

TEST_F(UndoTest, BothBarsComeBackWhereOneTookTheKeyOfTheOther) {
    b.SetProperty(ovBarCaption, CVariant(L"Text"));
    // b has to give way to the bar that takes its key, so here a new key is a step. The second
    // round checks that Redo leaves records as good as the first ones.
    a.SetProperty(ovBarKey, CVariant(L"b"));
    for (int i = 0; i < 2; i++) {
        undo.Undo();
        ASSERT_TRUE(Find(L"a") && Find(L"b"));
        EXPECT_EQ(Find(L"a")->GetDates(), (BarDates{1, 3}));
        EXPECT_EQ(VariantToText(Find(L"b")->GetProperty(ovBarCaption)), L"Text");
        undo.Redo();
        EXPECT_EQ(Find(L"b")->GetDates(), (BarDates{1, 3}));
        EXPECT_FALSE(Find(L"a"));
    }
}

TEST_F(UndoTest, ALinkThatCameAndWentInABlockLeavesNothing) {
    bars.Groups().GroupBars(a, false, b, true, 0, CVariant());
    undo.StartBlockUndoRedo();
    links.AddLink(CVariant(L"L"), a, b);
    links.RemoveLink(*links.FindLink(L"L"));
    undo.EndBlockUndoRedo();
    // The block came to nothing, so there is no step to take back. The tie from before the block
    // must not suffer.
    undo.Undo();
    EXPECT_EQ(links.GetCount(), 0);
    EXPECT_TRUE(a.Ties().contains(&b));
}

TEST_F(UndoTest, WhatIsAsItWasInTheEndIsNoStep) {
    const auto tie = [&](CItemBar& one) { bars.Groups().GroupBars(one, false, b, true, 0, CVariant()); };
    // A percentage set to 0 counts the same as none, which the case that draws d anew relies on.
    AddBar(L"d", 1, 3).SetProperty(ovBarPercent, CVariant(0.0));
    bars.Summaries().Define(AddBar(L"s", 1, 3), b);
    links.AddLink(CVariant(L"L"), a, b);
    tie(a);
    const long update = undo.StartUpdate(a);
    a.SetProperty(ovBarCaption, CVariant(L"Text"));
    undo.EndUpdate(update);
    // Leaves a step that can be redone. Storing a new step would drop it, so CanRedo in the loop
    // below shows that none was stored, even for a moment.
    undo.Undo();
    const std::wstring done = undo.UndoListAction(-1, -1);

    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a bar moves there and back", [&] { Move(b, 2), Move(b, 1), Move(b, -3); }},
        {"a bar goes and comes again", [&] { b.GetBars().RemoveBar(AddBar(L"c", 1, 2)); }},
        {"a bar of which 0 % are done is drawn anew",
         [&] { Find(L"d")->GetBars().RemoveBar(*Find(L"d")), AddBar(L"d", 1, 3); }},
        {"two bars are tied anew", [&] { bars.Groups().UngroupBars(a, b), tie(a); }},
        {"a link is drawn anew",
         [&] {
             bars.Groups().UngroupBars(a, b);
             links.RemoveLink(*links.GetFirst());
             links.AddLink(CVariant(L"L"), a, b);
             tie(a);
         }},
        {"a phase is defined anew",
         [&] { bars.Summaries().Undefine(*Find(L"s"), b), bars.Summaries().Define(*Find(L"s"), b); }},
    };
    for (const auto& [what, change] : cases) {
        undo.StartBlockUndoRedo();
        change();
        undo.EndBlockUndoRedo();
        EXPECT_EQ(undo.UndoListAction(-1, -1), done) << what;
        EXPECT_TRUE(undo.CanRedo()) << what;
    }
}

TEST_F(UndoTest, ABarThatIsBuiltAnewWithinAStepIsTheSameToStepsBefore) {
    CItemBar& c = AddBar(L"c", 1, 2);
    const long update = undo.StartUpdate(c);
    c.SetProperty(ovBarCaption, CVariant(L"Text"));
    undo.EndUpdate(update);
    undo.StartBlockUndoRedo();
    c.GetBars().RemoveBar(c);
    // The update was recorded for a bar that no longer exists. Going back through both steps must
    // find the bar by its key, and redoing them must end with the one on 5-6.
    AddBar(L"c", 5, 6);
    undo.EndBlockUndoRedo();
    undo.Undo();
    undo.Undo();
    EXPECT_EQ(VariantToText(Find(L"c")->GetProperty(ovBarCaption)), L"");
    undo.Redo();
    undo.Redo();
    EXPECT_EQ(Find(L"c")->GetDates(), (BarDates{5, 6}));
}

TEST_F(UndoTest, ListsNameEachChangeInALine) {
    links.AddLink(CVariant(L"L"), a, b);
    a.SetProperty(ovBarPercent, CVariant(0.5));
    const std::wstring handle = std::to_wstring(item.GetHandle());
    // Lines run from the newest step to the oldest and end with \r\n except for the last. A change
    // of percentage names the row, the bar and the old and new values.
    EXPECT_EQ(undo.UndoListAction(-1, -1),
              L"PercentChange;" + handle + L";a;0;0.5\r\nAddLink;L;" + handle + L";a;" + handle + L";b");
    EXPECT_EQ(undo.UndoListAction(0, -1), L"");
    undo.UndoRemoveAction(6, -1);
    EXPECT_EQ(Kinds(), L"AddLink ");
}

// What the plan was, kept whole, beside what undo makes of its records: any order of blocks, changes, undo and redo.
TEST_F(UndoTest, TheHistoryIsThatOfThePlan) {
    CWindowListItem& other = Add();
    const auto allBars = [&] {
        std::vector<CItemBar*> all;
        bars.ForEachBar([&](CItemBar& bar) { all.push_back(&bar); });
        return all;
    };
    // Only what this text holds is compared: row, key, dates and caption of the bars, and key and
    // ends of the links.
    const auto read = [&] {
        std::wostringstream text;
        for (CItemBar* bar : allBars()) {
            text << bar->GetItem().GetHandle() << bar->GetKey() << L" " << bar->GetDates().start << L"-"
                 << bar->GetDates().end << VariantToText(bar->GetProperty(ovBarCaption)) << L"; ";
        }
        for (CLinkBars* link : links.CollectLinks(L"<*>")) {
            text << link->GetKey() << link->GetStartBar()->GetKey() << link->GetEndBar()->GetKey() << L"; ";
        }
        return text.str();
    };
    for (unsigned seed = 0; seed < 300; seed++) {
        std::mt19937 random(seed);
        const auto pick = [&](size_t count) { return static_cast<long>(random() % count); };
        // Empties the history, as before and after start empty too. The bars and links of the last
        // seed stay in the plan.
        undo.SetAllowUndoRedo(true);
        std::vector<std::wstring> before, after;
        std::wstring now = read(), steps;
        int blocks = 0;
        std::optional<std::wstring> open;  // before the block that has changed something, until it ends
        // now already holds the state after the change. A block that ends as it began stores
        // nothing and so keeps what can be redone.
        const auto store = [&](const std::wstring& from) {
            if (from == now) return;  // all is as it was: no step
            before.push_back(from);
            after.clear();
        };
        const auto endBlock = [&] {
            if (open) store(*std::exchange(open, {}));
        };
        for (int step = 0; step < 30; step++) {
            const std::vector<CItemBar*> all = allBars();
            const auto pickBar = [&] { return all.empty() ? nullptr : all[pick(all.size())]; };
            CItemBar *bar = pickBar(), *second = pickBar();
            const long what = pick(12);
            steps += std::to_wstring(what) + L" ";
            if (what == 0) {
                undo.StartBlockUndoRedo();
                blocks++;
            } else if (what == 1) {
                undo.EndBlockUndoRedo();
                // Blocks nest, and only the end of the outermost one closes the step. An end
                // without a start is ignored.
                if (blocks > 0 && --blocks == 0) endBlock();
            } else if (what <= 3) {
                undo.Undo();
                // Undo within a block first makes a step of what the block has changed so far and
                // then takes it back. The block itself stays open, so later changes in it begin
                // another step.
                endBlock();
                if (!before.empty()) {
                    after.push_back(std::exchange(now, before.back()));
                    before.pop_back();
                }
            } else if (what == 4) {
                undo.Redo();
                // Redo does nothing while an open block has changes, as these come after the step
                // that was undone.
                if (!after.empty() && !open) {
                    before.push_back(std::exchange(now, after.back()));
                    after.pop_back();
                }
            } else if (what == 5) {
                // With fewer than 100 steps for each seed, no key comes twice.
                AddBar(pick(2) ? item : other, std::to_wstring(seed * 100 + step).c_str(), 1, 2 + pick(9));
            } else if (bar) {
                // The bar is gone after this, but what has one value, so none of the lines below
                // touches it.
                if (what == 6) bar->GetBars().RemoveBar(*bar);
                if (what == 7) links.AddLink(CVariant(std::to_wstring(pick(3))), *bar, *second);
                if (what == 8 && links.GetCount()) links.RemoveLink(*links.GetFirst());
                if (what == 9) {
                    const long update = undo.StartUpdate(*bar);
                    bar->SetProperty(ovBarCaption, CVariant(pick(1000)));
                    undo.EndUpdate(update);
                }
                if (what == 10) bars.Changes().MoveToItem(*bar, other);
                if (what == 11) Move(*bar, 1 + pick(5));
            }
            const std::wstring is = read();
            // After Undo and Redo, now comes from the model, and starting or ending a block must
            // change nothing. For these the plan is not read into now, so that the check below can
            // fail.
            if (what > 4 && is != now) {
                const std::wstring from = std::exchange(now, is);
                if (blocks == 0) store(from);
                if (blocks > 0 && !open) open = from;
            }
            const testing::ScopedTrace trace(__FILE__, __LINE__, std::string(steps.begin(), steps.end()));
            ASSERT_EQ(is, now);
            ASSERT_EQ(undo.CanUndo(), open || !before.empty());
            ASSERT_EQ(undo.CanRedo(), !open && !after.empty());
        }
        while (blocks-- > 0) undo.EndBlockUndoRedo();
    }
}
