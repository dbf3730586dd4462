/*
 * Answers what a bar type is made of, falling back on usual values where a host has set none.
 * Other types are kept by name and looked up through the owner whenever they are asked for, so the
 * answers follow the owner's present list. Once a type has left its owner, these lookups give null
 * or nothing, while its look and settings remain usable.
 */
#include "bars/types/view_bar.h"

#include <algorithm>

#include "bars/types/corner_icons.h"
#include "bars/types/view_bars.h"
#include "platform/com/variant_text.h"

const CVariant& Overlaying::OptionOf(long ofMode) const {
    static const std::map<long, CVariant> usual = {{ovOverlaidBarsOffset, CVariant(3)},
                                                   {ovOverlaidBarsIntersect, CVariant(L"")},
                                                   {ovOverlaidBarsStack, CVariant(2)},
                                                   {ovOverlaidBarsCascade, CVariant(2)}};
    static const CVariant none;
    // What a host gave goes first, then the usual value; a mode in neither gets an empty variant.
    // The reference may point into the options, so it must not be kept while they change.
    for (const auto* known : {&options, &usual}) {
        if (const auto found = known->find(ofMode); found != known->end()) return found->second;
    }
    return none;
}

std::wstring CViewBar::GetName() const { return m_owner ? m_owner->NameOf(*this) : std::wstring(); }

void CViewBar::AddName(std::wstring_view name) {
    if (m_owner && !name.empty()) m_owner->AddName(name, *this);
}

void CViewBar::CopyFrom(const CViewBar& other) {
    look = other.look;
    defaults = other.defaults;
    overlaying = other.overlaying;
    histogram.pattern = other.histogram.pattern;
    // Names are copied, not types: this bar looks them up with its own owner, which may know other
    // types by them or none.
    SetPartTypes(other.m_progressType, other.m_nonWorkingType);
}

void CViewBar::SetPartTypes(std::wstring_view progress, std::wstring_view nonWorking) {
    // The views may be this type's own names.
    std::wstring first(progress), second(nonWorking);
    m_progressType = std::move(first);
    m_nonWorkingType = std::move(second);
}

const CViewBar* CViewBar::GetNonWorkingType() const { return m_owner ? m_owner->Find(m_nonWorkingType) : nullptr; }
const CViewBar* CViewBar::GetProgressType() const { return m_owner ? m_owner->Find(m_progressType) : nullptr; }

bool CViewBar::AllowsResizing() const {
    // A bar without a middle can still be resized when it has a height and both its icons exist,
    // so removing an icon from the shared ones can change the answer.
    return HasMiddle(look) ||
           (HeightOf(look) != 0 && CornerIcons().Has(look.start.shape) && CornerIcons().Has(look.end.shape));
}

bool CViewBar::IsOverlaying() const {
    switch (overlaying.mode) {
        case ovOverlaidBarsOffset:
        case ovOverlaidBarsCascade:
            return true;
        case ovOverlaidBarsIntersect:
            // Intersecting counts only while the type that paints the common part can be found.
            return GetIntersectType() != nullptr;
        case ovOverlaidBarsStack:
            // Stacking is on unless its option is -1; without an option the usual 2 applies.
            return VariantToLong(overlaying.OptionOf(ovOverlaidBarsStack)) != -1;
        default:
            return false;
    }
}

const CViewBar* CViewBar::GetIntersectType() const {
    if (!m_owner || overlaying.mode != ovOverlaidBarsIntersect) return nullptr;
    return m_owner->Share(overlaying.OptionOf(ovOverlaidBarsIntersect)).get();
}

std::vector<const CViewBar*> CViewBar::GetOverlaidGroupTypes() const {
    std::vector<const CViewBar*> types;
    // Without an owner the list stays empty. For "A,B" the names are cut at 0 to 1 and 2 to 3, and
    // the next start, 4, lies beyond the end. Unknown names, repeated types and this type itself
    // are left out, and the rest keep their order.
    for (size_t from = 0; m_owner && from < overlaidGroup.size();) {
        const size_t to = std::min(overlaidGroup.find(L',', from), overlaidGroup.size());
        const CViewBar* type = m_owner->Find(std::wstring_view(overlaidGroup).substr(from, to - from));
        if (type && type != this && std::find(types.begin(), types.end(), type) == types.end()) types.push_back(type);
        from = to + 1;
    }
    return types;
}

void CViewBar::SetHistogramColour(OLE_COLOR colour) {
    histogram.colour = colour == GetHistogramColour() ? std::nullopt : std::optional(colour);
}

void CViewBar::SetHistogramBorderColour(OLE_COLOR colour) {
    // A colour equal to the histogram's is not stored, so the border goes on following that one
    // when it changes.
    histogram.borderColour = colour == GetHistogramColour() ? std::nullopt : std::optional(colour);
}

OLE_COLOR CViewBar::GetCumulativeColour(long index) const {
    constexpr OLE_COLOR Usual[] = {0xFF0000, 0x0000FF, 0x00FF00, 0xFFFF00, 0xFF00FF, 0x00FFFF};
    const auto found = histogram.cumulativeColour.find(index);
    // The six usual colours repeat: index 7 gets the second one. The cast keeps a negative index
    // from giving a negative remainder.
    return found != histogram.cumulativeColour.end() ? found->second
                                                     : Usual[static_cast<unsigned long>(index) % std::size(Usual)];
}

void CViewBar::SetCumulativeColour(long index, OLE_COLOR colour) {
    if (index == -1) {
        histogram.cumulativeColour.clear();
    } else {
        histogram.cumulativeColour[index] = colour;
    }
}
