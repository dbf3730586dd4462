// A picture as a PDF file.
#pragma once

#include "exchange/pdf/page_layout.h"

class CNewFile;
class IViewPicture;

namespace PDF {

// Written page by page, so that its memory is that of one. Throws when there is no page, or one can't be painted.
void WriteDocument(CNewFile& file, IViewPicture& picture, const CPageLayout& pages);

}  // namespace PDF
