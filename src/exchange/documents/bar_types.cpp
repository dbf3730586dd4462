/*
 * Writes the bar types of a chart as Bar elements and builds them again from these. Most settings
 * stand in two tables whose rows join an attribute name to a getter, a setter and mostly a usual
 * value, so a further plain setting needs only a row. Outside the tables are the name, the types
 * for progress and non-working parts, and the defaults that a type gives to its bars, which pass
 * through PutBarProperty and ReadBarProperty. Loading starts each type from a fresh CViewBar, so
 * that attributes missing in the document leave its initial values in place.
 */
#include "exchange/documents/bar_types.h"

#include <algorithm>

#include "bars/types/view_bars.h"
#include "exchange/documents/attributes.h"
#include "exchange/documents/bar_attributes.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

using Type = CViewBar;

// A number of the type's look or of its histogram.
template <auto part, auto field>
Attribute<Type> NumberOf(const wchar_t* name, long usual) {
    using Field = std::remove_reference_t<decltype(std::declval<Type&>().*part.*field)>;
    // The lambdas capture nothing, since part and field are template arguments. The number travels
    // as a long in both directions and is cast back to the member's own type, which lets enums and
    // other integer fields share this one template.
    return {name, Number, [](Type& type) { return CVariant(static_cast<long>(type.*part.*field)); },
            [](Type& type, const CVariant& value) { type.*part.*field = static_cast<Field>(VariantToLong(value)); },
            CVariant(usual)};
}

// The template argument picks the start or the end of the look, so both ends share one pair of
// functions.
template <CornerLook BarLook::*corner>
Attribute<Type> CornerShape(const wchar_t* name) {
    return {name, Number, [](Type& type) { return CVariant((type.look.*corner).shape); },
            [](Type& type, const CVariant& value) { (type.look.*corner).shape = VariantToLong(value); }, CVariant(0)};
}
template <CornerLook BarLook::*corner>
Attribute<Type> CornerColour(const wchar_t* name) {
    // Written through SignedColour, like the type's own colour, whereas the histogram's border and
    // line colours go through UnsignedColour. The choice decides the number that stands in the
    // document.
    return {name, Number, [](Type& type) { return SignedColour((type.look.*corner).colour); },
            [](Type& type, const CVariant& value) { (type.look.*corner).colour = VariantToLong(value); }, CVariant(0)};
}

// An option for one way of overlaying bars. The getter gives it only while that mode is the
// current one and is empty otherwise. The setter files the value under its own mode whatever the
// current one is, so it doesn't depend on OverlaidType having been read before. The usual value is
// asked of a fresh Overlaying, which keeps it in step with the model.
template <OverlaidBarsTypeEnum mode>
Attribute<Type> OverlaidOption(const wchar_t* name) {
    return {name, Number,
            [](Type& type) { return type.overlaying.mode == mode ? type.overlaying.OptionOf(mode) : CVariant(); },
            [](Type& type, const CVariant& value) { type.overlaying.options[mode] = value; },
            Overlaying().OptionOf(mode)};
}

template <EXPR::CGeneralExpression HistogramLook::*formula>
Attribute<Type> Formula(const wchar_t* name) {
    // The document holds the expression's text alone; loading passes it through SetExpression
    // again, so a formula is set up just as if it had been assigned.
    return {name, Text, [](Type& type) { return CVariant((type.histogram.*formula).GetExpression()); },
            [](Type& type, const CVariant& value) { (type.histogram.*formula).SetExpression(VariantToText(value)); },
            CVariant(L"")};
}

template <OLE_COLOR HistogramLook::*colour>
Attribute<Type> LineColour(const wchar_t* name) {
    return {name, Number, [](Type& type) { return UnsignedColour(type.histogram.*colour); },
            [](Type& type, const CVariant& value) { type.histogram.*colour = VariantToLong(value); }, CVariant(0)};
}

// Short names for the first argument of NumberOf, which has to be a constant pointer to a member.
constexpr auto Look = &Type::look;
constexpr auto Histogram = &Type::histogram;

// Color is the one row here that is set through a method of the type instead of a field. Keep the
// call to SetColour, so that loading takes the same way as that method does.
const Attribute<Type> LookAttributes[] = {
    NumberOf<Look, &BarLook::shape>(L"Shape", ovShapeSolid),
    NumberOf<Look, &BarLook::pattern>(L"Pattern", ovPatternSolid),
    {L"Color", Number, [](Type& type) { return SignedColour(type.look.colour); },
     [](Type& type, const CVariant& value) { type.SetColour(VariantToLong(value)); }, CVariant(0)},
    CornerShape<&BarLook::start>(L"StartShape"),
    CornerColour<&BarLook::start>(L"StartColor"),
    CornerShape<&BarLook::end>(L"EndShape"),
    CornerColour<&BarLook::end>(L"EndColor"),
    NumberOf<Look, &BarLook::height>(L"Height", 11),
};

