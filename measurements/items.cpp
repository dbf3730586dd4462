// Filling, asking, walking and emptying the tree of items, beside the system's own list and tree views.
#include <windows.h>

#include <commctrl.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <random>
#include <string>
#include <vector>

#include "control/trovel.h"
#include "model/check_states.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "model/sorter.h"

namespace {

constexpr int Few = 50000, Many = 100000, Columns = 5;

double Milliseconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void PrintRow(const char* what, double few, double many) {
    printf("%-46s %10.1f %10.1f %8.2f\n", what, few, many, few > 0 ? many / few : 0);
}

// What the process has taken for itself; the heap takes it in large steps.
size_t PrivateBytes() {
    size_t total = 0;
    MEMORY_BASIC_INFORMATION region;
    for (char* at = nullptr; VirtualQuery(at, &region, sizeof(region)); at += region.RegionSize) {
        if (region.State == MEM_COMMIT && region.Type == MEM_PRIVATE) total += region.RegionSize;
    }
    return total;
}

std::wstring TextOf(int row, int column) {
    return L"Task " + std::to_wstring(row) + L"." + std::to_wstring(column);
}

struct List {
    IListOwner owner;
    CHandleTable handles;
    CWindowListColumns columns{owner};
    CWindowListItems items{columns, handles, owner};

    explicit List(int columnCount) {
        for (int i = 0; i < columnCount; i++) columns.NewColumn(L"Column");
    }

    void Fill(int count) {
        const int columnCount = columns.GetCount();
        for (int row = 0; row < count; row++) {
            CWindowListItem* item = items.InsertItem(nullptr);
            for (int column = 0; column < columnCount; column++) {
                item->GetCell(column)->PutValue(CVariant(TextOf(row, column)));
            }
        }
    }

    // A hundred items under each item of the first level, all of them shown.
    void FillTree(int count) {
        CWindowListItem* parent = nullptr;
        for (int row = 0; row < count; row++) {
            if (row % 101 == 0) {
                parent = items.InsertItem(nullptr);
                items.Expand(*parent, true);
            } else {
                items.InsertItem(parent);
            }
        }
    }
};

void Measure(const char* what, void (*prepare)(List&, int), void (*work)(List&, int)) {
    double time[2];
    for (int i : {0, 1}) {
        const int count = i ? Many : Few;
        List list(Columns);
        prepare(list, count);
        time[i] = Milliseconds([&] { work(list, count); });
    }
    PrintRow(what, time[0], time[1]);
}

// As a program does it: through the interfaces of a control.
double FillControl(int columnCount, int count) {
    auto control = MakeObject<CTrovel>();
    ComPtr<IColumns> columns;
    ComPtr<IItems> items;
    control->get_Columns(&columns);
    control->get_Items(&items);
    for (int i = 0; i < columnCount; i++) columns->Add(CBstr(L"Column").Get(), CVariant().Out());
    return Milliseconds([&] {
        control->BeginUpdate();
        for (int row = 0; row < count; row++) {
            HITEM item;
            items->AddItem(CVariant(TextOf(row, 0)), &item);
            for (int column = 1; column < columnCount; column++) {
                items->put_CellValue(CVariant(item), CVariant(column), CVariant(TextOf(row, column)));
            }
        }
        control->EndUpdate();
    });
}

double FillListView(int count) {
    HWND window = CreateWindowExW(0, WC_LISTVIEWW, L"", LVS_REPORT, 0, 0, 600, 400, nullptr, nullptr, nullptr, nullptr);
    for (int column = 0; column < Columns; column++) {
        LVCOLUMNW header{};
        header.mask = LVCF_WIDTH;
        header.cx = 100;
        SendMessageW(window, LVM_INSERTCOLUMNW, column, reinterpret_cast<LPARAM>(&header));
    }
    SendMessageW(window, WM_SETREDRAW, FALSE, 0);
    const double time = Milliseconds([&] {
        for (int row = 0; row < count; row++) {
            for (int column = 0; column < Columns; column++) {
                LVITEMW item{};
                item.mask = LVIF_TEXT;
                item.iItem = row;
                item.iSubItem = column;
                item.pszText = const_cast<wchar_t*>(TextOf(row, column).c_str());
                SendMessageW(window, column ? LVM_SETITEMW : LVM_INSERTITEMW, 0, reinterpret_cast<LPARAM>(&item));
            }
        }
    });
    DestroyWindow(window);
    return time;
}

double FillTreeView(int count) {
    HWND window = CreateWindowExW(0, WC_TREEVIEWW, L"", 0, 0, 0, 600, 400, nullptr, nullptr, nullptr, nullptr);
    SendMessageW(window, WM_SETREDRAW, FALSE, 0);
    const double time = Milliseconds([&] {
        TVINSERTSTRUCTW insert{};
        insert.hInsertAfter = TVI_LAST;
        insert.item.mask = TVIF_TEXT;
        for (int row = 0; row < count; row++) {
            insert.item.pszText = const_cast<wchar_t*>(TextOf(row, 0).c_str());
            SendMessageW(window, TVM_INSERTITEMW, 0, reinterpret_cast<LPARAM>(&insert));
        }
    });
    DestroyWindow(window);
    return time;
}

void MeasureFilling() {
    TextOf(0, 0);
    const auto fill = [](int columns, int count) {
        List list(columns);
        return Milliseconds([&] { list.Fill(count); });
    };
    PrintRow("fill, 5 texts each", fill(Columns, Few), fill(Columns, Many));
    PrintRow("  through automation", FillControl(Columns, Few), FillControl(Columns, Many));
    PrintRow("  the system's list view", FillListView(Few), FillListView(Many));
    PrintRow("fill, 1 text each", fill(1, Few), fill(1, Many));
    PrintRow("  through automation", FillControl(1, Few), FillControl(1, Many));
    PrintRow("  the system's tree view", FillTreeView(Few), FillTreeView(Many));
}

// By a column of texts in no order, beside a plain sort of the same texts with the same comparison.
void MeasureSorting() {
    double ours[2], plain[2];
    for (int i : {0, 1}) {
        std::vector<std::wstring> texts;
        for (int row = 0; row < (i ? Many : Few); row++) texts.push_back(TextOf(row, 0));
        std::ranges::shuffle(texts, std::mt19937(1));
        List list(Columns);
        for (const std::wstring& text : texts) list.items.InsertItem(nullptr)->GetCell(0)->PutValue(CVariant(text));
        ours[i] = Milliseconds([&] { SortTree(list.items, {{0, true}}); });
        plain[i] = Milliseconds([&] {
            std::ranges::stable_sort(texts, [](const std::wstring& a, const std::wstring& b) {
                return CompareStringEx(LOCALE_NAME_USER_DEFAULT, NORM_IGNORECASE | SORT_STRINGSORT, a.data(),
                                       static_cast<int>(a.size()), b.data(), static_cast<int>(b.size()), nullptr,
                                       nullptr, 0) == CSTR_LESS_THAN;
            });
        });
    }
    PrintRow("sort by a column of texts", ours[0], ours[1]);
    PrintRow("  std::stable_sort of the same texts", plain[0], plain[1]);
}

void MeasureMemory() {
    List list(Columns);
    const size_t before = PrivateBytes();
    for (int row = 0; row < Many; row++) {
        CWindowListItem* item = list.items.InsertItem(nullptr);
        for (int column = 0; column < Columns; column++) item->GetCell(column)->PutValue(CVariant(row + column));
    }
    printf("%-46s %10s %10.0f\n", "bytes for an item with 5 numbers", "", double(PrivateBytes() - before) / Many);
}

}  // namespace

