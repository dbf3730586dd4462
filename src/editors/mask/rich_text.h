// The system's text field whose characters have colours of their own.
#pragma once

#include <string>
#include <vector>

#include "model/editor/mask/guided_text.h"
#include "platform/window/window_class.h"

const CWindowClass& RichFieldClass();

struct MarkedText {
    const std::wstring& text;
    COLORREF colour;
    std::vector<TextSpan> marked;
    COLORREF markColour;
};
// Leaves the selection anywhere, and tells nobody of the change.
void WriteRichText(HWND field, const MarkedText& text);
