// What a control was designed with, and the designer's hand on it: its skins, the colours of its parts, and what its
// template has added.
#pragma once

#include <windows.h>

#include <map>
#include <string>
#include <string_view>

#include "platform/com/object.h"
#include "template/design/template_fill.h"
#include "typelib/ovtrovel.h"

class CListWithChart;
struct Design;
namespace APPEARANCE {
class CSkinApps;
}

class CVisualDesignerTarget;

// How the designer finds it in a control.
struct IVisualDesignerTarget : IUnknown {
    virtual CVisualDesignerTarget* STDMETHODCALLTYPE GetTarget() = 0;
};
__CRT_UUID_DECL(IVisualDesignerTarget, 0xF9A45978, 0xEAA9, 0x4F84, 0x9C, 0x82, 0xBE, 0x99, 0x8C, 0x29, 0x26, 0x49)

class CVisualDesignerTarget final : public CComPart<IVisualDesignerTarget> {
public:
    CVisualDesignerTarget(CComIdentity& owner, ITrovel& control, CListWithChart& view, APPEARANCE::CSkinApps& skins)
        : CComPart(owner), m_control(control), m_view(view), m_skins(skins) {}

    CVisualDesignerTarget* STDMETHODCALLTYPE GetTarget() override { return this; }

    // As the form stores it. A text that is no whole design changes nothing but what is read back; an empty one takes
    // back the colours that the design before it gave.
    const std::wstring& GetDesign() const { return m_design; }
    void PutDesign(std::wstring_view text);
    // What the control wears now, with the skins themselves where it names their files.
    std::wstring SaveDesign() const;

    APPEARANCE::CSkinApps& Skins() { return m_skins; }
    CListWithChart& View() { return m_view; }

    // Colours go by the number of their part, see DesignPart.
    OLE_COLOR GetColour(long part) const;
    void ShowColour(long part, OLE_COLOR colour);  // which the design doesn't keep
    void SetColour(long part, OLE_COLOR colour);
    void ResetColour(long part);  // to the one of a new control; the design no longer gives one
    void ResetColours();
    const std::map<long, OLE_COLOR>& Colours() const { return m_colours; }  // that the design gives

    CTemplateFill templateFill;
    HRESULT ReplaceTemplate(std::wstring_view text);  // with what it has added

private:
    void TakeBackColours(const Design& next);

    ITrovel& m_control;
    CListWithChart& m_view;
    APPEARANCE::CSkinApps& m_skins;
    std::wstring m_design;
    std::map<long, OLE_COLOR> m_colours;
};
