#include "template/design/copy_handles.h"

#include <algorithm>

#include "platform/drawing/colour.h"

namespace {

constexpr int Depth = 3;  // lines behind the tip

// Away from where the arrow points to.
POINT Behind(CopyHandle::Direction direction) {
    switch (direction) {
        case CopyHandle::Direction::Left:
            return {1, 0};
        case CopyHandle::Direction::Right:
            return {-1, 0};
        case CopyHandle::Direction::Up:
            return {0, 1};
        case CopyHandle::Direction::Down:
            return {0, -1};
    }
    return {};
}

}  // namespace

std::array<CopyHandle, 8> PlaceCopyHandles(RECT picture) {
    InflateRect(&picture, 2, 2);
    const auto [left, top, right, bottom] = picture;
    const LONG x = (left + right) / 2, y = (top + bottom) / 2;
    using enum CopyHandle::Direction;
    return {{{{left + 4, y - 3}, Left, true, 0, -1},
             {{left + 7, y + 3}, Right, false, 0, 1},
             {{x - 3, top + 4}, Up, true, 1, -1},
             {{x + 3, top + 7}, Down, false, 1, 1},
             {{right - 8, y - 3}, Left, false, 2, -1},
             {{right - 5, y + 3}, Right, true, 2, 1},
             {{x - 3, bottom - 8}, Up, false, 3, -1},
             {{x + 3, bottom - 5}, Down, true, 3, 1}}};
}

RECT CopyHandle::Area() const {
    const POINT behind = Behind(direction);
    const POINT end = {tip.x + Depth * behind.x, tip.y + Depth * behind.y};
    RECT area = {std::min(tip.x, end.x), std::min(tip.y, end.y), std::max(tip.x, end.x) + 1,
                 std::max(tip.y, end.y) + 1};
    InflateRect(&area, behind.x ? 1 : 3, behind.y ? 1 : 3);
    return area;
}

void DrawCopyHandle(HDC dc, const CopyHandle& handle) {
    const POINT behind = Behind(handle.direction);
    const COLORREF colour = handle.isOutward ? RGB(0, 0, 0) : RGB(128, 128, 128);
    for (int line = 0; line <= Depth; line++) {
        const POINT middle = {handle.tip.x + line * behind.x, handle.tip.y + line * behind.y};
        const int across = behind.x ? 0 : line, down = behind.x ? line : 0;
        FillSolid(dc, {middle.x - across, middle.y - down, middle.x + across + 1, middle.y + down + 1}, colour);
    }
}
