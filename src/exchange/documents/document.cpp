#include "exchange/documents/document.h"

#include <algorithm>
#include <vector>

#include "exchange/documents/chart.h"
#include "exchange/documents/columns.h"
#include "exchange/documents/items.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace documents {

namespace {

struct FormatAttribute {
    const wchar_t* element;
    const wchar_t* name;
    std::wstring FormatTexts::*text;
};

constexpr FormatAttribute Formats[] = {{L"DateFormat", L"Separator", &FormatTexts::dateSeparator},
                                       {L"DateFormat", L"Short", &FormatTexts::shortDate},
                                       {L"DateFormat", L"Long", &FormatTexts::longDate},
                                       {L"TimeFormat", L"Separator", &FormatTexts::timeSeparator},
                                       {L"TimeFormat", L"Format", &FormatTexts::time},
                                       {L"TimeFormat", L"AM", &FormatTexts::am},
                                       {L"TimeFormat", L"PM", &FormatTexts::pm},
                                       {L"NumberFormat", L"Decimal", &FormatTexts::decimal},
                                       {L"NumberFormat", L"Grouping", &FormatTexts::grouping}};

void SaveFormats(DocumentText& document, const FormatTexts& texts) {
    for (const wchar_t* name : {L"DateFormat", L"TimeFormat", L"NumberFormat"}) {
        CElementWriter element(document, name);
        for (const FormatAttribute& row : Formats) {
            if (std::wstring_view(row.element) == name) element.PutText(row.name, texts.*row.text);
        }
    }
}

using Elements = std::vector<CElementReader>;

// The last one of that name.
const CElementReader* Find(const Elements& elements, std::wstring_view name) {
    const auto found = std::find_if(elements.rbegin(), elements.rend(),
                                    [&](const CElementReader& element) { return element.Name() == name; });
    return found == elements.rend() ? nullptr : &*found;
}

// What the document doesn't record is as the user has it, but for numbers: they have a point, and digits are grouped
// by whichever sign isn't their own.
FormatTexts ReadFormats(const Elements& elements) {
    FormatTexts texts = FormatTexts::OfUser();
    const CElementReader* numbers = Find(elements, L"NumberFormat");
    if (!numbers || !numbers->Has(L"Decimal")) texts.decimal = L".";
    texts.grouping.clear();
    for (const FormatAttribute& row : Formats) {
        const CElementReader* element = Find(elements, row.element);
        std::wstring text = element ? VariantToText(element->Text(row.name)) : std::wstring();
        if (!text.empty()) texts.*row.text = std::move(text);
    }
    return texts;
}

}  // namespace

std::wstring Save(const Plan& plan, std::wstring_view version) {
    PROTECTDELETEDOBJECT protect;  // values may be computed, where handlers of events remove rows
    const CFormats formats = CFormats::ForWriting();
    DocumentText document = {formats};
    {
        CElementWriter content(document, L"Content");
        content.PutText(L"Author", L"Kimbaret");
        content.PutText(L"Component", L"Kimbaret.OvTrovel");
        content.PutText(L"Version", version);
        SaveFormats(document, formats.Texts());
        // The chart names rows by their places, which are known once they are written.
        DocumentText items = {.formats = formats, .depth = document.depth};
        const SavedRows rows = SaveItems(items, plan);
        SaveChart(document, plan, rows);
        SaveColumns(document, plan);
        document.text += items.text;
    }
    return std::move(document.text);
}

bool Load(const Plan& plan, const ComPtr<IXMLDOMNode>& root) {
    // Of the elements only names and texts are read before the formats are known.
    CFormats formats(FormatTexts::OfUser());
    const CElementReader content(root, formats);
    if (content.Name() != L"Content") return false;
    Elements elements;
    content.ForEach([&](const CElementReader& element) { elements.push_back(element); });
    const CElementReader *columns = Find(elements, L"Columns"), *items = Find(elements, L"Items");
    if (!columns || !items) return false;
    formats = CFormats(ReadFormats(elements));

    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(plan.refresh, Refresh::Layout);
    const CFlagScope unrecorded = plan.chart.undoRedo.BeginAnew();
    if (columns->HasElements()) plan.list.Clear();
    const CElementReader* chart = Find(elements, L"Chart");
    if (chart) LoadChartSettings(*chart, plan);
    LoadColumns(*columns, plan);
    // Cells that show a property of a bar don't change it while they come.
    bool& isBound = plan.list.items.settings.allowCellValueToItemBar;
    const bool wasBound = std::exchange(isBound, false);
    const CLoadedRows rows = LoadItems(*items, plan);
    isBound = wasBound;
    if (chart) LoadRelations(*chart, plan, rows);
    if (plan.list.filter.IsOn()) plan.list.filter.ChooseItems();
    return true;
}

}  // namespace documents
