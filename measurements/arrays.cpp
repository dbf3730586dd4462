// Filling the control from an array of the host and reading it back, beside a call for each value.
#include <cstdio>
#include <string>

#include "control/trovel.h"
#include "platform/com/safe_array.h"
#include "rounds.h"

namespace {

// FillByCalls makes Columns calls for a row, one AddItem and four put_CellValue, so Few rows cost
// 250,000 calls and Many 500,000.
constexpr int Few = 50000, Many = 100000, Columns = 5, Rounds = 7;

// Rows are the last dimension, so the values of one row lie side by side: row 2, column 3 is
// element 2 * 5 + 3 = 13 and holds "Task 13". FillByCalls relies on this order.
CVariant MakeTable(ULONG rows) {
    CVariant table = MakeArray(VT_VARIANT, {Columns, rows});
    const CArrayData data(ArrayOf(table));
    // Detach hands the string to the array; otherwise the temporary would free it at the end of
    // the statement.
    for (ULONG i = 0; i < rows * Columns; i++) data.As<VARIANT>()[i] = CVariant(L"Task " + std::to_wstring(i)).Detach();
    return table;
}

ComPtr<CTrovel> MakeControl() {
    auto control = MakeObject<CTrovel>();
    ComPtr<IColumns> columns;
    control->get_Columns(&columns);
    for (int i = 0; i < Columns; i++) {
        CVariant column;
        columns->Add(CBstr(L"Column").Get(), column.Out());
    }
    return control;
}

void FillByCalls(CTrovel& control, const VARIANT& table) {
    ComPtr<IItems> items;
    control.get_Items(&items);
    const CArrayData data(ArrayOf(table));
    // A SAFEARRAY stores its bounds from the last dimension to the first, so bound 0 counts the
    // rows.
    const ULONG rows = ArrayOf(table)->rgsabound[0].cElements;
    control.BeginUpdate();
    for (ULONG row = 0; row < rows; row++) {
        const VARIANT* values = data.As<VARIANT>() + row * Columns;
        HITEM item = 0;
        // This fills column 0, which is why the loop below starts at 1.
        items->AddItem(values[0], &item);
        for (int column = 1; column < Columns; column++) {
            items->put_CellValue(CVariant(item), CVariant(column), values[column]);
        }
    }
    control.EndUpdate();
}

}  // namespace

int main() {
    OleInitialize(nullptr);
    const CVariant tables[] = {MakeTable(Few), MakeTable(Many)};
    const struct {
        const char* name;
        bool isFilled;
        void (*work)(CTrovel& control, const VARIANT& table);
    } ways[] = {
        {"a call for each value", false, FillByCalls},
        {"PutItems", false,
         [](CTrovel& control, const VARIANT& table) {
             // PutItems takes a pointer to a VARIANT that is not const. The copy is shallow and
             // must not be cleared, as the table still owns the array.
             VARIANT given = table;
             control.PutItems(&given, CVariant::Missing());
         }},
        {"GetItems", true,
         [](CTrovel& control, const VARIANT&) { control.GetItems(CVariant::Missing(), CVariant().Out()); }},
    };
    std::vector<Runner> runners;
    for (const auto& way : ways) {
        for (const CVariant& table : tables) {
            // Both captured references name elements of arrays in main, so they stay valid after
            // the loops. The step shares ownership of its control.
            runners.push_back({[&]() -> Step {
                const auto control = MakeControl();
                if (way.isFilled) FillByCalls(*control.Get(), table);
                return [&, control](int) { way.work(*control.Get(), table); };
            }});
        }
    }
    const std::vector<double> times = BestTimes(Rounds, runners);
    printf("%-32s %10d %10d\n", "milliseconds for as many items", Few, Many);
    for (size_t i = 0; i < std::size(ways); i++) {
        // The runners went in way by way, Few before Many: PutItems is way 1 and has times[2] and
        // times[3].
        printf("%-32s %10.1f %10.1f\n", ways[i].name, times[2 * i], times[2 * i + 1]);
    }
}
