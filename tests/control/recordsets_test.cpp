#include <gtest/gtest.h>

#include "control/bound_list.h"

namespace {

// An X into the selected row.
void Type(CHost& host) {
    host.control->Edit(CVariant().Get());
    SendMessageW(GetFocus(), WM_CHAR, L'X', 0);
}

}  // namespace

TEST(Recordsets, FillTheListAndTakeWhatIsEdited) {
    for (const bool isAdo : {true, false}) {
        CHost host;
        std::wstring errors;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS& given) {
            if (given.cArgs == 2 && given.rgvarg[0].vt == VT_BSTR) errors += ViewOf(given.rgvarg[0].bstrVal);
        });
        const auto tasks = BindTasks(host, isAdo);
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 5, Build 9");
        ComPtr<IDispatch> source;
        host.control->get_DataSource(&source);
        EXPECT_EQ(source.Get(), tasks.Get());

        // Records are found again when others have gone.
        tasks->records.erase(tasks->records.begin());
        PutCell(host, 2, 1, CVariant(12));
        EXPECT_EQ(VariantToLong(tasks->records[1].values[1]), 12);
        EXPECT_EQ(tasks->calls, isAdo ? L"update " : L"edit update ");

        // The cell shows what the record holds, also where that is something else.
        tasks->stores = [](const CVariant& given) { return CVariant(VariantToLong(given) * 2); };
        PutCell(host, 2, 1, CVariant(7));
        tasks->refuses = true;
        PutCell(host, 1, 1, CVariant(99));
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 5, Build 14");
        EXPECT_EQ(errors, L"The field is locked.");

        ASSERT_EQ(host.control->put_DataSource(nullptr), S_OK);
        EXPECT_EQ(Rows(host), L"");
        host.control->get_DataSource(&source);
        EXPECT_EQ(source.Get(), nullptr);
    }
}

TEST(Recordsets, ThatAreRefusedChangeNothing) {
    CHost host;
    ASSERT_EQ(host.control->put_DataSource(MakeTasks().Get()), S_OK);
    const struct {
        long state, supports;
        const wchar_t* words;
    } cases[] = {
        {0, 0x42000, L"The state of the recordset must be opened ( State = adStateOpen )."},
        {1, 0x40000, L"The recordset must support the bookmarks. ( Supports( adBookmark ) = True )"},
        {1, 0x02000, L"The recordset must support notifications. (Supports( adNotify ) = True)"},
    };
    for (const auto& [state, supports, words] : cases) {
        const auto refused = MakeTasks();
        refused->state = state;
        refused->supports = supports;
        EXPECT_EQ(host.control->put_DataSource(refused.Get()), DISP_E_EXCEPTION);
        ComPtr<IErrorInfo> information;
        CBstr description;
        ASSERT_EQ(GetErrorInfo(0, &information), S_OK);
        information->GetDescription(description.Out());
        EXPECT_EQ(description.View(), words);
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 5, Build 9");
    }
}

// Whatever call fails, the host hears of it or has all rows, and no other recordset is kept from coming.
TEST(Recordsets, StandAFailureOfEveryCall) {
    constexpr const wchar_t* All = L"Plan 2, Dig 5, Build 9";
    for (const bool isAdo : {true, false}) {
        int call = 1;
        for (bool hasFailed = true; hasFailed; call++) {
            CHost host;
            const auto tasks = MakeTasks(isAdo);
            CNamedMembers::callsToFailure = call;
            const HRESULT result = host.control->put_DataSource(tasks.Get());
            hasFailed = std::exchange(CNamedMembers::callsToFailure, 0) == 0;
            EXPECT_TRUE(result == DISP_E_EXCEPTION || Rows(host) == All) << call;
            if (isAdo && !Rows(host).empty()) {
                tasks->MoveTo(0, Requery);
                EXPECT_EQ(Rows(host), All) << call << ": the program reads on once it can";
            }
            EXPECT_EQ(host.control->put_DataSource(tasks.Get()), S_OK) << call;
            EXPECT_EQ(Rows(host), All) << call;

            // A cell never shows what its record doesn't hold.
            tasks->at = 2;
            CNamedMembers::callsToFailure = call;
            PutCell(host, 0, 1, CVariant(3));
            CNamedMembers::callsToFailure = 0;
            const long held = VariantToLong(tasks->records[0].values[1]);
            EXPECT_TRUE(Rows(host) == All || (held == 3 && Rows(host) == L"Plan 3, Dig 5, Build 9")) << call;
        }
        EXPECT_GT(call, 20);
    }
}

