// Breaks lines of runs between words, so that they fit a width.
#pragma once

#include <vector>

#include "appearance/caption/caption_layout.h"

std::vector<PlacedLine> WrapLines(const std::vector<PlacedLine>& lines, int width, ICaptionMeasure& measure);
