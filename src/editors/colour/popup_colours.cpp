/*
 * Builds the drop-down of a colour editor from a palette, a list of system colours, or both behind
 * tabs, and passes picks on to the drop-down host. Open decides which of these windows exist, and
 * the other methods test for them to know which pages there are. m_colour holds the colour last
 * shown or picked from the palette, and the dialog for mixing starts from it. Choose hands a
 * colour to the host, and Accept follows only when the choice is final.
 */
#include "editors/colour/popup_colours.h"

#include <commctrl.h>

#include "editors/cell_editor.h"
#include "editors/colour/colour_dialog.h"
#include "editors/colour/system_colours.h"
#include "model/editor/editor_settings.h"
#include "platform/accessibility/accessible.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/system_colour.h"

namespace {

constexpr int PalettePage = 0, SystemPage = 1;

HWND CreateTabs(HWND parent) {
    const INITCOMMONCONTROLSEX classes = {sizeof(classes), ICC_TAB_CLASSES};
    InitCommonControlsEx(&classes);
    // TCS_FOCUSNEVER keeps a click on a tab from taking the keyboard away from the field in the
    // cell.
    const HWND tabs = CreateWindowExW(0, WC_TABCONTROLW, L"", WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | TCS_FOCUSNEVER,
                                      0, 0, 0, 0, parent, nullptr, nullptr, nullptr);
    SendMessageW(tabs, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
    SendMessageW(tabs, TCM_SETPADDING, 0, MAKELPARAM(DPIScaleX(6), DPIScaleY(3)));  // around the names
    for (const wchar_t* name : {L"Palette", L"System"}) {
        TCITEMW tab = {};
        tab.mask = TCIF_TEXT;
        tab.pszText = const_cast<wchar_t*>(name);
        // The same index serves both: in the still empty control the first tab lands at 0, and the
        // second then goes to 1, which matches PalettePage and SystemPage.
        SendMessageW(tabs, TCM_INSERTITEMW, SystemPage, reinterpret_cast<LPARAM>(&tab));
    }
    return tabs;
}

}  // namespace

HWND CPopupColorWindowList::Open(HWND frame, long) {
    static const CWindowClass colours({.name = L"Kimbaret.Trovel.Colours", .background = COLOR_BTNFACE + 1});
    const CEditorOptions& options = m_host.Editor().Settings().options;
    const bool hasSystem = options.GetBool(ovColorShowSystem);
    // With neither option set the palette is shown, so there is at least one page. OnKey relies on
    // that when it uses m_system without a test.
    const bool hasPalette = options.GetBool(ovColorShowPalette) || !hasSystem;
    // Created without a size, which is known only after the pages have been laid out.
    if (!Create(colours, frame, {}, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN)) return nullptr;

    const SIZE grid = palette::GetSize();
    RECT page = {0, 0, grid.cx, grid.cy};
    if (hasSystem) {
        m_system = std::make_unique<CSystemColorListBox>(static_cast<IDropDownHost&>(*this));
        m_systemWindow = m_system->Open(GetWindow(), 0);
        // The list's own size counts only when it stands alone; beside a palette it is fitted to
        // the grid.
        if (!hasPalette) GetClientRect(m_systemWindow, &page);
    }
    RECT whole = page;
    if (hasSystem && hasPalette) {
        m_tabs = CreateTabs(GetWindow());
        InflateRect(&page, 1, 1);  // for a border
        whole = page;
        // TRUE asks for the tab window that surrounds a given page, so the left and top of whole
        // come out negative, outside the page.
        SendMessageW(m_tabs, TCM_ADJUSTRECT, TRUE, reinterpret_cast<LPARAM>(&whole));
        // Page moves first, because the next line sets the corner of whole to 0. If whole.left
        // were -5, page.left would go from -1 to 4.
        OffsetRect(&page, -whole.left, -whole.top);
        OffsetRect(&whole, -whole.left, -whole.top);
    }
    if (hasPalette) m_palette.Create(GetWindow(), page);
    for (const HWND window : {m_palette.GetWindow(), m_systemWindow}) {
        if (!window) continue;
        if (m_tabs) SetWindowLongPtrW(window, GWL_STYLE, GetWindowLongPtrW(window, GWL_STYLE) | WS_BORDER);
        // SWP_FRAMECHANGED makes the border that was just added to the style take effect.
        SetWindowPos(window, nullptr, page.left, page.top, Width(page), Height(page),
                     SWP_NOACTIVATE | SWP_NOZORDER | SWP_FRAMECHANGED);
    }
    // The tab control goes below its siblings, since the pages lie within its area and would
    // otherwise be covered.
    if (m_tabs) SetWindowPos(m_tabs, HWND_BOTTOM, 0, 0, whole.right, whole.bottom, SWP_NOACTIVATE);
    MoveWindow(GetWindow(), 0, 0, whole.right, whole.bottom, FALSE);
    ShowPage(hasPalette ? PalettePage : SystemPage);
    return GetWindow();
}

bool CPopupColorWindowList::IsPaletteShown() const {
    // Without tabs, an existing palette is the only page.
    return m_palette.GetWindow() && (!m_tabs || SendMessageW(m_tabs, TCM_GETCURSEL, 0, 0) == PalettePage);
}

void CPopupColorWindowList::ShowPage(int page) {
    // TCM_SETCURSEL sends no TCN_SELCHANGE, so this doesn't come back through
    // ProcessWindowMessage. The pages are shown with SW_SHOWNA, which doesn't activate them.
    if (m_tabs) SendMessageW(m_tabs, TCM_SETCURSEL, page, 0);
    if (m_palette.GetWindow()) ShowWindow(m_palette.GetWindow(), page == PalettePage ? SW_SHOWNA : SW_HIDE);
    if (m_systemWindow) ShowWindow(m_systemWindow, page == SystemPage ? SW_SHOWNA : SW_HIDE);
}

void CPopupColorWindowList::Show(const VARIANT& value) {
    m_colour = VariantToLong(value);
    // A system colour such as 0x80000005 is negative as a long; compared as an unsigned OLE_COLOR
    // it lies above the plain RGB values.
    const bool isSystem = static_cast<OLE_COLOR>(m_colour) >= SystemColour(0);
    // A system colour is looked up by the RGB value it stands for. If no cell has it, Find gives
    // None and the frame disappears.
    m_palette.Select(palette::Find(ColourValue(m_colour), GetCustomColours()));
    if (m_system) m_system->Show(value);
    if (m_tabs) ShowPage(isSystem ? SystemPage : PalettePage);
}

// The arrow keys belong to the text in the cell: Ctrl makes them move here.
bool CPopupColorWindowList::OnKey(UINT message, WPARAM key, LPARAM data) {
    const bool isPalette = IsPaletteShown();
    if (message == WM_MOUSEWHEEL && !isPalette) return m_system->OnKey(message, key, data);
    if (message != WM_KEYDOWN) return false;
    // Enter is taken only on an unused custom cell, where it opens the dialog; elsewhere false
    // leaves it to the caller.
    if (key == VK_RETURN && isPalette && m_palette.IsOnEmptyCell()) {
        MixColour();
        return true;
    }
    // GetKeyState is negative while the key is down, so without Ctrl the key isn't handled here.
    if (GetKeyState(VK_CONTROL) >= 0) return false;
    switch (key) {
        case VK_TAB:
            if (m_tabs) ShowPage(isPalette ? SystemPage : PalettePage);
            return true;
        case VK_LEFT:
        case VK_RIGHT:
        case VK_UP:
        case VK_DOWN:
        case VK_PRIOR:
        case VK_NEXT:
        case VK_HOME:
        case VK_END:
            // Page and Home or End keys do nothing in the palette, but they still count as
            // handled.
            if (isPalette) {
                m_palette.OnArrowKey(key);
            } else {
                // The list runs from top to bottom, so left and right act as up and down there.
                m_system->OnKey(message, key == VK_LEFT ? VK_UP : key == VK_RIGHT ? VK_DOWN : key, data);
            }
            return true;
    }
    return false;
}

void CPopupColorWindowList::Pick(int cell, bool isLast) {
    // The palette selects the cell before it calls this, so the test applies to the picked cell.
    // Arrow keys pass over an unused cell without changing the value; only a mouse press opens the
    // dialog.
    if (m_palette.IsOnEmptyCell()) {
        if (isLast) MixColour();
        return;
    }
    m_colour = static_cast<long>(palette::ColourOf(cell, GetCustomColours()));
    m_host.Choose(CVariant(m_colour));
    if (isLast) m_host.Accept();
}

// The dialog closes what is dropped down.
void CPopupColorWindowList::MixColour() {
    // Taken out of the members beforehand: this object may be gone once Ask returns, so only
    // locals are used after it. The current colour is copied into the lambda for the same reason.
    IDropDownHost& host = m_host;
    IEditorHost& editor = host.Editor();
    // A locked editor closes without asking, as its value can't change.
    if (editor.IsLocked()) return host.Accept();
    std::optional<COLORREF> colour;
    editor.Ask([&, current = ColourValue(m_colour)](HWND owner) { colour = AskForColour(owner, current); });
    // After a cancel the value stays as it was, and nothing is accepted.
    if (!colour) return;
    host.Choose(CVariant(static_cast<long>(*colour)));
    host.Accept();
}

std::optional<LRESULT> CPopupColorWindowList::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_NOTIFY && reinterpret_cast<const NMHDR*>(lParam)->code == static_cast<UINT>(TCN_SELCHANGE)) {
        // The control has already switched to the clicked tab, so its selection names the page to
        // show.
        ShowPage(static_cast<int>(SendMessageW(m_tabs, TCM_GETCURSEL, 0, 0)));
        return 0;
    }
    if (message == WM_GETOBJECT) {
        return AnswerScreenReader(wParam, lParam, [this] { return MakeFrameElement(*this); });
    }
    return std::nullopt;
}
