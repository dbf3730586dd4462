/*
 * Stacks the levels from the top; doubling the base costs one other level, so the height stays
 * that of `count` levels.
 */
#include "timescale/scale/level_bands.h"

std::vector<LevelBand> StackLevels(int count, int base, int height, bool isBaseDouble) {
    isBaseDouble = isBaseDouble && count > 1 && base >= 0;
    // With 3 levels, base 2 or 1 drops level 0, and base 0 drops level 2.
    const int leftOut = !isBaseDouble ? -1 : base == 0 ? count - 1 : 0;
    std::vector<LevelBand> bands;
    int top = 0;
    for (int level = 0; level < count; ++level) {
        if (level == leftOut) continue;
        bands.push_back({level, top, isBaseDouble && level == base ? 2 * height : height});
        top += bands.back().height;
    }
    return bands;
}
