/*
 * Offers a collection of skins to COM clients. Changes and the enumeration run as lambdas inside
 * Guarded, whose result goes back to the caller, while reading the render type needs only a
 * pointer check.
 */
#include "appearance/automation/appearance.h"

#include "platform/com/enumerator.h"

namespace COM {

STDMETHODIMP CAppearance::Add(long identifier, VARIANT skin, VARIANT_BOOL* isAdded) {
    return Guarded([&] {
        const bool result = m_skins.Add(identifier, skin);
        // The answer is optional: without a place for it, the skin is added all the same.
        if (isAdded) *isAdded = result ? VARIANT_TRUE : VARIANT_FALSE;
    });
}

STDMETHODIMP CAppearance::Remove(long identifier) {
    return Guarded([&] { m_skins.Remove(identifier); });
}

STDMETHODIMP CAppearance::Clear() {
    return Guarded([&] { m_skins.Clear(); });
}

STDMETHODIMP CAppearance::get_RenderType(long* type) {
    if (!type) return E_POINTER;
    *type = m_skins.RenderType();
    return S_OK;
}

STDMETHODIMP CAppearance::put_RenderType(long type) {
    return Guarded([&] { m_skins.SetRenderType(type); });
}

STDMETHODIMP CAppearance::get__NewEnum(IUnknown** enumerator) {
    if (!enumerator) return E_POINTER;
    return Guarded([&] {
        std::vector<CVariant> skins;
        // Only the skins' data go into the list; their identifiers are left out.
        for (const auto& [identifier, element] : m_skins.All()) skins.push_back(element.data);
        *enumerator = EnumerateVariants(std::move(skins)).Detach();
    });
}

}  // namespace COM
