/*
 * Has DrawTextW cut a copy of the text as it would when drawing, without painting anything.
 */
#include "platform/drawing/shorten_text.h"

std::wstring ShortenText(HDC dc, std::wstring_view text, int width, UINT drawTextFlags) {
    constexpr UINT Ellipses = DT_END_ELLIPSIS | DT_PATH_ELLIPSIS | DT_WORD_ELLIPSIS;
    std::wstring shown(text);
    if (!(drawTextFlags & Ellipses)) return shown;

    constexpr size_t RoomForDots = 4;
    shown.resize(text.size() + RoomForDots);
    RECT rect = {0, 0, width, 0};
    DrawTextW(dc, shown.data(), static_cast<int>(text.size()), &rect,
              (drawTextFlags & Ellipses) | DT_MODIFYSTRING | DT_CALCRECT | DT_SINGLELINE | DT_NOPREFIX);
    // The zeros added behind the text end it even when DrawTextW changed nothing.
    shown.resize(wcsnlen(shown.data(), shown.size()));
    return shown;
}
