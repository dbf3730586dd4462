// Where the units of a format level stand in a rectangle of some size. Also what is painted of it, and its borders.
#pragma once

#include <windows.h>

#include <functional>
#include <memory>
#include <vector>

#include "cells/format_levels/format_level.h"

struct FormatPart {
    const FormatUnit* unit;
    RECT rect;

    bool IsField() const { return unit->kind == FormatKind::Field; }
};

// Pixels from the upper left corner. Groups are parts only where they have borders or a colour; those without room are
// left out.
struct FormatLayout {
    std::shared_ptr<const FormatLevel> level;  // the units belong to it
    SIZE size = {};
    std::vector<FormatPart> parts = {};  // those that lie above others come later

    const FormatPart* FindField(long field) const;  // null where the level doesn't show it
    const FormatPart* At(POINT point) const;        // a field or a caption
};
FormatLayout LayOutFormatLevel(std::shared_ptr<const FormatLevel> level, SIZE size);

// How high the level has to be in that width for each field to get what it needs. Lines without a height are all as
// high as the highest of them.
long HeightOfFormat(const FormatLevel& level, long width, const std::function<long(const FormatPart& field)>& needOf);

enum class Towards { Above, Below, Left, Right };

// The field that comes next from a rectangle, for keys that move through them. Only accepted ones are looked at.
const FormatPart* FindNeighbour(const FormatLayout& layout, const RECT& from, Towards side,
                                const std::function<bool(const FormatPart& field)>& accepts);
