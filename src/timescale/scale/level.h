// One level of the header: units of one kind side by side, with labels and lines.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "expression/general_expression.h"
#include "platform/drawing/system_colour.h"
#include "timescale/labels/level_label.h"
#include "timescale/scale/unit_step.h"

class CTimeScaleLevel {
public:
    UnitStep step;
    std::wstring toolTip;  // a caption with dates

    long alignment = LeftAlignment;  // ovHOutside: in the middle, or wherever, of what is seen of the unit
    LevelLineEnum drawTickLines = ovLevelDefaultLine;
    bool drawGridLines = false;
    std::optional<GridLinesStyleEnum> gridLineStyle;  // none is that of the chart
    OLE_COLOR gridLineColor = SystemColour(COLOR_BTNSHADOW);
    std::optional<OLE_COLOR> backColor, foreColor;  // none are those of the header
    std::optional<long> tickLinesFrom;              // the lines of another level, too
    LevelLineEnum tickLinesFromType = ovLevelNoLine;

    // Replaces labels by what it makes of `value`, the label's plain text, and `dvalue`, the date.
    EXPR::CGeneralExpression format{L"", EXPR::LabelLanguage};
    // Captions in the place of labels, by the plain text of those.
    std::map<std::wstring, std::wstring> replacements;

    bool HasFormat() const { return format.HasExpression() || !replacements.empty(); }
    // What formula and replacements make of a label: a caption. None leaves the label as it is.
    std::optional<std::wstring> FormatLabel(std::wstring plainText, DATE date) const;

    // With all its alternatives, count and unit. Dates of a finer unit than the present one make it the unit.
    void SetLabel(std::wstring_view label);
    std::wstring GetLabel() const;  // with all its alternatives
    // Of the alternatives the one that is shown, the first one until the units have their width.
    const std::wstring& GetShownLabel() const { return m_shownLabel; }

    // Chooses among the alternatives. The context holds the font of the header.
    void FitLabel(int width, HDC dc, const CCalendar& calendar, IHTMLCaptionHost* host);
    // The one for a unit that is narrower than the others.
    std::wstring_view LabelFitting(int width) const;
    void ForgetWidths() { m_widths.reset(); }  // of the alternatives, after a change of font or names

private:
    std::vector<std::wstring> m_alternatives;  // none for a label without any
    std::optional<CLabelWidths> m_widths;
    std::wstring m_shownLabel;
};
