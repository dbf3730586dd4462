/*
 * Keeps a cell's value, state and attributes, and works out what holds for the cell from these,
 * its item and its column. What few cells need sits in More, which NeedMore creates on first use.
 * Split pieces form a chain, with inner leading down and parent leading up. Changes are passed on
 * to the caption index, the checked cells and the radio groups, which hold data about cells.
 * Release takes a cell and its pieces out of the radio groups and the handle table before
 * DeleteLater gets them.
 */
#include "model/cell.h"

#include <utility>

#include "model/columns.h"
#include "model/editor/editor_settings.h"
#include "model/items.h"
#include "platform/deferred_deletion.h"

// A cell may be split many times: its pieces go one after the other, not one inside the other.
CWindowListCell::More::~More() {
    while (inner) inner = std::move(inner->m_more->inner);
}

// Until then m_more is null, so whoever only reads has to check it, as Attributes does.
CWindowListCell::More& CWindowListCell::NeedMore() {
    if (!m_more) m_more = std::make_unique<More>();
    return *m_more;
}

void CWindowListCell::PutValue(CVariant value) {
    CCaptionIndex& captions = m_item.GetItems().CaptionIndex();
    captions.CellChanging(*this);
    m_value = std::move(value);
    captions.CellChanged(*this);
}

void CWindowListCell::PutState(long state) {
    const long before = GetState();
    // Without this, putting the same state again would create a More and tell the groups of a
    // change that wasn't one.
    if (state == before) return;
    NeedMore().state = state;
    m_item.GetItems().CheckedCells().StateChanged(*this, before);
    m_item.GetItems().RadioGroups().StateChanged(*this);
}

// A split piece isn't among the item's cells and answers -1. Code that wants the column it stands
// in goes through GetSplitRoot, as IsEnabled and GetEditor do.
long CWindowListCell::GetColumnIndex() const { return GetParentCell() ? -1 : m_item.Cells().IndexOf(*this); }

CWindowListColumnInfo* CWindowListCell::GetColumn() const {
    return m_item.GetItems().GetColumns().GetColumn(GetColumnIndex());
}

HCELL CWindowListCell::GetHandle() {
    const bool isInList = m_item.GetHandle() && (GetParentCell() || GetColumnIndex() >= 0);
    // A cell outside of the list gets no entry in the handle table. The others get theirs when
    // somebody first asks.
    if (!isInList) return 0;
    HCELL& handle = NeedMore().handle;
    if (!handle) handle = m_item.GetItems().Handles().Add(*this);
    return handle;
}

const CellAttributes& CWindowListCell::Attributes() const {
    static const CellAttributes untouched;
    // All cells without attributes share one constant object. Don't keep the reference across
    // EditAttributes, which gives the cell an object of its own.
    return m_more && m_more->attributes ? *m_more->attributes : untouched;
}

CellAttributes& CWindowListCell::EditAttributes() {
    if (IsPlain()) {
        CCaptionIndex& captions = m_item.GetItems().CaptionIndex();
        // Getting attributes changes the cell's key in the caption index even if its value stays:
        // a cell with the text "Red" moves from the key of that text to OtherCaption.
        captions.CellChanging(*this);
        NeedMore().attributes = std::make_unique<CellAttributes>();
        captions.CellChanged(*this);
    }
    return *m_more->attributes;
}

bool CWindowListCell::ColumnSays(long property) const {
    const CWindowListColumnInfo* column = GetColumn();
    return column && column->defaults.GetBool(property);
}

bool CWindowListCell::IsEnabled() const {
    const CWindowListColumnInfo* column = GetSplitRoot().GetColumn();
    return (!column || column->enabled) && m_item.enabled && Attributes().enabled;
}

bool CWindowListCell::CanEdit() const {
    if (m_item.height == 0 || !IsEnabled() || Attributes().editorVisible == ovEditorHidden) return false;
    // With the divider in column 2, only the cell of column 2 can be edited; split pieces, at -1,
    // can't.
    if (m_item.IsDivider() && m_item.Row().divider != GetColumnIndex()) return false;
    const auto editor = GetEditor();
    return editor && editor->CanEdit() && !IsControlHostCell(true);
}

bool CWindowListCell::HasCheckBox() const {
    return Attributes().hasCheckBox || ColumnSays(ovCellHasCheckBox) || ShowsCheckValue();
}

bool CWindowListCell::HasRadioButton() const {
    // The check box wins where both are set, by the cell or its column.
    return !HasCheckBox() && (Attributes().hasRadioButton || ColumnSays(ovCellHasRadioButton));
}

bool CWindowListCell::HasButton() const { return Attributes().hasButton || ColumnSays(ovCellHasButton); }

bool CWindowListCell::IsButtonAutoWidth() const {
    return Attributes().buttonAutoWidth || ColumnSays(ovCellButtonAutoWidth);
}

bool CWindowListCell::IsSingleLine() const {
    // Both have to agree: either the cell or its column can allow several lines. Without a column
    // the cell decides alone.
    return Attributes().singleLine && (!GetColumn() || ColumnSays(ovCellSingleLine));
}

long CWindowListCell::GetHAlignment() const {
    const CWindowListColumnInfo* column = GetColumn();
    return Attributes().hAlignment.value_or(column ? column->alignment : 0);
}

long CWindowListCell::GetVAlignment() const {
    const long own = Attributes().vAlignment;
    const CWindowListColumnInfo* column = GetColumn();
    // ovMiddle on the cell counts as not set and leaves the choice to the column. GetValueFormat
    // treats ovText the same way, while the horizontal alignment is optional and needs no such
    // value.
    return own == ovMiddle && column ? column->defaults.GetLong(ovCellVAlignment) : own;
}

