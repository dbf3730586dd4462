// Cells of the list that each row of the chart shows beside its bars, as hosts set them up.
#pragma once

#include <ocidl.h>

#include <string>

#include "platform/com/com_ptr.h"

struct ColumnsSettings {
    std::wstring format;     // the format level that arranges them; without one there are none
    ComPtr<IFontDisp> font;  // null is that of the list
    long transparency = 0;   // in percent: bars go on below them
};
