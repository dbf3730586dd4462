/*
 * Runs the designer page: a list of skins beside a preview of the edited control, where skins are
 * dragged onto parts and parts are changed by menu. Input ends in commands on the preview's
 * target; where one reports a change, Changed refills the list, repaints the preview and tells the
 * parent. m_stored holds the design last opened or saved, which Cancel puts back. Open has to
 * succeed before the commands can be used, as it makes them and the list. Menus and drags run
 * message loops of their own, so the code asks afterwards whether the window still exists.
 */
#include "template/design/visual_design.h"

#include "appearance/skin/skin_apps.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"
#include "template/design/design_frame.h"

namespace {

// At 96 DPI.
constexpr int Margin = 6, DescriptionHeight = 36, ButtonBarHeight = 24, ButtonWidth = 64, Gap = 2, ListWidth = 128;
constexpr int FrameMargin = 6;  // around a part
constexpr COLORREF Unseen = RGB(255, 255, 255);
constexpr DWORD HoldTime = 1000, WatchTime = 100;

constexpr const wchar_t* Description =
    L"The Visual Design page allows you to change the visual appearance for different parts of the control. Right "
    L"click or drag any OBN files to the left panel, and next click the OBN and drag to the part of the control you "
    L"want to change its visual appearance.";

// A popup's parent is its owner, so without the style test the walk would go on from a dialog to
// the window behind it.
HWND TopLevelOf(HWND window) {
    while (!(GetWindowLongPtrW(window, GWL_STYLE) & WS_POPUP) && GetParent(window)) window = GetParent(window);
    return window;
}

struct DesignerLayout {
    RECT description, list, preview;
    RECT buttons;  // the row of them; empty without any
};

// A client area of 400 by 300 at 96 DPI, with buttons, gives the description (6, 6, 394, 42), the
// buttons (6, 270, 394, 294), the list (8, 44, 132, 268) and the preview (138, 44, 392, 268).
// Without buttons their row has no height and the two panes reach down to 292.
DesignerLayout LayOut(HWND window, bool hasButtons) {
    RECT rest;
    GetClientRect(window, &rest);
    InflateRect(&rest, -DPIScaleX(Margin), -DPIScaleY(Margin));
    DesignerLayout layout = {rest, {}, {}, rest};
    rest.top = layout.description.bottom = rest.top + DPIScaleY(DescriptionHeight);
    if (hasButtons) rest.bottom -= DPIScaleY(ButtonBarHeight);
    layout.buttons.top = rest.bottom;
    layout.list = layout.preview = rest;
    layout.list.right = rest.left + DPIScaleX(ListWidth);
    layout.preview.left = layout.list.right + DPIScaleX(Gap);
    InflateRect(&layout.list, -DPIScaleX(Gap), -DPIScaleY(Gap));
    InflateRect(&layout.preview, -DPIScaleX(Gap), -DPIScaleY(Gap));
    return layout;
}

void Move(HWND window, const RECT& place) {
    MoveWindow(window, place.left, place.top, Width(place), Height(place), TRUE);
}

}  // namespace

// Done here and not left to a base class: WM_DESTROY still uses the timers and the frame, which
// are gone soon after this body has ended.
CVisualDesign::~CVisualDesign() { DestroyWindow(); }

