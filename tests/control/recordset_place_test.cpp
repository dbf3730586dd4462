#include <gtest/gtest.h>

#include "control/bound_list.h"
#include "platform/window/window_text.h"

namespace {

// The editor of a row's first cell.
void Open(CHost& host, long row) {
    host.Activate(OLEIVERB_UIACTIVATE);
    SelectRow(host, row);
    host.control->Edit(CVariant());
}
void Type(wchar_t letter) { SendMessageW(GetFocus(), WM_CHAR, letter, 0); }

// As somebody clicks: a loop is known by taking none.
void TakeMessage() {
    MSG message;
    PostThreadMessageW(GetCurrentThreadId(), WM_APP, 0, 0);
    GetMessageW(&message, nullptr, WM_APP, WM_APP);
}

}  // namespace

// The recordset goes with the selected row, also where the host does the same; a write leaves it there.
TEST(Recordsets, StandOnTheRecordOfTheSelectedRow) {
    CHost host;
    const auto tasks = BindTasks(host);
    int told = 0;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == SelectionChanged && told++ < 9) tasks->MoveTo(tasks->at);
    });
    for (const long row : {2, 1}) {
        SelectRow(host, row);
        EXPECT_EQ(tasks->at, static_cast<size_t>(row));
        PutCell(host, 0, 1, CVariant(row));
        EXPECT_EQ(VariantToLong(tasks->records[0].values[1]), row);
        EXPECT_EQ(tasks->at, static_cast<size_t>(row));
    }
    EXPECT_EQ(told, 2);
}

// Who has chosen last, leads: the user, or the program that has led the recordset on and binds it again. On its first
// record that stands without a choice.
TEST(Recordsets, StayWhereTheyAreBoundAgain) {
    for (const size_t led : {0, 2}) {
        CHost host;
        const auto tasks = BindTasks(host, false);
        SelectRow(host, 1);
        tasks->at = led;
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        EXPECT_EQ(tasks->at, led);
        EXPECT_TRUE(IsSelected(host, led ? 2 : 1)) << led;
    }
}

// The program takes off the filter, which leads the recordset to a record without a row, and binds it again.
TEST(Recordsets, KeepTheSelectionWhereAllAreShownAgain) {
    CHost host;
    const auto tasks = MakeTasks();
    const auto plan = tasks->records.front();
    tasks->records.erase(tasks->records.begin());
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    tasks->records.insert(tasks->records.begin(), plan);
    tasks->MoveTo(0);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    EXPECT_TRUE(IsSelected(host, 2));
}

// A list that refreshes itself so. The library tells that they stand on the first one then.
TEST(Recordsets, KeepTheSelectionWhereTheyAreOpenedAgain) {
    CHost host;
    const auto tasks = MakeTasks(), others = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    tasks->Close();
    tasks->state = 1;
    tasks->MoveTo(0);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    EXPECT_TRUE(IsSelected(host, 1));
    tasks->Close();
    ASSERT_EQ(host.control->put_DataSource(others.Get()), S_OK);
    others->MoveTo(2);
    EXPECT_TRUE(IsSelected(host, 2)) << "others follow as ever";
}

TEST(Recordsets, KeepAllSelectedRowsWhereTheyAreBoundAgain) {
    for (const bool isAdo : {true, false}) {
        CHost host;
        const auto tasks = MakeTasks(isAdo);
        ASSERT_EQ(host.control->put_SingleSel(VARIANT_FALSE), S_OK);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        for (const long row : {1, 2}) SelectRow(host, row);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        EXPECT_TRUE(IsSelected(host, 1) && IsSelected(host, 2)) << isAdo;
    }
}

