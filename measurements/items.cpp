// Filling, asking, walking and emptying the tree of items, beside the system's own list and tree views.
#include <windows.h>

#include <commctrl.h>

#include <algorithm>
#include <cstdio>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "control/trovel.h"
#include "memory.h"
#include "model/check_states.h"
#include "model/columns.h"
#include "model/items.h"
#include "model/list_filter.h"
#include "model/list_owner.h"
#include "model/sorter.h"
#include "platform/text_order.h"
#include "rounds.h"

namespace {

// Times each operation with 50,000 and with 100,000 items and prints both times with their ratio:
// about 2 means that the work grows with the count, about 4 that it grows with its square. Most
// operations go through Measure, which prepares a new list before the timed work. Filling is cut
// into steps of 500 rows, and sorting has runners of its own, so that each can stand beside a
// rival given the same texts. Those texts come from TextOf, which keeps them for the whole run.
constexpr int Few = 50000, Many = 100000, Columns = 5;
constexpr int Rounds = 5, RowsOfStep = 500;

void PrintRow(const char* what, double few, double many) {
    // A time of zero gives the ratio 0 instead of a division by zero.
    printf("%-46s %10.1f %10.1f %8.2f\n", what, few, many, few > 0 ? many / few : 0);
}

// Made once: only the filling is to be measured.
const CVariant& TextOf(int row, int column) {
    // Built by the first call and kept until the program ends, so references and views into it
    // stay valid.
    static const std::vector<CVariant> texts = [] {
        std::vector<CVariant> made;
        for (int i = 0; i < Many * Columns; i++) {
            // Five texts a row: index 12 is row 2, column 2, "Task 2.2". The lookup below reverses
            // this and checks no range, so the row must stay below Many and the column below
            // Columns.
            made.emplace_back(L"Task " + std::to_wstring(i / Columns) + L"." + std::to_wstring(i % Columns));
        }
        return made;
    }();
    return texts[row * Columns + column];
}

// Items are built on the other three members, so they are declared last and destroyed first.
struct List {
    IListOwner owner;
    CHandleTable handles;
    CWindowListColumns columns{owner};
    CWindowListItems items{columns, handles, owner};

    explicit List(int columnCount) {
        for (int i = 0; i < columnCount; i++) columns.NewColumn(L"Column");
    }

    void AddRow(int row) {
        CWindowListItem* item = items.InsertItem(nullptr);
        // Fills as many cells as there are columns. More than five would read the texts of the
        // next row.
        for (int column = 0; column < columns.GetCount(); column++) {
            item->GetCell(column)->PutValue(TextOf(row, column));
        }
    }

    void Fill(int count) {
        for (int row = 0; row < count; row++) AddRow(row);
    }

