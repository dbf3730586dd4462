/*
 * Appends a locale sort key to a byte string, so that several keys can be built up in one buffer;
 * an empty text adds nothing.
 */
#include "platform/text_order.h"

void AppendSortKey(std::string& bytes, std::wstring_view text, DWORD flags) {
    if (text.empty()) return;
    const size_t start = bytes.size();
    const auto map = [&](char* buffer, size_t room) {
        return LCMapStringEx(LOCALE_NAME_USER_DEFAULT, LCMAP_SORTKEY | flags, text.data(),
                             static_cast<int>(text.size()), reinterpret_cast<wchar_t*>(buffer), static_cast<int>(room),
                             nullptr, nullptr, 0);
    };
    bytes.resize(start + text.size() * 4 + 16);  // enough for most
    int length = map(&bytes[start], bytes.size() - start);
    if (!length) {
        // The first guess was too small, as 56 bytes may be for ten letters, so the system is
        // asked for the exact size.
        bytes.resize(start + map(nullptr, 0));
        length = map(&bytes[start], bytes.size() - start);
    }
    bytes.resize(start + length);
}
