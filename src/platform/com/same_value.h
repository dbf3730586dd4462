// Whether two values of a host are the same: of one type, and equal. The number 5 isn't the text "5".
#pragma once

#include <oaidl.h>

bool IsSameValue(const VARIANT& one, const VARIANT& other);
