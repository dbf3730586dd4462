/*
 * Shows the skins of a design as rows of an owner-drawn list box and turns mouse, keys and dropped
 * files into calls to the owner. A row stores no more than its name and identifier; Draw and
 * HandleAt look the skin up again, so Fill has to run after the set of skins has changed. Drawing
 * and hit testing share one geometry, and both ask for the focus before a copy's arrows count.
 */
#include "template/design/skin_list.h"

#include "appearance/skin/skin_apps.h"
#include "platform/dpi.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/track/drag_detection.h"
#include "platform/window/messages.h"
#include "template/design/design_frame.h"
#include "template/design/skin_commands.h"

namespace {

constexpr int ItemHeight = 36, NumberWidth = 24;  // at 96 DPI
constexpr COLORREF FaintLine = RGB(0xC4, 0xC4, 0xC4);

RECT FrameIn(RECT item) {
    InflateRect(&item, -2, -1);
    return item;
}

// Draw and HandleAt both start from this rectangle, so the arrows are hit where they are drawn. A
// row of (0, 0, 100, 36) at 96 DPI has its frame at (2, 1, 98, 35) and its picture at (31, 6, 93,
// 30), with the number in the 24 pixels to the left.
RECT PictureIn(const RECT& item) {
    RECT picture = FrameIn(item);
    InflateRect(&picture, -5, -5);
    picture.left += DPIScaleX(NumberWidth);
    return picture;
}

HFONT SmallFont() {
    static const CGdiFont font(
        CreateFontW(-DPIScaleY(8), 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, 0, 0, L"Tahoma"));
    return font;
}

}  // namespace

bool CSkinList::Open(HWND parent, WORD identifier) {
    static const CWindowClass list({.name = L"Kimbaret.VisualAppearance.Skins", .basedOn = L"LISTBOX"});
    return Create(list, parent, {},
                  WS_CHILD | WS_VISIBLE | WS_BORDER | WS_VSCROLL | WS_TABSTOP | LBS_SORT | LBS_OWNERDRAWFIXED |
                      LBS_HASSTRINGS | LBS_NOINTEGRALHEIGHT | LBS_NOTIFY,
                  WS_EX_ACCEPTFILES, identifier);
}

// LB_ADDSTRING answers with the place the sorted row got, and the identifier is attached there.
// With redrawing off, no row is drawn before it has its identifier.
void CSkinList::Fill(long selected) {
    Send(WM_SETREDRAW, FALSE);
    Send(LB_RESETCONTENT);
    for (const auto& [identifier, skin] : m_skins.All()) {
        const LRESULT item = Send(LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(NameOfSkin(identifier).c_str()));
        Send(LB_SETITEMDATA, item, identifier);
    }
    Send(WM_SETREDRAW, TRUE);
    Select(selected);
}

long CSkinList::Selected() const {
    const LRESULT item = Send(LB_GETCURSEL);
    return item < 0 ? 0 : static_cast<long>(Send(LB_GETITEMDATA, item));
}

// The search covers the list from its first row. A name that isn't found gives LB_ERR, which is
// -1, and LB_SETCURSEL takes -1 as no selection; so an identifier without a row clears it.
void CSkinList::Select(long identifier) {
    const std::wstring name = NameOfSkin(identifier);
    Send(LB_SETCURSEL, Send(LB_FINDSTRINGEXACT, static_cast<WPARAM>(-1), reinterpret_cast<LPARAM>(name.c_str())));
    InvalidateRect(GetWindow(), nullptr, TRUE);
}

void CSkinList::ShowSelection(bool show) {
    m_showsSelection = show;
    RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}

void CSkinList::Measure(MEASUREITEMSTRUCT& item) { item.itemHeight = DPIScaleY(ItemHeight); }

void CSkinList::Draw(const DRAWITEMSTRUCT& item) const {
    const long identifier = static_cast<long>(item.itemData);
    const auto skin = m_skins.All().find(identifier);
    // An empty list box that has the focus asks for a row -1. A skin may also have gone since the
    // last Fill.
    if (item.itemID == static_cast<UINT>(-1) || skin == m_skins.All().end()) return;
    const CSavedContext saved(item.hDC);
    const HDC dc = item.hDC;
    const RECT& row = item.rcItem;
    FillSolid(dc, row, RGB(255, 255, 255));
    for (int x = row.left + 4; x < row.right - 4; x += 2) SetPixelV(dc, x, row.bottom - 1, FaintLine);

    const bool hasFocus = GetFocus() == GetWindow();
    const bool isSelected = m_showsSelection && item.itemState & ODS_SELECTED;
    if (isSelected) DrawDesignFrame(dc, FrameIn(row), hasFocus ? GetSysColor(COLOR_HIGHLIGHT) : FaintLine);

    RECT picture = PictureIn(row), number = picture;
    // The number takes the band left of the picture: with picture.left at 31 it runs from 7 to 31
    // at 96 DPI.
    number.right = std::exchange(number.left, picture.left - DPIScaleX(NumberWidth));
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, RGB(0, 0, 0));
    DrawTextW(dc, NameOfSkin(identifier).c_str(), -1, &number, DT_SINGLELINE | DT_VCENTER);

    const auto copy = ReadSkinCopy(skin->second.data);
    DrawThrough(dc, picture, copy ? 128 : 255,
                [&](HDC to) { m_skins.DrawByColour(MakeColour(identifier, 0), to, picture); });
    if (!copy || !isSelected || !hasFocus) return;
    for (const CopyHandle& handle : PlaceCopyHandles(picture)) DrawCopyHandle(dc, handle);
    std::wstring sides;
    for (const long side : copy->sides) sides += (sides.empty() ? L"" : L"  ") + std::to_wstring(side);
    SelectObject(dc, SmallFont());
    picture.top += 2;
    DrawTextW(dc, sides.c_str(), -1, &picture, DT_SINGLELINE | DT_VCENTER | DT_CENTER | DT_NOCLIP);
}

