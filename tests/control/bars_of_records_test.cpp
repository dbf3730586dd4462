/*
 * Binds a list to a recordset double and checks that bars, cells and records keep the same dates,
 * whichever side changes first. The cells of a row are tied to its bar by CellValueToItemBar: a
 * moved bar writes both fields of its record, and a changed field or cell moves the bar. Doubles
 * can refuse a write through refuses, stores or checks, and then bar and record must both be back
 * at their old dates. Most tests run on the fixture, which starts with one record from 46000 to
 * 46002.
 */
#include <gtest/gtest.h>

#include "control/bound_list.h"

// Start and end of the bar stand in two fields: when the first is written, the second still has the old date.
struct BarsOfRecords : testing::TestWithParam<long> {
    const CVariant key{L"k"};
    ComPtr<CRecordsetDouble> tasks = MakeObject<CRecordsetDouble>(
        true, std::vector<CRecordsetDouble::Field>{{L"Start", 7, Writable}, {L"End", 7, Writable}});
    CHost host;
    ComPtr<IItems> items;
    HITEM item = 0;

    void SetUp() override {
        tasks->records = {{10, {CVariant::Date(46000), CVariant::Date(46002)}}};
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        host.control->get_Items(&items);
        items->get_ItemByIndex(0, &item);
        AddBar(item);
        items->put_AllowCellValueToItemBar(VARIANT_TRUE);
        ShowDates(item);
    }
    void AddBar(HITEM row) {
        items->AddBar(row, CVariant(L"Task"), CVariant::Date(46000), CVariant::Date(46002), key, CVariant());
    }
    // Ties the first column to the start of the bar, or to its move, depending on the parameter,
    // and the second to its end. With ovBarMoveStart a new start takes the end along; with
    // ovBarStart the end stays.
    void ShowDates(HITEM row) {
        items->CellValueToItemBar(CVariant(row), CVariant(0), static_cast<ItemBarPropertyEnum>(GetParam()), key);
        items->CellValueToItemBar(CVariant(row), CVariant(1), ovBarEnd, key);
    }
    // All are read anew then, and the first one has its bar again.
    void AddRecord(std::vector<CVariant> values) {
        tasks->records.push_back({20, std::move(values)});
        // Reading all records again replaces the rows, so the old handle is of no use and the bar
        // and its ties have to be made once more.
        tasks->MoveTo(0, 7);
        items->get_ItemByIndex(0, &item);
        AddBar(item);
        ShowDates(item);
    }
    void AddPhase() {
        // The values are passed by copy, which matters because AddRecord appends to the vector
        // they come from.
        AddRecord(tasks->records[0].values);
        const HITEM phase = RowAt(host, 1);
        AddBar(phase);
        ShowDates(phase);
        // Makes the new row the phase of the first one: its bar spans the task's, and its record
        // has to follow.
        items->DefineSummaryBars(phase, key, item, key);
    }
    // Compares the bar and the first record, so that neither can be right alone. The item must be
    // the current handle of the first row.
    void ExpectDates(DATE start, DATE end) {
        CVariant from, to;
        items->get_ItemBar(item, key, ovBarStart, from.Out());
        items->get_ItemBar(item, key, ovBarEnd, to.Out());
        EXPECT_EQ(VariantToNumber(from), start);
        EXPECT_EQ(VariantToNumber(to), end);
        EXPECT_EQ(VariantToNumber(tasks->records[0].values[0]), start);
        EXPECT_EQ(VariantToNumber(tasks->records[0].values[1]), end);
    }
};
INSTANTIATE_TEST_SUITE_P(ByStartOrMoved, BarsOfRecords, testing::Values<long>(ovBarStart, ovBarMoveStart));

TEST_P(BarsOfRecords, WriteTheirDates) {
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46010));
    ExpectDates(46010, 46012);
    PutCell(host, 0, 0, CVariant::Date(46005));
    // The bar stands at 46010 to 46012. A new start of 46005 moves it whole to 46007 or only makes
    // it longer, up to 46012.
    ExpectDates(46005, GetParam() == ovBarMoveStart ? 46007 : 46012);

    tasks->refuses = true;
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46030));
    ExpectDates(46005, GetParam() == ovBarMoveStart ? 46007 : 46012);
}

TEST_P(BarsOfRecords, GoBackWholeWhereOneDateIsRefused) {
    tasks->stores = [](const CVariant& given) {
        if (VariantToNumber(given) > 46020) throw ComError(E_FAIL, L"Too late.");
        return given;
    };
    // The start of 46019 is accepted, but the end would be 46021 and is refused. The start that is
    // already stored has to go back as well.
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46019));
    ExpectDates(46000, 46002);
}