TEST(Recordsets, EndWithTheColumnsThatShowThem) {
    CHost host;
    const auto tasks = MakeTasks();
    tasks->records[1].isDeleted = true;
    tasks->state = 9;  // the server still sends
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    EXPECT_EQ(Rows(host), L"Plan 2, Build 9") << "without the one that others have deleted";

    VARIANT_BOOL isLoaded = VARIANT_FALSE;
    const CVariant plan(
        L"<Content><Columns><Column/></Columns><Items><Item><Cell Value='own'/></Item></Items></Content>");
    ASSERT_EQ(host.control->LoadXML(plan, &isLoaded), S_OK);
    ComPtr<IDispatch> source;
    host.control->get_DataSource(&source);
    EXPECT_FALSE(source);
    tasks->MoveTo(0, 7);
    PutCell(host, 0, 0, CVariant(L"still"));
    EXPECT_EQ(Rows(host), L"still");
    EXPECT_EQ(tasks->calls, L"");
}

TEST(Recordsets, ChooseTheEditorsOfTheirFields) {
    const struct {
        bool isAdo;
        long type, attributes;
        EditTypeEnum editor;
    } cases[] = {{true, 3, 0, ReadOnly},      {true, 3, 0x8, SpinType},         {true, 11, 0x4, CheckValueType},
                 {true, 203, 0x4, MemoType},  {true, 205, 0x4, PictureType},    {true, 202, 0x4, EditType},
                 {false, 3, 0x4, ReadOnly},   {false, 3, 0x30, ReadOnly},       {false, 8, 0x20, DateType},
                 {false, 12, 0x20, MemoType}, {false, 12, 0x8020, LinkEditType}};
    for (const auto& [isAdo, type, attributes, editor] : cases) {
        CHost host;
        const auto source =
            MakeObject<CRecordsetDouble>(isAdo, std::vector<CRecordsetDouble::Field>{{L"Field", type, attributes}});
        ASSERT_EQ(host.control->put_DataSource(source.Get()), S_OK);
        ComPtr<IColumns> columns;
        host.control->get_Columns(&columns);
        ComPtr<IColumn> column;
        columns->get_Item(CVariant(L"Field"), &column);
        ASSERT_TRUE(column);
        ComPtr<IEditor> settings;
        column->get_Editor(&settings);
        EditTypeEnum chosen;
        settings->get_EditType(&chosen);
        EXPECT_EQ(chosen, editor) << type << ' ' << attributes;
    }
}

struct FollowedRecordsets : testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(MarkedByNumbersOrBytes, FollowedRecordsets, testing::Bool());