std::optional<CopyHandle> CSkinList::HandleAt(POINT point) const {
    const auto skin = m_skins.All().find(Selected());
    RECT row;
    // The order counts: row is filled by the last test alone, which is reached for a selected copy
    // in a focused list.
    if (skin == m_skins.All().end() || !ReadSkinCopy(skin->second.data) || GetFocus() != GetWindow() ||
        Send(LB_GETITEMRECT, Send(LB_GETCURSEL), reinterpret_cast<LPARAM>(&row)) == LB_ERR) {
        return {};
    }
    for (const CopyHandle& handle : PlaceCopyHandles(PictureIn(row))) {
        const RECT area = handle.Area();
        if (PtInRect(&area, point)) return handle;
    }
    return {};
}

bool CSkinList::SelectAt(POINT point) {
    const LRESULT item = Send(LB_ITEMFROMPOINT, 0, MAKELPARAM(point.x, point.y));
    // The high word is set for a point outside the client area. An empty list has count 0, which
    // no low word is below.
    if (HIWORD(item) || LOWORD(item) >= Send(LB_GETCOUNT)) return false;
    Send(LB_SETCURSEL, LOWORD(item));
    return true;
}

// Instead of the system's handling, which takes the mouse for itself.
void CSkinList::OnPress(POINT point) {
    // Looked up before the focus is taken: without the focus no arrows are drawn, so the press
    // that brings it selects a row instead of moving a side.
    const auto handle = HandleAt(point);
    SetFocus(GetWindow());
    if (handle) return m_owner.OnCopyHandle(*handle);
    const CWindowWatch watch(*this);
    if (!SelectAt(point)) return;
    ClientToScreen(GetWindow(), &point);
    // The watch is asked before m_owner is used, as the list may be destroyed while the drag is
    // awaited.
    if (track::DetectDrag(GetWindow(), point) && !watch.IsGone()) m_owner.OnSkinDrag(Selected());
}

// True keeps the character from the list box, which would otherwise look for a row that begins
// with it.
bool CSkinList::OnCharacter(wchar_t character) {
    switch (character) {
        case L'+':
            m_owner.OnSkinCommand(DesignCommand::IncreaseIdentifier);
            return true;
        case L'-':
            m_owner.OnSkinCommand(DesignCommand::DecreaseIdentifier);
            return true;
        case L'=':
            m_owner.OnSkinCommand(DesignCommand::Replace);
            return true;
    }
    return false;
}

void CSkinList::OnDrop(HDROP drop) {
    std::vector<std::wstring> files(DragQueryFileW(drop, 0xFFFFFFFF, nullptr, 0));
    for (UINT i = 0; i < files.size(); i++) {
        // The length comes without the closing null, hence the 1 added to the buffer: a path of 4
        // characters needs 5. The names are copied out before DragFinish frees the drop.
        files[i].resize(DragQueryFileW(drop, i, nullptr, 0));
        DragQueryFileW(drop, i, files[i].data(), static_cast<UINT>(files[i].size() + 1));
    }
    DragFinish(drop);
    m_owner.OnFilesDropped(files);
}

std::optional<LRESULT> CSkinList::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_LBUTTONDOWN:
            OnPress(PointFromParam(lParam));
            return 0;
        // The second of two quick presses arrives as this message in place of WM_LBUTTONDOWN, so
        // an arrow has to work here as well.
        case WM_LBUTTONDBLCLK: {
            POINT point = PointFromParam(lParam);
            if (const auto handle = HandleAt(point)) {
                m_owner.OnCopyHandle(*handle);
            } else {
                ClientToScreen(GetWindow(), &point);
                m_owner.OnSkinMenu(point);
            }
            return 0;
        }
        // The row under the mouse is selected first, so the menu that comes with WM_CONTEXTMENU is
        // about it.
        case WM_RBUTTONDOWN:
            SetFocus(GetWindow());
            SelectAt(PointFromParam(lParam));
            break;
        case WM_CONTEXTMENU: {
            POINT point = PointFromParam(lParam);
            if (lParam == -1) ClientToScreen(GetWindow(), &(point = {0, 0}));  // from the keyboard
            m_owner.OnSkinMenu(point);
            return 0;
        }
        case WM_KEYDOWN:
            if (wParam == VK_INSERT) m_owner.OnSkinCommand(DesignCommand::AddFile);
            if (wParam == VK_DELETE) {
                m_owner.OnSkinCommand(GetKeyState(VK_SHIFT) < 0 ? DesignCommand::RemoveAll : DesignCommand::Remove);
            }
            break;
        case WM_CHAR:
            if (OnCharacter(static_cast<wchar_t>(wParam))) return 0;
            break;
        case WM_GETDLGCODE:
            return DLGC_WANTARROWS | DLGC_WANTCHARS;
        case WM_SETCURSOR: {
            POINT point;
            GetCursorPos(&point);
            ScreenToClient(GetWindow(), &point);
            if (!HandleAt(point)) break;
            SetCursor(LoadCursorW(nullptr, IDC_HAND));
            return TRUE;
        }
        // The frame's colour and a copy's arrows depend on the focus. Draw fills the whole row, so
        // nothing need be erased.
        case WM_SETFOCUS:
        case WM_KILLFOCUS:
            InvalidateRect(GetWindow(), nullptr, FALSE);
            break;
        case WM_DROPFILES:
            OnDrop(reinterpret_cast<HDROP>(wParam));
            return 0;
    }
    return std::nullopt;
}
