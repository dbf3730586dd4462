/*
 * Shows the icon list in a modeless dialog with an owner-drawn list box and a button. Show creates
 * the window, and the first message ties it to its object; from then on Procedure hands messages
 * to OnMessage. Rows carry no data, so each is painted from the icon whose index is the row
 * number, and the rows have to be rebuilt by Refresh whenever the icons change. The button and the
 * Insert key add from a file, Delete removes the selected icon. When the window is destroyed its
 * handle is cleared, and the next Show makes a new one.
 */
#include "platform/drawing/icon_list_dialog.h"

#include <algorithm>
#include <string>

#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/module.h"
#include "platform/window/file_dialog.h"

namespace {

// Sizes are pixels at 96 DPI.
constexpr int DialogWidth = 260;
constexpr int DialogHeight = 340;
constexpr int ButtonHeight = 26;
constexpr int Gap = 8;
constexpr int RowHeight = 40;
constexpr COLORREF FaintText = RGB(128, 128, 128);

enum ControlId { ListId = 100, LoadId };

// An empty dialog; its controls are made with it.
struct DialogTemplate {
    // The count of controls stays zero. The three words behind the head must follow it directly:
    // as zeros they mean no menu, the standard dialog class and no title, which Show sets later.
    DLGTEMPLATE head = {.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_THICKFRAME,
                        .dwExtendedStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW};
    WORD menu = 0, windowClass = 0, title = 0;
};

void DrawFaint(HDC dc, RECT rect, const std::wstring& text, UINT alignment) {
    SetTextColor(dc, FaintText);
    DrawTextW(dc, text.c_str(), -1, &rect, alignment | DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

}  // namespace

void CIconListDialog::Close() {
    // Destroying sends WM_DESTROY, which clears the handle, so closing twice does no harm.
    if (m_window) DestroyWindow(m_window);
}

bool CIconListDialog::Show(const std::wstring& title) {
    if (!m_window) {
        const DialogTemplate dialog;
        // The result isn't needed: Procedure stores the window while it is being created, and the
        // check below reads that.
        CreateDialogIndirectParamW(ModuleInstance(), &dialog.head, nullptr, Procedure, reinterpret_cast<LPARAM>(this));
    }
    if (!m_window) return false;
    SetWindowTextW(m_window, title.c_str());
    Refresh();
    ShowWindow(m_window, SW_SHOW);
    return true;
}

void CIconListDialog::Refresh() {
    if (!m_window) return;
    const LRESULT selected = SendMessageW(m_list, LB_GETCURSEL, 0, 0);
    SendMessageW(m_list, LB_RESETCONTENT, 0, 0);
    // The rows hold nothing: each is drawn from the icon with its number.
    for (int i = 0; i < m_icons.Count(); ++i) SendMessageW(m_list, LB_ADDSTRING, 0, i);
    // The selection stays at its number, or moves to the new last row: with row 2 of three
    // selected and one icon removed, min(2, 1) selects row 1. No selection is -1 and stays so, as
    // does an emptied list.
    SendMessageW(m_list, LB_SETCURSEL, std::min<LRESULT>(selected, m_icons.Count() - 1), 0);
}

void CIconListDialog::Flash() {
    if (m_window) FlashWindow(m_window, TRUE);
}

INT_PTR CALLBACK CIconListDialog::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_INITDIALOG) {
        reinterpret_cast<CIconListDialog*>(lParam)->m_window = window;
        SetWindowLongPtrW(window, DWLP_USER, lParam);
    }
    // Messages that come before WM_INITDIALOG find no object yet and are left to the system.
    // WM_INITDIALOG itself goes on to OnMessage, with the window already stored.
    auto* self = reinterpret_cast<CIconListDialog*>(GetWindowLongPtrW(window, DWLP_USER));
    return self ? self->OnMessage(message, wParam, lParam) : FALSE;
}

INT_PTR CIconListDialog::OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_INITDIALOG:
            CreateControls();
            return TRUE;
        case WM_SIZE:
            PlaceControls();
            return TRUE;
        case WM_DRAWITEM:
            DrawRow(*reinterpret_cast<const DRAWITEMSTRUCT*>(lParam));
            return TRUE;
        case WM_VKEYTOITEM:
            // For this message the dialog's result goes straight back to the list box, so OnKey
            // answers in the list box's own values.
            return OnKey(LOWORD(wParam));
        case WM_COMMAND:
            if (LOWORD(wParam) == LoadId) LoadFromFile();
            // The close box arrives as IDCANCEL too. A modeless dialog is ended by DestroyWindow;
            // EndDialog is for modal ones.
            if (LOWORD(wParam) == IDCANCEL) DestroyWindow(m_window);
            return TRUE;
        case WM_DESTROY:
            m_window = nullptr;
            return TRUE;
    }
    return FALSE;
}