int main() {
    InitCommonControls();
    MeasureMemory();  // first: later the heap has free memory to reuse
    printf("%-46s %10d %10d %8s\n", "milliseconds for as many items", Few, Many, "ratio");
    MeasureFilling();
    MeasureSorting();

    const auto fill = [](List& list, int count) { list.FillTree(count); };
    Measure("ItemByIndex and IsValidItem", fill, [](List& list, int count) {
        for (int i = 0; i < count; i++) list.items.IsValidItem(list.items.GetItemAt(i)->GetHandle());
    });
    Measure(
        "sort by two columns, one of numbers",
        [](List& list, int count) {
            list.Fill(count);
            list.columns.GetColumn(1)->sortType = SortNumeric;
            for (CWindowListItem* item : list.items.Storage()) {
                item->GetCell(0)->PutValue(CVariant(list.items.IndexOf(*item) % 100));
                item->GetCell(1)->PutValue(CVariant(list.items.IndexOf(*item) * 7919 % count));
            }
        },
        [](List& list, int) {
            SortTree(list.items, {{0, true}, {1, false}});
        });
    Measure(
        "group by a column and back",
        [](List& list, int count) {
            list.Fill(count);
            for (CWindowListItem* item : list.items.Storage()) {
                item->GetCell(1)->PutValue(CVariant(list.items.IndexOf(*item) % 100));
            }
            list.items.SortKeys().SetSingleSort(false);
            list.items.SortKeys().Add(1);
        },
        [](List& list, int) {
            list.items.Groups().Enable(true);
            list.items.Groups().Enable(false);
        });
    Measure(
        "select all",
        [](List& list, int count) {
            list.FillTree(count);
            list.items.Selection().SetSingleSel(false);
        },
        [](List& list, int) { list.items.Selection().SelectAll(); });
    Measure("walk in display order", fill, [](List& list, int) {
        for (CWindowListItem* at = list.items.GetFirstItem(); at; at = GetNextVisible(*at)) {
        }
    });
    Measure(
        "FindItemData for each item",
        [](List& list, int count) {
            for (int i = 0; i < count; i++) list.items.InsertItem(nullptr, CVariant(i));
        },
        [](List& list, int count) {
            for (int i = 0; i < count; i++) list.items.DataIndex().Find(CVariant(i), 0);
        });
    Measure(
        "check each box, with partial checks",
        [](List& list, int count) {
            list.columns.GetColumn(0)->partialCheck = true;
            list.columns.GetColumn(0)->defaults.Set(ovCellHasCheckBox, CVariant(true));
            list.FillTree(count);
        },
        [](List& list, int) {
            for (CWindowListItem* item : list.items.Storage()) SetCheckState(*item->GetCell(0), 1);
        });
    Measure("position of each item", fill, [](List& list, int) {
        for (CWindowListItem* item : list.items.Storage()) list.items.Rows().RowOf(*item);
    });
    Measure(
        "position after each insertion", [](List&, int) {},
        [](List& list, int count) {
            for (int i = 0; i < count; i++) list.items.Rows().RowOf(*list.items.InsertItem(nullptr));
        });
    Measure(
        "remove one by one, always the first", [](List& list, int count) { list.Fill(count); },
        [](List& list, int) {
            while (CWindowListItem* item = list.items.GetItemAt(0)) list.items.RemoveItem(*item);
        });
    Measure(
        "remove one by one, from the middle", [](List& list, int count) { list.Fill(count); },
        [](List& list, int) {
            while (CWindowListItem* item = list.items.GetItemAt(list.items.GetItemCount() / 2))
                list.items.RemoveItem(*item);
        });
    Measure(
        "remove all", [](List& list, int count) { list.Fill(count); },
        [](List& list, int) { list.items.RemoveAllItems(); });
}