    // A hundred items under each item of the first level, all of them shown.
    void FillTree(int count) {
        CWindowListItem* parent = nullptr;
        for (int row = 0; row < count; row++) {
            // Rows 0, 101, 202 and so on become parents, so there is a parent before the first
            // child. With 50,000 rows the last parent is row 49,995, and only four children are
            // left for it. No cell gets a value.
            if (row % 101 == 0) {
                parent = items.InsertItem(nullptr);
                items.Expand(*parent, true);
            } else {
                items.InsertItem(parent);
            }
        }
    }
};

// Both functions are plain pointers, so the lambdas passed here cannot capture anything; what they
// need comes from the list and the count.
void Measure(const char* what, void (*prepare)(List&, int), void (*work)(List&, int)) {
    const auto with = [&](int count) {
        return Runner{[=]() -> Step {
            // Each start makes a new list, so work that empties or reorders it does not spoil the
            // next round. It is shared because a Step has to be copyable.
            const auto list = std::make_shared<List>(Columns);
            prepare(*list, count);
            return [=](int) { work(*list, count); };
        }};
    };
    const std::vector<double> times = BestTimes(Rounds, {with(Few), with(Many)});
    PrintRow(what, times[0], times[1]);
}

// `start` gives what adds a row.
Runner Filling(int count, std::function<std::function<void(int)>()> start) {
    // Calling `start` here makes the new container outside the steps, so only adding rows is left
    // to them.
    return {[=]() -> Step {
                return [add = start()](int step) {
                    // Step 3 adds rows 1500 to 1999. The count must be a multiple of 500, or the
                    // last rows would never be added.
                    for (int row = step * RowsOfStep; row < (step + 1) * RowsOfStep; row++) add(row);
                };
            },
            count / RowsOfStep};
}

Runner FillModel(int columnCount, int count) {
    return Filling(count, [=] { return [list = std::make_shared<List>(columnCount)](int row) { list->AddRow(row); }; });
}

// As a program does it: through the interfaces of a control.
Runner FillControl(int columnCount, int count) {
    return Filling(count, [=] {
        const auto control = MakeObject<CTrovel>();
        ComPtr<IColumns> columns;
        ComPtr<IItems> items;
        control->get_Columns(&columns);
        control->get_Items(&items);
        // The column handed back goes into a temporary that lasts until the end of the statement.
        for (int i = 0; i < columnCount; i++) columns->Add(CBstr(L"Column").Get(), CVariant().Out());
        // Stays in force over all steps until the row count - 1 is added. What EndUpdate has to
        // catch up on is thus part of the last step's time.
        control->BeginUpdate();
        return [=](int row) {
            HITEM item;
            // The new item comes with its first text; the others are set one call at a time,
            // addressed by the item's handle and the column.
            items->AddItem(TextOf(row, 0), &item);
            for (int column = 1; column < columnCount; column++) {
                items->put_CellValue(CVariant(item), CVariant(column), TextOf(row, column));
            }
            if (row == count - 1) control->EndUpdate();
        };
    });
}

// A window of the system that is filled without being drawn.
std::shared_ptr<HWND__> MakeWindow(const wchar_t* kind, DWORD style) {
    const HWND window = CreateWindowExW(0, kind, L"", style, 0, 0, 600, 400, nullptr, nullptr, nullptr, nullptr);
    SendMessageW(window, WM_SETREDRAW, FALSE, 0);
    // The window is destroyed with the last copy of the pointer, that is when the closure that
    // fills it goes. This has to happen on the thread that created the window.
    return {window, DestroyWindow};
}

Runner FillListView(int count) {
    return Filling(count, [] {
        const auto window = MakeWindow(WC_LISTVIEWW, LVS_REPORT);
        for (int column = 0; column < Columns; column++) {
            LVCOLUMNW header{};
            header.mask = LVCF_WIDTH;
            header.cx = 100;
            SendMessageW(window.get(), LVM_INSERTCOLUMNW, column, reinterpret_cast<LPARAM>(&header));
        }
        return [=](int row) {
            for (int column = 0; column < Columns; column++) {
                LVITEMW item{};
                item.mask = LVIF_TEXT;
                item.iItem = row;
                item.iSubItem = column;
                item.pszText = TextOf(row, column).Get().bstrVal;
                // The system's list view inserts an item only by its first column, so column 0
                // creates the row and the others set texts in it. Column 0 must therefore come
                // first.
                SendMessageW(window.get(), column ? LVM_SETITEMW : LVM_INSERTITEMW, 0, reinterpret_cast<LPARAM>(&item));
            }
        };
    });
}

Runner FillTreeView(int count) {
    return Filling(count, [] {
        return [window = MakeWindow(WC_TREEVIEWW, 0)](int row) {
            // The zeroed structure leaves the parent null, which puts each item at the root.
            TVINSERTSTRUCTW insert{};
            insert.hInsertAfter = TVI_LAST;
            insert.item.mask = TVIF_TEXT;
            insert.item.pszText = TextOf(row, 0).Get().bstrVal;
            SendMessageW(window.get(), TVM_INSERTITEMW, 0, reinterpret_cast<LPARAM>(&insert));
        };
    });
}

void MeasureFilling() {
    // Builds the texts now, as otherwise the first runner to ask for one would pay for all of
    // them.
    TextOf(0, 0);
    // The runners come in pairs, few before many: names[i] belongs to times[2i] and times[2i + 1].
    // A new pair needs its name at the same place.
    const std::vector<double> times = BestTimes(
        Rounds, {FillModel(Columns, Few), FillModel(Columns, Many), FillControl(Columns, Few),
                 FillControl(Columns, Many), FillListView(Few), FillListView(Many), FillModel(1, Few),
                 FillModel(1, Many), FillControl(1, Few), FillControl(1, Many), FillTreeView(Few), FillTreeView(Many)});
    const char* const names[] = {"fill, 5 texts each", "  through automation", "  the system's list view",
                                 "fill, 1 text each",  "  through automation", "  the system's tree view"};
    for (size_t i = 0; i < std::size(names); i++) PrintRow(names[i], times[i * 2], times[i * 2 + 1]);
}

// By a column of texts in no order, beside a plain sort of the same texts, for which keys are made once too.
void MeasureSorting() {
    const auto shuffled = [](int count) {
        std::vector<std::wstring_view> texts;
        for (int row = 0; row < count; row++) texts.push_back(ViewOf(TextOf(row, 0).Get().bstrVal));
        // The fixed seed gives the same disorder in each call, so both sorts and all rounds face
        // the same task.
        std::ranges::shuffle(texts, std::mt19937(1));
        return texts;
    };
    const auto ours = [&](int count) {
        return Runner{[=]() -> Step {
            const auto list = std::make_shared<List>(Columns);
            for (const auto text : shuffled(count))
                list->items.InsertItem(nullptr)->GetCell(0)->PutValue(CVariant(text));
            return [=](int) { SortTree(list->items, {{0, true}}); };
        }};
    };
    const auto plain = [&](int count) {
        return Runner{[=]() -> Step {
            const std::vector<std::wstring_view> views = shuffled(count);
            // The step owns its texts and sorts only pairs that point to them. They stay in their
            // shuffled order, so each run does the full work again, including the making of keys.
            return [texts = std::vector<std::wstring>(views.begin(), views.end())](int) {
                std::vector<std::pair<std::string, const std::wstring*>> keyed;
                for (const std::wstring& text : texts) {
                    // The reference holds only until the next emplace_back, which may move the
                    // pairs, so the key is completed at once.
                    std::string& key = keyed.emplace_back(std::string(), &text).first;
                    AppendSortKey(key, text, NORM_IGNORECASE | SORT_STRINGSORT);
                }
                // Compares the bytes of the keys only. Texts with equal keys keep their order.
                std::ranges::stable_sort(keyed, {}, &std::pair<std::string, const std::wstring*>::first);
            };
        }};
    };
    const std::vector<double> times = BestTimes(Rounds, {ours(Few), ours(Many), plain(Few), plain(Many)});
    PrintRow("sort by a column of texts", times[0], times[1]);
    PrintRow("  std::stable_sort of the same texts", times[2], times[3]);
}

void MeasureMemory() {
    List list(Columns);
    // Taken after the columns exist, so the difference holds only items and cells.
    const size_t before = PrivateBytes();
    for (int row = 0; row < Many; row++) {
        CWindowListItem* item = list.items.InsertItem(nullptr);
        // Numbers rather than texts, so that no string memory is counted.
        for (int column = 0; column < Columns; column++) item->GetCell(column)->PutValue(CVariant(row + column));
    }
    printf("%-46s %10s %10.0f\n", "bytes for an item with 5 numbers", "", double(PrivateBytes() - before) / Many);
}

}  // namespace

