// What is typed into cells that show a property of a bar, as the bar takes it. It is read wherever a value comes in:
// from the user, from a call of the host, and from a handler that has changed it. What was read before stays as it is.
#pragma once

#include <optional>

#include "platform/com/variant.h"

class CItemBar;
class CWindowListCell;

// None for words where the bar has a date or a number, and for nothing where it must have one: the old value stays.
std::optional<CVariant> ReadTyped(const CWindowListCell& cell, const VARIANT& typed);
std::optional<CVariant> ReadTyped(CItemBar& bar, long property, const VARIANT& typed);
