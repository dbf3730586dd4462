// Groups of scroll bar parts. Each part is a bit of ScrollPartEnum, and groups are masks of them.
#pragma once

#include <windows.h>

#include "typelib/ovtrovel.h"

namespace OVSCROLLBAR {

constexpr unsigned LeftExtraButtons = ovLeftB1Part | ovLeftB2Part | ovLeftB3Part | ovLeftB4Part | ovLeftB5Part;
constexpr unsigned RightExtraButtons =
    ovRightB1Part | ovRightB2Part | ovRightB3Part | ovRightB4Part | ovRightB5Part | ovRightB6Part;
constexpr unsigned MainButtons = ovLeftBPart | ovRightBPart;
constexpr unsigned Buttons = LeftExtraButtons | RightExtraButtons | MainButtons;
constexpr unsigned TrackParts = ovLowerBackPart | ovUpperBackPart;  // together ovBackgroundPart
constexpr unsigned UsualParts = MainButtons | TrackParts | ovThumbPart;

constexpr bool Contains(unsigned mask, unsigned part) { return (mask & part) == part; }
constexpr bool IsTrack(unsigned part) { return part != 0 && Contains(TrackParts, part); }

}  // namespace OVSCROLLBAR
