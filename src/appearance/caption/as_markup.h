// What a text without markup is where markup is read.
#pragma once

#include <string>
#include <string_view>

std::wstring AsMarkup(std::wstring_view text);
