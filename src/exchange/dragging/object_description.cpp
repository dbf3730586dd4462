#include "exchange/dragging/object_description.h"

#include <algorithm>

#include "exchange/dragging/copy_out.h"
#include "exchange/dragging/data_blocks.h"
#include "exchange/dragging/drag_data.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "platform/bytes/narrow_text.h"

std::wstring DescribeObject(std::wstring_view reference, HWND window, const RECT& place) {
    wchar_t rest[80];
    swprintf(rest, std::size(rest), L";h=%lX;c=%ld %ld %ld %ld\r\n<object>", HandleToLong(window), place.left,
             place.top, place.right, place.bottom);
    return L"o=" + std::wstring(reference.substr(1, reference.size() - 2)) + rest;
}

void DragDescription(CListWithChart& view, std::wstring_view description) {
    constexpr long Longest = 256;
    static const UINT format = RegisterClipboardFormatW(L"KIMBARET_OBJECTFORMAT)");
    const CWindowWatch window(view.List());
    const auto data = MakeObject<CDragData>();
    WriteBlock(*data.Get(), static_cast<CLIPFORMAT>(format), ToNarrow(std::wstring(description) + L'\0'));
    const auto painted = PaintControl(view);
    if (window.IsGone()) return;
    const int width = painted->Width(), height = painted->Height();
    const double factor = std::max(1.0, static_cast<double>(std::max(width, height)) / Longest);
    const SIZE size = {static_cast<long>(width / factor), static_cast<long>(height / factor)};
    const auto paint = [&](HDC dc, const RECT&) {
        SetStretchBltMode(dc, HALFTONE);
        StretchBlt(dc, 0, 0, size.cx, size.cy, *painted, 0, 0, width, height, SRCCOPY);
    };
    DragCopy(view.List(), *data.Get(), {.size = size, .paint = paint, .grip = size.cx / 2});
}
