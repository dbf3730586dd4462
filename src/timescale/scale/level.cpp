/*
 * Reads the label of a level into alternatives, count and unit, and picks the alternative to show
 * once the width of the units is known. SetLabel drops measured widths, FitLabel measures when
 * there are none, and LabelFitting reads what was measured.
 */
#include "timescale/scale/level.h"

#include <algorithm>

#include "expression/variables.h"
#include "timescale/labels/date_caption.h"

void CTimeScaleLevel::SetLabel(std::wstring_view text) {
    LevelLabel label = ReadLevelLabel(text);
    m_shownLabel = label.alternatives.front();
    // A unit named by the label wins, even a coarser one; dates in the text can only make the
    // present unit finer.
    step.unit = label.unit.value_or(std::max(step.unit, FinestUnitIn(m_shownLabel).value_or(ovYear)));
    step.count = label.count.value_or(step.count);

    m_alternatives = std::move(label.alternatives);
    // A single alternative lives in m_shownLabel alone, which spares FitLabel any measuring.
    if (m_alternatives.size() == 1) m_alternatives.clear();
    ForgetWidths();
}

std::wstring CTimeScaleLevel::GetLabel() const {
    return m_alternatives.empty() ? m_shownLabel : JoinAlternatives(m_alternatives);
}

std::optional<std::wstring> CTimeScaleLevel::FormatLabel(std::wstring plainText, DATE date) const {
    const bool isFormatted = format.HasExpression() && format.IsValid();
    if (isFormatted) {
        EXPR::CVariantVariables variables;
        variables.Set(-1, plainText);
        variables.Set(-2, EXPR::CComVariantExpression::Date(date));
        plainText = format.GetValue(&variables).AsText();
    }
    // The key is the text after the formula, not the label it began with.
    const auto replacement = replacements.find(plainText);
    if (replacement != replacements.end()) return replacement->second;
    return isFormatted ? std::optional(plainText) : std::nullopt;
}

void CTimeScaleLevel::FitLabel(int width, HDC dc, const CCalendar& calendar, IHTMLCaptionHost* host) {
    if (m_alternatives.empty()) return;
    if (!m_widths) m_widths.emplace(m_alternatives, dc, calendar, host);
    m_shownLabel = m_widths->Fitting(width);
}

std::wstring_view CTimeScaleLevel::LabelFitting(int width) const {
    return m_widths ? m_widths->Fitting(width) : std::wstring_view(m_shownLabel);
}