TEST_P(FollowedRecordsets, ShowWhatChanges) {
    constexpr long UndoAdd = 5, Refused = 2;
    const auto tasks = MakeTasks();
    tasks->marksByBytes = GetParam();
    {
        CHost host;
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        const auto leave = [&](long reason) {
            tasks->Tell([=](IRecordsetEvents& sink) { sink.WillChangeRecord(reason, 1, nullptr, nullptr); });
        };
        const auto add = [&](long bookmark) {
            tasks->records.push_back({bookmark, {CVariant(L"New"), CVariant(1)}});
            tasks->at = tasks->records.size() - 1;
            tasks->Complete(AddNew);
        };

        tasks->MoveTo(1);
        ComPtr<IItems> items;
        host.control->get_Items(&items);
        HITEM focus = 0, second = 0;
        items->get_FocusItem(&focus);
        items->get_ItemByIndex(1, &second);
        EXPECT_EQ(focus, second);
        tasks->records[1].values[1] = CVariant(6);
        tasks->Complete(Update);
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 6, Build 9");
        EXPECT_EQ(tasks->calls, L"") << "nothing was written back";

        add(40);
        leave(Delete);
        tasks->Complete(Delete);
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 6, Build 9") << "neither was asked for";

        host.control->put_DetectAddNew(VARIANT_TRUE);
        host.control->put_DetectDelete(VARIANT_TRUE);
        add(50);
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 6, Build 9, New 1");
        tasks->MoveTo(0);
        leave(Delete);
        tasks->Complete(Delete, Refused);
        EXPECT_EQ(Rows(host), L"Plan 2, Dig 6, Build 9, New 1");
        leave(Delete);
        tasks->records.erase(tasks->records.begin());
        tasks->Complete(Delete);
        EXPECT_EQ(Rows(host), L"Dig 6, Build 9, New 1");

        tasks->MoveTo(0, Requery);
        EXPECT_EQ(Rows(host), L"Dig 6, Build 9, New 1, New 1");

        add(60);
        leave(UndoAdd);
        tasks->records.pop_back();
        tasks->Complete(UndoAdd);
        EXPECT_EQ(Rows(host), L"Dig 6, Build 9, New 1, New 1");
        // One that can't be read before it is complete.
        tasks->records.push_back({70, {CVariant(L"Late"), CVariant(1)}, true});
        tasks->at = tasks->records.size() - 1;
        tasks->Complete(AddNew);
        tasks->records.back().isDeleted = false;
        tasks->Complete(Update);
        EXPECT_EQ(Rows(host), L"Dig 6, Build 9, New 1, New 1, Late 1");

        ComPtr<IColumns> columns;
        host.control->get_Columns(&columns);
        columns->Clear();
        CVariant own;
        columns->Add(CBstr(L"The host's own").Get(), own.Out());
        add(80);
        tasks->MoveTo(0, Requery);
        EXPECT_EQ(Rows(host), L"") << "no column shows a field any more";
    }
    tasks->MoveTo(0);  // tells nobody
}

// Whatever the host does as it hears of a value, that goes to the record and the field for which it was given.
TEST(Recordsets, GetValuesWhereTheyWereGiven) {
    const auto tasks = MakeTasks();
    const auto others = MakeTasks();
    const struct {
        const char* what;
        std::function<void(CHost& host)> act;
    } cases[] = {
        {"reads through the records", [&](CHost&) { tasks->MoveTo(0), tasks->MoveTo(3); }},
        {"reads them anew", [&](CHost&) { tasks->MoveTo(0, Requery); }},
        {"shows others", [&](CHost& host) { host.control->put_DataSource(others.Get()); }},
        {"removes a column",
         [](CHost& host) {
             ComPtr<IColumns> columns;
             host.control->get_Columns(&columns);
             columns->Remove(CVariant(0));
         }},
    };
    for (long days = 20; const auto& [what, act] : cases) {
        CHost host;
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        bool isHeard = false;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event == Change && !std::exchange(isHeard, true)) act(host);
        });
        PutCell(host, 1, 1, CVariant(++days));
        EXPECT_EQ(VariantToLong(tasks->records[1].values[1]), days) << what;
        EXPECT_EQ(VariantToLong(tasks->records[2].values[1]), 9) << what;
        EXPECT_EQ(VariantToLong(others->records[1].values[1]), 5) << what;
    }
}

