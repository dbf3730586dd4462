/*
 * Puts a stored design on a control, changes its colours one by one, and gathers the result for
 * saving. m_colours holds the colours that the design gives: SetColour and ResetColour change the
 * control and this map together, while ShowColour touches the control alone. m_design is just the
 * text that was put last; SaveDesign works from the map and the skins instead.
 */
#include "template/design/designer_target.h"

#include "appearance/skin/skin_apps.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "platform/hosting/hosted_control.h"
#include "platform/refresh.h"
#include "template/design/design_format.h"
#include "template/design/design_parts.h"

namespace {

// Tells ShowColour to look up the usual colour instead of using this value.
constexpr OLE_COLOR NoColour = static_cast<OLE_COLOR>(-1);

// The colour that nobody changed yet.
OLE_COLOR UsualColour(long part) {
    // A whole control is created for each question and let go at the end, so resetting many
    // colours creates as many controls.
    ComPtr<ITrovel> fresh;
    const ComPtr<IUnknown> control = CreateOwnControl(CLSID_Trovel);
    return control && SUCCEEDED(control.As(&fresh)) ? GetDesignColour(*fresh.Get(), part) : 0;
}

// So that the design goes on without the file.
CVariant WithFile(const CVariant& skin, TextOrigin origin) {
    constexpr size_t LargestFile = size_t{64} << 20;
    // Only a name given by the host is followed to its file. A text that names no readable file,
    // such as that of a copy, stays as it is.
    if (origin != TextOrigin::Host || skin.Type() != VT_BSTR) return skin;
    const auto file = ReadWholeFile(VariantToText(skin), LargestFile);
    return file ? ArrayOfBytes(*file) : skin;
}

}  // namespace

OLE_COLOR CVisualDesignerTarget::GetColour(long part) const { return GetDesignColour(m_control, part); }

void CVisualDesignerTarget::ShowColour(long part, OLE_COLOR colour) {
    PutDesignColour(m_control, part, colour == NoColour ? UsualColour(part) : colour);
}

void CVisualDesignerTarget::SetColour(long part, OLE_COLOR colour) {
    ShowColour(part, colour);
    m_colours[part] = colour;
}

void CVisualDesignerTarget::ResetColour(long part) {
    ShowColour(part, NoColour);
    m_colours.erase(part);
}

HRESULT CVisualDesignerTarget::ReplaceTemplate(std::wstring_view text) {
    const CRefreshScope refresh(m_view.List().RefreshLock(), Refresh::Layout);
    // Has to come before the new template, or what the old one added would stay beside it.
    templateFill.TakeAway(m_view.List().Model());
    return m_control.put_Template(CBstr(text).Get());
}

// ResetColour erases the entry, so the loop takes the first one again and again instead of walking
// the map.
void CVisualDesignerTarget::ResetColours() {
    while (!m_colours.empty()) ResetColour(m_colours.begin()->first);
}

// The host may have changed some since: these are its own.
void CVisualDesignerTarget::TakeBackColours(const Design& next) {
    // The map is emptied at once, so even a colour that stays on the control is no longer the
    // design's.
    for (const auto& [part, colour] : std::exchange(m_colours, {})) {
        // If the design gave the header red and the host has made it blue since, the two differ
        // and blue stays. A part that the next design colours is left to SetColour.
        if (!next.colours.contains(part) && GetColour(part) == colour) ShowColour(part, NoColour);
    }
}

void CVisualDesignerTarget::PutDesign(std::wstring_view text) {
    m_design = text;
    const std::optional<Design> design = text.empty() ? Design() : ReadDesign(text);
    if (!design) return;
    const CRefreshScope refresh(m_view.List().RefreshLock(), Refresh::Layout);
    TakeBackColours(*design);
    if (!text.empty()) m_skins.PutDesign(design->skins);
    // After the skins, since a colour can refer to one by its identifier.
    for (const auto& [part, colour] : design->colours) SetColour(part, colour);
}

std::wstring CVisualDesignerTarget::SaveDesign() const {
    Design design = {m_colours, {}};
    for (const auto& [identifier, skin] : m_skins.All()) {
        // ReadDesign would drop these identifiers, so they aren't written.
        if (identifier < 1 || identifier > Design::LastSkin) continue;
        design.skins.emplace(identifier, WithFile(skin.data, m_view.List().OriginOfTexts()));
    }
    return WriteDesign(design);
}
