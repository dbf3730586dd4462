/*
 * Checks that cells and a bar of the same row hold the same dates when the cells are bound to
 * properties of the bar. A new bar writes its dates into the cells, and a bar that moves takes
 * them along to its new row. Undoing has to bring back cells and bars together.
 */
#include "bars/item/bound_cells.h"

#include "bars/bars_fixture.h"
#include "platform/com/variant_text.h"

namespace {

// Each row stands for a record with two dates and a title, which cells show of the bar.
struct CellsOfRecords : BarsFixture {
    CWindowListItem& other = Add();

    void SetUp() override {
        plan.undoRedo.SetAllowUndoRedo(true);
        items.settings.allowCellValueToItemBar = true;
        for (const long property : {ovBarStart, ovBarEnd, ovBarCaption}) {
            CWindowListColumnInfo& shown = *columns.NewColumn(L"");
            shown.boundFieldIndex = property;
            // The property and the key k together tell a cell which value of which bar it shows.
            shown.defaults.Set(ovCellValueToItemBarProperty, CVariant(property));
            shown.defaults.Set(ovCellValueToItemBarKey, CVariant(L"k"));
        }
        Put(item, CVariant(3.0), CVariant(5.0), L"Walls");
        Put(other, CVariant(), CVariant(), L"Roof");
    }
    static void Put(const CWindowListItem& row, const CVariant& start, const CVariant& end, const wchar_t* title) {
        row.GetCell(1)->PutValue(start);
        row.GetCell(2)->PutValue(end);
        row.GetCell(3)->PutValue(CVariant(title));
    }
    static std::wstring Held(const CWindowListItem& row) {
        std::wstring held;
        for (const long column : {1, 2}) {
            const CVariant value = row.GetCell(column)->GetValue();
            held += (value.IsEmpty() ? L"-" : std::to_wstring(VariantToLong(value))) + L' ';
        }
        return held + VariantToText(row.GetCell(3)->GetValue());
    }
};

}  // namespace

TEST_F(CellsOfRecords, GetTheDatesOfANewBarAndKeepAllWhenItGoes) {
    AddBar(L"k", 4, 6);
    // The new bar has no caption, so the title in the cell stays.
    EXPECT_EQ(Held(item), L"4 6 Walls");
    plan.undoRedo.Undo();
    EXPECT_EQ(Held(item), L"3 5 Walls");
    plan.undoRedo.Redo();
    EXPECT_EQ(Held(item), L"4 6 Walls");
    bars.BarsOf(item).Clear();
    EXPECT_EQ(Held(item), L"4 6 Walls");
}

TEST_F(CellsOfRecords, GiveTheirDatesToTheRowThatGetsTheBar) {
    Put(other, CVariant(8.0), CVariant(9.0), L"Roof");
    CItemBar& bar = AddBar(L"k", 3, 5);
    bars.Changes().MoveToItem(bar, other);
    // Only the dates go along. Each record keeps its title.
    EXPECT_EQ(Held(item) + Held(other), L"- - Walls3 5 Roof");
    plan.undoRedo.Undo();
    EXPECT_EQ(Held(item) + Held(other), L"3 5 Walls8 9 Roof");
}

TEST_F(CellsOfRecords, KeepWhatWasWrittenSinceTheBarWent) {
    CItemBar& bar = AddBar(L"k", 3, 5);
    bar.GetBars().RemoveBar(bar);
    // Writing to cells is no step of its own here, so the next undo still concerns the removed
    // bar.
    Put(item, CVariant(7.0), CVariant(9.0), L"Walls");
    plan.undoRedo.Undo();
    EXPECT_EQ(Held(item), L"7 9 Walls");
    // The bar returns with the dates of the cells, 7 to 9, and not with its own 3 to 5.
    EXPECT_EQ(CChartBars::FindBar(item, L"k")->GetDates(), (BarDates{7, 9}));
    EXPECT_TRUE(plan.undoRedo.CanRedo());
}
