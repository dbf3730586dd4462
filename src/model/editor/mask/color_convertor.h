// A colour as the text that a mask makes of it, and back: "&H000000FF&", or "255-0-0" with a mask of three ranges.
#pragma once

#include <windows.h>
#include <ole2.h>
#include <olectl.h>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/editor/mask/mask_text.h"

class CColorConvertor {
public:
    static constexpr wchar_t MaskChar = L'0';  // in empty places

    static const ParsedMask& MaskOf(const ParsedMask& mask);  // the usual one where that is empty

    explicit CColorConvertor(const ParsedMask& mask);

    std::wstring ColorToText(OLE_COLOR colour) const;
    OLE_COLOR TextToColor(std::wstring_view text) const;  // what is missing or no digit counts as 0

private:
    // Two hexadecimal digits or one number. The places are elements of the mask.
    struct ByteEntity {
        int shift;  // of its bits in the colour
        size_t low;
        std::optional<size_t> high;
    };
    void FindBytes(const std::vector<CMaskElement>& elements);

    CMaskText m_text;
    std::vector<ByteEntity> m_bytes;
};
