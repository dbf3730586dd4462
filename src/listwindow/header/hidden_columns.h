// The columns that a user may bring back into the list.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "typelib/ovtrovel.h"

class CWindowListColumnInfo;
class CWindowListItems;

// By their captions, or as they were added. Of those typed for, the captions begin so, capitals or not.
std::vector<CWindowListColumnInfo*> HiddenColumns(CWindowListItems& items, SortOrderEnum order,
                                                  std::wstring_view typed);

std::wstring PlainCaption(const CWindowListColumnInfo& column);  // without markup
