// What a person reads about a failure.
#pragma once

#include <string>

#include "platform/com/error.h"

std::wstring TextOfCode(HRESULT code);
inline std::wstring TextOfError(const ComError& error) {
    return error.Text().empty() ? TextOfCode(error.Code()) : error.Text();
}
