// All rows, columns and dates of a list with its chart, as they are exported and printed.
#pragma once

#include <wtypes.h>

#include <memory>
#include <optional>

class CListWithChart;
class IPaperView;

struct PaperContent {
    bool isSelectionOnly = false;   // of the rows; without any, a page shows what stands above them
    bool beginsAsScrolled = false;  // with the first column in view
    // Of the chart, the last one with its whole unit of time. None is where the first bar begins or the last one ends,
    // with a unit beside it.
    std::optional<DATE> firstDate = {};
    std::optional<DATE> lastDate = {};
};

std::unique_ptr<IPaperView> ViewOnPaper(CListWithChart& view, const PaperContent& content = {});
