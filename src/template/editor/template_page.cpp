/*
 * Connects the template field with the control being edited and a live preview. The control's text
 * goes into the field, and each change there restarts a pause after which a new preview is built
 * from the field. The edited control itself receives the text only in ApplyChanges. Without a
 * single control to edit, the field starts empty and applying does nothing.
 */
#include "template/editor/template_page.h"

#include "platform/bytes/narrow_text.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/variant.h"
#include "platform/drawing/gdi.h"
#include "platform/module.h"
#include "template/design/designer_target.h"

namespace {

// Of the page's dialog.
enum ControlId : WORD { Field = 202, HelpButton = 203, NewButton = 204, RefreshButton = 205, GraphicsCount = 211 };
enum TextResource : WORD { Demonstration = 201, Beginning = 203 };
constexpr RECT FieldPlace = {211, 51, 514, 191}, PreviewPlace = {13, 44, 201, 213};  // in units of the dialog
constexpr DWORD Pause = 1500, CountTime = 1000;

// The data has no terminating zero, so its length comes from SizeofResource. A missing resource
// reads as an empty text.
std::wstring ReadResource(WORD name) {
    const HRSRC resource = FindResourceW(ModuleInstance(), MAKEINTRESOURCEW(name), L"TEMPLATE");
    if (!resource) return {};
    const void* text = LockResource(LoadResource(ModuleInstance(), resource));
    return FromNarrow({static_cast<const char*>(text), SizeofResource(ModuleInstance(), resource)});
}

RECT InPixels(HWND dialog, RECT units) {
    MapDialogRect(dialog, &units);
    return units;
}

}  // namespace

// Also null when the object lacks the interface, so every caller has to test the result.
ComPtr<ITrovel> CTemplatePage::Edited() const {
    ComPtr<ITrovel> control;
    if (Object() && !EditsSeveral()) Object()->QueryInterface(IID_PPV_ARGS(&control));
    return control;
}

void CTemplatePage::OnOpen() {
    if (!m_field.Open(Window(), InPixels(Window(), FieldPlace), Field)) return;
    CountGraphics();
    ShowText();
}

void CTemplatePage::OnClose() {
    // Both timers call into the page, so they stop before the preview goes.
    m_pause.Stop();
    m_count.Stop();
    m_preview.reset();
}

void CTemplatePage::OnNewObject() {
    // An object can be set before the page has a window; OnOpen shows its text later.
    if (Window()) ShowText();
}

void CTemplatePage::ShowText() {
    CBstr text;
    if (const auto control = Edited()) control->get_Template(text.Out());
    m_field.SetText(std::wstring(ViewOf(text.Get())));
    ShowPreview();
}

void CTemplatePage::Replace(WORD resource) {
    m_field.SetText(ReadResource(resource));
    // A multi-line edit control sends no EN_CHANGE when its text is set as a whole. What OnCommand
    // does for typing therefore has to be done here, and the preview needs no pause.
    SetDirty(true);
    ShowPreview();
}

// The one before stays until the new one is ready.
void CTemplatePage::ShowPreview() {
    // A pause still running would only build the same preview again.
    m_pause.Stop();
    auto preview = std::make_unique<CControlPreview>();
    ITrovel* control = preview->Open(Window(), InPixels(Window(), PreviewPlace), Object());
    // If no control can be made, the old preview goes too, as it would show an outdated text.
    if (!control) return m_preview.reset();
    // The preview's control supplies the type library, so the names are available even when
    // several objects are edited. Once loaded, they are kept.
    if (m_members.All().empty()) m_members.Load(*control);
    long icons = 0;
    if (const auto edited = Edited(); edited && SUCCEEDED(edited->get_TemplateImages(&icons)) && icons) {
        // The icons of the edited control go in before the template.
        control->Images(CVariant(icons));
    }
    control->put_Template(CBstr(m_field.GetText()).Get());
    // Shown above the old preview, which is still there, and without activation, so that the
    // keyboard stays in the field.
    SetWindowPos(preview->GetWindow(), HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
    // Destroys the old preview only now that the new one covers it.
    m_preview = std::move(preview);
}

void CTemplatePage::ApplyChanges() {
    ComPtr<IVisualDesignerTarget> control;
    if (const auto edited = Edited(); !edited || FAILED(edited.As(&control))) return;
    Check(control->GetTarget()->ReplaceTemplate(m_field.GetText()));
}

bool CTemplatePage::OnCommand(WORD control, WORD notification) {
    if (control == Field && notification == EN_CHANGE) {
        // Starting anew with each change means that the preview waits until typing has rested for
        // the whole Pause.
        m_pause.Start(Pause);
        SetDirty(true);
    }
    // Relies on the three button identifiers being consecutive. EN_CHANGE from the field ends here
    // as well and is reported as not handled.
    if (notification != BN_CLICKED || control < HelpButton || control > RefreshButton) return false;
    // Disabled while the preview is built, so that another click cannot start a second one in
    // between.
    for (const WORD button : {HelpButton, NewButton, RefreshButton}) EnableWindow(GetDlgItem(Window(), button), FALSE);
    if (control == RefreshButton) ShowPreview();
    if (control != RefreshButton) Replace(control == HelpButton ? Demonstration : Beginning);
    for (const WORD button : {HelpButton, NewButton, RefreshButton}) EnableWindow(GetDlgItem(Window(), button), TRUE);
    return true;
}

// Of the whole program: who writes a template sees what it costs.
void CTemplatePage::CountGraphics() {
    SetDlgItemInt(Window(), GraphicsCount, GetGuiResources(GetCurrentProcess(), GR_GDIOBJECTS), FALSE);
    // Each count arranges the next, until OnClose stops the timer.
    m_count.Start(CountTime);
}
