/*
 * Writes the tree of rows depth first and builds it again in the same order. The place of a row is
 * its number in this walk, from 0 on: the writer notes it in SavedRows and the reader counts it in
 * CLoadedRows, so that links and notes can name rows by it. Each row passes through one table of
 * attributes, then through its cells, bars and children. As handlers of events may remove rows
 * during loading, the reader asks for handles again before it goes on. The order of creation is
 * restored at the end.
 */
#include "exchange/documents/items.h"

#include <algorithm>
#include <cstdint>
#include <ranges>
#include <unordered_map>
#include <utility>

#include "exchange/documents/attributes.h"
#include "exchange/documents/cells.h"
#include "exchange/documents/item_bars.h"
#include "model/check_states.h"
#include "model/list_owner.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

using Item = CWindowListItem;

// What the functions of the table work on. The plan is there for values kept outside the row, such
// as its colour in the chart.
struct ItemOfPlan {
    Item& item;
    const Plan& plan;
};
using ItemAttribute = Attribute<const ItemOfPlan>;

template <std::wstring CWindowListRowInfo::*field>
ItemAttribute RowText(const wchar_t* name) {
    return {name, Text, [](const ItemOfPlan& of) { return CVariant(of.item.Row().*field); },
            [](const ItemOfPlan& of, const CVariant& value) { of.item.EditRow().*field = VariantToText(value); },
            CVariant(L"")};
}

template <std::optional<OLE_COLOR> TextFontInfo::*field>
ItemAttribute RowColour(const wchar_t* name) {
    return {
        name, Number, [](const ItemOfPlan& of) { return UnsignedColour(of.item.Row().textFont.*field); },
        [](const ItemOfPlan& of, const CVariant& value) { of.item.EditRow().textFont.*field = VariantToLong(value); }};
}

// The bound serves twice: as the least value that reading accepts and as the usual value. A
// "MinHeight" of -5 becomes 0, a "MaxHeight" of -5 becomes -1.
template <long CWindowListRowInfo::*field, long least>
ItemAttribute RowHeight(const wchar_t* name) {
    return {name, Number, [](const ItemOfPlan& of) { return CVariant(of.item.Row().*field); },
            [](const ItemOfPlan& of, const CVariant& value) {
                of.item.EditRow().*field = std::max(VariantToLong(value), least);
            },
            CVariant(least)};
}

// Without what its bars ask for: they will do so again.
long OwnHeight(CWindowListItem& item) {
    // If the height is just what the bars needed, they have stretched the row, and its height
    // without them is returned. With 40 needed, a height of 40 and 18 of its own, the result is
    // 18; with a height of 50 it is 50.
    const long height = item.GetItems().Filter().HeightOf(item);
    const CItemBars* bars = CChartBars::FindBars(item);
    return bars && bars->neededHeight && bars->neededHeight == height ? bars->ownHeight : height;
}

// "Shut" is true only if the row has the flag and its own height is 0 or less. A flagged row that
// is 20 high again counts as open.
const ItemAttribute ItemAttributes[] = {
    RowText<&CWindowListRowInfo::nonworkingUnits>(L"NonworkingUnits"),
    RowText<&CWindowListRowInfo::nonworkingUnitsInsideZoom>(L"InsideNonworkingUnits"),
    RowColour<&TextFontInfo::backColour>(L"BackColor"),
    {L"BackColorChart", Number, [](const ItemOfPlan& of) { return UnsignedColour(of.plan.rowColours.Of(of.item)); },
     [](const ItemOfPlan& of, const CVariant& value) { of.plan.rowColours.Set(of.item, VariantToLong(value)); }},
    RowColour<&TextFontInfo::foreColour>(L"ForeColor"),
    {L"Data", Text, [](const ItemOfPlan& of) { return of.item.GetData(); },
     [](const ItemOfPlan& of, const CVariant& value) { of.item.SetData(value); }},
    {L"Height", Number,
     [](const ItemOfPlan& of) {
         const long height = OwnHeight(of.item);
         // A row of the default height gives an empty value, so it follows the "DefaultItemHeight"
         // of the whole element.
         return height == of.plan.list.items.GetOwner().DefaultItemHeight() ? CVariant() : CVariant(height);
     },
     [](const ItemOfPlan& of, const CVariant& value) { of.item.height = std::max(VariantToLong(value), 0L); }},
    {L"Shut", Number,  // by the user, who can pull it open again
     [](const ItemOfPlan& of) { return FlagValue(of.item.Row().isShut && OwnHeight(of.item) <= 0); },
     [](const ItemOfPlan& of, const CVariant& value) { of.item.EditRow().isShut = VariantToBool(value); },
     FlagValue(false)},
    RowHeight<&CWindowListRowInfo::minHeight, 0>(L"MinHeight"),
    RowHeight<&CWindowListRowInfo::maxHeight, -1>(L"MaxHeight"),
};

