// The word that a point of the list or the chart shows: in a cell, on a bar, or in one of the bands around the rows.
#pragma once

#include <windows.h>

#include <optional>
#include <string>

class CListWithChart;
class CWindowList;

// Where to look; a host adds up what it wants.
enum WordAreas : long {
    WordsOfRows = 1,
    WordsOfSortBar = 2,
    WordsOfScale = 2,  // of time, above the chart
    WordsOfHeader = 4,
    WordsOfFilterBar = 8,
    WordsOfHistogram = 0x100  // and of what explains it, below the list
};

struct ShownWord {
    std::wstring text;  // empty between words; blanks side by side are one word, too
    RECT rect = {};     // client pixels of the list
};

// Nothing when the point lies in none of the areas.
std::optional<ShownWord> WordFromPoint(CListWithChart& view, POINT point, long areas);
// Frames the word until it is painted again.
void HighlightWord(CWindowList& list, const ShownWord& word);
