#include "model/cell_caption.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/plain_text.h"
#include "model/column_texts.h"
#include "model/columns.h"
#include "model/editor/cell_editing.h"
#include "model/editor/editor_settings.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "model/row_numbers.h"
#include "model/row_variables.h"
#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/text_case.h"

namespace {

// A formula may read the cell that it is computed for, directly or through others: then the circle ends here.
class CComputing {
public:
    explicit CComputing(CWindowListCell& cell) : m_cells(cell.GetItem().GetItems().captions.computing) {
        m_isCircle = std::ranges::find(m_cells, &cell, &CaptionWork::Computing::cell) != m_cells.end();
        m_cells.push_back({&cell, {}});
    }
    ~CComputing() { m_cells.pop_back(); }
    CComputing(const CComputing&) = delete;
    CComputing& operator=(const CComputing&) = delete;

    bool IsCircle() const { return m_isCircle; }

private:
    std::vector<CaptionWork::Computing>& m_cells;
    bool m_isCircle;
};

// Deeper chains would fill the stack: what lies there is computed before the cells that read it.
constexpr size_t DeepestFormula = 50;

struct WaitingCell {
    CWindowListCell* cell;
    CaptionSteps steps;
};

// A host that is asked in the middle of a reading may change what it read so far: it gets one of its own.
class CHostReading {
public:
    explicit CHostReading(CaptionWork& work)
        : m_work(work), m_around(std::exchange(work.reading, {.start = work.computing.size()})) {}
    ~CHostReading() { m_work.reading = std::move(m_around); }
    CHostReading(const CHostReading&) = delete;
    CHostReading& operator=(const CHostReading&) = delete;

private:
    CaptionWork& m_work;
    CaptionWork::Reading m_around;
};

// Reads "value" as what is being formatted, and everything else from the row.
class CFormatVariables final : public EXPR::IVariables {
public:
    CFormatVariables(CWindowListItem& item, const VARIANT& value) : m_row(item), m_value(value) {}

    bool Read(long id, EXPR::CComVariantExpression& value) override {
        if (id != ValueWord) return m_row.Read(id, value);
        value.Lend(m_value);
        return true;
    }
    EXPR::CBudget* SharedBudget() override { return m_row.SharedBudget(); }

private:
    static constexpr long ValueWord = -1;

    CRowVariables m_row;
    const VARIANT& m_value;
};

void Compute(CWindowListCell& cell, CVariant& value) {
    if (cell.GetItem().IsHeading()) return;  // it shows the value of its items
    CComputedFields& fields = cell.GetItem().GetItems().captions.fields;
    CRowVariables row(cell.GetItem());
    if (cell.Attributes().valueFormat == ovComputedField) {
        const std::wstring formula = VariantToText(value);
        if (formula.empty()) return;
        if (const auto text = fields.EvaluateText(formula, row)) value = CVariant(*text);
    } else if (const CWindowListColumnInfo* column = cell.GetColumn(); column && !column->computedField.empty()) {
        if (const auto text = fields.EvaluateText(std::wstring(column->computedField), row)) {
            value = CVariant(*text);
            cell.GetItem().GetItems().captions.computing.back().result = value;
        }
    }
}

void Format(CWindowListCell& cell, CVariant& value) {
    const CWindowListColumnInfo* column = cell.GetColumn();
    if (!column) return;
    if (cell.Attributes().valueFormat != ovComputedField) {
        const auto& own = cell.Attributes().formatCell;
        const EXPR::CGeneralExpression& given = own.HasExpression() ? own : column->formatColumn;
        if (given.IsValid()) {
            // A copy, which shares what is compiled: a cell that the formula reads may have an event that changes it.
            const EXPR::CGeneralExpression format = given;
            const CFormattedItem formatted(cell.GetItem());
            CFormatVariables variables(cell.GetItem(), value);
            value = format.GetValue(&variables).ToVariant();
        }
    }
    if (column->fireFormatColumn) {
        const CHostReading host(cell.GetItem().GetItems().captions);
        VARIANT changed = value.Detach();
        cell.GetItem().GetItems().GetOwner().FormatColumn(cell, changed);
        *value.Out() = changed;
    }
}

CVariant EvaluateOnce(const WaitingCell& asked) {
    auto& [cell, steps] = asked;
    CaptionWork& work = cell->GetItem().GetItems().captions;
    const auto known = work.reading.known.find({cell, steps});
    if (known != work.reading.known.end()) return known->second;
    const CComputing computing(*cell);
    if (computing.IsCircle()) {
        work.reading.hasCircle = true;
        return CVariant(0);
    }
    const size_t depth = work.computing.size() - work.reading.start;
    if (depth > DeepestFormula) throw asked;

    CVariant value = GetEffectiveValue(*cell);
    if (steps != CaptionSteps::Compute && cell->Attributes().editorVisible != ovEditorHidden) {
        if (const auto editor = cell->GetEditor()) value = editor->GetCaption(value);
    }
    Compute(*cell, value);
    if (steps == CaptionSteps::All) Format(*cell, value);
    if (depth > 1 || work.reading.scopes > 1) work.reading.known[{cell, steps}] = value;
    return value;
}

CVariant Evaluate(CWindowListCell& cell, CaptionSteps steps) {
    PROTECTDELETEDOBJECT protect;
    CaptionWork& work = cell.GetItem().GetItems().captions;
    if (work.computing.size() > work.reading.start) return EvaluateOnce({&cell, steps});

    const CRowReading reading(work);
    std::vector<WaitingCell> waiting = {{&cell, steps}};
    while (true) {
        try {
            const CVariant value = EvaluateOnce(waiting.back());
            if (waiting.size() == 1) return value;
            work.reading.known[{waiting.back().cell, waiting.back().steps}] = value;
            waiting.pop_back();
        } catch (const WaitingCell& deeper) {
            const auto isSame = [&](const WaitingCell& other) { return other.cell == deeper.cell; };
            if (std::ranges::none_of(waiting, isSame)) {
                waiting.push_back(deeper);
            } else {  // a circle
                work.reading.known[{deeper.cell, deeper.steps}] = CVariant(0);
                work.reading.hasCircle = true;
            }
        }
    }
}

// Most cells show their value as it is.
bool ShowsItsValue(const CWindowListCell& cell) {
    const CWindowListColumnInfo* column = cell.GetColumn();
    if (cell.GetItem().GetItems().captions.typedCell == &cell) return false;
    return cell.IsPlain() && !cell.GetItem().GetItems().settings.allowCellValueToItemBar &&
           (!column || ShowsValues(*column, cell.GetValue().Type()));
}

}  // namespace

