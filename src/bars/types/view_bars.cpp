/*
 * Keeps the bar types of a chart in a map sorted by name, where several names may lead to one
 * shared type. Add makes a type or returns the known one, AddName ties a further name to a type
 * that is already there, and Remove takes a type away with its names. Lookups go by exact name or
 * by place in the sorted order. A type that loses its last name gets Leave, since others may still
 * hold it through the shared pointer.
 */
#include "bars/types/view_bars.h"

#include <algorithm>
#include <iterator>

#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"

CViewBar* CViewBars::Find(std::wstring_view name) const {
    const auto found = m_types.find(name);
    return found != m_types.end() ? found->second.get() : nullptr;
}

std::shared_ptr<CViewBar> CViewBars::Share(const VARIANT& nameOrPlace) const {
    auto found = m_types.end();
    // Text is taken as a name even if it holds digits. Other values are places among the sorted
    // names: with the defaults alone, 0 is "Deadline" and 6 is "Task".
    if (nameOrPlace.vt == VT_BSTR) {
        found = m_types.find(ViewOf(nameOrPlace.bstrVal));
    } else if (const long place = VariantToLong(nameOrPlace, -1); place >= 0 && place < GetCount()) {
        found = std::next(m_types.begin(), place);
    }
    return found != m_types.end() ? found->second : nullptr;
}

std::vector<std::shared_ptr<CViewBar>> CViewBars::GetAll() const {
    std::vector<std::shared_ptr<CViewBar>> all;
    for (const auto& [name, type] : m_types) {
        if (std::find(all.begin(), all.end(), type) == all.end()) all.push_back(type);
    }
    return all;
}

std::wstring CViewBars::NameOf(const CViewBar& type) const {
    const auto found =
        std::find_if(m_types.begin(), m_types.end(), [&](const auto& named) { return named.second.get() == &type; });
    return found != m_types.end() ? found->first : std::wstring();
}

bool CViewBars::HasOverlaying() const {
    return std::any_of(m_types.begin(), m_types.end(), [](const auto& named) { return named.second->IsOverlaying(); });
}

std::shared_ptr<CViewBar> CViewBars::Add(std::wstring_view name) {
    if (name.empty()) return nullptr;
    if (const auto known = m_types.find(name); known != m_types.end()) return known->second;
    const auto type = std::make_shared<CViewBar>(this);
    m_types.emplace(name, type);

    std::wstring_view base = name, progress, nonWorking;
    const auto cut = [&](wchar_t separator, std::wstring_view& rest) {
        const size_t at = base.find(separator);
        if (at == base.npos) return;
        rest = base.substr(at + 1);
        base = base.substr(0, at);
    };
    // For "Task%Progress:Split" this leaves "Task%Progress" and nonWorking "Split", then the next
    // cut leaves "Task" and progress "Progress". The other way round, progress would take
    // "Progress:Split".
    cut(L':', nonWorking);
    cut(L'%', progress);
    const CViewBar* const original = Find(base);
    // Without a separator, or with a base that is not there, the new type stays plain under its
    // full name.
    if (base.size() == name.size() || !original) return type;
    type->CopyFrom(*original);
    type->SetPartTypes(progress, nonWorking);
    return type;
}

void CViewBars::AddName(std::wstring_view name, CViewBar& type) {
    const auto owned =
        std::find_if(m_types.begin(), m_types.end(), [&](const auto& named) { return named.second.get() == &type; });
    if (owned == m_types.end()) return;
    const auto shared = owned->second;
    const auto before = std::exchange(m_types[std::wstring(name)], shared);
    // The name may have been the last one of another type. If it led to this same type before,
    // NameOf still finds it and nothing is left.
    if (before && NameOf(*before).empty()) before->Leave();
}

void CViewBars::Remove(const VARIANT& nameOrPlace) {
    const auto type = Share(nameOrPlace);
    if (!type) return;
    type->Leave();
    std::erase_if(m_types, [&](const auto& named) { return named.second == type; });
}

void CViewBars::Clear() {
    for (const auto& [name, type] : m_types) type->Leave();
    m_types.clear();
}

void CViewBars::AddDefaults() {
    constexpr OLE_COLOR Blue = 0xFF0000, Grey = 0x808080;
    struct Default {
        const wchar_t* name;
        BarLook look;
    };
    const auto look = [](long pattern, long shape, OLE_COLOR colour, CornerLook start = {}, CornerLook end = {}) {
        return BarLook{pattern, shape, colour, colour, 11, start, end};
    };
    const CornerLook down = {ovShapeIconDown1, 0}, greyDown = {ovShapeIconDown1, Grey};
    const Default defaults[] = {
        {L"Task", look(ovPatternShadow, ovShapeSolid, Blue)},
        {L"Split", look(ovPatternVertical, ovShapeThinDown, Blue)},
        {L"Progress", look(ovPatternSolid, ovShapeSolidCenter, 0)},
        {L"Milestone", look(ovPatternEmpty, ovShapeEmpty, 0, {ovShapeIconRhombus, 0})},
        {L"Summary", look(ovPatternSolid, ovShapeSolidUp, 0, down, down)},
        {L"Project Summary", look(ovPatternSolid, ovShapeSolidUp, Grey, greyDown, greyDown)},
        {L"Deadline", look(ovPatternEmpty, ovShapeEmpty, 0, {ovShapeIconFrameDown3, Grey})},
    };
    // Add returns a type that is there already, so its look alone is set back, also for its other
    // names.
    for (const Default& type : defaults) Add(type.name)->look = type.look;
}