// Views name rows in the order in which they were created. Written where it doesn't go on from the row before.
constexpr const wchar_t* Created = L"CreationIndex";

class CItemsWriter {
public:
    CItemsWriter(DocumentText& document, const Plan& plan, SavedRows& rows)
        : m_document(document), m_plan(plan), m_rows(rows) {}

    void WriteChildren(const Item& parent) {
        for (Item* child : GetChildrenWithoutHeadings(parent)) {
            if (child->GetHandle()) Write(*child);  // else it was removed while an event of another one was handled
        }
    }

private:
    void Write(Item& item) {
        // Taken before the children are written, so a row always has a lower place than those
        // below it. The reader must count in the same order.
        const long place = static_cast<long>(m_rows.places.size());
        m_rows.places.emplace(&item, place);
        CElementWriter element(m_document, L"Item");
        if (item.IsExpanded()) element.Put(L"Expanded", FlagValue(true));
        const long created = m_plan.list.items.IndexOf(item);
        // For rows created as 0, 1, 5 and 6, only the third gets an index: the fourth is the 6
        // that is expected after 5.
        if (created != m_nextCreated) element.Put(Created, CVariant(created));
        m_nextCreated = created + 1;
        const ItemOfPlan of = {item, m_plan};
        SaveAttributes(element, of, ItemAttributes);

        // A "Cell" doesn't name its column. The reader counts these elements, so they have to
        // stand in the order of the columns.
        for (long column = 0; column < m_plan.list.columns.GetCount(); column++) {
            if (CWindowListCell* cell = item.GetCell(column)) SaveCell(m_document, *cell);
        }
        SaveBars(m_document, item, m_rows);
        if (item.AllChildren().IsEmpty()) return;
        const CElementWriter children(m_document, L"Items");
        WriteChildren(item);
    }

    DocumentText& m_document;
    const Plan& m_plan;
    SavedRows& m_rows;
    long m_nextCreated = 0;
};

// Handlers of events may remove whatever is there already. What stands below a row that is gone isn't loaded, but has
// its places.
class CItemsReader {
public:
    CItemsReader(const Plan& plan, CLoadedRows& rows) : m_plan(plan), m_rows(rows) {}

    void ReadChildren(const CElementReader& element, HITEM parent) {
        element.ForEach([&](const CElementReader& of) {
            // Counted before anything can fail. If the row at place 3 isn't made and has two
            // children, these still take 4 and 5, and the next row gets 6, as it was when the
            // document was written.
            const size_t place = m_rows.AddPlace();
            const std::optional<long> created = of.Integer(Created);
            m_isReordered = m_isReordered || created;
            // Without an index a row comes one after the row before it, and the first one is 0.
            m_created.push_back(created ? *created : m_created.empty() ? 0 : m_created.back() + 1);
            bool isRead = false;
            // InsertItem calls this with the new row. If it never does, isRead stays false and the
            // rows below are only counted.
            const auto read = [&](Item& item) {
                isRead = true;
                m_rows.Put(place, item);
                Read(of, item);
            };
            // A parent of 0 is the top of the tree and needs no check.
            if (!parent || Items().IsValidItem(parent)) Items().InsertItem(Items().FindItem(parent), {}, read);
            // With Gone as their parent, no row below passes the check above, so this walk only
            // adds places and indexes, down to the deepest level.
            if (!isRead) of.ForEach(L"Items", [&](const CElementReader& below) { ReadChildren(below, Gone); });
        });
    }

