// The head of a bitmap as files, icons and image lists hold it, and the room that its colours and pixels must have.
#pragma once

#include <optional>

#include "platform/drawing/file_check/file_bytes.h"

struct BitmapParts {
    long width = 0;
    long height = 0;      // of all rows, whichever comes first
    int depth = 0;        // bits for a pixel
    size_t headSize = 0;  // with the colours that follow it
    size_t pixelSize = 0;
};

// Nothing when the head is false. Whether so many bytes follow is for the caller to say.
std::optional<BitmapParts> ReadBitmapHead(const CFileBytes& bitmap);

// A picture of these sides fits into memory.
bool IsSaneSize(long long width, long long height);
