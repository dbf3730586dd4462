// Arranges the bars of a row before it is painted: gives offsets and transparencies to those that overlap, and the row
// the height that they need.
#pragma once

#include <utility>
#include <vector>

#include "bars/row/bar_geometry.h"

struct ILook;

// Where two bars cover each other, and what is painted there.
struct BarCrossing {
    RECT rect;
    BarLook look;
    bool hidesBars;
};

struct ArrangedRow {
    bool hasNewHeight = false;  // rows are to be laid out, and arranged again, before anything is painted
    long height = 0;            // that the bars need; 0 asks for none
    std::vector<BarCrossing> crossings = {};
};

struct ArrangeSettings {
    const CItemBar* operated = nullptr;  // that the user moves or resizes
    bool keepsHeight = false;            // the row is asked for none: the user sizes it, or it is on paper
    bool isForPaper = false;             // bars beside the visible dates take part too
};

// Bars that it hid itself come back when there is room. The height that they need stands in `bars`.
ArrangedRow ArrangeRow(CItemBars& bars, const RECT& row, const CBarGeometry& places, ILook& look,
                       const ArrangeSettings& settings = {});

// Gives the bars of a row back the places that they have now: paper arranges them in its own way. Whoever fires events
// meanwhile protects the bars from being deleted.
class CKeepBarPlaces {
public:
    explicit CKeepBarPlaces(CItemBars& bars);
    ~CKeepBarPlaces();
    CKeepBarPlaces(const CKeepBarPlaces&) = delete;
    CKeepBarPlaces& operator=(const CKeepBarPlaces&) = delete;

private:
    std::vector<std::pair<CItemBar*, ArrangedPlace>> m_places;
};
