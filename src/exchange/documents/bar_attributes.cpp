/*
 * Names the stored properties of bars and links for documents, and moves single bar properties
 * between a VARIANT and an element. Both tables are indexed directly by property number, which an
 * assertion checks while compiling, so ReadBarProperty finds the kind of a value without a search.
 * Writing compares a value with the property's default, and reading turns the text back into the
 * kind that the table gives. Extra captions may hold arrays: these are spread over numbered names,
 * and the reader gathers them until a number is missing.
 */
#include "exchange/documents/bar_attributes.h"

#include "bars/item/bar_properties.h"
#include "model/automation/host_array.h"
#include "typelib/ovtrovel.h"

namespace documents {

namespace {

// The row at place i has to belong to property i, because BarAttributes()[property] serves as a
// lookup. A new property therefore goes in at its own number and not at a convenient spot. The
// names are what documents contain: with one renamed, that attribute is no longer found in
// documents already written.
constexpr BarAttribute OfBars[] = {
    {ovBarName, L"Name", Text},
    {ovBarStart, L"Start", Date},
    {ovBarEnd, L"End", Date},
    {ovBarCaption, L"Caption", Text},
    {ovBarHAlignCaption, L"HAlignCaption", Number},
    {ovBarVAlignCaption, L"VAlignCaption", Number},
    {ovBarToolTip, L"ToolTip", Text},
    {ovBarBackColor, L"BackColor", Number},
    {ovBarForeColor, L"ForeColor", Number},
    {ovBarKey, L"Key", Text},
    {ovBarCanResize, L"CanResize", Number},
    {ovBarCanMove, L"CanMove", Number},
    {ovBarPercent, L"Percent", Number},
    {ovBarPercentCaptionFormat, L"PercentFormat", Text},
    {ovBarShowPercentCaption, L"ShowPercent", Number},
    {ovBarAlignPercentCaption, L"PercentAlign", Number},
    {ovBarCanResizePercent, L"ResizePercent", Number},
    {ovBarData, L"Data", Text},
    {ovBarOffset, L"Offset", Number},
    {ovBarTransparent, L"Transparent", Number},
    {ovBarKeepWorkingCount, L"KeepWorkingCount", Number},
    {ovBarEffort, L"Effort", Number},
    {ovBarMinStart, L"MinStart", Date},
    {ovBarMaxStart, L"MaxStart", Date},
    {ovBarMinEnd, L"MinEnd", Date},
    {ovBarMaxEnd, L"MaxEnd", Date},
    {ovBarShowRange, L"ShowRange", Number},
    {ovBarShowRangeTransparent, L"ShowRangeTransparent", Number},
    {ovBarCanMoveToAnother, L"CanMoveToAnother", Number},
    {ovBarSelectable, L"Selectable", Number},
    {ovBarCanStartLink, L"CanStartLink", Number},
    {ovBarCanEndLink, L"CanEndLink", Number},
    {ovBarCanBeLinked, L"CanBeLinked", Number},
    {ovBarColor, L"Color", Number},
    {ovSummaryBarBackColor, L"SummaryBackColor", Number},
    {ovSummaryBarBackColorTransparent, L"SummaryTransparent", Number},
    {ovBarMinDuration, L"MinDuration", Number},
    {ovBarMaxDuration, L"MaxDuration", Number},
    {ovBarTreatAsNonworking, L"TreatAsNonworking", Number},
    {ovBarPercentColor, L"PercentColor", Number},
    {ovBarNonWorkingColor, L"NonWorkingColor", Number},
    {ovBarOverviewColor, L"OverviewColor", Number},
    {ovBarPattern, L"Pattern", Number},
    {ovBarVAlignPercent, L"VAlignPercent", Number},
    {ovBarExtraCaption, L"Extra", Text},
    {ovBarExtraCaptionHAlign, L"ExtraHAlign", Number},
    {ovBarExtraCaptionVAlign, L"ExtraVAlign", Number},
    {ovBarExtraCaptionHOffset, L"ExtraHOffset", Number},
    {ovBarExtraCaptionVOffset, L"ExtraVOffset", Number},
    {ovBarResources, L"Resources", Text},
    {ovBarResourceFormat, L"ResourceFormat", Text},
    {ovBarFrameColor, L"FrameColor", Number},
    {ovBarOverlaidKey, L"OverlaidKey", Text},
    {ovBarBackgroundExt, L"BackgroundExt", Text},
    {ovBarBackgroundExtFlags, L"BackgroundExtFlags", Number},
    {ovBarBackgroundExtInflate, L"BackgroundExtInflate", Numbers},
};

constexpr BarAttribute OfLinks[] = {
    {ovLinkStartItem, L"StartItem", Number},
    {ovLinkStartBar, L"StartBar", Text},
    {ovLinkEndItem, L"EndItem", Number},
    {ovLinkEndBar, L"EndBar", Text},
    {ovLinkVisible, L"Visible", Number},
    {ovLinkUserData, L"UserData", Text},
    {ovLinkStartPos, L"StartPos", Number},
    {ovLinkEndPos, L"EndPos", Number},
    {ovLinkColor, L"Color", Number},
    {ovLinkStyle, L"Style", Number},
    {ovLinkWidth, L"Width", Number},
    {ovLinkShowDir, L"ShowDir", Number},
    {ovLinkText, L"Text", Text},
    {ovLinkToolTip, L"ToolTip", Text},
    {ovLinkArrowColor, L"ArrowColor", Number},
    {ovLinkShowRound, L"ShowRound", Number},
    {ovLinkPDMWorkingDelay, L"PDMWorkingDelay", Number},
    {ovLinkPDMDelay, L"PDMDelay", Number},
};

// Run by the compiler for the assertion below, so a row that is doubled, swapped or left out in
// the middle stops the build instead of shifting the lookups behind it. With rows for the
// properties 0, 1 and 3 it fails at i = 2, since 3 is not 2. Only the rows that are there get
// compared, so the check says nothing of properties beyond the last row.
constexpr bool StandByNumber(std::span<const BarAttribute> attributes) {
    for (size_t i = 0; i < attributes.size(); i++) {
        if (attributes[i].property != static_cast<long>(i)) return false;
    }
    return true;
}
static_assert(StandByNumber(OfBars) && StandByNumber(OfLinks));

// Place 0 keeps the plain name, so a single caption and the first of several share one attribute.
// For the name Def.Extra, place 0 gives Def.Extra and place 2 gives Def.Extra.2.
std::wstring NameAt(const std::wstring& name, size_t place) {
    return place ? name + L'.' + std::to_wstring(place) : name;
}

}  // namespace

std::span<const BarAttribute> BarAttributes() { return OfBars; }
std::span<const BarAttribute> LinkAttributes() { return OfLinks; }

// Relies on the five properties of extra captions having consecutive numbers, from the text to the
// vertical offset.
bool IsOfExtraCaptions(long property) { return property >= ovBarExtraCaption && property <= ovBarExtraCaptionVOffset; }

void PutBarProperty(CElementWriter& element, const std::wstring& name, long property, const VARIANT& value) {
    // An array is split only for extra captions. Any other property, array or not, is handed over
    // whole under its one name.
    if (!IsOfExtraCaptions(property) || !(value.vt & VT_ARRAY)) {
        return element.PutUnlessSame(name, value, DefaultOfBarProperty(property));
    }
    const std::vector<CVariant> values = ReadValues(value);
    // These are put without a comparison with the default, because the reader stops at the first
    // name it doesn't find: a value left out in the middle would cut off those behind it.
    for (size_t i = 0; i < values.size(); i++) element.Put(NameAt(name, i), values[i]);
}

// Where a bar is given yes or no, hosts read that back.
CVariant ReadBarProperty(const CElementReader& element, const std::wstring& name, long property) {
    // The property has to be a valid place in the table; it is used as an index without a check.
    const ValueKind kind = BarAttributes()[property].kind;
    // A second value, at place 1, is what marks an array. An array of one value has the plain name
    // alone and so comes back as a single value.
    if (IsOfExtraCaptions(property) && element.Has(NameAt(name, 1))) {
        std::vector<CVariant> values;
        // The size is both the count so far and the next place to try. With Extra, Extra.1 and
        // Extra.2 present it runs through 0, 1 and 2 and ends at 3.
        while (element.Has(NameAt(name, values.size()))) {
            values.push_back(element.Value(NameAt(name, values.size()), kind));
        }
        return MakeArray(values);
    }
    CVariant value = element.Value(name, kind);
    if (value.IsEmpty() && kind == Number) return element.Text(name);  // a formula, or a colour as "&HFF"
    // A flag arrives as a number, with -1 for true as in VARIANT_BOOL. It becomes a boolean again
    // only if the property's default is one and the number is 0 or -1; a 2 stays a number, so
    // properties that take more than yes and no keep their value.
    const bool isFlag = DefaultOfBarProperty(property).Type() == VT_BOOL && value.Type() == VT_I4 &&
                        (value.Get().lVal == 0 || value.Get().lVal == -1);
    return isFlag ? CVariant(value.Get().lVal != 0) : value;
}

}  // namespace documents
