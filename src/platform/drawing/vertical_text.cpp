/*
 * Draws text that reads from bottom to top. DrawVerticalText breaks and measures lines in the
 * upright context, treating the rectangle's height as the line length, then turns the coordinates
 * and writes line by line from left to right. DrawClimbing instead lets a callback paint lying
 * down in memory, turns the pixels and blends them in.
 */
#include "platform/drawing/vertical_text.h"

#include <algorithm>
#include <string>
#include <vector>

#include "platform/drawing/aligned.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/shorten_text.h"

namespace {

struct Line {
    std::wstring text;
    int width;
};

int WidthOf(HDC dc, std::wstring_view text) {
    SIZE size = {};
    GetTextExtentPoint32W(dc, text.data(), static_cast<int>(text.size()), &size);
    return size.cx;
}

// How much of the text fits on one line: up to the last blank within the width, or one overlong word.
size_t FittingLength(HDC dc, std::wstring_view text, int width) {
    int fitting = 0;
    SIZE size = {};
    GetTextExtentExPointW(dc, text.data(), static_cast<int>(text.size()), width, &fitting, nullptr, &size);
    if (static_cast<size_t>(fitting) >= text.size()) return text.size();
    // The search includes the first character that doesn't fit, as a blank there is dropped
    // anyway: if 7 characters of "one two three" fit, the result is 8 and the line "one two".
    size_t blank = text.rfind(L' ', fitting);
    if (blank == text.npos) blank = text.find(L' ', fitting);
    return blank == text.npos ? text.size() : blank + 1;
}

std::vector<Line> BreakLines(HDC dc, std::wstring_view text, int width, UINT flags) {
    std::vector<Line> lines;
    auto add = [&](std::wstring_view part) {
        const std::wstring shown = flags & DT_CALCRECT ? std::wstring(part) : ShortenText(dc, part, width, flags);
        lines.push_back({shown, WidthOf(dc, shown)});
    };
    while (!text.empty()) {
        const size_t end = flags & DT_SINGLELINE ? text.npos : text.find_first_of(L"\r\n");
        std::wstring_view paragraph = text.substr(0, end);
        text.remove_prefix(paragraph.size());
        // A carriage return with its line feed is one break; a break at the very end adds no empty
        // line.
        if (!text.empty()) text.remove_prefix(text.starts_with(L"\r\n") ? 2 : 1);
        while (flags & DT_WORDBREAK && !(flags & DT_SINGLELINE)) {
            const size_t fitting = FittingLength(dc, paragraph, width);
            if (fitting >= paragraph.size()) break;
            add(paragraph.substr(0, fitting - 1));  // without the blank
            paragraph.remove_prefix(fitting);
        }
        add(paragraph);
    }
    return lines;
}

}  // namespace

void DrawVerticalText(std::wstring_view text, HDC dc, RECT& rect, UINT flags) {
    // Everything is measured before the context turns, the ascent too: not every system measures in a turned one.
    const int length = Height(rect);
    TEXTMETRICW metrics = {};
    GetTextMetricsW(dc, &metrics);
    const std::vector<Line> lines = BreakLines(dc, text, length, flags);
    const int height = static_cast<int>(lines.size()) * metrics.tmHeight;

    if (flags & DT_CALCRECT) {
        int widest = 0;
        for (const Line& line : lines) widest = std::max(widest, line.width);
        // Lines stack from left to right, so their number gives the width and the longest one the
        // height.
        rect.right = rect.left + height;
        rect.bottom = rect.top + widest;
        return;
    }

    CSavedContext saved(dc);
    if (!(flags & DT_NOCLIP)) IntersectClipRect(dc, rect.left, rect.top, rect.right, rect.bottom);
    SetTextAlign(dc, TA_LEFT | TA_BASELINE);
    // World transforms work only in this mode.
    SetGraphicsMode(dc, GM_ADVANCED);
    // Moves along x climb from the bottom edge, moves along y go right: with left 10 and bottom
    // 100, the point (30, 5) lands at (15, 70).
    const XFORM turn = {0, -1, 1, 0, static_cast<FLOAT>(rect.left), static_cast<FLOAT>(rect.bottom)};
    ModifyWorldTransform(dc, &turn, MWT_LEFTMULTIPLY);

    // Without DT_SINGLELINE the lines start at the left edge, whatever placement the flags ask
    // for.
    int y = flags & DT_SINGLELINE ? Aligned(Width(rect) - height, PlaceDown(flags)) : 0;
    for (const Line& line : lines) {
        const int x = Aligned(length - line.width, PlaceAcross(flags));
        TextOutW(dc, x, y + metrics.tmAscent, line.text.data(), static_cast<int>(line.text.size()));
        y += metrics.tmHeight;
    }
}

void DrawClimbing(HDC dc, const RECT& rect, const std::function<void(HDC, const RECT&)>& draw) {
    CMemoryContext lying(Height(rect), Width(rect)), climbing(Width(rect), Height(rect));
    if (!lying || !climbing) return;
    DrawWithAlpha(lying, [&](HDC canvas) {
        // A new memory context knows nothing of the font and colour chosen in the target.
        const CSelectObject font(canvas, CurrentFont(dc));
        SetTextColor(canvas, GetTextColor(dc));
        SetBkMode(canvas, TRANSPARENT);
        draw(canvas, {0, 0, lying.Width(), lying.Height()});
    });
    const std::span<DWORD> pixels = lying.Pixels();
    DWORD* pixel = climbing.Pixels().data();
    // The last column becomes the top row: a lying picture of 3 by 2 pixels, numbered 0 to 5, is
    // copied in the order 2, 5, 1, 4, 0, 3.
    for (int column = lying.Width(); column-- > 0;) {
        for (int row = 0; row < lying.Height(); row++) *pixel++ = pixels[row * lying.Width() + column];
    }
    AlphaBlend(dc, rect.left, rect.top, Width(rect), Height(rect), climbing, 0, 0, Width(rect), Height(rect),
               {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA});
}
