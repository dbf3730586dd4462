// Pictures that databases stored in the cells of a column, as they were last drawn: bringing one back to life takes
// longer than painting the whole list.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <tuple>
#include <vector>

#include "platform/bytes/text_origin.h"
#include "platform/drawing/icon_stamp.h"

class CPictureStamps {
public:
    void Draw(HDC dc, const RECT& rect, const VARIANT& value, TextOrigin origin);

private:
    const CIconStamp* Find(const VARIANT& value, SIZE size, TextOrigin origin);

    using Look = std::tuple<LONG, LONG, std::vector<BYTE>>;  // in one size, and what was stored
    std::map<Look, CIconStamp> m_stamps;
    size_t m_bytes = 0;
};
