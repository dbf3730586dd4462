/*
 * Turns the text of a cell's images into numbers; one comma at the end is dropped, so "1,2," gives
 * 1 and 2.
 */
#include "model/cell_attributes.h"

#include <cwchar>

#include "platform/com/variant_text.h"
#include "platform/split_text.h"

std::vector<long> ImageNumbers(const VARIANT& images) {
    std::wstring text = VariantToText(images);
    std::vector<long> numbers;
    if (text.empty()) return numbers;
    if (text.back() == L',') text.pop_back();
    for (std::wstring_view number : SplitText(text, L",")) numbers.push_back(std::wcstol(number.data(), nullptr, 10));
    return numbers;
}
