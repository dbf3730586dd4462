/*
 * Walks a tree of skin objects to find limits on tinting or the place of one object.
 */
#include "appearance/skin/skin_object.h"

#include <algorithm>

namespace APPEARANCE {

bool COvSkinPictureInfo::HasColourFillRange() const {
    // The order doesn't matter: 0 to 0xFFFFFF and 0xFFFFFF to 0 both mean no limit.
    return std::min(tinted.from, tinted.to) != 0 || std::max(tinted.from, tinted.to) != 0xFFFFFF;
}

bool HasTintedRanges(const COvSkinObject& object) {
    return object.HasColourFillRange() || std::any_of(object.children.begin(), object.children.end(), HasTintedRanges);
}

std::optional<RECT> PlaceOf(DWORD identifier, const COvSkinObject& parent, const RECT& rect) {
    CDocking docking(rect);
    for (const COvSkinObject& child : parent.children) {
        const RECT place = docking.Place(child.dock, child.client);
        // Depth first: a match within an earlier child wins over a later sibling.
        if (child.Identifier() == identifier) return place;
        if (const auto below = PlaceOf(identifier, child, place)) return below;
    }
    return {};
}

}  // namespace APPEARANCE
