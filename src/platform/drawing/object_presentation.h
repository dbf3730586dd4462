// The picture of itself that an object left in a document, for those who can't run its program.
#pragma once

#include "platform/com/com_ptr.h"
#include "platform/drawing/file_check/file_bytes.h"

struct IPictureDisp;

// What stands behind the object's own data. Null when it left no picture, or a damaged one.
ComPtr<IPictureDisp> LoadPresentation(const CFileBytes& stored);
