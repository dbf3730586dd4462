// Rows as a text that spreadsheets read: a line for each, with tabs between its cells, below the headers of the
// columns.
#pragma once

#include <string>
#include <vector>

#include "model/handle_table.h"

class CListWithChart;

// Those that handlers of events remove meanwhile are left out.
std::wstring RowsAsText(CListWithChart& view, const std::vector<HITEM>& rows);
