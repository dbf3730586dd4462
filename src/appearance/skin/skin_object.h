// A skin as its designer made it: rectangles within each other that show parts of pictures or plain colours.
#pragma once

#include <windows.h>

#include <optional>
#include <vector>

#include "appearance/skin/docking.h"
#include "appearance/skin/skin_pictures.h"

namespace APPEARANCE {

// How a part of a picture fills its object.
enum class DrawMode : DWORD { Stretch, Tile, StretchAcrossTileDown, TileAcrossStretchDown };
// What an object covers: its rectangle, only what its children cover, or the pixels outside a range of colours.
enum class RegionMode : DWORD { Rectangle, Children, Pixels };

// Every colour whose red, green and blue lie between those of the two; which of them comes first doesn't matter.
struct ColourRange {
    COLORREF from = 0;
    COLORREF to = 0;
};

struct COvSkinPictureInfo {
    DWORD picture = 0;  // an identifier; 0 for none
    RECT source = {0, 0, 50, 50};
    DrawMode drawMode = DrawMode::Tile;
    RegionMode regionMode = RegionMode::Rectangle;
    ColourRange transparent;
    ColourRange tinted = {0, 0xFFFFFF};  // what a colour changes when the skin is drawn with one

    bool HasColourFillRange() const;
};

struct COvSkinObject : COvSkinPictureInfo {
    static constexpr DWORD ClientPart = 2;  // the identifier of the object that holds the content of a frame
    static constexpr DWORD KeepsColours = 0x100;

    Dock dock = Dock::None;
    COvSkinClient client = {L"25%", L"25%", L"50%", L"50%"};
    std::optional<COLORREF> fill;
    DWORD identity = 0;                   // the identifier in the low byte, KeepsColours above it
    std::vector<COvSkinObject> children;  // the later ones lie on top

    DWORD Identifier() const { return identity & 0xFF; }
    bool IsColourable() const { return !(identity & KeepsColours); }
};

struct COvSkinObjectRoot : COvSkinObject {
    COvSkinObjectRoot() {
        client = {};
        identity = 1;
    }

    COvSkinPicturesObject pictures;
    bool isCompressed = false;  // in the file
};

// Whether the object or any within it says which of its colours may be tinted.
bool HasTintedRanges(const COvSkinObject& object);

// Where the first object with that identifier lies within a parent that fills the rectangle.
std::optional<RECT> PlaceOf(DWORD identifier, const COvSkinObject& parent, const RECT& rect);

}  // namespace APPEARANCE
