// A format level in its place on the screen: where its fields stand, and what is painted around them.
#pragma once

#include <windows.h>

#include <functional>

#include "cells/format_levels/format_layout.h"

class CCellTexts;
struct CaptionLink;

struct PlacedFormat {
    std::shared_ptr<const FormatLayout> layout;  // null where there is no room
    POINT corner = {};
    bool hasBorders = false;  // each takes the first line of pixels of the part behind it

    RECT RoomOf(const FormatPart& part) const;  // inside of the borders
    const FormatPart* FindField(long field) const { return layout ? layout->FindField(field) : nullptr; }
    const FormatPart* At(POINT point) const;  // a field or a caption
};

// Paints colours, captions and borders, and has the fields painted in between.
void PaintFormat(CCellTexts& texts, HDC dc, const PlacedFormat& format,
                 const std::function<void(const FormatPart& field)>& paintField);

std::shared_ptr<const CaptionLink> LinkAt(CCellTexts& texts, const PlacedFormat& format, POINT point);  // of a caption
