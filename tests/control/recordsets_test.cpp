#include <gtest/gtest.h>

#include "control/host.h"
#include "control/recordset_double.h"

namespace {

constexpr long Writable = 0x4, WritableInDao = 0x20;

ComPtr<CRecordsetDouble> MakeTasks(bool isAdo = true) {
    const long text = isAdo ? 202 : 10, writable = isAdo ? Writable : WritableInDao;
    auto tasks = MakeObject<CRecordsetDouble>(
        isAdo, std::vector<CRecordsetDouble::Field>{{L"Name", text, writable}, {L"Days", 3, writable}});
    tasks->records = {{10, {CVariant(L"Plan"), CVariant(2)}},
                      {20, {CVariant(L"Dig"), CVariant(5)}},
                      {30, {CVariant(L"Build"), CVariant(9)}}};
    return tasks;
}

// All cells, as "Plan 2, Dig 5".
std::wstring Rows(CHost& host) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    ComPtr<IColumns> columns;
    host.control->get_Columns(&columns);
    long count = 0, width = 0;
    items->get_ItemCount(&count);
    columns->get_Count(&width);
    std::wstring rows;
    for (long i = 0; i < count; i++) {
        HITEM item = 0;
        items->get_ItemByIndex(i, &item);
        rows += i ? L", " : L"";
        for (long column = 0; column < width; column++) {
            CVariant value;
            items->get_CellValue(CVariant(item), CVariant(column), value.Out());
            rows += (column ? L" " : L"") + VariantToText(value);
        }
    }
    return rows;
}

HITEM RowAt(CHost& host, long row) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    HITEM item = 0;
    items->get_ItemByIndex(row, &item);
    return item;
}

void PutCell(CHost& host, long row, long column, const CVariant& value) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    EXPECT_EQ(items->put_CellValue(CVariant(RowAt(host, row)), CVariant(column), value), S_OK);
}

void SelectRow(CHost& host, long row) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    items->put_SelectItem(RowAt(host, row), VARIANT_TRUE);
}

bool IsSelected(CHost& host, long row) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    VARIANT_BOOL isSelected = VARIANT_FALSE;
    items->get_SelectItem(RowAt(host, row), &isSelected);
    return isSelected;
}

// By a program, as the library tells of it.
void AddTask(CRecordsetDouble& tasks) {
    constexpr long AddNew = 1, Update = 3;
    tasks.records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
    tasks.editMode = 2;
    tasks.MoveTo(3);
    tasks.Complete(AddNew);
    tasks.editMode = 0;
    tasks.Complete(Update);
}

void HandleMessages() {
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
}

}  // namespace

TEST(Recordsets, FillTheListAndTakeWhatIsEdited) {
    for (const bool isAdo : {true, false}) {
        CHost host;
        std::wstring errors;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS& given) {
            if (given.cArgs == 2 && given.rgvarg[0].vt == VT_BSTR) errors += ViewOf(given.rgvarg[0].bstrVal);
        });
        const auto tasks = MakeTasks(isAdo);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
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
    constexpr long Add = 1, Delete = 2, Update = 3, UndoAdd = 5, Requery = 7, Refused = 2;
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
            tasks->Complete(Add);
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
        tasks->Complete(Add);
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

// The recordset goes with the selected row, also where the host does the same; a write leaves it there.
TEST(Recordsets, StandOnTheRecordOfTheSelectedRow) {
    CHost host;
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    int told = 0;
    constexpr DISPID SelectionChanged = 6;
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
        const auto tasks = MakeTasks(false);
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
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

// A program adds up all records and leads the recordset back by itself: a form beside the list shows that one again.
TEST(Recordsets, TellOfTheSelectedRowWhereTheProgramGoesBackToIt) {
    CHost host;
    host.Activate();
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    size_t shown = 1;
    constexpr DISPID SelectionChanged = 6;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == SelectionChanged) shown = tasks->at;
    });
    for (const size_t record : {0, 1, 2, 3, 1}) tasks->MoveTo(record);
    HandleMessages();
    EXPECT_EQ(shown, 1u);
}