// A program adds up all records, or binds them again, and leads the recordset back by itself: a form beside the list
// shows that one again.
TEST(Recordsets, TellOfTheSelectedRowWhereTheProgramGoesBackToIt) {
    for (const bool isAdo : {true, false}) {
        CHost host;
        host.Activate();
        const auto tasks = BindTasks(host, isAdo);
        SelectRow(host, 1);
        size_t shown = 0;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event != SelectionChanged) return;
            shown = tasks->at;
            EXPECT_LT(shown, 3u) << "nothing can be read there";
        });
        for (const size_t record : {0, 1, 2, 3, 0}) tasks->MoveTo(record);
        EXPECT_EQ(shown, 0u);
        if (!isAdo) {
            ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        }
        tasks->MoveTo(1);
        HandleMessages();
        EXPECT_EQ(shown, 1u) << isAdo;
    }
}

// It copies one selected record after the other; only then nobody shall take the selected one for the copy.
TEST(Recordsets, KeepTheSelectionUntilTheProgramThatAddsARecordIsDone) {
    for (const bool isReadAnew : {false, true}) {
        CHost host;
        host.Activate();
        const auto tasks = BindTasks(host);
        SelectRow(host, 1);
        HandleMessages();
        tasks->records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
        tasks->MoveTo(3);
        EXPECT_TRUE(IsSelected(host, 1));
        if (isReadAnew) tasks->MoveTo(0, 7);
        HandleMessages();
        EXPECT_EQ(IsSelected(host, 1), isReadAnew);
        EXPECT_EQ(tasks->at, isReadAnew ? 1u : 3u);
    }
}

TEST(Recordsets, ComeBackToTheNewOneWhereTheProgramAddsThemUpThen) {
    CHost host;
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DetectAddNew(VARIANT_TRUE), S_OK);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    AddTask(*tasks.Get());
    for (const size_t record : {0, 1, 2, 3, 4}) tasks->MoveTo(record);
    EXPECT_TRUE(IsSelected(host, 3));
}

TEST(Recordsets, StandOnTheNewOneWhereTheProgramReadsThemAnewThen) {
    CHost host;
    host.Activate();
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DetectAddNew(VARIANT_TRUE), S_OK);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    bool isReading = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged || std::exchange(isReading, true)) return;
        tasks->MoveTo(0, Requery);
        isReading = false;
    });
    AddTask(*tasks.Get());
    HandleMessages();
    EXPECT_TRUE(IsSelected(host, 3));
    EXPECT_EQ(tasks->at, 3u);
}

// The libraries of DAO tell nobody, as where a program binds its new record and goes there. On the first one they stand
// without a choice.
TEST(Recordsets, LeadTheSelectionWhereTheyAreLedOnceTheyAreBound) {
    for (const size_t led : {0, 2}) {
        CHost host;
        host.Activate();
        const auto tasks = BindTasks(host, false);
        SelectRow(host, 1);
        tasks->at = 1;
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        tasks->at = led;
        HandleMessages();
        EXPECT_EQ(tasks->at, led ? 2u : 1u);
        EXPECT_TRUE(IsSelected(host, led ? 2 : 1));
    }
}

TEST(Recordsets, ComeBackToTheRowThatAProgramSelectsBeforeItAddsThemUp) {
    CHost host;
    const auto tasks = BindTasks(host);
    tasks->MoveTo(1);
    SelectRow(host, 2);
    for (const size_t record : {0, 1, 2, 3}) tasks->MoveTo(record);
    EXPECT_TRUE(IsSelected(host, 2));
}

TEST(Recordsets, StayOnTheOneThatAProgramIsChanging) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    SelectRow(host, 1);
    tasks->MoveTo(0, Requery);
    tasks->editMode = 1;
    HandleMessages();
    EXPECT_EQ(tasks->at, 0u);
}

// As the library tells it that the value is being stored. What it then changes or deletes must not hit the old one.
TEST(Recordsets, StandOnTheRowThatAProgramSelectsAsOneIsStored) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    SelectRow(host, 0);
    tasks->stores = [&](const CVariant& given) {
        SelectRow(host, 1);
        return given;
    };
    PutCell(host, 0, 1, CVariant(7));
    HandleMessages();
    EXPECT_TRUE(IsSelected(host, 1));
    EXPECT_EQ(tasks->at, 1u);
}

