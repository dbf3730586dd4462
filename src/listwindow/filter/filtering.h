// Filters the rows of a list anew, and tells its host before and after.
#pragma once

class CWindowList;

void ApplyFilter(CWindowList& list);  // as columns, criteria and prompt are now; not while a cell must be edited on
void ClearFilter(CWindowList& list);