// The database counts nothing, and bookmarks name other records by now: what is typed goes to its own, or to none.
TEST(Recordsets, GetNoValueOfAnother) {
    const auto tasks = MakeTasks();
    const auto remove = [&](size_t record) {
        tasks->records.erase(tasks->records.begin() + record);
        for (long bookmark = 0; auto& left : tasks->records) left.bookmark = bookmark += 10;
        tasks->MoveTo(0, Requery);
    };
    const auto openOther = [&] {
        tasks->Close();
        tasks->state = 1;
        for (auto& record : tasks->records) record.values[0] = CVariant(L"Supplier");
    };
    const auto replace = [&] {
        tasks->Tell([](IRecordsetEvents& sink) { sink.WillChangeRecord(Delete, 1, nullptr, nullptr); });
        tasks->records[1].values = {CVariant(L"New"), CVariant(1)};
        tasks->Complete(Delete);
    };
    const struct {
        const char* what;
        std::function<void()> act;
        const wchar_t* days;
        int errors;
        bool isBefore = false;  // else as the value is told of
    } cases[] = {{"another is deleted", [&] { remove(0); }, L"7 9 ", 0},
                 {"its own is deleted", [&] { remove(1); }, L"2 9 ", 1},
                 {"another table is opened", openOther, L"2 5 9 ", 1},
                 {"another table was opened", openOther, L"2 5 9 ", 1, true},
                 {"a new one has its bookmark", replace, L"2 1 9 ", 1, true}};
    for (const auto& [what, act, days, errors, isBefore] : cases) {
        tasks->records = MakeTasks()->records;
        CHost host;
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        int told = 0;
        bool isHeard = isBefore;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            told += event == Error;
            if (event == Change && !std::exchange(isHeard, true)) act();
        });
        if (isBefore) tasks->MoveTo(1), act();
        PutCell(host, 1, 1, CVariant(7));
        std::wstring held;
        for (const auto& record : tasks->records) held += VariantToText(record.values[1]) + L' ';
        EXPECT_EQ(held, days) << what;
        EXPECT_EQ(told, errors) << what;
    }
}

// A new record takes one field after the other until the database accepts it.
TEST(Recordsets, KeepWhatIsGivenToNewRecords) {
    CHost host;
    const auto tasks = MakeTasks();
    tasks->records.push_back({40, {CVariant(L""), CVariant(0)}});
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    tasks->MoveTo(3);
    tasks->editMode = 2;
    tasks->checks = [](const std::vector<CVariant>& values) {
        if (VariantToLong(values[1]) == 0) throw ComError(E_FAIL, L"Days are missing.");
    };
    PutCell(host, 3, 0, CVariant(L"Paint"));
    EXPECT_EQ(Rows(host), L"Plan 2, Dig 5, Build 9, Paint 0");
    PutCell(host, 3, 1, CVariant(3));
    EXPECT_EQ(Rows(host), L"Plan 2, Dig 5, Build 9, Paint 3");
    EXPECT_EQ(tasks->calls, L"update update ");
}

TEST(Recordsets, HoldNothingInEmptiedCells) {
    const struct {
        bool isAdo;
        long type, attributes;
        VARTYPE held;
    } cases[] = {{true, 7, Writable, VT_NULL},
                 {true, 3, Writable, VT_NULL},
                 {true, 202, Writable, VT_BSTR},
                 {true, 202, Writable | 0x20, VT_NULL},
                 {false, 8, WritableInDao, VT_NULL}};
    for (const auto& [isAdo, type, attributes, held] : cases) {
        const auto tasks =
            MakeObject<CRecordsetDouble>(isAdo, std::vector<CRecordsetDouble::Field>{{L"Field", type, attributes}});
        tasks->records = {{10, {CVariant(46000)}}};
        for (const CVariant& emptied : {CVariant(), CVariant(L"")}) {
            CHost host;
            ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
            PutCell(host, 0, 0, emptied);
            EXPECT_EQ(tasks->records[0].values[0].Type(), held) << isAdo << ' ' << type;
        }
    }
}

// The libraries of DAO tell nobody what a program stores. Its row still belongs to the record, and stays selected.
TEST(Recordsets, KeepTheirRowsWhereAProgramStoresInThem) {
    const struct {
        const char* what;
        std::function<void(CHost& host, CRecordsetDouble& tasks)> act;
    } cases[] = {
        {"types at once", [](CHost&, CRecordsetDouble&) {}},
        {"selects another", [](CHost& host, CRecordsetDouble&) { SelectRow(host, 0); }},
        {"binds it again", [](CHost& host, CRecordsetDouble& tasks) { host.control->put_DataSource(&tasks); }},
    };
    for (const auto& [what, act] : cases) {
        CHost host;
        const auto tasks = MakeTasks(false);
        ASSERT_EQ(host.control->put_SingleSel(VARIANT_FALSE), S_OK);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        for (const long row : {1, 2}) SelectRow(host, row);
        tasks->records[1].values[0] = CVariant(L"Drill");
        act(host, *tasks.Get());
        EXPECT_TRUE(IsSelected(host, 1) && IsSelected(host, 2)) << what;
        PutCell(host, 1, 1, CVariant(7));
        EXPECT_EQ(VariantToLong(tasks->records[1].values[1]), 7) << what;
    }
}

