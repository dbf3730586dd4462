// A prompt typed letter by letter over 100,000 rows, beside a plain scan of the same texts; and a drop-down filter that
// lists the 1,000 values of as many rows, beside sorting their texts.
#include <windows.h>

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "listwindow/filter/filter_list.h"
#include "model/filter_choices.h"
#include "model/list_model.h"
#include "model/list_owner.h"
#include "rounds.h"

namespace {

// Runs two separate comparisons that share only these constants. The prompt is measured on a bare
// model without a window: each typed text is set and applied, then looked for in a vector of the
// same texts. The drop-down needs an open list window, over which its rows are built and opened,
// against sorting a copy of the texts. Both print the best times and their ratio.
constexpr int Rows = 100000, Columns = 5, Rounds = 5;

// The order of the members matters: the model is built on the owner, and `filter` refers into the
// model.
struct List {
    IListOwner owner;
    CListModel model{owner};
    CListFilter& filter = model.filter;
    std::vector<std::wstring> texts;

    List() {
        for (int i = 0; i < Columns; i++) model.columns.NewColumn(L"Column");
        for (int row = 0; row < Rows; row++) {
            CWindowListItem* item = model.items.InsertItem(nullptr);
            for (int column = 0; column < Columns; column++) {
                // Row by row, so the text of a cell is at row * 5 + column.
                texts.push_back(L"Task " + std::to_wstring(row) + L"." + std::to_wstring(column));
                item->GetCell(column)->PutValue(CVariant(texts.back()));
            }
        }
        filter.isPromptShown = true;
    }
};

void MeasurePrompt() {
    List list;
    printf("%-12s %12s %12s %8s\n", "typed", "filter, ms", "scan, ms", "times");
    // Each text but the last extends the one before and leaves fewer rows: "777.3" is only in
    // column 3 of the 100 rows whose number ends in 777. "none" is in no cell.
    for (const std::wstring typed : {L"7", L"77", L"777", L"777.", L"777.3", L"none"}) {
        long found = 0;
        const auto scan = [&] {
            found = 0;
            for (const std::wstring& text : list.texts) {
                // Counts cells, not rows: "7" is found in all five cells of row 7.
                found += std::search(text.begin(), text.end(), typed.begin(), typed.end()) != text.end();
            }
        };
        const auto filter = [&] {
            list.filter.prompt.SetText(typed);
            list.filter.ChooseItems();
        };
        const std::vector<double> times = BestTimes(Rounds, {Repeat(filter), Repeat(scan)});
        printf("%-12ls %12.1f %12.1f %8.2f\n", typed.c_str(), times[0], times[1], times[0] / times[1]);
    }
}

void MeasureDropDown() {
    constexpr int Values = 1000;
    IListNotifications notifications;
    CWindowList list(notifications);
    CListModel& model = list.Model();
    CWindowListColumnInfo& column = *model.columns.NewColumn(L"Column");
    column.filterList = ovSortItemsAsc;
    std::vector<std::wstring> texts;
    for (int row = 0; row < Rows; row++) {
        // 7 and 1000 share no factor, so each run of 1000 rows takes all the values once, out of
        // order: 0, 7, 14 and so on. Each value comes 100 times.
        texts.push_back(L"Task " + std::to_wstring(row * 7 % Values));
        model.items.InsertItem(nullptr)->GetCell(0)->PutValue(CVariant(texts.back()));
    }
    list.Open(GetDesktopWindow(), {0, 0, 400, 300});

    // Choices and rows are made and destroyed in each round, so a round pays for the whole life of
    // a drop-down.
    const auto open = [&] {
        const CFilterChoices choices(column, model.items, model.filter.captions);
        CFilterList rows(list, choices.Captions(), {.specialCount = choices.SpecialCount()});
        rows.Open(list.GetWindow());
        rows.Start(choices.GetChosen(), texts.front());
    };
    const auto sort = [&] {
        // A fresh copy each time, as otherwise later rounds would sort what is already in order.
        std::vector<std::wstring> sorted = texts;
        std::ranges::sort(sorted);
    };
    const std::vector<double> times = BestTimes(Rounds, {Repeat(open), Repeat(sort)});
    printf("\n%-12s %12s %12s %8s\n", "", "open, ms", "sort, ms", "times");
    printf("%-12s %12.1f %12.1f %8.2f\n", "drop-down", times[0], times[1], times[0] / times[1]);
}

}  // namespace

int main() {
    MeasurePrompt();
    MeasureDropDown();
}