TEST(Recordsets, StandOnNoneWhereThatOfTheRowHasGone) {
    CHost host;
    const auto tasks = BindTasks(host);
    tasks->records.erase(tasks->records.begin() + 1);
    SelectRow(host, 1);
    EXPECT_EQ(tasks->at, tasks->records.size());
}

TEST(Recordsets, ComeBackWhereAProgramAddsThemUpAsItHearsOfTheSelection) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    bool isAdding = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged || std::exchange(isAdding, true)) return;
        for (size_t record = 0; record <= tasks->records.size(); record++) tasks->MoveTo(record);
        isAdding = false;
    });
    SelectRow(host, 1);
    EXPECT_EQ(tasks->at, 1u);
    EXPECT_TRUE(IsSelected(host, 1));
    tasks->MoveTo(2);  // as its button "Next" does
    HandleMessages();
    EXPECT_EQ(tasks->at, 2u);
    EXPECT_TRUE(IsSelected(host, 2));
}

// The list isn't laid out meanwhile.
TEST(Recordsets, ComeBackWhereAProgramAddsOneAndShowsAMessageAsItHearsOfTheSelection) {
    CHost host;
    const auto tasks = BindTasks(host);
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged) return;
        tasks->records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
        tasks->MoveTo(3);
        TakeMessage();
        tasks->MoveTo(4);
    });
    SelectRow(host, 1);
    EXPECT_EQ(tasks->at, 1u);
}

// Each program's loop sets off that of the other.
TEST(Recordsets, ComeBackWhereTheProgramsOfTwoListsAddThemUp) {
    const auto tasks = MakeTasks();
    CHost first, second;
    const auto addUp = [&tasks, isAdding = false](DISPID event, DISPPARAMS&) mutable {
        if (event != SelectionChanged || std::exchange(isAdding, true)) return;
        tasks->MoveTo(0);
        while (tasks->at < tasks->records.size()) tasks->MoveTo(tasks->at + 1);
        isAdding = false;
    };
    const auto firstSink = first.Listen(addUp), secondSink = second.Listen(addUp);
    for (CHost* host : {&first, &second}) ASSERT_EQ(host->control->put_DataSource(tasks.Get()), S_OK);
    TakeMessage();
    for (const size_t row : {1, 2}) {
        SelectRow(row == 1 ? first : second, static_cast<long>(row));
        EXPECT_EQ(tasks->at, row);
    }
}

// Both lists tell of it again then: that must come to an end.
TEST(Recordsets, AreReadAnewByProgramsThatHearOfTheUsersRow) {
    for (const DISPID heard : {SelectionChanged, FocusChanged}) {
        const auto tasks = MakeTasks();
        CHost first, second;
        int count = 0;
        const auto readAnew = [&](DISPID event, DISPPARAMS&) {
            if (event == heard && ++count < 50) tasks->MoveTo(0, Requery);
        };
        for (CHost* host : {&first, &second}) {
            host->Activate();
            ASSERT_EQ(host->control->put_DataSource(tasks.Get()), S_OK);
        }
        const auto firstSink = first.Listen(readAnew), secondSink = second.Listen(readAnew);
        SelectRow(first, 1);
        HandleMessages();
        EXPECT_LT(count, 20) << "event " << heard;
        EXPECT_EQ(tasks->at, 1u);
    }
}

// As for a progress bar: led back, it would go on from there.
TEST(Recordsets, StayBehindTheLastOneWhereALoopLetsMessagesThrough) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    SelectRow(host, 1);
    for (const size_t record : {0, 1}) tasks->MoveTo(record);
    HandleMessages();
    for (const size_t record : {2, 3}) tasks->MoveTo(record);
    HandleMessages();
    EXPECT_EQ(tasks->at, 3u);
}

// As where a program sums up its records and goes, or shows others.
TEST(Recordsets, TellOfNoRowOnceTheyAreClosed) {
    for (const bool isReplaced : {false, true}) {
        CHost host;
        host.Activate();
        const auto tasks = BindTasks(host);
        SelectRow(host, 1);
        for (const size_t record : {0, 1, 2, 3}) tasks->MoveTo(record);
        if (isReplaced) {
            host.control->put_DataSource(MakeTasks().Get());
        } else {
            tasks->Close();
        }
        int told = 0;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) { told += event == SelectionChanged; });
        HandleMessages();
        EXPECT_EQ(told, 0);
    }
}

