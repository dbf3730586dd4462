// The levels of the header one below the other.
#pragma once

#include <vector>

struct LevelBand {
    int level;
    int top;  // below the top of the header
    int height;
};

// While a base unit is magnified the base level may take the room of two, and one of the others makes way.
std::vector<LevelBand> StackLevels(int count, int base, int height, bool isBaseDouble);
