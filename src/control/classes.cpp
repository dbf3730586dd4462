/*
 * Holds the table of the COM classes that can be created from outside, and finds a row in it by
 * class identifier. Each row joins the identifier and the programmatic name with a description, a
 * kind and the factory that makes the objects. A class is offered by adding a row here; the lookup
 * below needs no change for it.
 */
#include "control/classes.h"

#include <objbase.h>

#include <algorithm>

#include "bars/automation/bars.h"
#include "bars/automation/notes.h"
#include "chartpane/automation/inside_zooms.h"
#include "chartpane/automation/level.h"
#include "control/trovel.h"
#include "exchange/dragging/data_object.h"
#include "listwindow/hosting/ole_event.h"
#include "model/automation/editor.h"
#include "template/design/design_page.h"
#include "template/editor/template_page.h"

namespace {

// One factory object for each class named in the table. They have static storage, so the addresses
// in the rows stay valid as long as the module is loaded.
template <class Object>
CClassFactory factory{CreateInstanceOf<Object>};

constexpr auto Automation = ClassKind::Automation;
constexpr auto PropertyPage = ClassKind::PropertyPage;

// Clients find classes by these identifiers and names, and may have stored them in their own files
// or code. Changing one breaks those clients, and each identifier must be there once only, since
// the search stops at the first match.
const ClassRow classes[] = {
    {L"{C2B1D944-C3A9-4EF8-A604-BDDA4C493182}", L"Kimbaret.Trovel", L"OvTrovel Chart ActiveX Control",
     ClassKind::Control, &factory<CTrovel>},
    {L"{2DD65709-C0BA-4764-AADF-820919FF181B}", L"OvTrovel.Column", L"Column Class", Automation,
     &factory<COM::CColumn>},
    {L"{28AC7755-06AC-4439-9ADD-EA012B4B2F10}", L"OvTrovel.Columns", L"Columns Class", Automation,
     &factory<COM::CColumns>},
    {L"{1801677D-52FE-4759-B10A-C4FE70EAE035}", L"OvTrovel.Items", L"Items Class", Automation, &factory<COM::CItems>},
    {L"{E2B55693-3D70-426B-9E08-ECF9DC93D98D}", L"OvTrovel.OleEvent", L"OleEvent Class", Automation,
     &factory<COM::COleEvent>},
    {L"{919D16E8-2002-4C11-BC81-1CA0FF8FDDEF}", L"OvTrovel.OleEventParam", L"OleEventParam Class", Automation,
     &factory<COM::COleEventParam>},
    {L"{9E3FB380-6CB7-4CCA-B726-FE191133A8A0}", L"OvTrovel.OvDataObjectFiles", L"OvDataObjectFiles Class", Automation,
     &factory<COM::COvDataObjectFiles>},
    {L"{A30C0D8D-98A5-476B-860A-3397645BA8F8}", L"OvTrovel.OvDataObject", L"OvDataObject Class", Automation,
     &factory<COM::COvDataObject>},
    {L"{D4D088E8-0FA5-4414-A322-D105149D6313}", L"OvTrovel.TemplatePage", L"TemplatePage Class", PropertyPage,
     &factory<CTemplatePage>},
    {L"{C39F7717-C8C1-44A0-A495-DB5E92FDC79D}", L"OvTrovel.Appearance", L"Appearance Class", Automation,
     &factory<COM::CAppearance>},
    {L"{23AA3A91-C107-44B2-BD23-3978B343DB8A}", L"OvTrovel.Chart", L"Chart Class", Automation, &factory<COM::CChart>},
    {L"{7862FEFF-7FE6-401A-A692-CE4758CDD0FC}", L"OvTrovel.Level", L"Level Class", Automation, &factory<COM::CLevel>},
    {L"{D6C57467-EC60-429F-87B7-3751DFB1EEAE}", L"OvTrovel.Bar", L"Bar Class", Automation, &factory<COM::CBar>},
    {L"{75A35E6C-2144-435F-96FF-0BE4A9643176}", L"OvTrovel.Bars", L"Bars Class", Automation, &factory<COM::CBars>},
    {L"{1AA7ABFA-8C27-4579-9F06-7CCFAF301B72}", L"OvTrovel.Editor", L"Editor Class", Automation,
     &factory<COM::CEditor>},
    {L"{FC5F6509-4354-4D92-A9A9-24EEB081670E}", L"OvTrovel.ConditionalFormat", L"ConditionalFormat Class", Automation,
     &factory<COM::CConditionalFormat>},
    {L"{DEDF38EB-BEEA-48D1-8D9E-AF0C81FA8E71}", L"OvTrovel.ConditionalFormats", L"ConditionalFormats Class", Automation,
     &factory<COM::CConditionalFormats>},
    {L"{91E561B9-B514-4F1F-BAE1-3E5903C85DA3}", L"OvTrovel.InsideZoomFormat", L"InsideZoomFormat Class", Automation,
     &factory<COM::CInsideZoomFormat>},
    {L"{513CF640-A498-4800-ACEF-4473491CF282}", L"OvTrovel.InsideZoom", L"InsideZoom Class", Automation,
     &factory<COM::CInsideZoom>},
    {L"{B6528DA9-8C75-4389-9B72-EE8A8C2BABA3}", L"OvTrovel.InsideZooms", L"InsideZooms Class", Automation,
     &factory<COM::CInsideZooms>},
    {L"{15F8B91F-49AD-4663-B878-8A3DE05E4A30}", L"OvTrovel.Notes", L"Notes Class", Automation, &factory<COM::CNotes>},
    {L"{926F669D-85C4-4D6D-BC9D-BA3759D8B237}", L"OvTrovel.Note", L"Note Class", Automation, &factory<COM::CNote>},
    {L"{93775B56-40FC-4bf1-953F-8A9C85A36715}", L"OvTrovel.VisualDesign", L"VisualDesign Class", PropertyPage,
     &factory<CVisualDesignPage>},
};

}  // namespace

// A view of the static table, not a copy; it can be kept.
std::span<const ClassRow> Classes() { return classes; }

// Goes through the rows in turn and parses each identifier on the way. The result points into the
// table and isn't to be freed; null means that the class isn't one of these.
const ClassRow* FindClass(REFCLSID id) {
    auto found = std::find_if(std::begin(classes), std::end(classes), [&](const ClassRow& row) {
        CLSID own;
        // Compares parsed values instead of texts, because the rows mix upper and lower case
        // digits. The order counts: own has no value until the parsing has succeeded, and a row
        // whose text can't be parsed is passed over.
        return SUCCEEDED(CLSIDFromString(row.id, &own)) && own == id;
    });
    return found == std::end(classes) ? nullptr : found;
}