// The program binds them again as it hears of the value, once it has led them elsewhere, or before it does.
TEST(Recordsets, LeaveWhoeverIsTypingInHisRow) {
    for (const bool isAdo : {true, false}) {
        for (const bool areLedFirst : {true, false}) {
            CHost host;
            host.Activate();
            const auto tasks = BindTasks(host, isAdo);
            SelectRow(host, 1);
            HandleMessages();
            const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
                if (event != Change) return;
                tasks->MoveTo(areLedFirst ? 2 : 0);
                ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
                if (areLedFirst) return;
                tasks->MoveTo(2);
                HandleMessages();  // as a message box does
            });
            PutCell(host, 1, 1, CVariant(7));
            HandleMessages();
            EXPECT_TRUE(IsSelected(host, 1)) << isAdo << areLedFirst;
            EXPECT_EQ(tasks->at, 1u) << isAdo << areLedFirst;
        }
    }
}

// Once that is stored, nothing waits to be stored again.
TEST(Recordsets, AreChangedOnceByAProgramThatNotesTheSumInTheSelectedOne) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    bool isAdding = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged || std::exchange(isAdding, true)) return;
        for (const size_t record : {0, 1, 2, 3, 1}) tasks->MoveTo(record);
        isAdding = false;
        tasks->editMode = 1;
        tasks->FieldChanged();
    });
    SelectRow(host, 1);
    tasks->editMode = 0;
    tasks->Complete(Update);
    HandleMessages();
    EXPECT_EQ(tasks->editMode, 0);
}

// What he types next must not go to another record.
TEST(Recordsets, SelectNoOtherRowForWhoeverIsTypingWhereHisRecordHasGone) {
    CHost host;
    const auto tasks = BindTasks(host);
    SelectRow(host, 1);
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != Change) return;
        tasks->records.erase(tasks->records.begin() + 1);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    });
    PutCell(host, 1, 1, CVariant(7));
    EXPECT_FALSE(IsSelected(host, 0) || IsSelected(host, 1));
}

// The one that has gone was selected; a form beside the list shows the next one, and so does the list after a loop.
TEST(Recordsets, SelectTheNextOneWhereAProgramBindsThemAgainAsItHearsOfTheSelection) {
    CHost host;
    const auto tasks = BindTasks(host);
    std::wstring shown;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged || shown == L"Dig") return;
        shown = VariantToText(tasks->records[tasks->at].values[0]);
        if (shown != L"Plan") return;
        tasks->records.erase(tasks->records.begin());
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    });
    tasks->MoveTo(0);
    EXPECT_EQ(shown, L"Dig");
    for (const size_t record : {0, 1, 2}) tasks->MoveTo(record);
    EXPECT_TRUE(IsSelected(host, 0));
}

TEST(Recordsets, TellWhereAProgramLeadsTheFocusAsTheyAreReadAnew) {
    CHost host;
    const auto tasks = BindTasks(host);
    SelectRow(host, 1);
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    HITEM heard = 0;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != FocusChanged) return;
        items->get_FocusItem(&heard);
        if (heard == RowAt(host, 1)) SelectRow(host, 2);
    });
    tasks->MoveTo(0, Requery);
    EXPECT_EQ(heard, RowAt(host, 2));
}

// The program has just led those before to a record without a row.
TEST(Recordsets, KeepWhatAProgramSelectsAsTheyCome) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    tasks->records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
    tasks->MoveTo(3);
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == AddItem) SelectRow(host, 0);
    });
    ASSERT_EQ(host.control->put_DataSource(MakeTasks().Get()), S_OK);
    HandleMessages();
    EXPECT_TRUE(IsSelected(host, 0));
}