// All rows are there, and a program may close what it had only to show.
TEST(Recordsets, LeaveTheirRowsInPeaceOnceTheyAreClosed) {
    for (const bool isAdo : {true, false}) {
        CHost host;
        const auto tasks = BindTasks(host, isAdo);
        tasks->state = 0;
        int errors = 0;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) { errors += event == Error; });
        SelectRow(host, 1);
        EXPECT_EQ(errors, 0) << isAdo;
    }
}

// So what somebody types next goes there; but who is typing in another row stays in that.
TEST(Recordsets, GiveTheFocusToTheNewOneUnlessSomebodyIsTyping) {
    for (const bool isTyping : {false, true}) {
        CHost host;
        const auto tasks = MakeTasks();
        ASSERT_EQ(host.control->put_DetectAddNew(VARIANT_TRUE), S_OK);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        SelectRow(host, 1);
        ComPtr<IItems> items;
        host.control->get_Items(&items);
        bool isHeard = !isTyping;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event == Change && !std::exchange(isHeard, true)) AddTask(*tasks.Get());
        });
        isTyping ? PutCell(host, 1, 1, CVariant(7)) : BeginTask(*tasks.Get());
        HITEM focus = 0;
        items->get_FocusItem(&focus);
        EXPECT_EQ(focus, RowAt(host, isTyping ? 1 : 3)) << isTyping;
    }
}

// A program stamps what somebody has typed, and reads on from there as it hears that the editor has closed. He stays in
// his row.
TEST(Recordsets, StandOnTheTypedOneAsItsEditorCloses) {
    const auto tasks = MakeTasks();
    const struct {
        const char* what;
        std::function<void(CHost& host)> close;
    } cases[] = {{"by the program", [](CHost& host) { host.control->EditClose(); }},
                 {"as all are read anew", [&](CHost&) { tasks->MoveTo(0, Requery); }}};
    for (const auto& [what, close] : cases) {
        tasks->records = MakeTasks()->records;
        tasks->MoveTo(0);
        CHost host;
        host.Activate(OLEIVERB_UIACTIVATE);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        SelectRow(host, 1);
        size_t stamped = 9, heard = 9;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event == Change) {
                stamped = tasks->at;
                tasks->MoveTo(0);
            }
            if (event != EditClose) return;
            heard = tasks->at;
            tasks->MoveTo(2);
        });
        Type(host);
        tasks->MoveTo(2);
        close(host);
        HandleMessages();
        EXPECT_EQ(stamped, 1u) << what;
        EXPECT_EQ(heard, 1u) << what;
        EXPECT_TRUE(IsSelected(host, 1)) << what;
        EXPECT_EQ(tasks->at, 1u) << what;
    }
}

// Somebody has clicked a cell, which opens its editor. A button takes no focus: its program finds another record there,
// binds the recordset to show it, and stores in it.
TEST(Recordsets, StayWhereTheyAreBoundWhileAnEditorIsOpen) {
    CHost host;
    host.Activate(OLEIVERB_UIACTIVATE);
    const auto tasks = BindTasks(host, false);
    SelectRow(host, 1);
    host.control->Edit(CVariant().Get());
    tasks->at = 2;
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    EXPECT_EQ(tasks->at, 2u);
}

// Led away from there, they would store half of it.
TEST(Recordsets, StayOnTheNewOneThatAProgramBegins) {
    for (const DISPID heard : {SelectionChanged, EditClose}) {
        CHost host;
        host.Activate(OLEIVERB_UIACTIVATE);
        const auto tasks = BindTasks(host);
        bool isHeard = false;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event != heard || std::exchange(isHeard, true)) return;
            for (const size_t record : {0, 1, 2, 3}) tasks->MoveTo(record);
            BeginTask(*tasks.Get());
        });
        SelectRow(host, 1);
        if (heard == EditClose) host.control->Edit(CVariant().Get()), host.control->EditClose();
        EXPECT_EQ(tasks->at, 3u) << "event " << heard;
    }
}

