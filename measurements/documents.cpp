// Saving a large plan as a document and loading it, beside what the system's parser needs for the same text.
#include "exchange/documents/document.h"

#include <windows.h>

#include <algorithm>
#include <cstdio>
#include <string>

#include "chartpane/chart_notifications.h"
#include "exchange/documents/storage.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_with_chart.h"
#include "platform/com/variant.h"
#include "rounds.h"

namespace {

// Together 500,000 cells, each with a text of its own.
constexpr long Rows = 100000, CellsOfRow = 5;
constexpr DATE Start = 46174;  // 1 June 2026

struct Control {
    // The order matters: the view is made from the two notification objects, and the plan from the
    // view.
    IListNotifications nobody;
    IChartNotifications nothing;
    CListWithChart view{nobody, nothing};
    documents::Plan plan = documents::Plan::Of(view);
};

// Each row that has others below it is expanded.
void Fill(const documents::Plan& plan, long rowsInPhase) {
    const CRefreshScope refresh(plan.refresh, Refresh::Layout);
    for (long column = 0; column < CellsOfRow; column++) plan.list.columns.NewColumn(L"Column");
    CWindowListItem* phase = nullptr;
    for (long row = 0; row < Rows; row++) {
        // With ten rows in a phase, rows 0, 10 and 20 stand at the top and rows 1 to 9 lie below
        // row 0. With one, every row is a phase and the list is flat.
        const bool isPhase = row % rowsInPhase == 0;
        CWindowListItem& item = *plan.list.items.InsertItem(isPhase ? nullptr : phase);
        if (isPhase) phase = &item;
        for (long column = 0; column < CellsOfRow; column++) {
            // Row 2, column 3 gets "Text 13", so no two cells share their text.
            item.GetCell(column)->PutValue(CVariant(L"Text " + std::to_wstring(row * CellsOfRow + column)));
        }
        plan.chart.bars.BarsOf(item).AddBar(CVariant(row), CVariant(L"Task"), CVariant::Date(Start + row % 25),
                                            CVariant::Date(Start + row % 25 + 9), CVariant::Missing());
        // The second row of a phase is its first child, so each phase is expanded once, as soon as
        // it has something to show. In a flat list the remainder is never 1.
        if (row % rowsInPhase == 1) plan.list.items.Expand(*phase, true);
    }
}

template <class Work>
void Measure(double& best, Work work) {
    // Keeps the shortest time of all rounds, so best has to start above any real one.
    best = std::min(best, ProcessorTimeOf(work));
}

void MeasurePlan(long rowsInPhase) {
    Control saved, loaded;
    Fill(saved.plan, rowsInPhase);
    std::wstring text;
    ComPtr<IXMLDOMNode> root;
    double save = 1e9, parse = 1e9, load = 1e9;
    for (int round = 0; round < 3; round++) {
        Measure(save, [&] { text = documents::Save(saved.plan, L""); });
        const CVariant source(text);
        // Releases the tree of the last round here; otherwise the assignment below would do it
        // within the time of the parser.
        root.Reset();
        Measure(parse, [&] { root = documents::Open(source); });
        // Starts from the parsed tree. Rounds after the first go into a control that has been
        // loaded before.
        Measure(load, [&] { documents::Load(loaded.plan, root); });
    }
    // Loading from text needs the parser too, so its time is added once, after the rounds: 200 ms
    // of parsing and 300 ms of Load count as 500 ms, 2.5 times the parser.
    load += parse;
    // A wchar_t has two bytes here, so 50 million characters are 100 MB.
    std::printf("%ld items of %ld cells and a bar, in phases of %ld, %.0f MB of text\n", Rows, CellsOfRow, rowsInPhase,
                text.size() * 2 / 1e6);
    std::printf("parser %6.0f ms\nsave   %6.0f ms, %.1f times as long\nload   %6.0f ms, %.1f times as long\n", parse,
                save, save / parse, load, load / parse);
}

}  // namespace

int main() {
    CoInitialize(nullptr);
    // A flat list, many small phases and a few large ones: 1,000 rows in a phase make 100 phases.
    for (const long rowsInPhase : {1, 10, 1000}) MeasurePlan(rowsInPhase);
}
