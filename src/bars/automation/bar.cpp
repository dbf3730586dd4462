/*
 * Reads and stores the default properties and overlay options of the bar type that a host's object
 * shares with the chart. The members work through Read and Change, and Changed passes a Paint on
 * to the chart that owns the type.
 */
#include "bars/automation/bar.h"

#include "bars/types/view_bars.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace COM {

void CBar::Changed(::Refresh refresh) {
    if (refresh != Paint) return;
    // A type without a collection, or in a collection without an owner, has nobody to tell; its
    // settings are stored all the same.
    const CViewBars* types = m_type->GetOwner();
    if (types && types->GetOwner()) types->GetOwner()->BarTypesChanged();
}

// Others than those that types give to their bars leave the host's variable as it was.
HRESULT CBar::get_Def(ItemBarPropertyEnum property, VARIANT* value) {
    // A null pointer isn't answered with S_OK here but goes on to Read.
    if (value && !CViewItemBar::IsStored(property)) return S_OK;
    return Read(value, [&] { return m_type->defaults.Get(property); });
}

HRESULT CBar::put_Def(ItemBarPropertyEnum property, VARIANT value) {
    return Change(Nothing, [&] { m_type->defaults.PutValue(property, CHostValue(value)); });
}

HRESULT CBar::get_OverlaidType(OverlaidBarsTypeEnum* type) {
    return Read(type, [&] { return m_type->overlaying.GetType(); });
}

HRESULT CBar::put_OverlaidType(OverlaidBarsTypeEnum type) {
    return Change(Paint, [&] { m_type->overlaying.SetType(type); });
}

HRESULT CBar::get_Overlaid(OverlaidBarsTypeEnum type, VARIANT* option) {
    const Overlaying& overlaying = m_type->overlaying;
    return Read(option, [&] {
        return type == ovOverlaidBarsTransparent ? CVariant(overlaying.transparency) : overlaying.OptionOf(type);
    });
}

HRESULT CBar::put_Overlaid(OverlaidBarsTypeEnum type, VARIANT option) {
    return Change(Paint, [&] {
        if (type == ovOverlaidBarsTransparent) {
            m_type->overlaying.transparency = VariantToLong(CHostValue(option));
        } else if (type >= ovOverlaidBarsOffset && type <= ovOverlaidBarsCascade) {
            // Other types fall through both branches, so nothing is stored for them and no error
            // is raised.
            m_type->overlaying.options[type] = CVariant(option);
        }
    });
}

}  // namespace COM