// Without bookmarks no click leads to the record of its row, and the program's edit would be lost.
TEST(Recordsets, StayWhereTheyAreEditedWithoutBookmarks) {
    CHost host;
    const auto tasks = MakeTasks(false);
    tasks->members[L"Bookmarkable"].read = [](const CVariant&) { return CVariant(false); };
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    tasks->at = 0;
    tasks->editMode = 1;
    SelectRow(host, 1);
    EXPECT_EQ(tasks->at, 0u);
}

TEST(Recordsets, GoToTheRowThatIsSelectedAsItComes) {
    CHost host;
    host.Activate();
    const auto tasks = MakeTasks();
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS& given) {
        if (event == AddItem) items->put_SelectItem(given.rgvarg[0].lVal, VARIANT_TRUE);
    });
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    HandleMessages();
    EXPECT_TRUE(IsSelected(host, 2));
    EXPECT_EQ(tasks->at, 2u);
}

// A program has led them to a record without a row, and the selection would end.
TEST(Recordsets, GoToTheRowThatIsSelectedNext) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    tasks->records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
    tasks->MoveTo(3);
    SelectRow(host, 2);
    HandleMessages();
    EXPECT_TRUE(IsSelected(host, 2));
    EXPECT_EQ(tasks->at, 2u);
}

// Values are checked as somebody leaves the row, which the program has read anew since he typed.
TEST(Recordsets, GetBackWhatARefusedValueHasReplaced) {
    CHost host;
    host.Activate(OLEIVERB_UIACTIVATE);
    const auto tasks = BindTasks(host);
    ASSERT_EQ(host.control->put_CauseValidateValue(ovValidateItem), S_OK);
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == ValidateValue) host.control->DiscardValidateValue();
    });
    SelectRow(host, 1);
    Type(host);
    host.control->EditClose();
    EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"X");
    tasks->MoveTo(0, Requery);
    SelectRow(host, 2);
    EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"Dig");
}

// Over DAO a program has stored the start of a task, and its end comes next. Who clicks the phase finds that moved.
TEST(Recordsets, HoldWhatAProgramStoresInSteps) {
    const CVariant key(L"k"), start = CVariant::Date(46000), end = CVariant::Date(46002);
    const auto tasks = MakeObject<CRecordsetDouble>(
        false, std::vector<CRecordsetDouble::Field>{{L"Start", 8, WritableInDao}, {L"End", 8, WritableInDao}});
    tasks->records = {{10, {start, end}}, {20, {start, end}}};
    CHost host;
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    items->put_AllowCellValueToItemBar(VARIANT_TRUE);
    for (const HITEM row : {RowAt(host, 0), RowAt(host, 1)}) {
        items->AddBar(row, CVariant(L"Task"), start, end, key, CVariant());
        items->CellValueToItemBar(CVariant(row), CVariant(0), ovBarStart, key);
        items->CellValueToItemBar(CVariant(row), CVariant(1), ovBarEnd, key);
    }
    items->DefineSummaryBars(RowAt(host, 1), key, RowAt(host, 0), key);

    tasks->records[0].values[0] = CVariant::Date(46030);
    double phaseEnd = 0;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == SelectionChanged) phaseEnd = VariantToNumber(tasks->records[1].values[1]);
    });
    SelectRow(host, 1);
    EXPECT_EQ(phaseEnd, 46030);
    EXPECT_EQ(VariantToNumber(tasks->records[0].values[0]), 46030);
}

// A program's timer stores in the same record, of which the libraries of DAO tell nobody, and sets a value elsewhere.
TEST(Recordsets, LeaveWhatIsBeingTyped) {
    CHost host;
    host.Activate(OLEIVERB_UIACTIVATE);
    const auto tasks = BindTasks(host, false);
    SelectRow(host, 1);
    Type(host);
    tasks->records[1].values[0] = CVariant(L"Drill");
    PutCell(host, 2, 1, CVariant(7));
    host.control->EditClose();
    EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"X");
}

