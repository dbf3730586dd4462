// Three tasks of a database in a list, and what tests do and see there.
#pragma once

#include <gtest/gtest.h>

#include "control/host.h"
#include "control/recordset_double.h"

// Attribute bits that mark a field as open to change. MakeTasks gives Writable to the fields of an
// ADO recordset and WritableInDao to those of a DAO one.
inline constexpr long Writable = 0x4, WritableInDao = 0x20;

// What hosts hear, and why the library tells of a change.
inline constexpr DISPID AddItem = 1, SelectionChanged = 6, Change = 103, Error = 104, ValidateValue = 105,
                        FocusChanged = 109, EditClose = 111;
inline constexpr long AddNew = 1, Delete = 2, Update = 3, Requery = 7;

// The two libraries number the type of a text field differently, 202 against 10, while Days has
// type 3 in both.
inline ComPtr<CRecordsetDouble> MakeTasks(bool isAdo = true) {
    const long text = isAdo ? 202 : 10, writable = isAdo ? Writable : WritableInDao;
    auto tasks = MakeObject<CRecordsetDouble>(
        isAdo, std::vector<CRecordsetDouble::Field>{{L"Name", text, writable}, {L"Days", 3, writable}});
    tasks->records = {{10, {CVariant(L"Plan"), CVariant(2)}},
                      {20, {CVariant(L"Dig"), CVariant(5)}},
                      {30, {CVariant(L"Build"), CVariant(9)}}};
    return tasks;
}

inline ComPtr<CRecordsetDouble> BindTasks(CHost& host, bool isAdo = true) {
    auto tasks = MakeTasks(isAdo);
    Check(host.control->put_DataSource(tasks.Get()));
    return tasks;
}

// All cells, as "Plan 2, Dig 5".
inline std::wstring Rows(CHost& host) {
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

// Items are named by handle, not by position, so the helpers below look up the handle anew for
// each call. It stays 0 if the list gives none for that row.
inline HITEM RowAt(CHost& host, long row) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    HITEM item = 0;
    items->get_ItemByIndex(row, &item);
    return item;
}

inline void PutCell(CHost& host, long row, long column, const CVariant& value) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    // A refused value counts as a failure here, so this helper serves only for changes that must
    // succeed.
    EXPECT_EQ(items->put_CellValue(CVariant(RowAt(host, row)), CVariant(column), value), S_OK);
}

inline void SelectRow(CHost& host, long row) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    items->put_SelectItem(RowAt(host, row), VARIANT_TRUE);
}

inline bool IsSelected(CHost& host, long row) {
    ComPtr<IItems> items;
    host.control->get_Items(&items);
    VARIANT_BOOL isSelected = VARIANT_FALSE;
    items->get_SelectItem(RowAt(host, row), &isSelected);
    return isSelected;
}

// By a program, as the library tells of it.
inline void BeginTask(CRecordsetDouble& tasks) {
    // The record has to be there before MoveTo(3) can reach it. Index 3 fits only the three
    // records of MakeTasks, at 0 to 2. The edit mode is still 2 when AddNew is told, and AddTask
    // sets it to 0 before it tells of Update.
    tasks.records.push_back({40, {CVariant(L"Paint"), CVariant(1)}});
    tasks.editMode = 2;
    tasks.MoveTo(3);
    tasks.Complete(AddNew);
}

inline void AddTask(CRecordsetDouble& tasks) {
    BeginTask(tasks);
    tasks.editMode = 0;
    tasks.Complete(Update);
}

// Handles what is queued and returns without waiting for more. Keys aren't translated, so a queued
// key press brings no character message.
inline void HandleMessages() {
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
}
