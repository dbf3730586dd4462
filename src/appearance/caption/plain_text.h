// What a person reads of a caption with markup.
#pragma once

#include <string>
#include <string_view>

#include "appearance/caption/html_caption.h"

inline std::wstring PlainTextOf(std::wstring_view markup) {
    CHTMLCaption caption;
    caption.SetText(markup);
    return caption.GetPlainText();
}

// In one line, for whoever hears it: texts at the two sides of a caption are words of their own.
std::wstring SpokenTextOf(std::wstring_view markup);
