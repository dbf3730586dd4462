/*
 * Looks up, adds, copies and removes bar types for hosts, and wraps each type it hands out in a
 * CBar. ObjectOf keeps these wrappers, so asking twice for a type gives the same object. Changes
 * go to m_types first, then PaintChart tells the owner, if there is one.
 */
#include "bars/automation/bars.h"

#include <algorithm>

#include "bars/types/corner_icons.h"
#include "platform/com/enumerator.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace COM {

ComPtr<IBar> CBars::ObjectOf(const std::shared_ptr<CViewBar>& type) {
    if (!type) return {};
    const auto known = std::find_if(m_objects.begin(), m_objects.end(),
                                    [&](const auto& object) { return &object->Type() == type.get(); });
    if (known != m_objects.end()) return *known;
    // Wrappers of types that left the chart are dropped before a new one is stored, so the list
    // doesn't keep growing. A host's own reference keeps such a wrapper alive.
    std::erase_if(m_objects, [](const auto& object) { return !object->Type().GetOwner(); });
    return m_objects.emplace_back(MakeObject<CBar>(type));
}

void CBars::PaintChart() {
    if (IBarTypesOwner* owner = m_types->GetOwner()) owner->BarTypesChanged();
}

HRESULT CBars::get_Item(VARIANT name, IBar** bar) {
    if (!bar) return E_POINTER;
    *bar = nullptr;
    return Guarded([&] { *bar = ObjectOf(m_types->Share(CHostValue(name))).Detach(); });
}

HRESULT CBars::get_Count(long* count) {
    if (!count) return E_POINTER;
    *count = m_types->GetCount();
    return S_OK;
}

// Callers may leave the answer out.
HRESULT CBars::Add(BSTR name, IBar** bar) {
    return Guarded([&] {
        const long before = m_types->GetCount();
        const auto type = m_types->Add(ViewOf(name));
        if (!type) return E_FAIL;
        if (bar) *bar = ObjectOf(type).Detach();
        // Only a new type changes the count; where Add gives back a known one, there is nothing to
        // paint.
        if (m_types->GetCount() != before) PaintChart();
        return S_OK;
    });
}

HRESULT CBars::Remove(VARIANT name) {
    return Guarded([&] {
        m_types->Remove(CHostValue(name));
        PaintChart();
    });
}

HRESULT CBars::Clear() {
    return Guarded([&] {
        m_types->Clear();
        PaintChart();
    });
}

HRESULT CBars::AddShapeCorner(VARIANT key, VARIANT icon) {
    return Guarded([&] {
        const CHostValue given(icon);
        // Without an owner nobody can resolve the icon, so an empty one is passed on.
        const CIcon found = m_types->GetOwner() ? m_types->GetOwner()->IconOf(given) : CIcon();
        return CornerIcons().Add(VariantToLong(CHostValue(key)), found) ? S_OK : E_FAIL;
    });
}

HRESULT CBars::RemoveShapeCorner(VARIANT key) {
    return Guarded([&] {
        CornerIcons().Remove(VariantToLong(CHostValue(key)));
        PaintChart();
    });
}

HRESULT CBars::Copy(BSTR name, BSTR newName, IBar** bar) {
    return Guarded([&] {
        // Add comes first, so when the original isn't found the new type stays as Add made it and
        // the result is that of Add.
        const HRESULT added = Add(newName, bar);
        const CViewBar* const original = m_types->Find(ViewOf(name));
        if (FAILED(added) || !original) return added;
        m_types->Find(ViewOf(newName))->CopyFrom(*original);
        PaintChart();
        return added;
    });
}

HRESULT CBars::get__NewEnum(IUnknown** bars) {
    if (!bars) return E_POINTER;
    return Guarded([&] {
        std::vector<CVariant> objects;
        // The enumerator gets a finished list, so types that are added or removed during a host's
        // loop don't disturb it.
        for (const auto& type : m_types->GetAll()) objects.emplace_back(ObjectOf(type).Get());
        *bars = EnumerateVariants(std::move(objects)).Detach();
    });
}

}  // namespace COM
