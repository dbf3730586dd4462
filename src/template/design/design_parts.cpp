/*
 * Leads from the number of a part to the property that holds its colour. A table gives the named
 * parts a getter and a setter for the ground and, where there is one, for the text; the sign of
 * the number picks between them. Numbers from FirstBackgroundPart on go to the control's indexed
 * Background property instead. For a number that belongs to neither, reading gives 0 and writing
 * does nothing.
 */
#include "template/design/design_parts.h"

#include <algorithm>
#include <iterator>

#include "platform/com/com_ptr.h"

namespace {

// Plain function pointers let one table hold properties of two interfaces, the control's and the
// chart's.
struct ColourMember {
    OLE_COLOR (*get)(ITrovel& control) = nullptr;  // null: the part has no such colour
    void (*put)(ITrovel& control, OLE_COLOR colour) = nullptr;
};

// The property's methods are template arguments, so the lambdas capture nothing and convert to
// function pointers.
template <auto get, auto put>
constexpr ColourMember OfControl = {[](ITrovel& control) {
                                        OLE_COLOR colour = 0;
                                        (control.*get)(&colour);
                                        return colour;
                                    },
                                    [](ITrovel& control, OLE_COLOR colour) { (control.*put)(colour); }};

// Asked for anew at each access, so no reference to the chart is held in between.
ComPtr<IChart> ChartOf(ITrovel& control) {
    ComPtr<IChart> chart;
    control.get_Chart(&chart);
    return chart;
}

template <auto get, auto put>
constexpr ColourMember OfChart = {[](ITrovel& control) {
                                      OLE_COLOR colour = 0;
                                      (ChartOf(control).Get()->*get)(&colour);
                                      return colour;
                                  },
                                  [](ITrovel& control, OLE_COLOR colour) { (ChartOf(control).Get()->*put)(colour); }};

// OF_CONTROL(BackColor) pairs get_BackColor with put_BackColor, so a property that lacks one of
// them doesn't compile.
#define OF_CONTROL(name) OfControl<&ITrovel::get_##name, &ITrovel::put_##name>
#define OF_CHART(name) OfChart<&IChart::get_##name, &IChart::put_##name>

struct PartRow {
    long part;
    ColourMember ground;
    ColourMember text = {};
};

constexpr PartRow Parts[] = {
    {RowsPart, OF_CONTROL(BackColor), OF_CONTROL(ForeColor)},
    {LockedColumnsPart, OF_CONTROL(BackColorLock), OF_CONTROL(ForeColorLock)},
    {SelectedRowPart, OF_CONTROL(SelBackColor), OF_CONTROL(SelForeColor)},
    {HeaderPart, OF_CONTROL(BackColorHeader), OF_CONTROL(ForeColorHeader)},
    {SortBarPart, OF_CONTROL(BackColorSortBar), OF_CONTROL(ForeColorSortBar)},
    {SortBarColumnPart, OF_CONTROL(BackColorSortBarCaption)},
    {FilterBarPart, OF_CONTROL(FilterBarBackColor), OF_CONTROL(FilterBarForeColor)},
    {ChartPart, OF_CHART(BackColor), OF_CHART(ForeColor)},
    {SelectedChartRowPart, OF_CHART(SelBackColor), OF_CHART(SelForeColor)},
    {TimeScalePart, OF_CHART(BackColorLevelHeader), OF_CHART(ForeColorLevelHeader)},
    {OverviewPart, OF_CHART(OverviewBackColor)},
};

// Null for a colour that there isn't.
const ColourMember* FindMember(long part) {
    // NoPart is in no row, so 0 ends as null here.
    const auto row = std::ranges::find(Parts, std::abs(part), &PartRow::part);
    if (row == std::end(Parts)) return nullptr;
    // 4 gives BackColorHeader and -4 ForeColorHeader. -6 finds its row, too, but that has no text
    // colour: the member's get is null, and so is the answer.
    const ColourMember& member = part > 0 ? row->ground : row->text;
    return member.get ? &member : nullptr;
}

bool IsBackgroundPart(long part) {
    // Both ends belong to the range. Negative numbers fail the first comparison, so these parts
    // have a ground but no text colour.
    return part >= FirstBackgroundPart && part <= long{FirstBackgroundPart} + ovScrollSizeGrip;
}
// Only for numbers that IsBackgroundPart accepts: 1024 gives the enum's value 0, and 1025 gives 1.
BackgroundPartEnum BackgroundOf(long part) { return static_cast<BackgroundPartEnum>(part - FirstBackgroundPart); }

}  // namespace

bool HasDesignColour(long part) { return IsBackgroundPart(part) || FindMember(part); }

OLE_COLOR GetDesignColour(ITrovel& control, long part) {
    if (const ColourMember* member = FindMember(part)) return member->get(control);
    OLE_COLOR colour = 0;
    if (IsBackgroundPart(part)) control.get_Background(BackgroundOf(part), &colour);
    return colour;
}

void PutDesignColour(ITrovel& control, long part, OLE_COLOR colour) {
    if (const ColourMember* member = FindMember(part)) {
        member->put(control, colour);
    } else if (IsBackgroundPart(part)) {
        control.put_Background(BackgroundOf(part), colour);
    }
}