// They have gone while the program was still changing one.
TEST(Recordsets, LeaveAStepToUndoForEachLaterChange) {
    CHost host;
    const auto tasks = BindTasks(host);
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_AllowUndoRedo(VARIANT_TRUE);
    tasks->editMode = 1;
    tasks->FieldChanged();
    ASSERT_EQ(host.control->put_DataSource(nullptr), S_OK);

    ComPtr<IColumns> columns;
    host.control->get_Columns(&columns);
    columns->Add(CBstr(L"Own").Get(), CVariant().Out());
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    HITEM item = 0;
    items->AddItem(CVariant(L"Task"), &item);
    const CVariant key(L"k");
    items->AddBar(item, CVariant(L"Task"), CVariant::Date(46000), CVariant::Date(46002), key, CVariant());
    for (const double start : {46010, 46020}) items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(start));
    chart->Undo();
    CVariant start;
    items->get_ItemBar(item, key, ovBarStart, start.Out());
    EXPECT_EQ(VariantToNumber(start), 46010);
}

// He has begun just as the program added a record: he goes on in his row, and the recordset comes back there.
TEST(Recordsets, ComeBackToTheRowInWhichSomebodyIsTyping) {
    CHost host;
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_SingleSel(VARIANT_FALSE), S_OK);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    Open(host, 1);
    HandleMessages();
    tasks->records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
    tasks->MoveTo(3);
    Type(L'x');
    HandleMessages();
    host.control->EditClose();
    EXPECT_TRUE(IsSelected(host, 1));
    EXPECT_EQ(tasks->at, 1u);
}

// Another table may hold the same record, as an archive does.
TEST(Recordsets, TakeNothingThatWasTypedBeforeTheyWereClosed) {
    CHost host;
    const auto tasks = BindTasks(host);
    Open(host, 1);
    Type(L'x');
    tasks->Close();
    tasks->state = 1;
    host.control->EditClose();
    EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"Dig");
}

static ComPtr<CRecordsetDouble> MakeCountedTask() {
    auto tasks = MakeObject<CRecordsetDouble>(
        true, std::vector<CRecordsetDouble::Field>{{L"Name", 202, Writable}, {L"No", 3, 0, true}});
    tasks->records = {{1, {CVariant(L"Plan"), CVariant(1)}}};
    return tasks;
}

// As it hears of the value, the program opens another table, whose records have the same numbers.
TEST(Recordsets, GetNothingThatWasGivenToAnotherTable) {
    CHost host;
    const auto tasks = MakeCountedTask();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != Change) return;
        tasks->Close();
        tasks->state = 1;
        tasks->records[0].values[0] = CVariant(L"Supplier");
    });
    PutCell(host, 0, 0, CVariant(L"Build"));
    EXPECT_EQ(VariantToText(tasks->records[0].values[0]), L"Supplier");
}

// The program has cleared the list before.
TEST(Recordsets, GetNothingBackThatBelongsToAnotherTable) {
    CHost host;
    const auto tasks = MakeCountedTask();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    host.control->put_CauseValidateValue(ovValidateItem);
    Open(host, 0);
    Type(L'x');
    host.control->EditClose();
    tasks->Close();
    ComPtr<IColumns> columns;
    host.control->get_Columns(&columns);
    columns->Clear();
    tasks->state = 1;
    tasks->records[0].values[0] = CVariant(L"Supplier");
    host.control->DiscardValidateValue();
    EXPECT_EQ(VariantToText(tasks->records[0].values[0]), L"Supplier");
}

