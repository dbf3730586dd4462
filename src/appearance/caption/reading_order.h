// Lines that are read from the right but mix both directions: words of Latin scripts and numbers keep theirs.
#pragma once

struct ICaptionMeasure;
struct PlacedLine;

// Gives each run its level, and splits runs where that changes.
void SplitByDirection(PlacedLine& line, ICaptionMeasure& measure);