// As a stamp of who has changed it. Where the database counts nothing, the record is known by what it held last.
TEST(Recordsets, GetWhatIsTypedWhereAProgramStoresInThemAsItHearsOfIt) {
    const struct { bool isAdo, isReadAnew; } cases[] = {{true, false}, {true, true}, {false, false}};
    for (const auto& [isAdo, isReadAnew] : cases) {
        CHost host;
        const auto tasks = BindTasks(host, isAdo);
        SelectRow(host, 1);
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event != Change) return;
            tasks->records[1].values[0] = CVariant(L"Drill");
            tasks->FieldChanged();
            if (isReadAnew) tasks->MoveTo(0, Requery);
        });
        PutCell(host, 1, 1, CVariant(7));
        EXPECT_EQ(Rows(host), L"Plan 2, Drill 7, Build 9") << isAdo << isReadAnew;
        EXPECT_EQ(VariantToLong(tasks->records[1].values[1]), 7) << isAdo << isReadAnew;
    }
}

// Over DAO the list follows a program that has bound it and gone on.
TEST(Recordsets, GetWhatAProgramSetsAsTheListFollowsThem) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host, false);
    SelectRow(host, 1);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    tasks->at = 2;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged) return;
        tasks->records[2].values[0] = CVariant(L"Paint");
        PutCell(host, 2, 1, CVariant(7));
    });
    HandleMessages();
    EXPECT_EQ(Rows(host), L"Plan 2, Dig 5, Paint 7");
}

// The program adds a remark to the same record, and writes into another, which refuses: that is no reason to lose what
// was typed.
TEST(Recordsets, KeepWhatIsTypedWhereAnotherRefusesWhatTheProgramMakesOfIt) {
    CHost host;
    const auto tasks = BindTasks(host);
    tasks->checks = [&](const std::vector<CVariant>&) {
        if (tasks->at == 2) throw ComError(E_FAIL, L"Somebody else has changed it.");
    };
    bool isHeard = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != Change || std::exchange(isHeard, true)) return;
        PutCell(host, 1, 0, CVariant(L"Dig more"));
        PutCell(host, 2, 1, CVariant(1));
    });
    PutCell(host, 1, 1, CVariant(7));
    EXPECT_EQ(Rows(host), L"Plan 2, Dig more 7, Build 9");
    EXPECT_EQ(VariantToLong(tasks->records[1].values[1]), 7);
}

// Where its row is another by then, or where nothing can be read any more.
TEST(Recordsets, ShowWhatBecomesOfAValue) {
    for (const bool isDeleted : {false, true}) {
        CHost host;
        const auto tasks = BindTasks(host, false);
        tasks->records[1].isDeleted = isDeleted;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event == Change && !isDeleted) host.control->put_DataSource(tasks.Get());
        });
        PutCell(host, 1, 1, CVariant(7));
        EXPECT_EQ(Rows(host), isDeleted ? L"Plan 2, Dig 5, Build 9" : L"Plan 2, Dig 7, Build 9");
    }
}

// Bookmarks name other records once all are read anew, of which the libraries of DAO tell nobody.
TEST(Recordsets, GetWhatIsBeingTypedAsTheyAreReadAnew) {
    const auto others = MakeTasks();
    others->records.pop_back();
    const struct {
        bool isAdo, showsOthers;  // as the program hears of the value
    } cases[] = {{true, false}, {true, true}, {false, false}};
    for (const auto& [isAdo, showsOthers] : cases) {
        CHost host;
        host.Activate(OLEIVERB_UIACTIVATE);
        const auto tasks = BindTasks(host, isAdo);
        SelectRow(host, 1);
        host.control->Edit(CVariant());
        SendMessageW(GetFocus(), EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(L"Dug"));
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            if (event == Change && showsOthers) host.control->put_DataSource(others.Get());
        });
        tasks->records.erase(tasks->records.begin());
        for (long bookmark = 0; auto& task : tasks->records) task.bookmark = bookmark += 10;
        tasks->MoveTo(0, 7);
        host.control->EditClose();
        EXPECT_EQ(VariantToText(tasks->records[0].values[0]), L"Dug") << isAdo << showsOthers;
        EXPECT_EQ(VariantToText(tasks->records[1].values[0]), L"Build") << isAdo << showsOthers;
        if (isAdo) {
            EXPECT_EQ(Rows(host), showsOthers ? L"Plan 2, Dig 5" : L"Dug 5, Build 9");
        }
    }
}

