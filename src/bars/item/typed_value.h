// What is typed into cells that show a property of a bar, as the bar takes it.
#pragma once

#include <optional>

#include "platform/com/variant.h"

class CItemBar;
class CWindowListCell;

// None for words where the bar has a date or a number, and for nothing where it must have one: the old value stays.
std::optional<CVariant> ReadTyped(const CWindowListCell& cell, const VARIANT& typed);
std::optional<CVariant> ReadTyped(CItemBar& bar, long property, const VARIANT& typed);
