// All rows, columns and dates of a list with its chart, as they are exported and printed.
#pragma once

#include <wtypes.h>

#include <memory>
#include <optional>

class CListWithChart;
class IPaperView;

struct PaperContent {
    bool isSelectionOnly = false;  // of the rows
    // Of the chart. None is where the first bar begins or the last one ends, with a unit of time beside it.
    std::optional<DATE> firstDate = {};
    std::optional<DATE> lastDate = {};
};

std::unique_ptr<IPaperView> ViewOnPaper(CListWithChart& view, const PaperContent& content = {});
