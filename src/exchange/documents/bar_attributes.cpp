#include "exchange/documents/bar_attributes.h"

#include "bars/item/bar_properties.h"

namespace documents {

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
                                                         {L"BackgroundExtInflate", Number}};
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

// Where a bar is given yes or no, hosts read that back.
CVariant ReadBarProperty(const CElementReader& element, std::wstring_view name, long property) {
    CVariant value = element.Value(name, BarAttributes()[property].kind);
    const bool isFlag = DefaultOfBarProperty(property).Type() == VT_BOOL && value.Type() == VT_I4 &&
                        (value.Get().lVal == 0 || value.Get().lVal == -1);
    return isFlag ? CVariant(value.Get().lVal != 0) : value;
}

}  // namespace documents
