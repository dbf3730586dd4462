// A date as somebody types it over another one.
#pragma once

#include <oaidl.h>

#include <optional>

// A time alone keeps the day of the other date, where that has one. None for what is neither.
std::optional<DATE> ReadTypedDate(const VARIANT& typed, DATE before);

// The day of the one, the time of the other.
DATE DayWithTime(DATE day, DATE time);
