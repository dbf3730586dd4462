// The caption of a cell, as it is seen, for where markup is read: a plain one keeps its signs.
#pragma once

#include <string>

class CWindowListCell;

std::wstring CaptionAsMarkup(CWindowListCell& cell);
