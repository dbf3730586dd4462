// Breaks a line of runs between words, so that it fits a width.
#pragma once

#include <vector>

#include "appearance/caption/caption_layout.h"

std::vector<PlacedLine> WrapLine(const PlacedLine& line, int width, ICaptionMeasure& measure);
