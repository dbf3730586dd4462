// What a person reads of a caption with markup.
#pragma once

#include "appearance/caption/html_caption.h"

inline std::wstring PlainTextOf(std::wstring_view markup) {
    CHTMLCaption caption;
    caption.SetText(markup);
    return caption.GetPlainText();
}
