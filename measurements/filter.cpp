// A prompt typed letter by letter over 100,000 rows, beside a plain scan of the same texts.
#include <windows.h>

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "model/columns.h"
#include "model/items.h"
#include "model/list_filter.h"
#include "model/list_owner.h"
#include "rounds.h"

namespace {

constexpr int Rows = 100000, Columns = 5, Rounds = 5;

struct List {
    IListOwner owner;
    CHandleTable handles;
    CWindowListColumns columns{owner};
    CWindowListItems items{columns, handles, owner};
    CListFilter filter{columns, items};
    std::vector<std::wstring> texts;

    List() {
        for (int i = 0; i < Columns; i++) columns.NewColumn(L"Column");
        for (int row = 0; row < Rows; row++) {
            CWindowListItem* item = items.InsertItem(nullptr);
            for (int column = 0; column < Columns; column++) {
                texts.push_back(L"Task " + std::to_wstring(row) + L"." + std::to_wstring(column));
                item->GetCell(column)->PutValue(CVariant(texts.back()));
            }
        }
        filter.isPromptShown = true;
    }
};

}  // namespace

int main() {
    List list;
    printf("%-12s %12s %12s %8s\n", "typed", "filter, ms", "scan, ms", "times");
    for (const std::wstring typed : {L"7", L"77", L"777", L"777.", L"777.3", L"none"}) {
        long found = 0;
        const auto scan = [&] {
            found = 0;
            for (const std::wstring& text : list.texts) {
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
