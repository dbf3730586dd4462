// Formulas against the same work written in C++ over VARIANTs.
#include <array>
#include <cstdio>
#include <vector>

#include "expression/general_expression.h"
#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "rounds.h"

namespace {

// Prints the nanoseconds a formula takes for one row, the same for a C++ function that does its
// work, and the ratio. Each formula is built once and then evaluated row by row through Cells,
// while the function reads the row itself. Both run in the same loop of ForEachRow, so only the
// work on a row differs. Nothing compares the two results: a changed formula needs the same change
// in its function.
constexpr int kRounds = 1000;
constexpr int kRows = 1000;

using Row = std::array<CVariant, 3>;

// Lets a formula read one row, with ids as indexes into it. It holds only a reference, so the row
// must outlive it.
struct Cells final : EXPR::IVariables {
    explicit Cells(const Row& row) : row(row) {}

    bool Read(long id, EXPR::CComVariantExpression& value) override {
        // The cast also catches negative ids: -1 becomes 4294967295, which is not below 3.
        if (static_cast<unsigned long>(id) >= row.size()) return false;
        value.Lend(row[id]);
        return true;
    }

    const Row& row;
};

double NumberOf(const VARIANT& value) { return value.vt == VT_R8 ? value.dblVal : VariantToNumber(value, 0); }

// A plain VARIANT that the system clears, so that the yardstick stays what it is when our own classes get faster.
struct Result : VARIANT {
    explicit Result(double number) {
        VariantInit(this);
        vt = VT_R8;
        dblVal = number;
    }
    ~Result() { VariantClear(this); }
    // A copy would clear the same contents twice. Functions can still return a Result, because it
    // is built in place.
    Result(const Result&) = delete;
    Result& operator=(const Result&) = delete;
};

// The first row gives 0.5 * 2.5 + 2 = 3.25.
Result Calculate(const Row& row) { return Result(NumberOf(row[0]) * NumberOf(row[1]) + 2); }

Result BeginsWithA(const Row& row) {
    // Looks into the cell's own string without copying it. A cell that holds no string counts as
    // empty text and gives 0.
    const std::wstring_view text = row[2].Type() == VT_BSTR ? ViewOf(row[2].Get().bstrVal) : std::wstring_view();
    return Result(text.starts_with(L'a') || text.starts_with(L'A') ? 1.0 : 0.0);
}

template <class Work>
Runner ForEachRow(const std::vector<Row>& rows, Work work) {
    return Repeat([&rows, work] {
        double sum = 0;
        for (const Row& row : rows) sum += work(row);
        if (sum < 0) std::puts("");  // keeps the work from being left out
    });
}

void Compare(const std::vector<Row>& rows, const wchar_t* formula, Result (*byHand)(const Row&)) {
    const EXPR::CGeneralExpression expression(formula);
    const auto evaluate = [&](const Row& row) {
        Cells cells(row);
        return expression.GetValue(&cells).AsDouble();
    };
    const std::vector<double> times = BestTimes(
        kRounds, {ForEachRow(rows, evaluate), ForEachRow(rows, [=](const Row& row) { return byHand(row).dblVal; })});
    // A million nanoseconds in a millisecond over 1000 rows: a round of 0.05 ms is 50 ns a row.
    constexpr double NanosecondsARow = 1e6 / kRows;  // from milliseconds a round
    std::printf("%-28ls %9.1f %9.1f %8.1f\n", formula, times[0] * NanosecondsARow, times[1] * NanosecondsARow,
                times[0] / times[1]);
}

}  // namespace

int main() {
    std::vector<Row> rows;
    for (int i = 0; i < kRows; ++i) rows.push_back({CVariant(i + 0.5), CVariant(2.5), CVariant(L"another cell")});

    std::printf("%-28s %9s %9s %8s\n", "ns an evaluation", "formula", "C++", "times");
    Compare(rows, L"%0 * %1 + 2", Calculate);
    Compare(rows, L"%2 like 'a*' ? 1 : 0", BeginsWithA);
}
