// The days from one to another as a filter has them in words: "1/1/2026 to 1/31/2026".
#pragma once

#include <windows.h>
#include <oleauto.h>

#include <optional>
#include <string>
#include <string_view>

struct DateInterval {
    std::optional<DATE> first = {}, last = {};  // without one, that side is open

    bool IsSet() const { return first || last; }
    bool operator==(const DateInterval&) const = default;
};

// A date alone means that day; "1/1/2026 to" and "to 1/31/2026" leave a side open. The separator is the word between.
DateInterval ReadDateInterval(std::wstring_view text, std::wstring_view separator);
std::wstring WriteDateInterval(const DateInterval& days, std::wstring_view separator);
