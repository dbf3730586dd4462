// Skins as files, bytes and texts: what a designer saves and a host adds to the control.
#pragma once

#include <windows.h>

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "appearance/skin/skin_object.h"

namespace APPEARANCE {

// Nothing for bytes that don't begin as a skin does or that unpack to more than a skin may hold. What is cut off counts
// as zeros, so a damaged skin shows as much as is there.
std::optional<COvSkinObjectRoot> ReadSkin(std::span<const BYTE> file);
std::vector<BYTE> WriteSkin(const COvSkinObjectRoot& skin);

// The file compressed, as Base64.
std::optional<COvSkinObjectRoot> ReadSkinText(std::wstring_view text);
std::wstring WriteSkinText(const COvSkinObjectRoot& skin);

}  // namespace APPEARANCE
