/*
 * Runs a list and a chart as bare models and follows one plan through them: bars are added, shown
 * in a cell, linked, scheduled, selected, undone and removed. An observer registered with both
 * models writes down what it is told, and the log is compared at the end.
 */
#include <gtest/gtest.h>

#include "bars/chart_model.h"
#include "model/cell_caption.h"
#include "platform/com/variant_text.h"

namespace {

// Each call leaves a sign: + for an added bar, ~ for a changed, - for a forgotten one, and ! for
// an item.
struct Watch : IBarObserver, IItemObserver {
    std::wstring seen;

    void BarAdded(CItemBar& bar) override { seen += L"+" + bar.GetKey(); }
    void BarsChanged(const std::vector<BarChange>& changes) override {
        for (const BarChange& change : changes) seen += L"~" + change.bar->GetKey();
    }
    void ForgetBar(CItemBar& bar) override { seen += L"-" + bar.GetKey(); }
    void ForgetItem(CWindowListItem&) override { seen += L"!"; }
    void ForgetAllItems() override {}
};

}  // namespace

TEST(Plan, IsReadChangedAndObservedWithoutAWindow) {
    CListModel list;
    CChartModel chart(list);
    Watch watch;
    list.items.Observers().Add(watch);
    chart.bars.Observers().Add(watch);
    chart.undoRedo.SetAllowUndoRedo(true);

    list.items.settings.allowCellValueToItemBar = true;
    list.columns.AddColumn(list.columns.NewColumn(L"Percent"));
    const auto add = [&](const wchar_t* key, DATE start, DATE end) {
        CWindowListItem& item = *list.items.InsertItem(nullptr);
        return chart.bars.BarsOf(item).AddBar(CVariant(key), CVariant(L"Task"), CVariant::Date(start),
                                              CVariant::Date(end), CVariant(key));
    };
    CItemBar &a = *add(L"a", 10, 12), &b = *add(L"b", 11, 14);
    a.SetProperty(ovBarPercent, CVariant(0.5));
    // The cell holds no value of its own; it takes the percent from bar a of its item.
    a.GetItem().GetCell(0)->EditAttributes().barValue = BarValue{ovBarPercent, CVariant(L"a")};
    EXPECT_EQ(VariantToNumber(GetCaption(*a.GetItem().GetCell(0), false)), 0.5);

    chart.links.AddLink(CVariant(L"ab"), a, b);
    EXPECT_EQ(VariantToText(a.GetProperty(ovBarOutgoingLinksAsString)), L"ab");
    chart.scheduler.Schedule(a);
    // The link lets b start no earlier than a ends, so it moves from 11 to 12.
    EXPECT_EQ(b.GetDates().start, 12);
    b.SetProperty(ovBarSelected, CVariant(true));
    EXPECT_EQ(chart.selection.GetBars(), std::vector{&b});

    // A single step takes back the move, although b was selected after it.
    chart.undoRedo.Undo();
    EXPECT_EQ(b.GetDates().start, 11);
    list.items.RemoveItem(b.GetItem());
    EXPECT_EQ(chart.links.GetCount(), 0);
    // A bar is forgotten before its item. There is no ~a, so setting the percent is not reported
    // as a change of the bar.
    EXPECT_EQ(watch.seen, L"+a+b~b~b-b!");

    // The watch is destroyed before the models, being declared after them, so it has to leave both
    // lists first.
    chart.bars.Observers().Remove(watch);
    list.items.Observers().Remove(watch);
}