// It copies one selected record after the other; only then nobody shall take the selected one for the copy.
TEST(Recordsets, KeepTheSelectionUntilTheProgramThatAddsARecordIsDone) {
    for (const bool isReadAnew : {false, true}) {
        CHost host;
        host.Activate();
        const auto tasks = MakeTasks();
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        SelectRow(host, 1);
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
    constexpr DISPID SelectionChanged = 6;
    constexpr long Requery = 7;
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

// The libraries of DAO tell nobody, as where a program binds its new record and goes there.
TEST(Recordsets, LeadTheSelectionWhereTheyAreLedOnceTheyAreBound) {
    CHost host;
    host.Activate();
    const auto tasks = MakeTasks(false);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    tasks->at = 2;
    HandleMessages();
    EXPECT_EQ(tasks->at, 2u);
    EXPECT_TRUE(IsSelected(host, 2));
}

TEST(Recordsets, StandOnNoneWhereThatOfTheRowHasGone) {
    CHost host;
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    tasks->records.erase(tasks->records.begin() + 1);
    SelectRow(host, 1);
    EXPECT_EQ(tasks->at, tasks->records.size());
}

TEST(Recordsets, ComeBackWhereAProgramAddsThemUpAsItHearsOfTheSelection) {
    CHost host;
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    constexpr DISPID SelectionChanged = 6;
    bool isAdding = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != SelectionChanged || std::exchange(isAdding, true)) return;
        for (size_t record = 0; record <= tasks->records.size(); record++) tasks->MoveTo(record);
        isAdding = false;
    });
    SelectRow(host, 1);
    EXPECT_EQ(tasks->at, 1u);
    EXPECT_TRUE(IsSelected(host, 1));
}

// Each program's loop sets off that of the other.
TEST(Recordsets, ComeBackWhereTheProgramsOfTwoListsAddThemUp) {
    const auto tasks = MakeTasks();
    CHost first, second;
    constexpr DISPID SelectionChanged = 6;
    const auto addUp = [&tasks, isAdding = false](DISPID event, DISPPARAMS&) mutable {
        if (event != SelectionChanged || std::exchange(isAdding, true)) return;
        tasks->MoveTo(0);
        while (tasks->at < tasks->records.size()) tasks->MoveTo(tasks->at + 1);
        isAdding = false;
    };
    const auto firstSink = first.Listen(addUp), secondSink = second.Listen(addUp);
    for (CHost* host : {&first, &second}) ASSERT_EQ(host->control->put_DataSource(tasks.Get()), S_OK);
    MSG message;  // that somebody clicks with: a loop is known by taking no other
    PostThreadMessageW(GetCurrentThreadId(), WM_APP, 0, 0);
    GetMessageW(&message, nullptr, WM_APP, WM_APP);
    for (const size_t row : {1, 2}) {
        SelectRow(row == 1 ? first : second, static_cast<long>(row));
        EXPECT_EQ(tasks->at, row);
    }
}

// Both lists tell of it again then: that must come to an end.
TEST(Recordsets, AreReadAnewByProgramsThatHearOfTheUsersRow) {
    constexpr DISPID SelectionChanged = 6, FocusChanged = 109;
    constexpr long Requery = 7;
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
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    for (const size_t record : {0, 1}) tasks->MoveTo(record);
    HandleMessages();
    for (const size_t record : {2, 3}) tasks->MoveTo(record);
    HandleMessages();
    EXPECT_EQ(tasks->at, 3u);
}

// As where a program sums up its records and goes: nothing can be read there any more.
TEST(Recordsets, TellOfNoRowOnceTheyAreClosed) {
    CHost host;
    host.Activate();
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    SelectRow(host, 1);
    for (const size_t record : {0, 1, 2, 3}) tasks->MoveTo(record);
    constexpr long Close = 9;
    tasks->state = 0;
    tasks->Tell([&](IRecordsetEvents& sink) { sink.RecordsetChangeComplete(Close, nullptr, nullptr, nullptr); });
    int told = 0;
    constexpr DISPID SelectionChanged = 6;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) { told += event == SelectionChanged; });
    HandleMessages();
    EXPECT_EQ(told, 0);
}

TEST(Recordsets, LeaveOneListAloneWhileAnotherReadsThem) {
    const auto tasks = MakeTasks();
    CHost host, other;
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
    int told = 0;
    constexpr DISPID SelectionChanged = 6;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) { told += event == SelectionChanged; });
    ASSERT_EQ(other.control->put_DataSource(tasks.Get()), S_OK);
    EXPECT_EQ(told, 0);
    tasks->MoveTo(1);
    EXPECT_EQ(told, 1);
}

// Whatever the host does as it hears of a value, that goes to the record and the field for which it was given.
TEST(Recordsets, GetValuesWhereTheyWereGiven) {
    constexpr DISPID Change = 103;
    constexpr long Requery = 7;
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
    constexpr DISPID Change = 103, Error = 104;
    constexpr long Requery = 7, Close = 9;
    const auto tasks = MakeTasks();
    const auto remove = [&](size_t record) {
        tasks->records.erase(tasks->records.begin() + record);
        for (long bookmark = 0; auto& left : tasks->records) left.bookmark = bookmark += 10;
        tasks->MoveTo(0, Requery);
    };
    const auto openOther = [&] {
        tasks->Tell([&](IRecordsetEvents& sink) { sink.RecordsetChangeComplete(Close, nullptr, nullptr, nullptr); });
        for (auto& record : tasks->records) record.values[0] = CVariant(L"Supplier");
    };
    const struct {
        const char* what;
        std::function<void()> act;
        const wchar_t* days;
        int errors;
    } cases[] = {{"another is deleted", [&] { remove(0); }, L"7 9 ", 0},
                 {"its own is deleted", [&] { remove(1); }, L"2 9 ", 1},
                 {"another table is opened", openOther, L"2 5 9 ", 1}};
    for (const auto& [what, act, days, errors] : cases) {
        tasks->records = MakeTasks()->records;
        CHost host;
        ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
        int told = 0;
        bool isHeard = false;
        const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
            told += event == Error;
            if (event == Change && !std::exchange(isHeard, true)) act();
        });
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

