// How pictures stand in the stream of a form: the class of the system's own ones, this head, then the picture's file.
#pragma once

#include <windows.h>

constexpr CLSID PictureClass = {0x0BE35204, 0x8F91, 0x11CE, {0x9D, 0xE3, 0x00, 0xAA, 0x00, 0x4B, 0xB8, 0x51}};

struct StoredPictureHead {
    static constexpr DWORD Mark = 0x746C;  // "lt" and two zeros

    DWORD mark;
    DWORD size;  // in bytes; a picture without an image has none
};