TEST_P(BarsOfRecords, FollowWhatIsWrittenElsewhere) {
    // Both orders pass through a state that makes no sense as a bar: first the start is 46030 with
    // the end still at 46002, then the end is 46022 with the start still at 46030. The list must
    // neither correct the record on the way nor lose the final dates.
    for (const size_t first : {0, 1}) {
        const double start = first ? 46020 : 46030;
        const double dates[] = {start, start + 2};
        for (const size_t field : {first, 1 - first}) {
            tasks->records[0].values[field] = CVariant::Date(dates[field]);
            tasks->FieldChanged();
        }
        ExpectDates(start, start + 2);
    }
    EXPECT_EQ(tasks->calls, L"") << "nothing was written back";
}

TEST_P(BarsOfRecords, TakeBackWhatFollowsWhereTheyAreRefused) {
    const CVariant next(L"next");
    items->AddBar(item, CVariant(L"Task"), CVariant::Date(46003), CVariant::Date(46004), next, CVariant());
    // Links the second bar to the first, so that moving one carries the other along; the refusal
    // has to take back both.
    items->GroupBars(item, key, VARIANT_TRUE, item, next, VARIANT_TRUE, CVariant(), CVariant());
    tasks->refuses = true;
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46010));
    ExpectDates(46000, 46002);
    CVariant start;
    items->get_ItemBar(item, next, ovBarStart, start.Out());
    EXPECT_EQ(VariantToNumber(start), 46003);

    tasks->refuses = false;
    items->RemoveBar(item, key);
    // The record is emptied, so adding a bar now means writing its dates. As that is refused, the
    // bar must not stay; its empty name shows that it is gone.
    tasks->records[0].values = {CVariant(), CVariant()};
    tasks->Complete(3);
    tasks->refuses = true;
    AddBar(item);
    CVariant type;
    items->get_ItemBar(item, key, ovBarName, type.Out());
    EXPECT_EQ(VariantToText(type), L"") << "a new bar goes";
}

// A bar is in one record, whichever of the two refuses.
TEST_P(BarsOfRecords, StayWhereOneOfTwoRecordsRefuses) {
    tasks->records.push_back({20, {CVariant(), CVariant()}});
    tasks->MoveTo(0, 7);
    HITEM other = 0;
    items->get_ItemByIndex(0, &item);
    items->get_ItemByIndex(1, &other);
    AddBar(item);
    for (const HITEM row : {item, other}) ShowDates(row);
    for (const size_t refusing : {0, 1}) {
        // Refuses only while the recordset stands on the chosen record: in the first round the one
        // that the bar would leave, in the second the one that it would enter. Either way nothing
        // may arrive in the second record.
        tasks->checks = [&](const std::vector<CVariant>&) {
            if (tasks->at == refusing) throw ComError(E_FAIL, L"Somebody else has changed it.");
        };
        items->put_ItemBar(item, key, ovBarParent, CVariant(other));
        ExpectDates(46000, 46002);
        EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"") << refusing;
    }
}

// The database sees no half of a change.
TEST_P(BarsOfRecords, GoToTheirRecordsWhole) {
    // Sees all values of a record at once and rejects an end before its start. Moving from 46000
    // to 46030 fails if the start is stored alone, and moving back to 46010 fails if the end is,
    // so no fixed order of two separate writes would pass both.
    tasks->checks = [](const std::vector<CVariant>& values) {
        if (VariantToNumber(values[1]) < VariantToNumber(values[0])) throw ComError(E_FAIL, L"It ends too early.");
    };
    for (const DATE start : {46030, 46010}) {
        items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(start));
        ExpectDates(start, start + 2);
    }
    // With ovBarStart the cell changes the start alone, and 46020 would lie behind the end of
    // 46012.
    if (GetParam() != ovBarMoveStart) return;
    PutCell(host, 0, 0, CVariant::Date(46020));
    ExpectDates(46020, 46022);
}

TEST_P(BarsOfRecords, KeepNewDatesWhereTheHostWritesTheRecordMeanwhile) {
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        // Makes the list read the record again in the middle of its own write. It must not take a
        // field that still has the old date for a change from elsewhere.
        if (event == Change) tasks->FieldChanged();
    });
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46001));
    ExpectDates(46001, 46003);
}