int main() {
    // Registers the classes of the system's list and tree views, without which MakeWindow could
    // not create them.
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
                // Only 100 different values, so 500 to 1000 items tie on the first key and the
                // second has to decide. For that, 7919 shares no factor with either count and
                // gives each item a number of its own.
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
            // Grouping and undoing it are timed together.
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
        // The walk itself is the work, so the body is empty. The loop ends at the null after the
        // last item.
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
    Measure(
        "give a tenth of the items another parent", [](List& list, int count) { list.Fill(count); },
        [](List& list, int count) {
            CWindowListItem* parent = list.items.GetFirstItem();
            // Takes items 7, 14 and so on, from the highest down to 7: 70,000 is the highest of
            // 100,000. Zero is left out.
            for (int i = count / 10; i > 0; i--) {
                list.items.SetParent(*list.items.GetItemAt(i * 7), parent);
                // Asked after each move, so that the price of correct positions in between is
                // counted, not just one update at the end.
                list.items.Rows().RowOf(*parent);
            }
        });
    Measure(
        "put each item first", [](List& list, int count) { list.Fill(count); },
        [](List& list, int) {
            for (CWindowListItem* item : list.items.Storage()) list.items.SetChildPosition(*item, 0);
        });
    Measure("collapse each item, the last first", fill, [](List& list, int) {
        // Walks a copy of the pointers backwards, so children are collapsed before the parent they
        // belong to.
        const std::vector<CWindowListItem*> items = list.items.Storage().Elements();
        for (auto item = items.rbegin(); item != items.rend(); ++item) {
            list.items.Expand(**item, false);
            list.items.Rows().RowOf(**item);
        }
    });
    Measure(
        "change the data of each item, all the same",
        [](List& list, int count) {
            for (int i = 0; i < count; i++) list.items.InsertItem(nullptr, CVariant(0));
            // One lookup before the clock starts, so that the index has been used once when the
            // data begin to change.
            list.items.DataIndex().Find(CVariant(1), 0);
        },
        [](List& list, int) {
            // All items begin with the same value and end with another, so the index has to cope
            // with thousands of equal entries on both sides.
            for (CWindowListItem* item : list.items.Storage()) item->SetData(CVariant(1));
        });
    Measure(
        "check each button of a radio column",
        [](List& list, int count) {
            list.columns.GetColumn(0)->defaults.Set(ovCellHasRadioButton, CVariant(true));
            list.Fill(count);
        },
        [](List& list, int) {
            for (CWindowListItem* item : list.items.Storage()) SetCheckState(*item->GetCell(0), 1);
        });
    Measure(
        "filter by 1000 names",
        [](List& list, int count) {
            list.Fill(count);
            CColumnFilter& filter = list.columns.GetColumn(0)->filter;
            std::wstring names;
            // Joins "Task 0.0|Task 1.0" up to "Task 999.0", with no separator before the first.
            // The number of names is the same for both counts; only the items to test double.
            for (int i = 0; i < 1000; i++) names += (i ? L"|" : L"") + std::wstring(ViewOf(TextOf(i, 0).Get().bstrVal));
            filter.SetType(ovFilter);
            filter.SetText(names);
        },
        [](List& list, int) {
            // Made inside the timed part, so taking over the column's filter text counts as well.
            CListFilter filter(list.columns, list.items);
            filter.TakeFilters();
            filter.ChooseItems();
        });
    Measure("position of each item", fill, [](List& list, int) {
        // Nothing changes between the questions, unlike the next measurement, where an insertion
        // precedes each one.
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
            // With five items left this takes index 2, then 2, 1, 1 and 0. The null for an empty
            // list ends the loop.
            while (CWindowListItem* item = list.items.GetItemAt(list.items.GetItemCount() / 2))
                list.items.RemoveItem(*item);
        });
    Measure(
        "remove all", [](List& list, int count) { list.Fill(count); },
        [](List& list, int) { list.items.RemoveAllItems(); });
}
