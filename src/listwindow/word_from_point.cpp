#include "listwindow/word_from_point.h"

#include <algorithm>
#include <numeric>
#include <string_view>

#include "listwindow/list_painter.h"
#include "listwindow/list_window.h"
#include "platform/drawing/gdi.h"

namespace {

bool IsBlank(wchar_t character) { return character == L' ' || character == L'\t'; }

// Whatever lays out a text, captions with markup too, ends in pieces with a place for each letter. A metafile keeps
// them as they are drawn.
class CWordSearch {
public:
    explicit CWordSearch(POINT point) : m_point(point) {}

    ShownWord FindIn(CWindowList& list) {
        const CScreenContext screen;
        const HDC dc = CreateEnhMetaFileW(screen, nullptr, nullptr, nullptr);
        IntersectClipRect(dc, m_point.x, m_point.y, m_point.x + 1, m_point.y + 1);
        CCellTexts texts(list.Look());
        PaintList(dc, list.Layout(), list.Look(), texts);
        const HENHMETAFILE drawn = CloseEnhMetaFile(dc);
        EnumEnhMetaFile(nullptr, drawn, OnRecord, this, nullptr);
        DeleteEnhMetaFile(drawn);
        return m_found;
    }

private:
    static int CALLBACK OnRecord(HDC, HANDLETABLE*, const ENHMETARECORD* record, int, LPARAM search) {
        if (record->iType != EMR_EXTTEXTOUTW) return TRUE;
        return !reinterpret_cast<CWordSearch*>(search)->TakeFrom(*reinterpret_cast<const EMREXTTEXTOUTW*>(record));
    }

    bool TakeFrom(const EMREXTTEXTOUTW& drawn) {
        const RECTL& bounds = drawn.rclBounds;
        if (m_point.y < bounds.top || m_point.y > bounds.bottom || !drawn.emrtext.offDx) return false;
        const char* start = reinterpret_cast<const char*>(&drawn);
        const std::wstring_view text(reinterpret_cast<const wchar_t*>(start + drawn.emrtext.offString),
                                     drawn.emrtext.nChars);
        const auto* widths = reinterpret_cast<const INT*>(start + drawn.emrtext.offDx);

        long left = bounds.left;
        for (size_t from = 0, to; from < text.size(); from = to) {
            const bool isBlank = IsBlank(text[from]);
            const auto end = std::find_if(text.begin() + from, text.end(),
                                          [isBlank](wchar_t character) { return IsBlank(character) != isBlank; });
            to = end - text.begin();
            const long right = std::accumulate(widths + from, widths + to, left);
            if (m_point.x >= left && m_point.x < right) {
                m_found = {std::wstring(text.substr(from, to - from)), {left, bounds.top, right, bounds.bottom}};
                return true;
            }
            left = right;
        }
        return false;
    }

    POINT m_point;
    ShownWord m_found;
};

}  // namespace

std::optional<ShownWord> WordFromPoint(CWindowList& list, POINT point, long areas) {
    const ListAreas places = list.Layout().Areas();
    const bool isSearched = (areas & WordsOfRows && list.HitTest(point).cell) ||
                            (areas & WordsOfSortBar && PtInRect(&places.sortBar, point)) ||
                            (areas & WordsOfHeader && PtInRect(&places.header, point)) ||
                            (areas & WordsOfFilterBar && PtInRect(&places.filterBar, point));
    if (!isSearched) return std::nullopt;
    return CWordSearch(point).FindIn(list);
}

void HighlightWord(CWindowList& list, const ShownWord& word) {
    const HWND window = list.GetWindow();
    InvalidateRect(window, nullptr, FALSE);
    UpdateWindow(window);
    RECT frame = word.rect;
    InflateRect(&frame, 2, 1);
    const HDC dc = GetDC(window);
    FrameRect(dc, &frame, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    DrawFocusRect(dc, &frame);
    ReleaseDC(window, dc);
}
