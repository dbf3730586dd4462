/*
 * Replaces the less-than sign and the ampersand by entities, so that they are shown and not read
 * as markup; other characters pass unchanged.
 */
#include "appearance/caption/as_markup.h"

std::wstring AsMarkup(std::wstring_view text) {
    std::wstring markup;
    for (const wchar_t character : text) {
        switch (character) {
            case L'<':
                markup += L"&lt;";
                break;
            case L'&':
                markup += L"&amp;";
                break;
            default:
                markup += character;
        }
    }
    return markup;
}
