// VisualAppearance: through it hosts add skins, which colours then name in their highest byte.
#pragma once

#include "appearance/skin/skin_apps.h"
#include "platform/com/automation_object.h"
#include "typelib/ovtrovel.h"

namespace COM {

class CAppearance final : public CAutomationObject<IAppearance> {
public:
    STDMETHODIMP Add(long identifier, VARIANT skin, VARIANT_BOOL* isAdded) override;
    STDMETHODIMP Remove(long identifier) override;
    STDMETHODIMP Clear() override;
    STDMETHODIMP get_RenderType(long* type) override;
    STDMETHODIMP put_RenderType(long type) override;
    STDMETHODIMP get__NewEnum(IUnknown** enumerator) override;

    // The elements live as long as this object, which a host may keep longer than the control.
    APPEARANCE::CSkinApps& Skins() { return m_skins; }

private:
    APPEARANCE::CSkinApps m_skins;
};

}  // namespace COM
