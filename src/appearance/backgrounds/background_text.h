// Backgrounds as hosts write them:
//
//     left[4,back=RGB(255,0,0)],client[text=`<b>late</b>`,align=0x11](bottom[2,back=0x1000000])
//
// Names tell the side that a part takes of what is left; "none" is placed by "(x,y,width,height)".
#pragma once

#include <string>
#include <string_view>

#include "appearance/backgrounds/background_node.h"

namespace APPEARANCE {

// Whatever can't be read is left out.
CSkinObjectExt ReadBackground(std::wstring_view text);
std::wstring WriteBackground(const CSkinObjectExt& node, bool isRoot = true);

// The place of a part as text: one size where it takes a side, four values where it is free.
std::wstring PlaceOf(const CSkinObjectExt& node);
void PutPlace(CSkinObjectExt& node, std::wstring_view place);

}  // namespace APPEARANCE