bool CVisualDesign::Open(HWND parent, IUnknown* edited) {
    ComPtr<IVisualDesignerTarget> control;
    if (!edited || FAILED(edited->QueryInterface(IID_PPV_ARGS(&control)))) return false;
    m_stored = control->GetTarget()->GetDesign();
    static const CWindowClass designer(
        {.name = L"Kimbaret.VisualAppearance.Designer", .style = CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS});
    RECT place;
    GetClientRect(parent, &place);
    if (!Create(designer, parent, place, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, WS_EX_CONTROLPARENT, Identifier,
                L"Kimbaret.VisualDesign") ||
        !m_preview.Open(GetWindow(), edited, m_stored)) {
        return false;
    }
    m_commands = std::make_unique<CDesignCommands>(*this, m_preview.Target());
    m_list = std::make_unique<CSkinList>(static_cast<ISkinListOwner&>(*this), m_preview.Target().Skins());
    m_list->Open(GetWindow(), 0x8001);
    for (const auto& [button, text] :
         {std::pair(OkButton, L"OK"), {CancelButton, L"Cancel"}, {ApplyButton, L"Apply"}}) {
        if (!IsStandalone()) break;
        CreateWindowExW(0, L"BUTTON", text, WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0, 0, 0, 0, GetWindow(),
                        reinterpret_cast<HMENU>(static_cast<UINT_PTR>(button)), nullptr, nullptr);
    }
    for (HWND child = ::GetWindow(GetWindow(), GW_CHILD); child; child = ::GetWindow(child, GW_HWNDNEXT)) {
        SendMessageW(child, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
    }
    EnableWindow(GetDlgItem(GetWindow(), ApplyButton), FALSE);
    m_list->Fill(0);
    PlaceChildren();
    ShowWindow(GetWindow(), SW_SHOW);
    return true;
}

std::wstring CVisualDesign::Save() {
    // From here on Cancel goes back to this design. The repaint brings its new length into the
    // corner of the description.
    m_stored = m_preview.Target().SaveDesign();
    InvalidateRect(GetWindow(), nullptr, FALSE);
    return m_stored;
}

// A property frame has its own buttons.
bool CVisualDesign::IsStandalone() const { return !GetDlgItem(TopLevelOf(GetWindow()), IDCANCEL); }

void CVisualDesign::PlaceChildren() {
    // WM_SIZE may come before Open has made the list.
    if (!m_list) return;
    const DesignerLayout layout = LayOut(GetWindow(), IsStandalone());
    Move(m_list->GetWindow(), layout.list);
    Move(m_preview.GetWindow(), layout.preview);
    RECT place = layout.buttons;
    // From the right edge leftwards: with the row ending at 394 at 96 DPI, Apply gets 330 to 394,
    // Cancel 266 to 330 and OK 202 to 266, each then drawn in by 2. In a property frame no button
    // is found, and none is moved.
    for (const Button button : {ApplyButton, CancelButton, OkButton}) {
        place.left = place.right - DPIScaleX(ButtonWidth);
        RECT inner = place;
        InflateRect(&inner, -DPIScaleX(Gap), -DPIScaleY(Gap));
        if (const HWND window = GetDlgItem(GetWindow(), button)) Move(window, inner);
        place.right = place.left;
    }
}

void CVisualDesign::Paint(HDC dc, const RECT& client) {
    FillSolid(dc, client, GetSysColor(COLOR_BTNFACE));
    const CSelectObject font(dc, GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, GetSysColor(COLOR_BTNTEXT));
    RECT place = LayOut(GetWindow(), false).description;
    DrawTextW(dc, Description, -1, &place, DT_WORDBREAK | DT_NOPREFIX);
    if (m_stored.empty()) return;
    place.bottom -= DPIScaleY(4);
    DrawTextW(dc, std::to_wstring(m_stored.size()).c_str(), -1, &place, DT_SINGLELINE | DT_RIGHT | DT_BOTTOM);
}

// Reports the way a control does to its parent. Sent and not posted, so the parent has dealt with
// it when this returns.
void CVisualDesign::Tell(DesignNotification notification) {
    SendMessageW(GetParent(GetWindow()), WM_COMMAND, MAKEWPARAM(Identifier, static_cast<WORD>(notification)),
                 reinterpret_cast<LPARAM>(GetWindow()));
}

void CVisualDesign::OnButton(WORD button) {
    // Taken before Tell, in which the parent may destroy this window; after the last Tell no
    // member is used.
    const HWND top = TopLevelOf(GetWindow());
    switch (button) {
        case ApplyButton:
            EnableWindow(GetDlgItem(GetWindow(), ApplyButton), FALSE);
            return Tell(DesignNotification::Apply);
        case CancelButton:
            // Skins and colours are cleared before the stored design is put, as clearing them
            // later would wipe what it brings.
            m_commands->Skins().RemoveAll();
            m_preview.Target().ResetColours();
            m_preview.Target().PutDesign(m_stored);
            Tell(DesignNotification::Cancel);
            break;
        case OkButton:
            Tell(DesignNotification::Ok);
            break;
        default:
            return;
    }
    PostMessageW(top, WM_CLOSE, 0, 0);
}

void CVisualDesign::Changed(long selected) {
    m_list->Fill(selected);
    m_preview.Repaint();
    EnableWindow(GetDlgItem(GetWindow(), ApplyButton), TRUE);
    Tell(DesignNotification::Changed);
}

void CVisualDesign::OnSkinCommand(DesignCommand command) { Run({command}); }

void CVisualDesign::Run(const DesignChoice& choice) {
    // No value means that nothing has changed; Changed isn't called then, and Apply stays as it
    // was.
    if (const auto selected = m_commands->Run(choice, m_list->Selected())) Changed(*selected);
}

void CVisualDesign::OnSkinMenu(POINT onScreen) {
    const auto& skins = m_preview.Target().Skins().All();
    const auto selected = skins.find(m_list->Selected());
    SkinMenuState state = {.hasSkins = !skins.empty()};
    if (selected != skins.end()) {
        state.selected = selected->first;
        state.isCopy = ReadSkinCopy(selected->second.data).has_value();
    }
    const CWindowWatch watch(*this);
    const DesignChoice choice = CDesignMenu(state).Track(GetWindow(), onScreen);
    if (!watch.IsGone()) Run(choice);
}

void CVisualDesign::OnCopyHandle(const CopyHandle& handle) {
    m_commands->Skins().MoveSide(m_list->Selected(), handle.side, handle.by);
    Changed(m_list->Selected());
}

void CVisualDesign::OnFilesDropped(const std::vector<std::wstring>& files) {
    if (const auto added = m_commands->AddFiles(files)) Changed(*added);
}

void CVisualDesign::ShowPartMenu(POINT onScreen) {
    const PartPlace place = m_preview.PartAt(onScreen);
    ShowFrame(place);
    const auto& colours = m_preview.Target().Colours();
    const bool hasOwnColours = colours.contains(place.part) || colours.contains(-place.part);
    const CWindowWatch watch(*this);
    // Keeps WatchFrame from hiding the frame while the mouse is over the menu and off the part.
    m_isInMenu = true;
    const DesignChoice choice = place.part ? CDesignMenu(PartMenuState{hasOwnColours, HasDesignColour(-place.part)})
                                                 .Track(GetWindow(), {onScreen.x, place.rect.bottom + DPIScaleY(8)})
                                           : CDesignMenu().Track(GetWindow(), onScreen);
    // Not even m_isInMenu may be touched once the window is gone.
    if (watch.IsGone()) return;
    m_isInMenu = false;
    ShowFrame({});
    if (const auto selected = m_commands->RunOnPart(choice, place.part, m_list->Selected())) Changed(*selected);
}

void CVisualDesign::ShowFrame(const PartPlace& place) {
    // Made at first use and before m_watch starts, since WatchFrame uses it without a test.
    // WM_DESTROY keeps the same order the other way round: it stops the watch, then drops the
    // frame.
    if (!m_frame) {
        const auto paint = [](HDC dc, const RECT& rect) { DrawDesignFrame(dc, rect, GetSysColor(COLOR_HIGHLIGHT)); };
        m_frame = std::make_unique<track::CDragWidget>(TopLevelOf(GetWindow()), paint, track::WidgetLook{254, Unseen});
    }
    if (!place.part) return m_frame->Hide();
    RECT rect = place.rect;
    InflateRect(&rect, DPIScaleX(FrameMargin), DPIScaleY(FrameMargin));
    m_frame->ShowAt(rect);
    m_watch.Start(WatchTime);
}

// Looks where the mouse is from time to time, because a window gets no WM_MOUSEMOVE once the mouse
// has left it. The watch is started anew only while the frame is shown, so it ends by itself.
void CVisualDesign::WatchFrame() {
    POINT cursor;
    GetCursorPos(&cursor);
    const bool isInFront = IsWindowVisible(GetWindow()) && GetForegroundWindow() == TopLevelOf(GetWindow());
    if (!isInFront || (!m_isInMenu && !m_preview.PartAt(cursor).part)) {
        m_frame->Hide();
    } else if (m_frame->IsShown()) {
        m_watch.Start(WatchTime);
    }
}

// The part under the mouse wears the skin for the while.
void CVisualDesign::OnSkinDrag(long identifier) {
    CVisualDesignerTarget& target = m_preview.Target();
    const OLE_COLOR dressed = MakeColour(identifier, 0);
    track::CDragWidget image(TopLevelOf(GetWindow()),
                             [&](HDC dc, const RECT& rect) { target.Skins().DrawByColour(dressed, dc, rect); });
    // The colour in before belongs to part: it is what to go back to when the mouse moves on or
    // the drag is given up.
    long part = NoPart;
    OLE_COLOR before = 0;
    const auto step = [&](POINT cursor) {
        const PartPlace place = m_preview.PartAt(cursor);
        if (place.part != part) {
            if (part) target.ShowColour(part, before);
            part = place.part;
            if (part) before = target.GetColour(part);
            if (part) target.ShowColour(part, dressed);
            m_preview.Repaint();
        }
        ShowFrame(place);
        // Over a part the image is given an empty place, as the part wears the skin itself.
        // Elsewhere it hangs below the mouse: at (500, 300) and 96 DPI it covers (460, 308, 540,
        // 330).
        const int width = DPIScaleX(80), height = DPIScaleY(22), left = cursor.x - width / 2, top = cursor.y + 8;
        image.ShowAt(part ? RECT{} : RECT{left, top, left + width, top + height});
        return false;
    };
    m_list->ShowSelection(false);
    SetCursor(LoadCursorW(nullptr, IDC_HAND));
    const MouseLoopResult drag = CaptureMouseLoop({.window = GetWindow(), .step = step});
    if (drag.windowGone) return;
    m_list->ShowSelection(true);
    ShowFrame({});
    if (!part) return;
    if (drag.completed) {
        // Until now the colour was shown for the drag alone; SetColour makes it stay, and Changed
        // reports it.
        target.SetColour(part, dressed);
        Changed(identifier);
    } else {
        target.ShowColour(part, before);
        m_preview.Repaint();
    }
}

std::optional<LRESULT> CVisualDesign::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    POINT point = PointFromParam(lParam);
    switch (message) {
        case WM_SIZE:
            PlaceChildren();
            return 0;
        case WM_MEASUREITEM: {
            auto& item = *reinterpret_cast<MEASUREITEMSTRUCT*>(lParam);
            // Menu items and list rows both ask this window for their size. CSkinList::Measure is
            // static, so it needs no finished list.
            item.CtlType == ODT_MENU ? CDesignMenu::Measure(item) : CSkinList::Measure(item);
            return TRUE;
        }
        case WM_DRAWITEM: {
            const auto& item = *reinterpret_cast<const DRAWITEMSTRUCT*>(lParam);
            if (item.CtlType == ODT_MENU) CDesignMenu::Draw(item);
            if (item.CtlType == ODT_LISTBOX && m_list) m_list->Draw(item);
            return TRUE;
        }
        case WM_COMMAND:
            // BN_CLICKED is 0, as is the high word of a command from a menu; lParam tells them
            // apart, being the button's window.
            if (HIWORD(wParam) == BN_CLICKED && lParam) OnButton(LOWORD(wParam));
            return 0;
        case WM_CONTEXTMENU: {
            const POINT onScreen = point;
            ScreenToClient(GetWindow(), &point);
            // Beside the sample too, whose parts leave no room between them.
            const HWND child = ChildWindowFromPoint(GetWindow(), point);
            if (child == m_preview.GetWindow() || child == GetWindow()) ShowPartMenu(onScreen);
            return 0;
        }
        case WM_MOUSEMOVE:
        case WM_LBUTTONDOWN:
        case WM_LBUTTONUP:
        case WM_LBUTTONDBLCLK:
            // The wait begins with a press in OnMouse, and the next of these messages ends it.
            m_hold.Stop();
            ClientToScreen(GetWindow(), &point);
            OnMouse(message, point);
            return 0;
        case WM_SETCURSOR: {
            if (reinterpret_cast<HWND>(wParam) != GetWindow()) break;
            GetCursorPos(&point);
            SetCursor(LoadCursorW(nullptr, m_list && m_preview.PartAt(point).part ? IDC_HAND : IDC_ARROW));
            return TRUE;
        }
        case WM_DESTROY:
            m_hold.Stop();
            m_watch.Stop();
            m_frame.reset();
            return 0;
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

void CVisualDesign::OnMouse(UINT message, POINT onScreen) {
    const PartPlace place = m_preview.PartAt(onScreen);
    if (message == WM_MOUSEMOVE) ShowFrame(place);
    if (message == WM_LBUTTONDBLCLK) ShowPartMenu(onScreen);
    // Reached after ShowPartMenu too, during which the window may have gone; so no member is used
    // between that call and this return.
    if (message != WM_LBUTTONDOWN) return;
    // A colour without a skin gives 0 and leaves the list's selection as it was; so does a press
    // beside the parts.
    if (const int skin = place.part ? ColourIdentifier(m_preview.Target().GetColour(place.part)) : 0) {
        m_list->Select(skin);
    }
    m_pressed = onScreen;
    m_hold.Start(HoldTime);
}