// What a program writes elsewhere as it hears of a row waits until the recordset may move again.
TEST(Recordsets, TakeValuesAfterEventsInWhichTheyMayNotMove) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    bool isHeard = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged || std::exchange(isHeard, true)) return;
        tasks->refusesToMove = true;
        PutCell(host, 0, 1, CVariant(7));
    });
    tasks->MoveTo(2);
    tasks->refusesToMove = false;
    HandleMessages();
    EXPECT_EQ(Rows(host), L"Plan 7, Dig 5, Build 9");
    EXPECT_EQ(VariantToLong(tasks->records[0].values[1]), 7);
    EXPECT_EQ(tasks->at, 2u);
}

TEST(Recordsets, StaySortedAndFilteredAsTheyAreReadAnew) {
    CHost host;
    host.Activate();
    const auto tasks = BindTasks(host);
    ComPtr<IColumns> columns;
    host.control->get_Columns(&columns);
    ComPtr<IColumn> name, days;
    columns->get_Item(CVariant(0), &name);
    columns->get_Item(CVariant(1), &days);
    name->put_SortOrder(SortAscending);
    days->put_FilterType(ovFilter);
    days->put_Filter(CBstr(L"5|9").Get());
    host.control->ApplyFilter();
    HandleMessages();
    tasks->MoveTo(0, 7);
    HandleMessages();
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    std::wstring shown;
    HITEM row = 0;
    for (items->get_FirstVisibleItem(&row); row; items->get_NextVisibleItem(row, &row)) {
        CVariant value;
        items->get_CellValue(CVariant(row), CVariant(0), value.Out());
        shown += VariantToText(value) + L' ';
    }
    EXPECT_EQ(shown, L"Build Dig ");
}

TEST(Recordsets, PutANewOneIntoItsGroupOnceItIsComplete) {
    CHost host;
    host.Activate();
    const auto tasks = MakeTasks();
    host.control->put_DetectAddNew(VARIANT_TRUE);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    host.control->put_AllowGroupBy(VARIANT_TRUE);
    host.control->put_SortBarVisible(VARIANT_TRUE);
    ComPtr<IColumns> columns;
    host.control->get_Columns(&columns);
    ComPtr<IColumn> name;
    columns->get_Item(CVariant(0), &name);
    name->put_SortOrder(SortAscending);
    HandleMessages();

    tasks->records.push_back({40, {CVariant(L""), CVariant(1)}});
    tasks->editMode = 2;
    tasks->MoveTo(3);
    tasks->Complete(AddNew);
    tasks->FieldChanged();
    tasks->records[3].values[0] = CVariant(L"Dig");
    tasks->editMode = 0;
    tasks->Complete(Update);
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    HITEM added = 0, group = 0, groupOfDig = 0;
    items->get_FocusItem(&added);
    items->get_ItemParent(added, &group);
    items->get_ItemParent(RowAt(host, 1), &groupOfDig);
    EXPECT_EQ(group, groupOfDig);
}

TEST(Recordsets, StopComingWhereTheProgramRemovesTheirColumns) {
    CHost host;
    bool isHeard = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != AddItem || std::exchange(isHeard, true)) return;
        ComPtr<IColumns> columns;
        host.control->get_Columns(&columns);
        columns->Clear();
        columns->Add(CBstr(L"The program's own").Get(), CVariant().Out());
    });
    ASSERT_EQ(host.control->put_DataSource(MakeTasks().Get()), S_OK);
    EXPECT_EQ(Rows(host), L"");
}
