#include "editors/mask/rich_text.h"

#include <richedit.h>

#include "platform/libraries.h"

namespace {

void SetColour(HWND field, WPARAM range, COLORREF colour) {
    CHARFORMATW format = {};
    format.cbSize = sizeof(format);
    format.dwMask = CFM_COLOR;
    format.crTextColor = colour;
    SendMessageW(field, EM_SETCHARFORMAT, range, reinterpret_cast<LPARAM>(&format));
}

}  // namespace

const CWindowClass& RichFieldClass() {
    static const CSystemLibrary richEdit(L"riched20.dll");  // brings the class
    static const CWindowClass field(
        {.name = L"Kimbaret.RichMaskEdit", .cursor = IDC_IBEAM, .basedOn = RICHEDIT_CLASSW});
    return field;
}

// As a selection, since a text that is set as a whole would be read as RTF when it looks so.
void WriteRichText(HWND field, const MarkedText& text) {
    SendMessageW(field, WM_SETREDRAW, FALSE, 0);
    SendMessageW(field, EM_SETSEL, 0, -1);
    SendMessageW(field, EM_REPLACESEL, FALSE, reinterpret_cast<LPARAM>(text.text.c_str()));
    SetColour(field, SCF_ALL, text.colour);
    for (const TextSpan& span : text.marked) {
        SendMessageW(field, EM_SETSEL, span.start, span.end);
        SetColour(field, SCF_SELECTION, text.markColour);
    }
    SendMessageW(field, WM_SETREDRAW, TRUE, 0);
    InvalidateRect(field, nullptr, TRUE);
}
