// What the cells of a column show, each text once: the entries of its drop-down filter.
#pragma once

#include <string>
#include <vector>

class CWindowListColumnInfo;
class CWindowListItems;

constexpr long ItemsOfFilterList = 15;  // the bits of `FilterList` that tell which items give values

// From the items and in the order that the column's `FilterList` asks for. Images go by their numbers.
std::vector<std::wstring> CollectFilterValues(const CWindowListColumnInfo& column, CWindowListItems& items);
