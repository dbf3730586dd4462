#include "exchange/documents/bar_attributes.h"

#include "bars/item/bar_properties.h"
#include "model/automation/host_array.h"
#include "typelib/ovtrovel.h"

namespace documents {

namespace {

std::wstring NameAt(const std::wstring& name, size_t place) {
    return place ? name + L'.' + std::to_wstring(place) : name;
}

}  // namespace

const std::vector<BarAttribute>& BarAttributes() {
    static const std::vector<BarAttribute> attributes = {{L"Name", Text},
                                                         {L"Start", Date},
                                                         {L"End", Date},
                                                         {L"Caption", Text},
                                                         {L"HAlignCaption", Number},
                                                         {L"VAlignCaption", Number},
                                                         {L"ToolTip", Text},
                                                         {L"BackColor", Number},
                                                         {L"ForeColor", Number},
                                                         {L"Key", Text},
                                                         {L"CanResize", Number},
                                                         {L"CanMove", Number},
                                                         {L"Percent", Number},
                                                         {L"PercentFormat", Text},
                                                         {L"ShowPercent", Number},
                                                         {L"PercentAlign", Number},
                                                         {L"ResizePercent", Number},
                                                         {L"Data", Text},
                                                         {L"Offset", Number},
                                                         {L"Transparent", Number},
                                                         {L"KeepWorkingCount", Number},
                                                         {L"Effort", Number},
                                                         {L"MinStart", Date},
                                                         {L"MaxStart", Date},
                                                         {L"MinEnd", Date},
                                                         {L"MaxEnd", Date},
                                                         {L"ShowRange", Number},
                                                         {L"ShowRangeTransparent", Number},
                                                         {L"CanMoveToAnother", Number},
                                                         {L"Selectable", Number},
                                                         {L"CanStartLink", Number},
                                                         {L"CanEndLink", Number},
                                                         {L"CanBeLinked", Number},
                                                         {L"Color", Number},
                                                         {L"SummaryBackColor", Number},
                                                         {L"SummaryTransparent", Number},
                                                         {L"MinDuration", Number},
                                                         {L"MaxDuration", Number},
                                                         {L"TreatAsNonworking", Number},
                                                         {L"PercentColor", Number},
                                                         {L"NonWorkingColor", Number},
                                                         {L"OverviewColor", Number},
                                                         {L"Pattern", Number},
                                                         {L"VAlignPercent", Number},
                                                         {L"Extra", Text},
                                                         {L"ExtraHAlign", Number},
                                                         {L"ExtraVAlign", Number},
                                                         {L"ExtraHOffset", Number},
                                                         {L"ExtraVOffset", Number},
                                                         {L"Resources", Text},
                                                         {L"ResourceFormat", Text},
                                                         {L"FrameColor", Number},
                                                         {L"OverlaidKey", Text},
                                                         {L"BackgroundExt", Text},
                                                         {L"BackgroundExtFlags", Number},
                                                         {L"BackgroundExtInflate", Numbers}};
    return attributes;
}

const std::vector<BarAttribute>& LinkAttributes() {
    static const std::vector<BarAttribute> attributes = {
        {L"StartItem", Number}, {L"StartBar", Text},          {L"EndItem", Number},
        {L"EndBar", Text},      {L"Visible", Number},         {L"UserData", Text},
        {L"StartPos", Number},  {L"EndPos", Number},          {L"Color", Number},
        {L"Style", Number},     {L"Width", Number},           {L"ShowDir", Number},
        {L"Text", Text},        {L"ToolTip", Text},           {L"ArrowColor", Number},
        {L"ShowRound", Number}, {L"PDMWorkingDelay", Number}, {L"PDMDelay", Number}};
    return attributes;
}

bool IsOfExtraCaptions(long property) { return property >= ovBarExtraCaption && property <= ovBarExtraCaptionVOffset; }

void PutBarProperty(CElementWriter& element, const std::wstring& name, long property, const VARIANT& value) {
    if (!IsOfExtraCaptions(property) || !(value.vt & VT_ARRAY)) {
        return element.PutUnlessSame(name, value, DefaultOfBarProperty(property));
    }
    const std::vector<CVariant> values = ReadValues(value);
    for (size_t i = 0; i < values.size(); i++) element.Put(NameAt(name, i), values[i]);
}

// Where a bar is given yes or no, hosts read that back.
CVariant ReadBarProperty(const CElementReader& element, const std::wstring& name, long property) {
    const ValueKind kind = BarAttributes()[property].kind;
    if (IsOfExtraCaptions(property) && element.Has(NameAt(name, 1))) {
        std::vector<CVariant> values;
        while (element.Has(NameAt(name, values.size()))) {
            values.push_back(element.Value(NameAt(name, values.size()), kind));
        }
        return MakeArray(values);
    }
    CVariant value = element.Value(name, kind);
    if (value.IsEmpty() && kind == Number) return element.Text(name);  // a formula, or a colour as "&HFF"
    const bool isFlag = DefaultOfBarProperty(property).Type() == VT_BOOL && value.Type() == VT_I4 &&
                        (value.Get().lVal == 0 || value.Get().lVal == -1);
    return isFlag ? CVariant(value.Get().lVal != 0) : value;
}

}  // namespace documents