// How the bars share a row, and what the histogram shows of them.
const Attribute<Type> RowAttributes[] = {
    NumberOf<Histogram, &HistogramLook::pattern>(L"Histogram", ovPatternEmpty),
    NumberOf<Histogram, &HistogramLook::type>(L"HistogramType", 0),
    {L"HistogramColor", Number,
     [](Type& type) {  // black is written where it differs from the type's colour
         // A zero histogram colour is ambiguous, so it is given only if the type's own colour
         // isn't zero. With 0 for the histogram and 0xFF for the type the result is 0; with 0 for
         // both it is empty.
         const OLE_COLOR colour = type.GetHistogramColour();
         return colour || type.look.colour ? SignedColour(colour) : CVariant();
     },
     [](Type& type, const CVariant& value) { type.SetHistogramColour(VariantToLong(value)); }},
    NumberOf<Histogram, &HistogramLook::criticalColour>(L"HistogramCriticalColor", 0x0000FF),

    {L"OverlaidType", Number, [](Type& type) { return CVariant(type.overlaying.GetType()); },
     [](Type& type, const CVariant& value) { type.overlaying.SetType(VariantToLong(value)); }, CVariant(0)},
    OverlaidOption<ovOverlaidBarsOffset>(L"OverlaidOffset"),
    {L"OverlaidIntersect", Text,
     [](Type& type) {  // by its name, since the text of a place would be read as one
         // Null, for no such type, gives an empty value. The setter merely stores the name as an
         // option, so the type it names need not have been loaded yet.
         const Type* shared = type.GetIntersectType();
         return shared ? CVariant(shared->GetName()) : CVariant();
     },
     [](Type& type, const CVariant& value) { type.overlaying.options[ovOverlaidBarsIntersect] = value; }},
    OverlaidOption<ovOverlaidBarsStack>(L"OverlaidStack"),
    {L"OverlaidTransparent", Number, [](Type& type) { return CVariant(type.overlaying.transparency); },
     [](Type& type, const CVariant& value) { type.overlaying.transparency = VariantToLong(value); }, CVariant(50)},
    {L"OverlaidGroup", Text, [](Type& type) { return CVariant(type.overlaidGroup); },
     [](Type& type, const CVariant& value) { type.overlaidGroup = VariantToText(value); }, CVariant(L"")},

    NumberOf<Histogram, &HistogramLook::borderSize>(L"HistogramBorderSize", 3),
    {L"HistogramBorderColor", Number, [](Type& type) { return UnsignedColour(type.histogram.borderColour); },
     [](Type& type, const CVariant& value) { type.histogram.borderColour = VariantToLong(value); }},
    NumberOf<Histogram, &HistogramLook::items>(L"HistogramItems", 0),
    {L"HistogramCriticalValue", Number, [](Type& type) { return CVariant(type.histogram.criticalValue); },
     [](Type& type, const CVariant& value) { type.histogram.criticalValue = VariantToNumber(value); }, CVariant(100)},
    LineColour<&HistogramLook::gridLinesColour>(L"HistogramGridLineColor"),
    LineColour<&HistogramLook::rulerLinesColour>(L"HistogramRulerLinesColor"),
    {L"HistogramCumulativeColors", Number, [](Type& type) { return CVariant(type.histogram.cumulativeColours); },
     [](Type& type, const CVariant& value) { type.histogram.cumulativeColours = std::max(VariantToLong(value), 1L); },
     CVariant(6)},
    NumberOf<Histogram, &HistogramLook::cumulativeOriginalColours>(L"HistogramCumulativeOriginalColorBars", -1),
    NumberOf<Histogram, &HistogramLook::cumulativeLegend>(L"HistogramCumulativeShowLegend", 0),
    Formula<&HistogramLook::showValues>(L"ShowHistogramValues"),
    Formula<&HistogramLook::formatValues>(L"FormatHistogramValues"),
};

// Null gives an empty name, which PutUnlessEmpty then leaves out.
std::wstring NameOf(const Type* type) { return type ? type->GetName() : std::wstring(); }
// The prefix keeps a default for bars apart from the type's own attribute of the same name: Color
// is the look of the type, Def.Color the colour it gives to its bars.
std::wstring NameOfDefault(long property) { return std::wstring(L"Def.") + BarAttributes()[property].name; }

}  // namespace

void SaveBarTypes(DocumentText& document, const CViewBars& types) {
    // This writer has to live until the loop is over, since the Bar elements belong inside it;
    // that is why it has a name although nothing else uses it.
    const CElementWriter all(document, L"Bars");
    for (const auto& [name, type] : types.GetNames()) {
        CElementWriter element(document, L"Bar");
        element.PutText(L"Name", name);
        SaveAttributes(element, *type, LookAttributes);
        element.PutUnlessEmpty(L"NW", NameOf(type->GetNonWorkingType()));
        element.PutUnlessEmpty(L"Percent", NameOf(type->GetProgressType()));
        SaveAttributes(element, *type, RowAttributes);
        // Only defaults that were given to the type are visited, and PutBarProperty compares each
        // with the general default of its property.
        for (const auto& [property, value] : type->defaults.Given()) {
            PutBarProperty(element, NameOfDefault(property), property, value);
        }
    }
}

void LoadBarTypes(const CElementReader& element, CViewBars& types) {
    // Clearing comes before the first Add, or types of the former chart would stay among the
    // loaded ones.
    if (element.HasElements()) types.Clear();
    element.ForEach(L"Bar", [&](const CElementReader& of) {
        const auto type = types.Add(VariantToText(of.Text(L"Name")));
        // Without a type this one Bar is skipped; the return leaves only the lambda, and the next
        // Bar is read as usual.
        if (!type) return;
        type->CopyFrom(CViewBar());  // nothing of the type that its name begins with
        LoadAttributes(of, *type, LookAttributes);
        LoadAttributes(of, *type, RowAttributes);
        // The progress type comes first in this call, although NW is written before Percent.
        type->SetPartTypes(VariantToText(of.Text(L"Percent")), VariantToText(of.Text(L"NW")));
        // Asks for each property of the table rather than going through the attributes present,
        // which keeps the index valid for ReadBarProperty. An empty value means that the document
        // has no such default; it is skipped, so that the default stays ungiven instead of being
        // given as empty.
        for (long property = 0; property < static_cast<long>(BarAttributes().size()); property++) {
            const CVariant value = ReadBarProperty(of, NameOfDefault(property), property);
            if (!value.IsEmpty()) type->defaults.PutValue(property, value);
        }
    });
}

}  // namespace documents