// What a program moves as it hears of a value, or of another selected row, goes back whole: there is nothing to undo.
TEST_P(BarsOfRecords, LeaveNoStepWhereTheyRefuse) {
    AddRecord({CVariant(), CVariant()});
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_AllowUndoRedo(VARIANT_TRUE);
    tasks->checks = [&](const std::vector<CVariant>&) {
        if (tasks->at == 0) throw ComError(E_FAIL, L"Somebody else has changed it.");
    };
    for (const DISPID heard : {Change, SelectionChanged}) {
        bool isHeard = false;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            // Moving the bar raises events too, so the handler acts once per round and not again
            // on its own changes.
            if (event != heard || std::exchange(isHeard, true)) return;
            items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46010));
        });
        // Each event needs its own trigger: writing into the second row raises Change, moving the
        // recordset there raises SelectionChanged.
        heard == Change ? PutCell(host, 1, 0, CVariant::Date(46003)) : tasks->MoveTo(1);
        ExpectDates(46000, 46002);
        VARIANT_BOOL canUndo = VARIANT_TRUE;
        chart->get_CanUndo(&canUndo);
        EXPECT_EQ(canUndo, VARIANT_FALSE) << "event " << heard;
        EXPECT_TRUE(isHeard);
    }
}

// Its record waits until the host is done with the task's, and the recordset stays there.
TEST_P(BarsOfRecords, TakeThePhaseAlong) {
    AddPhase();
    tasks->MoveTo(0);

    // While the host is editing the task's record, writing that of the phase would mean leaving
    // it. So the phase still has 46002 after the field has changed, and gets 46009 only when the
    // edit is complete.
    tasks->editMode = 1;
    tasks->records[0].values[1] = CVariant::Date(46009);
    tasks->FieldChanged();
    EXPECT_EQ(VariantToNumber(tasks->records[1].values[1]), 46002);
    tasks->editMode = 0;
    tasks->Complete(3);
    EXPECT_EQ(VariantToNumber(tasks->records[1].values[1]), 46009);
    // The recordset was moved to write the phase and has to be back at the task.
    EXPECT_EQ(tasks->at, 0u);
    ExpectDates(46000, 46009);
}

// The library tells programs of the first field before the second is written. Whatever they do then, the record gets
// both dates, and no other gets one; the bar is already there.
TEST_P(BarsOfRecords, GoToTheirRecordWhateverProgramsDoMeanwhile) {
    AddRecord({CVariant(), CVariant()});
    tasks->checks = [](const std::vector<CVariant>& values) {
        if (VariantToNumber(values[1]) < VariantToNumber(values[0])) throw ComError(E_FAIL, L"It ends too early.");
    };
    const struct {
        const char* what;
        std::function<void()> act;
    } cases[] = {{"selects another row", [&] { SelectRow(host, 1); }},
                 {"writes into another row", [&] { PutCell(host, 1, 1, CVariant::Date(46001)); }}};
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) { EXPECT_NE(event, Error); });
    for (DATE start = 46000; const auto& [what, act] : cases) {
        SCOPED_TRACE(what);
        start += 10;
        // Counts the fields as they are stored and acts at the second one. What act writes comes
        // through here as well, with a count above 2, and so doesn't act again. Each round makes a
        // new function, whose count starts at 0.
        tasks->stores = [&, fields = 0](const CVariant& given) mutable {
            if (++fields != 2) return given;
            // The bar already has its new end while the record is still being written.
            CVariant end;
            items->get_ItemBar(item, key, ovBarEnd, end.Out());
            EXPECT_EQ(VariantToNumber(end), start + 2);
            act();
            return given;
        };
        items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(start));
        ExpectDates(start, start + 2);
        EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"");
    }
    // This date comes from the second case itself; the start beside it stayed empty, so nothing of
    // the moved bar landed in this record.
    EXPECT_EQ(VariantToNumber(tasks->records[1].values[1]), 46001);
}

// Somebody else has stored other dates, the later one first, and the list sees them only now: they stay as they are.
TEST_P(BarsOfRecords, FollowWhatIsFoundInARecordThatRefuses) {
    AddPhase();
    // Changed without FieldChanged, so the list doesn't know of it until its own write is refused.
    tasks->records[0].values = {CVariant::Date(46009), CVariant::Date(46007)};
    // Refuses just the first write. The later ones must pass, because the phase still has to be
    // brought up to date.
    tasks->stores = [hasRefused = false](const CVariant& given) mutable {
        if (!std::exchange(hasRefused, true)) throw ComError(E_FAIL, L"Somebody else has changed it.");
        return given;
    };
    PutCell(host, 0, 1, CVariant::Date(46004));
    const auto& task = tasks->records[0].values;
    const auto& phase = tasks->records[1].values;
    EXPECT_EQ(VariantToNumber(task[0]), 46009);
    EXPECT_EQ(VariantToNumber(task[1]), 46007);
    // The phase takes the earlier date as its start and the later one as its end, although the
    // task has them the other way round.
    EXPECT_EQ(VariantToNumber(phase[0]), 46007);
    EXPECT_EQ(VariantToNumber(phase[1]), 46009);
}

