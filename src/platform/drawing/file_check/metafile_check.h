// Whether the records of a metafile lie within it, and what they hold within them: the system plays them unseen.
#pragma once

#include "platform/drawing/file_check/file_bytes.h"

// Windows metafiles, with or without the head that places them, and enhanced ones.
bool IsSoundMetafile(const CFileBytes& file);
bool IsEnhancedMetafile(const CFileBytes& file);

// Damaged ones restore a state from so far back that it ends the process: then they restore none. For a sound one.
void MendRestores(std::span<BYTE> enhancedMetafile);
