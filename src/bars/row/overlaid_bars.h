// How bars of an item that cover the same dates share its row: next to, upon or through each other, as their types say.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "bars/item/bar_dates.h"

class CViewBar;

struct OverlaidBar {
    const CViewBar* type;  // null without one
    BarDates dates;
    std::wstring_view key;
    std::wstring_view overlaidKey;  // bars with the same one stay together in a cascade
    bool isDragged = false;
};

// Heights are pixels of the screen.
struct OverlaidRow {
    std::optional<BarDates> visible;  // bars at other dates are left out; without it all take part
    double emptyBarSpan = 0;          // days that bars are shown longer
    int standardHeight = 18;
    int maxHeight = 0;        // 0 is any
    bool isDragging = false;  // one of the item's bars: the others let it show through
    // What a bar covers together with its caption.
    std::function<BarDates(size_t bar, const BarDates& dates)> withCaption;
};

struct OverlaidPlace {
    long offset = 0;                   // pixels down from the middle of the row
    std::optional<long> transparency;  // percent; none leaves the bar's own
};

// Two bars that cover each other where their types want it to be seen.
struct BarIntersection {
    const CViewBar* type;
    size_t one, other;
};

struct OverlaidPlaces {
    std::vector<std::optional<OverlaidPlace>> places;  // of each bar; none for those that stay as they are
    std::vector<BarIntersection> intersections;
    int height = 0;  // that the row needs; 0 asks for none
};

OverlaidPlaces ArrangeBars(std::span<const OverlaidBar> bars, const OverlaidRow& row);
