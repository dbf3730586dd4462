#include "model/cell_attributes.h"

#include <cwchar>

#include "platform/com/variant_text.h"

std::vector<long> ImageNumbers(const VARIANT& images) {
    const std::wstring text = VariantToText(images);
    std::vector<long> numbers;
    for (size_t start = 0; start < text.size();) {
        numbers.push_back(std::wcstol(text.c_str() + start, nullptr, 10));
        const size_t comma = text.find(L',', start);
        start = comma == text.npos ? text.size() : comma + 1;
    }
    return numbers;
}
