/*
 * Writes a colour into the places of a mask and reads it from them. The constructor works out once
 * which elements make up which byte, and ColorToText and TextToColor both follow that list, each
 * on its own copy of the text, so a converter can be used again and again.
 */
#include "model/editor/mask/color_convertor.h"

#include <cwchar>

#include "platform/com/variant.h"

namespace {

constexpr std::wstring_view Digits = L"0123456789ABCDEF";

bool IsHexadecimal(const CMaskElement& element) { return element.GetKind() == L'X' || element.GetKind() == L'x'; }
bool IsNumber(const CMaskElement& element) { return element.GetKind() == CMaskElement::Range; }

void Write(CMaskElement& element, std::wstring_view text) {
    element.Clear();
    size_t offset = 0;
    for (const wchar_t character : text) element.Accept(character, offset, false);
}

// An empty place or a character that is no digit gives 0.
BYTE DigitOf(const CMaskElement& element) {
    const std::wstring& text = element.GetText();
    return static_cast<BYTE>(std::wcstoul(text.c_str(), nullptr, 16) & 0xF);
}

}  // namespace

const ParsedMask& CColorConvertor::MaskOf(const ParsedMask& mask) {
    // &H, eight digits that are typed over, &
    static const ParsedMask usual = ParseMask(L"`&H`XXXXXXXX`&`;;0;overtype,insertype");
    // Returns the argument itself where it has text, so the result lives no longer than that.
    return mask.text.empty() ? usual : mask;
}

CColorConvertor::CColorConvertor(const ParsedMask& mask) : m_text(MaskOf(mask), MaskChar) {
    FindBytes(m_text.Elements());
}

// Four bytes stand as in a hexadecimal number, with blue before green and red. Fewer are red, green and blue.
void CColorConvertor::FindBytes(const std::vector<CMaskElement>& elements) {
    // Indexed from the left but used from the right. In "&H000000FF&" the last pair gets shift 0,
    // which is red; in "255-0-0" the last number gets shift 16, blue, and the first shift 0, red.
    constexpr int AllShifts[] = {24, 16, 8, 0}, FewerShifts[] = {24, 0, 8, 16};
    constexpr int Most = std::size(AllShifts);

    std::vector<size_t> places;
    int count = 0;
    bool isHalf = false;
    for (size_t i = 0; i < elements.size() && count < Most; i++) {
        if (!IsHexadecimal(elements[i]) && !IsNumber(elements[i])) continue;
        places.push_back(i);
        // A number is a byte by itself, a hexadecimal digit only together with a second one.
        const bool isComplete = IsNumber(elements[i]) || isHalf;
        isHalf = !isComplete;
        count += isComplete;
    }
    // Without a whole byte no places are noted, and any text reads as 0.
    if (count == 0) return;
    const auto& shifts = count == Most ? AllShifts : FewerShifts;
    for (int byte = Most - 1; byte >= 0 && !places.empty(); byte--) {
        ByteEntity entity = {.shift = shifts[byte], .low = places.back(), .high = {}};
        places.pop_back();
        // Pairs are made from the right, so an odd digit at the left is left as a low one without
        // a high one.
        if (IsHexadecimal(elements[entity.low]) && !places.empty() && IsHexadecimal(elements[places.back()])) {
            entity.high = places.back();
            places.pop_back();
        }
        m_bytes.push_back(entity);
    }
}

std::wstring CColorConvertor::ColorToText(OLE_COLOR colour) const {
    CMaskText text = m_text;
    std::vector<CMaskElement>& elements = text.Elements();
    for (const ByteEntity& entity : m_bytes) {
        // The cast keeps the eight bits that the shift brought down: 0xFF8000 shifted by 8 gives
        // 0x80, written as "80" or "128".
        const BYTE byte = static_cast<BYTE>(colour >> entity.shift);
        if (IsNumber(elements[entity.low])) {
            Write(elements[entity.low], std::to_wstring(byte));
            continue;
        }
        Write(elements[entity.low], Digits.substr(byte & 0xF, 1));
        if (entity.high) Write(elements[*entity.high], Digits.substr(byte >> 4, 1));
    }
    return text.GetShown();
}

OLE_COLOR CColorConvertor::TextToColor(std::wstring_view text) const {
    CMaskText typed = m_text;
    typed.SetValue(CVariant(text), TextMode::Shown);
    const std::vector<CMaskElement>& elements = typed.Elements();
    OLE_COLOR colour = 0;
    for (const ByteEntity& entity : m_bytes) {
        const CMaskElement& low = elements[entity.low];
        // Cutting a number to eight bits keeps it from spilling into the neighbouring byte.
        const BYTE byte = IsNumber(low) ? static_cast<BYTE>(std::wcstol(low.GetText().c_str(), nullptr, 10))
                          : entity.high ? static_cast<BYTE>(DigitOf(elements[*entity.high]) << 4 | DigitOf(low))
                                        : DigitOf(low);
        colour |= static_cast<OLE_COLOR>(byte) << entity.shift;
    }
    return colour;
}
