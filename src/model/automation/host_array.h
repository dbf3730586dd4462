// The values of an array that a host handed in, or the one value that came in its place.
#pragma once

#include <optional>
#include <vector>

#include "platform/com/variant.h"

// Nothing when the value is no array, and when its shape or the type of its elements isn't accepted.
std::optional<std::vector<CVariant>> ReadArray(const VARIANT& value);

CVariant MakeArray(const std::vector<CVariant>& values);  // of VARIANTs, as scripts need it

// A single value counts as an array of one; what isn't accepted gives nothing.
std::vector<CVariant> ReadValues(const VARIANT& value);
