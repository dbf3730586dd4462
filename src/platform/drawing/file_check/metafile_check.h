// Whether the records of a metafile lie within it, and what they hold within them: the system plays them unseen.
#pragma once

#include "platform/drawing/file_check/file_bytes.h"

// Windows metafiles, with or without the head that places them, and enhanced ones.
bool IsSoundMetafile(const CFileBytes& file);
