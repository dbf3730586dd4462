#include "control/wrong_formulas.h"

#include <string>
#include <utility>
#include <vector>

#include "expression/formula_fault.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"
#include "model/row_numbers.h"
#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "typelib/ovtrovel.h"

namespace {

class CFaults {
public:
    void Check(const std::wstring& place, std::wstring_view formula, const EXPR::Language& language) {
        const std::wstring fault = formula.empty() ? std::wstring() : EXPR::DescribeFault(formula, language);
        if (!fault.empty()) m_texts.push_back(place + L" `" + std::wstring(formula) + L"`: " + fault + L".");
    }
    const std::vector<std::wstring>& Texts() const { return m_texts; }

private:
    std::vector<std::wstring> m_texts;
};

void CheckFormats(ITrovel& control, CFaults& faults) {
    ComPtr<IConditionalFormats> formats;
    long count = 0;
    if (FAILED(control.get_ConditionalFormats(&formats)) || !formats || FAILED(formats->get_Count(&count))) return;
    for (long i = 0; i < count; i++) {
        ComPtr<IConditionalFormat> format;
        CBstr formula;
        if (FAILED(formats->get_Item(CVariant(i), &format)) || !format) continue;
        if (FAILED(format->get_Expression(formula.Out()))) continue;
        faults.Check(L"ConditionalFormats(" + std::to_wstring(i) + L").Expression", ViewOf(formula.Get()),
                     EXPR::FormulaLanguage);
    }
}

}  // namespace

void CWrongFormulas::Tell(ITrovel& control, CWindowList& list) {
    CFaults faults;
    const CListModel& model = list.Model();
    for (long i = 0; i < model.columns.GetCount(); i++) {
        const CWindowListColumnInfo& column = *model.columns.GetColumn(i);
        const std::wstring name = L"Columns(" + std::to_wstring(i) + L").";
        faults.Check(name + L"ComputedField", column.computedField, EXPR::FormulaLanguage);
        faults.Check(name + L"FormatColumn", column.formatColumn.GetExpression(), CellFormatLanguage());
    }
    CheckFormats(control, faults);
    faults.Check(L"FilterCriteria", model.filter.criteria.GetExpression(), EXPR::CriteriaLanguage);
    const std::set<std::wstring> told = std::exchange(m_told, {faults.Texts().begin(), faults.Texts().end()});
    for (const std::wstring& text : faults.Texts()) {
        if (!told.contains(text)) list.Notifications().OnError(0, text);
    }
}
