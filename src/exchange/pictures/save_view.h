// The view as a file, in the format that the file's name asks for.
#pragma once

#include <string_view>

class IViewPicture;

// "C:\plan.pdf|210 mm x 297 mm|10 mm 10 mm 10 mm 10 mm|single": for PDF, the paper, its margins, and whether all of the
// view is on one page. What no other format claims becomes a metafile. False, and an older file stays, when it fails.
bool SaveView(IViewPicture& picture, std::wstring_view target);
