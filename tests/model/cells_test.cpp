/*
 * Checks what a list cell shows and holds: its caption after computing and formatting, its check
 * or radio state, its images, and how split and merged cells share their room. ListFixture brings
 * the owner, the columns and the items; a test sets fields on a column or cell, then calls free
 * functions such as GetCaptionText or SetCheckState and compares what comes back. Handlers set on
 * the owner play the host, and some of them remove the very thing that is being computed.
 */
#include <gtest/gtest.h>

#include "model/check_states.h"
#include "model/editor/editor_settings.h"
#include "model/list_fixture.h"
#include "model/merged_cells.h"
#include "model/split_layout.h"
#include "platform/com/variant_text.h"

namespace {

// Members are initialised in the order they stand here: the column, then the row, then the cell
// taken from that row. The row holds 4 in column 0, so formulas of Total, which is column 1, have
// a number to work on.
struct CaptionTest : ListFixture {
    CWindowListColumnInfo& total = *columns.NewColumn(L"Total");
    CWindowListItem& item = Add(nullptr, L"4");
    CWindowListCell& cell = *item.GetCell(1);
};

// %0 reads column 0, so 4 * 2 gives 8. GetCurrentValue has to give that same result inside the
// handler, without starting the formatting over again.
TEST_F(CaptionTest, HostReadsTheResultOfAComputedColumnAlsoWhileItIsFormatted) {
    total.computedField = L"%0 * 2";
    total.fireFormatColumn = true;
    CVariant read;
    owner.onFormatColumn = [&](CWindowListCell& formatted, VARIANT&) { read = GetCurrentValue(formatted); };
    EXPECT_EQ(GetCaptionText(cell), L"8");
    EXPECT_EQ(VariantToText(read), L"8");
}

TEST_F(CaptionTest, FormatOfTheCellWinsAndTheHostHasTheLastWord) {
    cell.PutValue(CVariant(7));
    total.formatColumn.SetExpression(L"value + 4");
    EXPECT_EQ(GetCaptionText(cell), L"11");
    // The format of the cell replaces that of the column and is not applied on top of it: the
    // result holds 7, not 11.
    cell.EditAttributes().formatCell.SetExpression(L"'<b>' + value + '</b>'");
    EXPECT_EQ(GetCaptionText(cell), L"<b>7</b>");
    EXPECT_EQ(VariantToText(GetCaption(cell, false)), L"7");
    // With ovHTML the same result is taken as markup, so the text of the caption is 7 without its
    // tags.
    cell.EditAttributes().valueFormat = ovHTML;
    EXPECT_EQ(GetCaptionText(cell), L"7");

    total.fireFormatColumn = true;
    owner.onFormatColumn = [](CWindowListCell&, VARIANT& value) {
        // The handler gets the value after formatting, tags included, and what it leaves there is
        // final.
        EXPECT_EQ(VariantToText(value), L"<b>7</b>");
        // Assigning over a VARIANT does not free the text it holds, so that is released first.
        // Detach then hands the new string over, which the temporary would otherwise free at the
        // end of the statement.
        VariantClear(&value);
        value = CVariant(L"host").Detach();
    };
    EXPECT_EQ(GetCaptionText(cell), L"host");
}

TEST_F(CaptionTest, FormulaThatReadsItsOwnCellEnds) {
    // Column 1 reads itself. The inner read gives the stored value, still empty and counted as 0,
    // so the result is 0 + 1.
    total.computedField = L"%1 + 1";
    EXPECT_EQ(GetCaptionText(cell), L"1");
}

// Each formula reads the column before it twice. Computed afresh for every read, the work would
// double with each column, so results have to be reused within one call, and the depth of 1000 has
// to be bearable too. Column i gives 4 + i, hence 1004.
TEST_F(CaptionTest, FormulasMayReadEachOtherInLongChains) {
    constexpr long Last = 1000;
    for (long i = 2; i <= Last; i++) columns.NewColumn(L"");
    const auto chain = [&](const wchar_t* sign) {
        for (long i = 1; i <= Last; i++) {
            const std::wstring above = sign + std::to_wstring(i - 1);
            columns.GetColumn(i)->computedField = L"dbl(" + above + L") + 1 + dbl(" + above + L") * 0";
        }
    };
    chain(L"%");
    EXPECT_EQ(GetCaptionText(*item.GetCell(Last)), L"1004");
    // Results reused within one call must not outlive a changed value: 5 + 1000 gives 1005.
    item.GetCell(0)->PutValue(CVariant(5));
    EXPECT_EQ(GetCaptionText(*item.GetCell(Last)), L"1005");
    chain(L"%C");
    EXPECT_EQ(GetCaptionText(*item.GetCell(Last)), L"1005");

    column.computedField = L"dbl(%" + std::to_wstring(Last) + L")";
    GetCaptionText(*item.GetCell(Last));  // a circle: it ends
}

// The handler empties the list halfway through, so the computation must keep hold of what it still
// needs. Afterwards only the list is asked, not the removed row.
TEST_F(CaptionTest, ItemMayGoWhileItsCaptionIsComputed) {
    total.fireFormatColumn = true;
    owner.onFormatColumn = [&](CWindowListCell&, VARIANT&) { items.RemoveAllItems(); };
    cell.PutValue(CVariant(L"last words"));
    EXPECT_EQ(GetCaptionText(cell), L"last words");
    EXPECT_EQ(items.GetItemCount(), 0);
}

// Total reads the caption of column 0, which fires the handler, which removes Total itself while
// its own caption is still being worked out.
TEST_F(CaptionTest, ColumnMayGoWhileItsCaptionIsComputed) {
    total.computedField = L"%C0";
    column.fireFormatColumn = true;
    owner.onFormatColumn = [&](CWindowListCell&, VARIANT&) { columns.RemoveColumn(*columns.GetColumn(1)); };
    GetCaptionText(cell);
    // A cell whose column has gone can still be asked and answers with handle 0.
    EXPECT_EQ(cell.GetHandle(), 0);
    // The new column takes index 1 again, but its cell starts empty and inherits nothing from the
    // old one.
    columns.NewColumn(L"Fresh");
    EXPECT_TRUE(item.GetCell(1)->GetValue().IsEmpty());
}

TEST_F(CaptionTest, FormatsNumberTheRows) {
    // This is a grandchild of the first row and the third row in all, so it counts as 2 from zero.
    // That gives 3 when counting starts at 1, and C with A as the digit for 0.
    CWindowListItem& child = Add(&Add(&item));
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {
        {L"1 index ''", L"3"},
        {L"0 apos ''", L"2"},
        {L"0 index 'A-Z'", L"C"},
        {L"1 rpos ''", L"1.1.1"},
        {L"0 rpos '/|A-Z|0-9'", L"A/0/0"},
    };
    for (const auto& [format, expected] : cases) {
        total.formatColumn.SetExpression(format);
        EXPECT_EQ(GetCaptionText(*child.GetCell(1)), expected) << VariantToText(CVariant(format)).c_str();
    }
    // The range serves as the digits of base 26: 26 is 1 * 26 + 0, written B and A. A text that
    // names no range is put before the plain number instead.
    EXPECT_EQ(FormatNumberWithDigits(26, L"A-Z"), L"BA");
    EXPECT_EQ(FormatNumberWithDigits(5, L"#"), L"#5");
}

// States are 0 for unchecked, 1 for checked and 2 for a parent whose children differ. Every cell
// of column 0 gets a check box by default; tests of radio buttons or of single cells turn these
// settings off.
struct CheckTest : ListFixture {
    CheckTest() {
        column.defaults.Set(ovCellHasCheckBox, CVariant(true));
        column.partialCheck = true;
    }
    void Check(CWindowListItem& item, long state) { SetCheckState(*item.GetCell(0), state); }
    long StateOf(CWindowListItem& item) { return GetCheckState(*item.GetCell(0)); }
};

TEST_F(CheckTest, ParentsFollowTheirChildrenAndChildrenTheirParents) {
    CWindowListItem& top = Add();
    CWindowListItem& parent = Add(&top);
    CWindowListItem& first = Add(&parent);
    CWindowListItem& second = Add(&parent);
    Check(first, 1);
    EXPECT_EQ(StateOf(parent), 2);
    EXPECT_EQ(StateOf(top), 2);
    EXPECT_EQ(StateOf(second), 0);
    Check(second, 1);
    EXPECT_EQ(StateOf(top), 1);
    Check(top, 0);
    for (CWindowListItem* item : items.Storage()) EXPECT_EQ(StateOf(*item), 0);
    // Check was called three times, while more cells than that changed: the owner hears of each
    // call once, not of each parent or child that follows.
    EXPECT_EQ(owner.stateChanges, 3);
}

// A new child takes over the state of its parent, also one level further down. Unchecking one
// child then leaves its sibling alone and makes both levels above it 2.
TEST_F(CheckTest, ChildAddedUnderACheckedParentIsChecked) {
    CWindowListItem& top = Add();
    Check(top, 1);
    CWindowListItem& parent = Add(&top);
    CWindowListItem& first = Add(&parent);
    CWindowListItem& second = Add(&parent);
    EXPECT_EQ(StateOf(second), 1);
    Check(first, 0);
    EXPECT_EQ(StateOf(second), 1);
    EXPECT_EQ(StateOf(parent), 2);
    EXPECT_EQ(StateOf(top), 2);
}

TEST_F(CheckTest, ParentsKnowTheirChildrenHoweverTheyCome) {
    CWindowListItem &top = Add(), &other = Add(), &first = Add(&top);
    Add(&top);
    Check(first, 1);
    EXPECT_EQ(StateOf(top), 2);
    items.RemoveItem(*top.AllChildren().Last());
    // The first child is checked already, so it is switched off and on to have the parent worked
    // out from the children that are left.
    Check(first, 0);
    Check(first, 1);
    EXPECT_EQ(StateOf(top), 1) << "the other one is gone";
    Check(other, 0);
    Check(top, 0);
    items.SetParent(other, &top);
    Check(first, 1);
    EXPECT_EQ(StateOf(top), 2) << "another one has come";
    Check(other, 1);
    EXPECT_EQ(StateOf(top), 1);
}

// With this editor the value of the cell is its check state. PutValue does not go through
// SetCheckState, yet the parent has to answer 2, and asking it must not write to the children.
TEST_F(CheckTest, ParentFollowsTheValuesOfItsChildrenAndLookingChangesNone) {
    column.editor->editType = CheckValueType;
    CWindowListItem &top = Add(), &first = Add(&top), &second = Add(&top);
    first.GetCell(0)->PutValue(CVariant(true));
    EXPECT_EQ(StateOf(top), 2);
    EXPECT_EQ(StateOf(first), 1);
    EXPECT_EQ(StateOf(second), 0);
    Check(top, 1);
    EXPECT_TRUE(VariantToBool(second.GetCell(0)->GetValue()));
    EXPECT_EQ(StateOf(top), 1);
}

TEST_F(CheckTest, CheckBoxOfAnEditorIsTheValue) {
    column.partialCheck = false;
    column.editor->editType = CheckValueType;
    column.editor->options.Set(ovCheckValue1, CVariant(2));
    CWindowListCell& cell = *Add().GetCell(0);
    cell.PutValue(CVariant(1));
    EXPECT_EQ(GetCheckState(cell), 1);
    EXPECT_EQ(GetCheckImage(cell), 2);
    SetCheckState(cell, 0);
    // Unchecking writes a real Boolean, not the number 0. Checking again stores True, which is -1
    // in a VARIANT and still has to be read as state 1.
    EXPECT_EQ(cell.GetValue().Type(), VT_BOOL);
    EXPECT_FALSE(VariantToBool(cell.GetValue()));
    EXPECT_EQ(GetCaptionText(cell), L"");
    SetCheckState(cell, 1);
    EXPECT_EQ(GetCheckState(cell), 1) << "the value is True";
}

TEST_F(CheckTest, DisabledCellKeepsItsState) {
    CWindowListItem& item = Add();
    item.enabled = false;
    Check(item, 1);
    EXPECT_EQ(StateOf(item), 0);
}

TEST_F(CheckTest, RadioButtonsExcludeEachOtherInTheirGroupOrTheirColumn) {
    column.partialCheck = false;
    column.defaults.Set(ovCellHasCheckBox, CVariant(false));
    CWindowListItem* rows[] = {&Add(), &Add(), &Add()};
    for (CWindowListItem* row : rows) row->GetCell(0)->EditAttributes().hasRadioButton = true;
    SetRadioGroup(*rows[0]->GetCell(0), 7);
    SetRadioGroup(*rows[1]->GetCell(0), 7);
    // Rows 0 and 1 share group 7 and row 2 is in none. Checking row 1 last therefore clears row 0
    // and leaves row 2 checked.
    Check(*rows[0], 1);
    Check(*rows[2], 1);
    Check(*rows[1], 1);
    EXPECT_EQ(StateOf(*rows[0]), 0);
    EXPECT_EQ(StateOf(*rows[2]), 1) << "it is in no group";
    items.RemoveItem(*rows[1]);
    EXPECT_EQ(items.RadioGroups().FindGroup(7)->cells.GetCount(), 1);

    // Once the column itself has radio buttons, all of its rows exclude each other, so checking
    // row 0 clears row 2 outside the group.
    column.defaults.Set(ovCellHasRadioButton, CVariant(true));
    Check(*rows[0], 1);
    EXPECT_EQ(StateOf(*rows[2]), 0);
}

TEST_F(CheckTest, SpacePassesTheChoiceToTheNextRowThatIsSeenAndEnabled) {
    column.partialCheck = false;
    column.defaults.Set(ovCellHasCheckBox, CVariant(false));
    column.defaults.Set(ovCellHasRadioButton, CVariant(true));
    CWindowListItem* rows[] = {&Add(), &Add(), &Add(), &Add()};
    Check(*rows[0], 1);
    // A height of 0 hides row 1 and row 2 is disabled, so the choice goes from row 0 straight to
    // row 3.
    rows[1]->height = 0;
    rows[2]->enabled = false;
    CheckNextRadioButton(*rows[0]->GetCell(0), false);
    EXPECT_EQ(StateOf(*rows[3]), 1);
    CheckNextRadioButton(*rows[3]->GetCell(0), true);
    EXPECT_EQ(StateOf(*rows[0]), 1);
}

TEST(CellImagesTest, AreReadFromNumbersAndTexts) {
    EXPECT_EQ(ImageNumbers(CVariant(4)), (std::vector<long>{4}));
    // Blanks around a number do not matter, and a part that is no number keeps its place as 0.
    EXPECT_EQ(ImageNumbers(CVariant(L"2, 5,x")), (std::vector<long>{2, 5, 0}));
    EXPECT_TRUE(ImageNumbers(CVariant()).empty());
}

// A width of -1 means that the piece has none of its own. Such pieces share what is left: 30 of
// 100 leaves 70. For 80 and 60 the second is cut to 20; for 30 and 20 the first grows by the spare
// 50.
TEST_F(ListFixture, SplitCellSharesItsWidth) {
    struct {
        std::vector<long> own, expected;
    } cases[] = {
        {{-1, -1}, {50, 50}}, {{30, -1}, {30, 70}}, {{-1, -1, -1}, {33, 33, 33}},
        {{80, 60}, {80, 20}}, {{30, 20}, {80, 20}},
    };
    for (const auto& [own, expected] : cases) {
        CWindowListCell& root = *Add().GetCell(0);
        CWindowListCell* piece = &root;
        for (size_t i = 0; i < own.size(); i++) {
            // The first piece is the root; each further one is split off the piece before it, so
            // `piece` ends up as the last.
            if (i) piece = &piece->Split();
            piece->EditAttributes().width = own[i];
        }
        std::vector<long> widths;
        for (const CellPiece& laid : LayoutSplit(root, 100)) widths.push_back(laid.width);
        EXPECT_EQ(widths, expected);
        // A point beyond the right edge, 500 of 100, belongs to the last piece.
        EXPECT_EQ(PieceAt(LayoutSplit(root, 100), 500).cell, piece);
    }
}

TEST_F(ListFixture, MergedCellsSpanTheirNeighboursAndFollowRemovedColumns) {
    for (const wchar_t* caption : {L"1", L"2", L"3", L"4"}) columns.NewColumn(caption)->width = 10;
    CWindowListItem& item = Add();
    // The cell is looked up anew at each call, so once a column is removed the same number means
    // another cell.
    const auto cell = [&](long column) { return item.GetCell(column); };
    // The first cell named becomes the master, although the span starts further left, at column 1.
    MergeCells({cell(2), cell(1), cell(3)});
    const auto span = GetMergedSpan(*cell(2));
    ASSERT_TRUE(span);
    EXPECT_EQ(span->master, cell(2));
    EXPECT_EQ(span->first, columns.GetColumn(1));
    EXPECT_EQ(span->widthBehind, 10);

    // Indexes move down by one: the master, formerly cell 2, is now cell 1, and the span has to
    // follow it.
    columns.RemoveColumn(*columns.GetColumn(0));
    EXPECT_EQ(GetMergedSpan(*cell(0))->master, cell(1));
    UnmergeCells({cell(0), cell(1)});
    EXPECT_FALSE(GetMergedSpan(*cell(1)));
}

}  // namespace