// One step takes back both dates that a program changes in a record, and not what the user does then.
TEST_P(BarsOfRecords, TakeBackWhatAProgramChangesInOneStep) {
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_AllowUndoRedo(VARIANT_TRUE);
    tasks->editMode = 1;
    // The end comes before the start, as two separate changes within one edit. Complete closes the
    // edit, and only both together make up a step.
    for (const size_t field : {1, 0}) {
        tasks->records[0].values[field] = CVariant::Date(field ? 46009 : 46008);
        tasks->FieldChanged();
    }
    tasks->editMode = 0;
    tasks->Complete(3);
    // A step of its own, made after the edit: the first Undo takes back this move alone, the
    // second both dates of the program.
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46020));
    chart->Undo();
    ExpectDates(46008, 46009);
    chart->Undo();
    ExpectDates(46000, 46002);
}

// The program adds the bars as it hears of the rows. Whoever only opens a plan changes no record, also where that of a
// phase is behind its tasks.
TEST_P(BarsOfRecords, AreAddedWithoutWriting) {
    tasks->records.push_back({20, {CVariant::Date(46000), CVariant::Date(46009)}});
    HITEM phase = 0;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS& given) {
        if (event != AddItem) return;
        const HITEM row = given.rgvarg[0].lVal;
        // The first row becomes the phase and gets a bar to 46002, like its record; the second one
        // ends at 46009.
        const CVariant end = CVariant::Date(phase ? 46009 : 46002);
        items->AddBar(row, CVariant(L"Task"), CVariant::Date(46000), end, key, CVariant());
        ShowDates(row);
        if (phase) items->DefineSummaryBars(phase, key, row, key);
        phase = row;
    });
    tasks->MoveTo(0, 7);
    CVariant end;
    items->get_ItemBar(RowAt(host, 0), key, ovBarEnd, end.Out());
    // The bar of the phase has grown to the end of its task while its record still says 46002. The
    // empty list of calls shows that this difference was not written.
    EXPECT_EQ(VariantToNumber(end), 46009);
    EXPECT_EQ(tasks->calls, L"");
}

// The box of a phase checks its tasks, and as the program hears of each it ends the bar there: that is one step.
TEST(Recordsets, AreCheckedInOneStep) {
    const CVariant key(L"k");
    for (const bool refuses : {false, true}) {
        CHost host;
        const auto tasks = MakeObject<CRecordsetDouble>(
            true, std::vector<CRecordsetDouble::Field>{{L"Done", 11, Writable}, {L"End", 7, Writable}});
        for (const long mark : {1, 2, 3}) tasks->records.push_back({mark, {CVariant(false), CVariant::Date(46002)}});
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        ComPtr<IColumns> columns;
        host.control->get_Columns(&columns);
        ComPtr<IColumn> done;
        columns->get_Item(CVariant(0), &done);
        done->put_PartialCheck(VARIANT_TRUE);
        ComPtr<IItems> items;
        host.control->get_Items(&items);
        items->put_AllowCellValueToItemBar(VARIANT_TRUE);
        const HITEM phase = RowAt(host, 0);
        for (const HITEM row : {RowAt(host, 1), RowAt(host, 2)}) {
            items->SetParent(row, phase);
            items->AddBar(row, CVariant(L"Task"), CVariant::Date(46000), CVariant::Date(46002), key, CVariant());
            items->CellValueToItemBar(CVariant(row), CVariant(1), ovBarEnd, key);
        }
        ComPtr<IChart> chart;
        host.control->get_Chart(&chart);
        chart->put_AllowUndoRedo(VARIANT_TRUE);
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS& given) {
            // Arguments come last first, so index 1 is the column and index 2 the row. Ending the
            // bar changes the second column and raises Change again, which the test for column 0
            // lets pass.
            if (event != Change || given.rgvarg[1].lVal != 0) return;
            items->put_ItemBar(given.rgvarg[2].lVal, key, ovBarEnd, CVariant::Date(46001));
        });

        tasks->refuses = refuses;
        items->put_CellState(CVariant(phase), CVariant(0), 1);
        EXPECT_EQ(VariantToNumber(tasks->records[2].values[1]), refuses ? 46002 : 46001);
        // A single Undo has to bring back the ends of both tasks and leave no further step. After
        // a refusal the dates are unchanged and there is no step to begin with.
        if (!refuses) chart->Undo();
        for (const auto& task : tasks->records) EXPECT_EQ(VariantToNumber(task.values[1]), 46002);
        VARIANT_BOOL canUndo = VARIANT_TRUE;
        chart->get_CanUndo(&canUndo);
        EXPECT_EQ(canUndo, VARIANT_FALSE) << refuses;
    }
}
