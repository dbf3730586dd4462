/*
 * Paints the colour grid and reports picks through m_pick: an arrow key reports a passing choice,
 * a completed mouse press a final one. m_selected is what the parts share: Select changes it and
 * asks for a repaint, Paint frames it, and the screen reader's elements mark it. The custom
 * colours are fetched anew at each use, so no copy here can go stale.
 */
#include "editors/colour/palette_window.h"

#include "editors/cell_editor.h"
#include "editors/colour/colour_dialog.h"
#include "editors/popup/drop_down_content.h"
#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/window/mouse_loop.h"

// By their red, green and blue.
static std::vector<CElement::Ptr> ColourElements(int selected) {
    const CustomColours custom = GetCustomColours();
    std::vector<CElement::Ptr> colours;
    for (int cell = 0; cell < palette::Cells; cell++) {
        const COLORREF colour = palette::ColourOf(cell, custom);
        const std::wstring parts = std::to_wstring(GetRValue(colour)) + L", " + std::to_wstring(GetGValue(colour)) +
                                   L", " + std::to_wstring(GetBValue(colour));
        // The elements stand in the order of the cell numbers, because AnnounceFocus names a part
        // by its cell.
        colours.push_back(MakeButton(parts, palette::PlaceOf(cell), cell == selected ? STATE_SYSTEM_SELECTED : 0));
    }
    return colours;
}

bool CPaletteColorWindow::Create(HWND parent, const RECT& rect) {
    static const CWindowClass colours({.name = L"Kimbaret.Trovel.Palette"});
    return CPaintedWindow::Create(colours, parent, rect, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS);
}

void CPaletteColorWindow::Select(int cell) {
    if (cell == m_selected) return;
    m_selected = cell;
    // The selection may be set without a window, as when the editor offers only system colours;
    // then it is merely stored.
    if (GetWindow()) InvalidateRect(GetWindow(), nullptr, FALSE);
}

void CPaletteColorWindow::AnnounceFocus() const {
    if (m_selected != palette::None) AnnouncePart(GetWindow(), EVENT_OBJECT_FOCUS, m_selected);
}

bool CPaletteColorWindow::IsOnEmptyCell() const {
    constexpr COLORREF Empty = RGB(255, 255, 255);
    // White marks a custom cell as unused, as the shared colours start out white. The first test
    // leaves out the fixed white cell 0 and also None, which is no valid index for ColourOf.
    return m_selected >= palette::FirstCustom && palette::ColourOf(m_selected, GetCustomColours()) == Empty;
}

void CPaletteColorWindow::OnArrowKey(WPARAM key) {
    const int cell = palette::CellBeside(m_selected, key);
    // At an edge, or for a key that isn't an arrow, nothing moves, so nothing is announced or
    // picked.
    if (cell == m_selected) return;
    Select(cell);
    AnnounceFocus();
    m_pick(cell, false);
}

void CPaletteColorWindow::OnPress() {
    const CWindowWatch window(*this);
    const int before = m_selected;
    const auto follow = [this](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        // Between or outside the cells the last one passed stays selected.
        if (const int cell = palette::At(cursor); cell != palette::None) Select(cell);
        return false;
    };
    const MouseLoopResult loop = CaptureMouseLoop({.window = GetWindow(), .step = follow});
    // Once the window is gone, no member may be touched, not even to restore the selection.
    if (window.IsGone()) return;
    // A drag that was broken off puts back the selection from before the press and picks nothing.
    if (!loop.completed) return Select(before);
    // Picks the last cell the cursor passed, even if the button went up outside the grid. This
    // comes last, since a final pick may close the drop-down.
    if (m_selected != palette::None) m_pick(m_selected, true);
}

void CPaletteColorWindow::Paint(HDC dc, const RECT& client) {
    constexpr COLORREF Between = 0x808080;
    FillSolid(dc, client, Between);
    const HBRUSH black = static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH));
    const CustomColours custom = GetCustomColours();
    for (int cell = 0; cell < palette::Cells; cell++) {
        const RECT place = palette::PlaceOf(cell);
        FillSolid(dc, place, palette::ColourOf(cell, custom));
        FrameRect(dc, &place, black);
    }
    // Drawn after all the cells, because the white and the black frame reach one and two pixels
    // beyond the cell and its neighbours would paint over them.
    if (m_selected != palette::None) {
        RECT frame = palette::PlaceOf(m_selected);
        InflateRect(&frame, 1, 1);
        FrameRect(dc, &frame, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
        InflateRect(&frame, 1, 1);
        FrameRect(dc, &frame, black);
    }
}

std::optional<LRESULT> CPaletteColorWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // A press can end in the host accepting the value, so the editor is kept alive until the
    // message is done.
    const ComPtr<IUnknown> holder = m_host.Editor().Keep();
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_LBUTTONDOWN:
        // The second press of a quick pair arrives as a double-click and has to pick as well.
        case WM_LBUTTONDBLCLK:
            OnPress();
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] {
                return MakeWindowElement(*this, L"Colours", [this] { return ColourElements(m_selected); });
            });
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}
