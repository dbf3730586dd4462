/*
 * Saves and loads the time scale of the chart: the words for each unit, the widths of units, and
 * the levels. Both directions walk the same table of units, whose names serve as attributes.
 * Loading changes words and widths only where the element has them, then sets the number of levels
 * and fills them in order. If no "Level" is there, the present levels stay.
 */
#include "exchange/documents/levels.h"

#include <algorithm>

#include "chartpane/time_axis.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

constexpr struct {
    const wchar_t* name;
    UnitEnum unit;
} Units[] = {{L"Year", ovYear},         {L"Year2", ovHalfYear}, {L"Year4", ovQuarterYear}, {L"Month", ovMonth},
             {L"Month3", ovThirdMonth}, {L"Week", ovWeek},      {L"Day", ovDay},           {L"Hour", ovHour},
             {L"Min", ovMinute},        {L"Sec", ovSecond}};

// "Year" gives "YearT", the attribute for the tooltip of that unit.
std::wstring NameOfToolTip(const wchar_t* unit) { return std::wstring(unit) + L'T'; }

}  // namespace

void SaveLevels(DocumentText& document, CTimeAxis& time) {
    CViewTimeScaleLevels& scale = time.scale;
    // Without levels the whole element is left out, and the words and widths with it.
    if (scale.GetLevelCount() == 0) return;
    CElementWriter element(document, L"Levels");
    for (const auto& [name, unit] : Units) {
        const std::wstring& label = scale.calendar.GetLabel(unit);
        const std::wstring& toolTip = scale.calendar.GetLabelToolTip(unit);
        element.PutText(name, label);
        // Left out where it equals the label, because loading takes the label for a missing
        // tooltip.
        if (toolTip != label) element.PutText(NameOfToolTip(name), toolTip);
    }
    element.PutText(L"Zoom", scale.calendar.GetUnitNames());
    element.Put(L"Scale", CVariant(static_cast<long>(scale.GetBaseStep().unit)));
    element.Put(L"UW", CVariant(scale.settings.unitWidth));
    element.Put(L"UWnw", CVariant(scale.settings.unitWidthNonworking));
    for (long index = 0; index < scale.GetLevelCount(); index++) {
        const CTimeScaleLevel& level = *scale.GetLevel(index);
        CElementWriter of(document, L"Level");
        of.PutText(L"Label", level.GetLabel());
        of.PutText(L"ToolTip", level.toolTip);
        of.Put(L"Unit", CVariant(static_cast<long>(level.step.unit)));
        of.Put(L"Count", CVariant(level.step.count));
    }
}

void LoadLevels(const CElementReader& element, CTimeAxis& time) {
    CViewTimeScaleLevels& scale = time.scale;
    for (const auto& [name, unit] : Units) {
        if (!element.Has(name)) continue;
        const CVariant label = element.Text(name), toolTip = element.Text(NameOfToolTip(name));
        scale.calendar.SetLabel(unit, VariantToText(label));
        scale.calendar.SetLabelToolTip(unit, VariantToText(toolTip.IsEmpty() ? label : toolTip));
    }
    if (element.Has(L"Zoom")) scale.calendar.SetUnitNames(VariantToText(element.Text(L"Zoom")));
    if (const auto unit = element.Integer(L"Scale")) scale.SetUnitScale(static_cast<UnitEnum>(*unit));
    // A unit is at least 1 wide, even if the document says 0 or less. The nonworking width below
    // is taken as it stands.
    if (const auto width = element.Integer(L"UW")) scale.settings.unitWidth = std::max(*width, 1L);
    if (const auto width = element.Integer(L"UWnw")) scale.settings.unitWidthNonworking = *width;

    long count = 0;
    // The levels are counted in a walk of their own, since they must exist before the second walk
    // can fill them.
    element.ForEach(L"Level", [&](const CElementReader&) { count++; });
    if (count == 0) return;
    time.SetLevelCount(count);
    long index = 0;
    element.ForEach(L"Level", [&](const CElementReader& of) {
        const auto level = scale.GetLevel(index++);
        if (!level) return;
        level->SetLabel(VariantToText(of.Text(L"Label")));
        level->toolTip = VariantToText(of.Text(L"ToolTip"));
        level->step.unit = static_cast<UnitEnum>(of.Integer(L"Unit").value_or(ovYear));
        // A missing, zero or negative count becomes 1. A missing unit becomes the year.
        level->step.count = std::max(of.Integer(L"Count").value_or(0), 1L);
    });
}

}  // namespace documents