// In some events the library refuses any move. What is being typed there stays.
TEST(Recordsets, TakeThePhaseAlongAsSoonAsTheyMayMove) {
    for (const bool isTyping : {false, true}) {
        CHost host;
        const auto tasks =
            MakeObject<CRecordsetDouble>(true, std::vector<CRecordsetDouble::Field>{{L"End", 7, Writable}});
        tasks->records = {{10, {CVariant::Date(46002)}}, {20, {CVariant::Date(46002)}}};
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        ComPtr<IItems> items;
        host.control->get_Items(&items);
        items->put_AllowCellValueToItemBar(VARIANT_TRUE);
        const CVariant key(L"k");
        const HITEM task = RowAt(host, 0), phase = RowAt(host, 1);
        for (const HITEM row : {task, phase}) {
            items->AddBar(row, CVariant(L"Task"), CVariant::Date(46000), CVariant::Date(46002), key, CVariant());
            items->CellValueToItemBar(CVariant(row), CVariant(0), ovBarEnd, key);
        }
        items->DefineSummaryBars(phase, key, task, key);
        Open(host, 1);
        if (isTyping) Type(L'7');
        HandleMessages();

        tasks->at = 0;
        tasks->records[0].values[0] = CVariant::Date(46009);
        tasks->refusesToMove = true;
        tasks->Complete(Update);
        tasks->refusesToMove = false;
        HandleMessages();
        EXPECT_EQ(VariantToNumber(tasks->records[1].values[0]), isTyping ? 46002 : 46009);
        if (isTyping) {
            EXPECT_EQ(TextOfWindow(GetFocus()), L"7");
        }
    }
}

TEST(Recordsets, LeaveOneListAloneWhileAnotherReadsThem) {
    const auto tasks = MakeTasks();
    CHost host, other;
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    int told = 0;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) { told += event == SelectionChanged; });
    ASSERT_EQ(other.control->put_DataSource(tasks.Get()), S_OK);
    EXPECT_EQ(told, 0);
    tasks->MoveTo(1);
    EXPECT_EQ(told, 1);
}

TEST(Recordsets, LeaveTheUserInHisRecordAsTheyAreReadAnew) {
    CHost host;
    const auto tasks = BindTasks(host);
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    HITEM item = 0, focus = 0;
    items->get_ItemByIndex(1, &item);
    items->put_SelectItem(item, VARIANT_TRUE);
    tasks->records.erase(tasks->records.begin());
    tasks->MoveTo(0, 7);
    items->get_ItemByIndex(0, &item);
    items->get_FocusItem(&focus);
    VARIANT_BOOL isSelected = VARIANT_FALSE;
    items->get_SelectItem(item, &isSelected);
    EXPECT_EQ(focus, item);
    EXPECT_EQ(isSelected, VARIANT_TRUE);
}

TEST(Recordsets, LeaveTheUserInHisRowWhereProgramsThatHearOfAValueLookElsewhere) {
    for (const DISPID heard : {Change, Error}) {
        CHost host;
        const auto tasks = BindTasks(host);
        SelectRow(host, 1);
        tasks->refuses = true;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event == heard) tasks->MoveTo(0);
        });
        PutCell(host, 1, 1, CVariant(7));
        EXPECT_TRUE(IsSelected(host, 1)) << "event " << heard;
    }
}

// A form beside the list has shown the others meanwhile.
TEST(Recordsets, TellOfTheSelectedRowWhereTheProgramGoesBackToItLater) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    SelectRow(host, 1);
    for (const size_t record : {0, 1, 2, 3, 3}) tasks->MoveTo(record);  // other lists may lead it there once more
    HandleMessages();
    size_t shown = 3;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == SelectionChanged) shown = tasks->at;
    });
    tasks->MoveTo(1);
    HandleMessages();
    EXPECT_EQ(shown, 1u);
}

TEST(Recordsets, StayOnTheSelectedOneWhereSomebodyTicksABoxElsewhere) {
    CHost host;
    host.Activate(OLEIVERB_UIACTIVATE);
    const auto tasks =
        MakeObject<CRecordsetDouble>(true, std::vector<CRecordsetDouble::Field>{{L"Done", 11, Writable}});
    for (const long mark : {1, 2, 3}) tasks->records.push_back({mark, {CVariant(false)}});
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    HandleMessages();
    const LPARAM box = MAKELPARAM(8, 30);  // of the first row
    SendMessageW(host.ControlWindow(), WM_LBUTTONDOWN, MK_LBUTTON, box);
    SendMessageW(host.ControlWindow(), WM_LBUTTONUP, 0, box);
    EXPECT_TRUE(VariantToBool(tasks->records[0].values[0]));
    EXPECT_TRUE(IsSelected(host, 1));
    EXPECT_EQ(tasks->at, 1u);
}