int CIconListDialog::OnKey(int key) {
    constexpr int Handled = -2, Unhandled = -1;  // what a list box expects
    if (key == VK_DELETE) {
        RemoveSelected();
    } else if (key == VK_INSERT) {
        LoadFromFile();
    } else {
        return Unhandled;
    }
    return Handled;
}

void CIconListDialog::CreateControls() {
    auto create = [&](const wchar_t* kind, const wchar_t* text, DWORD style, ControlId id) {
        HWND control = CreateWindowExW(0, kind, text, style | WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0, 0, 0, 0, m_window,
                                       reinterpret_cast<HMENU>(static_cast<INT_PTR>(id)), ModuleInstance(), nullptr);
        SendMessageW(control, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
        return control;
    };
    // Without LBS_HASSTRINGS a row stores just a number. LBS_WANTKEYBOARDINPUT brings the keys to
    // OnKey, and LBS_NOINTEGRALHEIGHT keeps the list at the height it is given instead of cutting
    // it to whole rows.
    constexpr DWORD ListStyle =
        WS_BORDER | WS_VSCROLL | LBS_OWNERDRAWFIXED | LBS_WANTKEYBOARDINPUT | LBS_NOINTEGRALHEIGHT;
    m_list = create(L"LISTBOX", L"", ListStyle, ListId);
    m_load = create(L"BUTTON", L"Load Icon", BS_PUSHBUTTON, LoadId);
    // The controls are made with no size: PlaceControls gives them theirs once the window has its
    // own.
    SendMessageW(m_list, LB_SETITEMHEIGHT, 0, DPIScaleY(RowHeight));
    SetWindowPos(m_window, nullptr, 0, 0, DPIScaleX(DialogWidth), DPIScaleY(DialogHeight), SWP_NOMOVE | SWP_NOZORDER);
    PlaceControls();
}

void CIconListDialog::PlaceControls() {
    RECT client;
    GetClientRect(m_window, &client);
    const int gap = DPIScaleX(Gap), button = DPIScaleY(ButtonHeight);
    const int width = client.right - 2 * gap;
    // Three gaps: above the list, between it and the button, and below. At 96 DPI a client height
    // of 300 leaves 300 - 26 - 24 = 250 for the list, from 8 to 258, and the button begins at 266.
    MoveWindow(m_list, gap, gap, width, client.bottom - button - 3 * gap, TRUE);
    MoveWindow(m_load, gap, client.bottom - button - gap, width, button, TRUE);
}

void CIconListDialog::DrawRow(const DRAWITEMSTRUCT& row) const {
    FillSolid(row.hDC, row.rcItem, GetSysColor(COLOR_WINDOW));
    const CIcon icon = m_icons.GetIcon(static_cast<int>(row.itemID));
    // An empty list box with the focus asks for row -1, which has no icon: the background is all
    // it gets.
    if (!icon) return;
    const SIZE size = IconSize(icon);
    RECT inner = row.rcItem;
    InflateRect(&inner, -DPIScaleX(Gap), 0);
    // Width and height of zero draw the icon at its own size, the one written beside it.
    DrawIconEx(row.hDC, inner.left, inner.top + (Height(inner) - size.cy) / 2, icon, 0, 0, 0, nullptr, DI_NORMAL);
    SetBkMode(row.hDC, TRANSPARENT);
    DrawFaint(row.hDC, inner, std::to_wstring(row.itemID), DT_RIGHT);
    DrawFaint(row.hDC, inner, std::to_wstring(size.cx) + L" x " + std::to_wstring(size.cy), DT_CENTER);
    RECT edge = row.rcItem;
    DrawEdge(row.hDC, &edge, EDGE_ETCHED, row.itemState & ODS_SELECTED ? BF_RECT : BF_BOTTOM);
}

void CIconListDialog::LoadFromFile() {
    const auto files = AskForFiles(m_window, {L"Load Icon", L"Icons (*.ico)\0*.ico\0All Files (*.*)\0*.*\0"});
    if (files.empty() || !m_icons.AddFromFile(files.front())) return;
    Refresh();
    // New icons are appended, so the last row is one just added. This comes after Refresh, which
    // restores the former selection.
    SendMessageW(m_list, LB_SETCURSEL, m_icons.Count() - 1, 0);
}

void CIconListDialog::RemoveSelected() {
    const LRESULT selected = SendMessageW(m_list, LB_GETCURSEL, 0, 0);
    if (selected < 0) return;
    m_icons.RemoveIcon(static_cast<int>(selected));
    Refresh();
}
