// What items are sorted by: the values of their cells, read once and turned into bytes that compare quickly.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "model/sorter.h"

class CWindowListCell;

class CSortValues {
public:
    // Reading the values may fire events.
    CSortValues(const std::vector<CWindowListItem*>& items, const std::vector<SortKey>& keys);

    // The items by their places in the list given. Equal ones keep their order.
    std::vector<uint32_t> GetOrder() const;

private:
    // Numbers are all in `first`. Texts go on in m_bytes.
    struct Value {
        uint64_t first = 0;
        size_t start = 0;
        size_t length = 0;
    };

    Value Read(CWindowListCell& cell, long sortType);
    Value OfNumber(double number) const;
    Value OfText(std::wstring_view text);
    int Compare(const Value& a, const Value& b) const;

    std::vector<SortKey> m_keys;
    std::vector<Value> m_values;  // of the first item by each key, then those of the next item
    std::string m_bytes;
};
