// Items by what they show: paths such as "Project\Phase 1\Design", and captions.
#pragma once

#include <string>
#include <string_view>

class CWindowListItem;
class CWindowListItems;

// The captions of an item and of those above it in the search column, joined by the list's path separator.
std::wstring GetFullPath(CWindowListItem& item);
// Capitals don't matter. Null when a step of the path isn't there.
CWindowListItem* FindPath(CWindowListItems& items, std::wstring_view path);

// The first shown child with that caption, capitals or not; null for an empty one.
CWindowListItem* FindChildByCaption(const CWindowListItem& parent, long column, std::wstring_view caption);

// From a storage index on, the first item whose caption equals the text, capitals or not.
CWindowListItem* FindCaption(CWindowListItems& items, std::wstring_view caption, long column, long start);