long CWindowListCell::GetValueFormat() const {
    const long own = Attributes().valueFormat;
    const CWindowListColumnInfo* column = GetColumn();
    return own == ovText && column ? column->defaults.GetLong(ovCellValueFormat) : own;
}

std::wstring CWindowListCell::GetFormatLevel() const {
    if (const auto& own = Attributes().formatLevel) return *own;
    const CWindowListColumnInfo* column = GetColumn();
    return column ? column->defaults.GetText(ovCellFormatLevel) : std::wstring();
}

const std::array<long, 5>& CWindowListCell::GetDrawPartsOrder() const {
    const CWindowListColumnInfo* column = GetColumn();
    return column ? column->drawPartsOrder.GetOrder() : CCellDrawPartsOrder::Default;
}

std::shared_ptr<CEditorSettings> CWindowListCell::GetEditor() const {
    if (const auto& own = Attributes().editor) return own;
    const CWindowListColumnInfo* column = GetSplitRoot().GetColumn();
    return column ? column->editor : nullptr;
}

CEditorSettings& CWindowListCell::NeedOwnEditor() {
    auto& own = EditAttributes().editor;
    // Starts from the options of all columns, not from the column's editor, which GetEditor no
    // longer returns for this cell from now on.
    if (!own) own = std::make_shared<CEditorSettings>(m_item.GetItems().GetColumns().editorOptions);
    return *own;
}

std::optional<BarValue> CWindowListCell::GetBarValue() const {
    if (const auto& own = Attributes().barValue) return own;
    if (m_item.IsHeading()) return {};  // it shows the value of its items
    const CWindowListColumnInfo* column = GetColumn();
    const long property = column ? column->defaults.GetLong(ovCellValueToItemBarProperty, -1) : -1;
    // -1 is also the answer where the column names no property.
    if (property < 0) return {};
    return BarValue{property, column->defaults.Get(ovCellValueToItemBarKey)};
}

bool CWindowListCell::ShowsCheckValue() const {
    if (Attributes().editorVisible == ovEditorHidden) return false;
    const auto editor = GetEditor();
    return editor && editor->editType == CheckValueType && !IsControlHostCell(true);
}

// Widths from here down name a cell: its column, or beyond the columns its handle.
static constexpr long FirstCellWidth = -32000;

const CWindowListCell* FindControlHostCell(const CWindowListItem& item) {
    const CWindowListRowInfo& row = item.Row();
    if (row.controlID.empty()) return nullptr;
    CWindowListItems& items = item.GetItems();
    // Any width above -32000, such as 200 or -5, means the tree column. -32000 is column 0 and
    // -32001 column 1. With five columns, -32050 finds no column 50 and is taken as the cell with
    // handle 32050.
    if (row.width > FirstCellWidth) return item.GetCell(items.settings.treeColumn);
    const CWindowListCell* host = item.GetCell(FirstCellWidth - row.width);
    return host ? host : items.FindCell(-row.width);
}

bool CWindowListCell::IsControlHostCell(bool anyNegativeWidth) const {
    const CWindowListRowInfo& row = m_item.Row();
    if (row.controlID.empty()) return false;
    // Widths from -1 to -31999 make each cell of the item count as covered, so CanEdit and
    // ShowsCheckValue, which pass true, refuse them all.
    const bool coversAll = anyNegativeWidth && row.width < 0 && row.width > FirstCellWidth;
    return coversAll || FindControlHostCell(m_item) == this;
}

CWindowListCell& CWindowListCell::Split() {
    auto& inner = NeedMore().inner;
    // A second call returns the same piece. To get a third one, split the inner cell.
    if (!inner) {
        inner = std::make_unique<CWindowListCell>(m_item);
        inner->NeedMore().parent = this;
    }
    return *inner;
}

void CWindowListCell::Unsplit() {
    if (!GetInner()) return;
    // Comes first, while the chain is whole: release() below gives up ownership, and DeleteLater
    // takes it.
    m_more->inner->Release();
    DeleteLater(m_more->inner.release());
}

CWindowListCell& CWindowListCell::GetInnerCell(long steps) {
    CWindowListCell* piece = this;
    // Too many steps end at the last piece, and 0 or less gives this cell itself.
    for (; steps > 0 && piece->GetInner(); steps--) piece = piece->GetInner();
    return *piece;
}

const CWindowListCell& CWindowListCell::GetSplitRoot() const {
    const CWindowListCell* piece = this;
    while (piece->GetParentCell()) piece = piece->GetParentCell();
    return *piece;
}

void CWindowListCell::Release() {
    // Each inner piece has a More, as Split stores its parent there, so the walk reaches the end
    // of the chain.
    for (CWindowListCell* piece = this; piece && piece->m_more; piece = piece->GetInner()) {
        CWindowListItems& items = m_item.GetItems();
        items.RadioGroups().Leave(*piece);
        items.Handles().Remove(std::exchange(piece->m_more->handle, 0));
        // A piece that waits for its deletion must not lead back to a cell that may end before it.
        piece->m_more->parent = nullptr;
    }
}

// What it held ends later: code further up may be painting the inner cells, and an object of the host's may call the
// list as it ends.
void CWindowListCell::Reset() {
    Unsplit();
    // Needs m_more for the handle, so it has to come before More is given away.
    Release();
    DeleteLater(m_more.release());
    if (m_value.HoldsObjects()) DeleteLater(new CVariant(std::move(m_value)));
    m_value = CVariant();
}