TEST(Recordsets, LeaveTheUserInHisRecordAsTheyAreReadAnew) {
    CHost host;
    const auto tasks = MakeTasks();
    ASSERT_EQ(host.control->put_DataSource(tasks.Get()), S_OK);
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
    void ShowDates(HITEM row) {
        items->CellValueToItemBar(CVariant(row), CVariant(0), static_cast<ItemBarPropertyEnum>(GetParam()), key);
        items->CellValueToItemBar(CVariant(row), CVariant(1), ovBarEnd, key);
    }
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
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46019));
    ExpectDates(46000, 46002);
}

TEST_P(BarsOfRecords, FollowWhatIsWrittenElsewhere) {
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
    items->GroupBars(item, key, VARIANT_TRUE, item, next, VARIANT_TRUE, CVariant(), CVariant());
    tasks->refuses = true;
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46010));
    ExpectDates(46000, 46002);
    CVariant start;
    items->get_ItemBar(item, next, ovBarStart, start.Out());
    EXPECT_EQ(VariantToNumber(start), 46003);

    tasks->refuses = false;
    items->RemoveBar(item, key);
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
    tasks->checks = [](const std::vector<CVariant>& values) {
        if (VariantToNumber(values[1]) < VariantToNumber(values[0])) throw ComError(E_FAIL, L"It ends too early.");
    };
    for (const DATE start : {46030, 46010}) {
        items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(start));
        ExpectDates(start, start + 2);
    }
    if (GetParam() != ovBarMoveStart) return;
    PutCell(host, 0, 0, CVariant::Date(46020));
    ExpectDates(46020, 46022);
}

TEST_P(BarsOfRecords, KeepNewDatesWhereTheHostWritesTheRecordMeanwhile) {
    constexpr DISPID Change = 103;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == Change) tasks->FieldChanged();
    });
    items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46001));
    ExpectDates(46001, 46003);
}

// What a program moves as it hears of a value goes back with that: there is nothing to undo.
TEST_P(BarsOfRecords, LeaveNoStepWhereTheyRefuse) {
    constexpr DISPID Change = 103;
    tasks->records.push_back({20, {CVariant(), CVariant()}});
    tasks->MoveTo(0, 7);
    items->get_ItemByIndex(0, &item);
    AddBar(item);
    ShowDates(item);
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_AllowUndoRedo(VARIANT_TRUE);
    tasks->checks = [&](const std::vector<CVariant>&) {
        if (tasks->at == 0) throw ComError(E_FAIL, L"Somebody else has changed it.");
    };
    bool isHeard = false;
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event != Change || std::exchange(isHeard, true)) return;
        items->put_ItemBar(item, key, ovBarMoveStart, CVariant::Date(46010));
    });
    PutCell(host, 1, 0, CVariant::Date(46003));
    ExpectDates(46000, 46002);
    VARIANT_BOOL canUndo = VARIANT_TRUE;
    chart->get_CanUndo(&canUndo);
    EXPECT_EQ(canUndo, VARIANT_FALSE);
}

// Its record waits until the host is done with the task's, and the recordset stays there.
TEST_P(BarsOfRecords, TakeThePhaseAlong) {
    tasks->records.push_back({20, tasks->records[0].values});
    tasks->MoveTo(0, 7);
    HITEM phase = 0;
    items->get_ItemByIndex(0, &item);
    items->get_ItemByIndex(1, &phase);
    for (const HITEM row : {item, phase}) {
        AddBar(row);
        ShowDates(row);
    }
    items->DefineSummaryBars(phase, key, item, key);
    tasks->MoveTo(0);

    tasks->editMode = 1;
    tasks->records[0].values[1] = CVariant::Date(46009);
    tasks->FieldChanged();
    EXPECT_EQ(VariantToNumber(tasks->records[1].values[1]), 46002);
    tasks->editMode = 0;
    tasks->Complete(3);
    EXPECT_EQ(VariantToNumber(tasks->records[1].values[1]), 46009);
    EXPECT_EQ(tasks->at, 0u);
    ExpectDates(46000, 46009);
}
