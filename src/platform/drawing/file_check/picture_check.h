// Whether a picture from outside may be given to the system: its readers trust the sizes that a file names, and damaged
// ones end the process.
#pragma once

#include <windows.h>

#include <span>

// A bitmap, icon, cursor, PNG, GIF, JPEG or metafile whose parts lie within the file and fit together.
bool IsSoundPicture(std::span<const BYTE> file);
