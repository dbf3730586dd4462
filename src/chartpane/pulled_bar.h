// The bar that the mouse moves, resizes or creates right now. Whoever pulls it sets it in the chart, which shows it in
// its row and tells its dates, and takes it away in the end.
#pragma once

#include <optional>
#include <string>

#include "bars/item/bar_dates.h"
#include "model/handle_table.h"

struct PulledBar {
    HITEM item;  // in whose row; below the last row they count from -1 down
    BarDates dates;
    std::optional<std::wstring> key = {};  // none while the bar is only being created
};
