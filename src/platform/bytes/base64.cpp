#include "platform/bytes/base64.h"

#include <algorithm>

namespace {

constexpr std::wstring_view Alphabet = L"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr size_t GroupText = 4;
constexpr size_t GroupBytes = 3;

int ValueOf(wchar_t character) {
    if (character >= L'A' && character <= L'Z') return character - L'A';
    if (character >= L'a' && character <= L'z') return character - L'a' + 26;
    if (character >= L'0' && character <= L'9') return character - L'0' + 52;
    return character == L'+' ? 62 : character == L'/' ? 63 : -1;
}

}  // namespace

std::wstring EncodeBase64(std::span<const BYTE> bytes) {
    std::wstring text;
    text.reserve((bytes.size() + GroupBytes - 1) / GroupBytes * GroupText);
    for (size_t start = 0; start < bytes.size(); start += GroupBytes) {
        const size_t count = std::min(GroupBytes, bytes.size() - start);
        unsigned bits = 0;
        for (size_t i = 0; i < GroupBytes; ++i) bits = bits << 8 | (i < count ? bytes[start + i] : 0);
        for (size_t i = 0; i < GroupText; ++i) text += i <= count ? Alphabet[bits >> (18 - 6 * i) & 63] : L'=';
    }
    return text;
}

std::optional<std::vector<BYTE>> DecodeBase64(std::wstring_view text) {
    if (text.size() % GroupText) return {};
    const size_t length = text.find_last_not_of(L'=') + 1;
    const size_t padding = text.size() - length;
    if (padding > 2) return {};

    std::vector<BYTE> bytes;
    bytes.reserve(text.size() / GroupText * GroupBytes);
    unsigned bits = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const int value = i < length ? ValueOf(text[i]) : 0;
        if (value < 0) return {};
        bits = bits << 6 | value;
        if (i % GroupText == GroupText - 1) {
            for (int shift : {16, 8, 0}) bytes.push_back(static_cast<BYTE>(bits >> shift));
        }
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}
