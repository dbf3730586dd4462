// Filling the control from an array of the host and reading it back, beside a call for each value.
#include <chrono>
#include <cstdio>
#include <functional>
#include <string>

#include "control/trovel.h"
#include "platform/com/safe_array.h"

namespace {

constexpr int Few = 50000, Many = 100000, Columns = 5;

double Milliseconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

CVariant MakeTable(ULONG rows) {
    CVariant table = MakeArray(VT_VARIANT, {Columns, rows});
    const CArrayData data(ArrayOf(table));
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
    const ULONG rows = ArrayOf(table)->rgsabound[0].cElements;
    control.BeginUpdate();
    for (ULONG row = 0; row < rows; row++) {
        const VARIANT* values = data.As<VARIANT>() + row * Columns;
        HITEM item = 0;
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
    printf("%-32s %10d %10d\n", "milliseconds for as many items", Few, Many);
    double calls[2], put[2], get[2];
    for (int i : {0, 1}) {
        CVariant table = MakeTable(i ? Many : Few), read;
        VARIANT given = table.Get();
        const auto byCalls = MakeControl(), byArray = MakeControl();
        calls[i] = Milliseconds([&] { FillByCalls(*byCalls.Get(), table); });
        put[i] = Milliseconds([&] { byArray->PutItems(&given, CVariant::Missing()); });
        get[i] = Milliseconds([&] { byArray->GetItems(CVariant::Missing(), read.Out()); });
    }
    printf("%-32s %10.1f %10.1f\n", "a call for each value", calls[0], calls[1]);
    printf("%-32s %10.1f %10.1f\n", "PutItems", put[0], put[1]);
    printf("%-32s %10.1f %10.1f\n", "GetItems", get[0], get[1]);
}