// Within a circle the values depend on where it was entered: they are for one caption only.
CRowReading::~CRowReading() {
    if (--m_reading.scopes && !m_reading.hasCircle) return;
    m_reading.hasCircle = false;
    // Objects among the values may run the host's code as they end, which reads cells again.
    const CaptionWork::Known known = std::exchange(m_reading.known, {});
}

CTypedReading::CTypedReading(CaptionWork& work, const ICellEditing& editing)
    : m_work(work), m_cellBefore(work.typedCell), m_before(work.typed) {
    const CWindowListCell* cell = editing.GetCell();
    const VARIANT* typed = cell ? editing.GetTypedValue(*cell) : nullptr;
    m_work.typedCell = typed ? cell : nullptr;
    m_work.typed = typed ? CVariant(*typed) : CVariant();
}

CTypedReading::~CTypedReading() {
    m_work.typedCell = m_cellBefore;
    m_work.typed = std::move(m_before);
}

CVariant GetEffectiveValue(CWindowListCell& cell) {
    const CWindowListItem& item = cell.GetItem();
    if (const CaptionWork& work = item.GetItems().captions; work.typedCell == &cell) return work.typed;
    if (!item.GetItems().settings.allowCellValueToItemBar) return cell.GetValue();
    const std::optional<BarValue> shown = cell.GetBarValue();
    if (!shown) return cell.GetValue();
    return item.extension ? item.extension->GetProperty(*shown) : CVariant();
}

CVariant GetCurrentValue(CWindowListCell& cell) {
    PROTECTDELETEDOBJECT protect;
    const CWindowListColumnInfo* column = cell.GetColumn();
    const bool hasOwnFormula = cell.Attributes().valueFormat == ovComputedField;  // hosts read its text
    if (!column || column->computedField.empty() || hasOwnFormula) return GetEffectiveValue(cell);
    // An event may ask for the value of the very cell that it formats.
    const auto& computing = cell.GetItem().GetItems().captions.computing;
    const auto at = std::ranges::find(computing, &cell, &CaptionWork::Computing::cell);
    if (at == computing.end()) return GetComputedValue(cell);
    return at->result.IsEmpty() ? GetEffectiveValue(cell) : at->result;
}

CVariant GetCaption(CWindowListCell& cell, bool format) {
    if (ShowsItsValue(cell)) return cell.GetValue();
    return Evaluate(cell, format ? CaptionSteps::All : CaptionSteps::EditorAndCompute);
}

CVariant GetComputedValue(CWindowListCell& cell) {
    return ShowsItsValue(cell) ? cell.GetValue() : Evaluate(cell, CaptionSteps::Compute);
}

std::wstring GetCaptionText(CWindowListCell& cell) {
    const bool isPlain = ShowsItsValue(cell);
    if (!isPlain && cell.ShowsCheckValue()) return {};
    const bool isHtml = cell.GetValueFormat() == ovHTML;  // asked first: a handler may remove the cell
    std::wstring text = VariantToText(isPlain ? cell.GetValue() : Evaluate(cell, CaptionSteps::All));
    return isHtml ? PlainTextOf(text) : text;
}

const VARIANT* GetShownValue(const CWindowListCell& cell) {
    return ShowsItsValue(cell) ? &cell.GetValue().Get() : nullptr;
}

bool HasCaption(CWindowListCell& cell, std::wstring_view text) {
    // Searches look at every item of a list: the usual cell is compared without a copy of its text.
    const VARIANT& value = cell.GetValue();
    if (value.vt == VT_BSTR && ShowsItsValue(cell) && cell.GetValueFormat() != ovHTML) {
        return EqualsIgnoringCase(ViewOf(value.bstrVal), text);
    }
    return EqualsIgnoringCase(GetCaptionText(cell), text);
}
