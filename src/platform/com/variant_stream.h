// A value in a stream: its type in 16 bits, then the number, the text, or the font or picture itself.
#pragma once

#include <objidl.h>

#include "platform/com/variant.h"

// Both throw the failure's code.
void WriteVariant(IStream& stream, const VARIANT& value);
CVariant ReadVariant(IStream& stream);
