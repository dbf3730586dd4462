// A value in a stream: its type in 16 bits, then the number, the text, or the font or picture itself. An empty value
// has an empty text.
#pragma once

#include <objidl.h>

#include <optional>

#include "platform/com/variant.h"

// Both throw the failure's code.
void WriteVariant(IStream& stream, const VARIANT& value);
std::optional<CVariant> ReadVariant(IStream& stream);  // nothing where the stream ends before it
