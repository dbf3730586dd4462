// Where the two parts of a note stand in the chart, and the line between them. All in pixels of the screen.
#pragma once

#include <windows.h>

#include <array>
#include <optional>
#include <vector>

#include "bars/notes/note.h"

// With the room for border and shadow; nothing for a hidden part.
SIZE SizeOfPart(const NotePart& part, SIZE text);

using NotePlaces = std::array<RECT, 2>;  // by NotePartEnum
NotePlaces PlaceParts(const NoteSettings& note, POINT tiedTo, SIZE start, SIZE end);

struct PartBox {
    RECT frame;   // without the shadow
    int border;   // its width; 0 for none, and where a skin is the background
    RECT ground;  // within the border
    RECT text;
};
PartBox BoxOfPart(const NotePart& part, const RECT& place);

long LineWidthOf(const NoteSettings& note);

// From edge to edge; none where one part lies over the other.
struct NoteLine {
    POINT start, end;
};
std::optional<NoteLine> LineBetween(const NotePlaces& places);
// The corners, the tip first; none where the line is shorter than the arrow.
std::vector<POINT> ArrowOf(const NoteSettings& note, POINT from, POINT tip);
