/*
 * Gathers the formulas held by columns, conditional formats, the filter, rows, bars and the chart,
 * tests each against the language of its place, and reports the wrong ones as errors of the list.
 * One collector passes through the checks in turn and gathers a text for each fault. Two things
 * outlast a call: the verdict on each formula, so that it is worked out once, and the texts of the
 * last call, so that a fault that is still there isn't told again.
 */
#include "control/wrong_formulas.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "appearance/caption/caption_formulas.h"
#include "bars/chart_bars.h"
#include "bars/types/view_bars.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_settings.h"
#include "chartpane/histogram/loaded_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "expression/formula_fault.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "model/row_numbers.h"
#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/com/variant_text.h"
#include "typelib/ovtrovel.h"

namespace {

// Collects the faults of one pass. The map it works on belongs to the caller and holds a verdict
// for each pair of language and formula, empty if the formula is right. Languages are told apart
// by address, so each must be one lasting object.
class CFaults {
public:
    using Known = std::map<std::pair<const EXPR::Language*, std::wstring>, std::wstring>;
    explicit CFaults(Known& known) : m_known(known) {}

    void Check(const std::wstring& place, std::wstring_view formula, const EXPR::Language& language) {
        if (formula.empty()) return;
        // Only a new pair is tested: a formula that stands in 500 cells is analysed once, and the
        // other 499 find its verdict, in later passes too.
        const auto [known, isNew] = m_known.try_emplace({&language, std::wstring(formula)});
        if (isNew) known->second = EXPR::DescribeFault(formula, language);
        if (known->second.empty()) return;
        std::wstring text = place + L" `" + std::wstring(formula) + L"`: " + known->second + L".";
        // Places in rows carry no row number, so the same wrong formula in many cells gives the
        // same text, which is kept once. The order in which faults were found stays.
        if (std::ranges::find(m_texts, text) == m_texts.end()) m_texts.push_back(std::move(text));
    }
    void CheckCaption(const std::wstring& place, const std::wstring& caption) {
        // A caption is text with formulas inside it, and each of them is checked by itself. The
        // views must not outlast the caption.
        for (const std::wstring_view formula : FindFormulas(caption)) Check(place, formula, EXPR::FormulaLanguage);
    }
    const std::vector<std::wstring>& Texts() const { return m_texts; }

private:
    Known& m_known;
    std::vector<std::wstring> m_texts;
};

void CheckColumns(const CWindowListColumns& columns, CFaults& faults) {
    for (long i = 0; i < columns.GetCount(); i++) {
        const CWindowListColumnInfo& column = *columns.GetColumn(i);
        // Begins the place as a host would write it, such as `Columns(2).ComputedField`.
        const std::wstring name = L"Columns(" + std::to_wstring(i) + L").";
        faults.Check(name + L"ComputedField", column.computedField, EXPR::FormulaLanguage);
        faults.Check(name + L"FormatColumn", column.formatColumn.GetExpression(), CellFormatLanguage());
    }
}

void CheckBar(const CItemBar& bar, CFaults& faults) {
    const CViewItemBar& values = bar.Values();
    if (!values.HasValues()) return;
    const CVariant effort = values.Get(ovBarEffort);
    // An effort can be a number or a formula. A string that reads as a number, such as "8", is not
    // checked as a formula.
    if (effort.Type() == VT_BSTR && !VariantToNumber(effort)) {
        faults.Check(L"Items.ItemBar(ovBarEffort)", VariantToText(effort), EffortLanguage());
    }
    faults.CheckCaption(L"Items.ItemBar(ovBarCaption)", values.GetText(ovBarCaption));
    faults.CheckCaption(L"Items.ItemBar(ovBarToolTip)", values.GetText(ovBarToolTip));
}

void CheckRows(const CWindowListItems& items, CFaults& faults) {
    items.ForEachItem([&](const CWindowListItem& item) {
        faults.Check(L"Items.ItemNonworkingUnits", item.Row().nonworkingUnits, EXPR::FormatLanguage);
        faults.Check(L"Items.ItemNonworkingUnits", item.Row().nonworkingUnitsInsideZoom, EXPR::FormatLanguage);
        for (long i = 0; i < items.GetColumns().GetCount(); i++) {
            const CWindowListCell* cell = item.GetCell(i);
            // A plain cell has no attributes to look at, so it is passed over before they are
            // read.
            if (!cell || cell->IsPlain()) continue;
            faults.Check(L"Items.FormatCell", cell->Attributes().formatCell.GetExpression(), CellFormatLanguage());
            // The value of a cell is a formula only with this format; otherwise it is content and
            // must not be tested.
            if (cell->Attributes().valueFormat != ovComputedField) continue;
            faults.Check(L"Items.CellValue", VariantToText(cell->GetValue()), EXPR::FormulaLanguage);
        }
        CItemBars* bars = CChartBars::FindBars(item);
        // Leaves only the function for this item; the walk goes on with the next.
        if (!bars) return;
        for (const CItemBar& bar : bars->All()) CheckBar(bar, faults);
    });
}

void CheckChart(const CWindowPane& chart, CFaults& faults) {
    const CViewTimeScaleLevels& scale = chart.time.scale;
    // The scale names its own wrong formulas; the check adds what is wrong with each.
    for (const std::wstring& formula : scale.nonworking.GetWrongFormulas()) {
        faults.Check(L"Chart.AddNonworkingDate", formula, EXPR::FormatLanguage);
    }
    faults.Check(L"Chart.CondInsideZoom", chart.settings.condInsideZoom.GetText(), EXPR::FormatLanguage);
    for (long i = 0; i < scale.GetLevelCount(); i++) {
        faults.Check(L"Chart.Level(" + std::to_wstring(i) + L").FormatLabel", scale.GetLevel(i)->format.GetExpression(),
                     EXPR::LabelLanguage);
    }
    for (const auto& type : chart.barTypes->GetAll()) {
        // Bar types are named and not numbered in the message, so that the host can find the one
        // meant.
        const std::wstring name = L"Chart.Bars(`" + chart.barTypes->NameOf(*type) + L"`).";
        const HistogramLook& loads = type->histogram;
        faults.Check(name + L"ShowHistogramValues", loads.showValues.GetExpression(), EXPR::FormatLanguage);
        faults.Check(name + L"FormatHistogramValues", loads.formatValues.GetExpression(), EXPR::FormatLanguage);
    }
}

void CheckFormats(ITrovel& control, CFaults& faults) {
    ComPtr<IConditionalFormats> formats;
    long count = 0;
    // Reads the formats through the same interface as a host. If they can't be had, this check is
    // left out and the others still run.
    if (FAILED(control.get_ConditionalFormats(&formats)) || !formats || FAILED(formats->get_Count(&count))) return;
    for (long i = 0; i < count; i++) {
        ComPtr<IConditionalFormat> format;
        CBstr formula;
        // A format that can't be read is skipped, and the rest are still checked.
        if (FAILED(formats->get_Item(CVariant(i), &format)) || !format) continue;
        if (FAILED(format->get_Expression(formula.Out()))) continue;
        faults.Check(L"ConditionalFormats(" + std::to_wstring(i) + L").Expression", ViewOf(formula.Get()),
                     EXPR::FormulaLanguage);
    }
}

}  // namespace

void CWrongFormulas::Tell(ITrovel& control, CListWithChart& view) {
    CFaults faults(m_faults);
    CWindowList& list = view.List();
    const CListModel& model = list.Model();
    CheckColumns(model.columns, faults);
    CheckFormats(control, faults);
    faults.Check(L"FilterCriteria", model.filter.criteria.GetExpression(), EXPR::CriteriaLanguage);
    CheckRows(model.items, faults);
    CheckChart(view.Chart(), faults);
    // The new texts replace the old before any are told, so a pass started from within an error
    // event already finds them as told. If A and B were wrong last time and B and C are now, only
    // C is reported. A fault that went away and comes back is told anew, as the pass between
    // dropped it.
    const std::set<std::wstring> told = std::exchange(m_told, {faults.Texts().begin(), faults.Texts().end()});
    for (const std::wstring& text : faults.Texts()) {
        if (!told.contains(text)) list.Notifications().OnError(0, text);
    }
}
