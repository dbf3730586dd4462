// Draws a note: its two parts, and the line between them.
#pragma once

#include <memory>
#include <string>

#include "chartpane/notes/note_places.h"

struct CaptionLink;
struct ILook;

// As it stands in the chart. The host may remove the note while it is drawn.
struct DrawnNote {
    std::wstring key;
    NoteSettings settings;  // the texts with their dates filled in
    POINT tiedTo;
    NotePlaces places = {};
};

// The context has the font for the texts.
void PlaceNote(HDC dc, DrawnNote& note, ILook& look);
void PaintNote(HDC dc, const DrawnNote& note, ILook& look, bool isSmooth);
// The link in the text of a part (NotePartEnum).
std::shared_ptr<const CaptionLink> FindCaptionLink(const DrawnNote& note, size_t part, ILook& look, POINT point);
