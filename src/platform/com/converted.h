// A value of a host as another type.
#pragma once

#include "platform/com/variant.h"

// VT_EMPTY when there is no value, or none of that type.
CVariant Converted(const VARIANT& value, VARTYPE type);