    // Whatever else is there comes last.
    void RestoreOrderOfCreation() {
        if (!m_isReordered) return;
        std::unordered_map<const Item*, int64_t> created;
        for (size_t place = 0; place < m_created.size(); place++) {
            if (const Item* item = m_rows.Find(static_cast<long>(place))) created[item] = m_created[place];
        }
        std::vector<std::pair<int64_t, Item*>> all;
        for (Item* item : Items().Storage()) {
            const auto found = created.find(item);
            // Rows that didn't come from the document get the largest key. The sort is stable, so
            // they keep their order among themselves.
            all.emplace_back(found == created.end() ? INT64_MAX : found->second, item);
        }
        std::ranges::stable_sort(all, {}, &std::pair<int64_t, Item*>::first);
        const auto items = std::views::values(all);
        Items().SetOrderOfCreation({items.begin(), items.end()});
    }

private:
    static constexpr HITEM Gone = -1;  // names no item

    CWindowListItems& Items() const { return m_plan.list.items; }

    void Read(const CElementReader& element, Item& item) {
        const ItemOfPlan of = {item, m_plan};
        LoadAttributes(element, of, ItemAttributes);

        // Kept because the row may vanish while its children or cells are loaded. The handle can
        // still be checked then, without touching the row.
        const HITEM handle = item.GetHandle();
        long column = 0;
        element.ForEach([&](const CElementReader& child) {
            // Stands before the check of the handle on purpose: even if this row is gone, its
            // children must take their places.
            if (child.Name() == L"Items") {
                ReadChildren(child, handle);
            } else if (!Items().IsValidItem(handle)) {
                return;
            } else if (child.Name() == L"Bars") {
                LoadBars(child, item, m_plan.chart.bars);
            } else if (child.Name() == L"Cell") {
                if (CWindowListCell* cell = item.GetCell(column++)) LoadCell(child, *cell);
            }
        });
        // Done after the children are read, and only if the row outlived them. A row without the
        // attribute is closed, since the writer puts it only on expanded ones.
        const bool isExpanded = VariantToBool(element.Value(L"Expanded", Number));
        if (Items().IsValidItem(handle)) Items().Expand(item, isExpanded);
    }

    const Plan& m_plan;
    CLoadedRows& m_rows;
    // Wider than long, so counting on from an index of 2147483647 doesn't overflow.
    std::vector<int64_t> m_created;  // by the places
    bool m_isReordered = false;
};

}  // namespace

SavedRows SaveItems(DocumentText& document, const Plan& plan) {
    SavedRows rows;
    CElementWriter element(document, L"Items");
    element.Put(L"DefaultItemHeight", CVariant(plan.listSettings.defaultItemHeight));
    element.Put(L"ScrollBySingleLine", FlagValue(plan.listSettings.scrollBySingleLine));
    // The root itself isn't written, only what stands below it.
    CItemsWriter(document, plan, rows).WriteChildren(plan.list.items.Root());
    return rows;
}

CLoadedRows LoadItems(const CElementReader& element, const Plan& plan) {
    constexpr long UsualHeight = 18;
    const long height = element.Integer(L"DefaultItemHeight").value_or(UsualHeight);
    plan.listSettings.defaultItemHeight = std::max(height, 1L);
    plan.listSettings.scrollBySingleLine = VariantToBool(element.Value(L"ScrollBySingleLine", Number));
    CLoadedRows rows(plan.list.items);
    // Asked before reading, as the list has rows afterwards. Indexes in a document count from 0,
    // so they are applied only where no earlier rows could get mixed up with them.
    const bool wasEmpty = plan.list.items.GetItemCount() == 0;
    CItemsReader reader(plan, rows);
    reader.ReadChildren(element, 0);
    if (wasEmpty) reader.RestoreOrderOfCreation();
    FollowChildrenEverywhere(plan.list.items);
    return rows;
}

}  // namespace documents
