/*
 * Shows a control's property pages in a modal window with tabs and the buttons OK, Cancel and
 * Apply. The constructor loads the pages first, because the largest one sets the window's size,
 * then makes the tabs and buttons and opens the first page. Run pumps messages until the window
 * has ended, while ProcessWindowMessage switches pages, applies changes and closes. Pages report
 * changes through the shared CPageSite, which enables Apply. The vectors of pages, titles and open
 * flags share one index, which is also the tab's index.
 */
#include "host/property_frame.h"

#include <commctrl.h>
#include <ocidl.h>

#include <vector>

#include "platform/com/error.h"
#include "platform/com/object.h"
#include "platform/drawing/gdi.h"
#include "platform/window/message_pump.h"
#include "platform/window/window.h"

namespace {

constexpr int Margin = 6, ButtonWidth = 75, ButtonHeight = 23;
constexpr WORD ApplyButton = 0x3021;

// Told by a page that there is something to apply.
class CPageSite final : public CComObject<IPropertyPageSite> {
public:
    // Null while the pages are loaded, since they get their site before the window has buttons;
    // MakeControls fills it in.
    HWND applyButton = nullptr;

    STDMETHODIMP OnStatusChange(DWORD flags) override {
        // Only ever enables the button. ApplyAll disables it again once the pages have taken their
        // changes.
        if (flags & PROPPAGESTATUS_DIRTY) EnableWindow(applyButton, TRUE);
        return S_OK;
    }
    STDMETHODIMP GetLocaleID(LCID* locale) override {
        *locale = LOCALE_USER_DEFAULT;
        return S_OK;
    }
    STDMETHODIMP GetPageContainer(IUnknown**) override { return E_NOTIMPL; }
    // S_FALSE tells the page that the frame has not handled the key.
    STDMETHODIMP TranslateAccelerator(MSG*) override { return S_FALSE; }
};

class CPropertyFrame final : public CUnkWindowImpl {
public:
    CPropertyFrame(HWND owner, IUnknown* control) {
        MakePages(control);
        static const CWindowClass frame({.name = L"Trovel.Host.PropertyFrame", .background = COLOR_3DFACE + 1});
        constexpr DWORD Style = WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_CLIPCHILDREN;
        // A page of 300 by 200 gives a client area of 324 by 283. AdjustWindowRect adds caption
        // and borders around it and moves the corner below zero, so only width and height are used
        // afterwards.
        RECT size = {0, 0, m_pageSize.cx + 4 * Margin, m_pageSize.cy + 60 + ButtonHeight};
        AdjustWindowRect(&size, Style, FALSE);
        Create(frame, owner, {60, 60, 60 + Width(size), 60 + Height(size)}, Style, WS_EX_DLGMODALFRAME, 0,
               L"Properties");
        MakeControls();
        ShowPage(0);
    }
    ~CPropertyFrame() override { DestroyWindow(); }

    void Run() {
        ShowWindow(GetWindow(), SW_SHOW);
        SetForegroundWindow(GetWindow());
        CMessagePump pump(GetWindow());
        MSG message;
        for (;;) {
            const Pumped pumped = pump.Next(message, INFINITE);
            if (pumped == Pumped::Ended) return;
            // IsDialogMessageW moves the focus with Tab and turns Enter and Esc into the commands
            // of the default button and IDCANCEL.
            if (pumped == Pumped::Message && !IsDialogMessageW(GetWindow(), &message)) Dispatch(message);
        }
    }

private:
    void MakePages(IUnknown* control) {
        ComPtr<ISpecifyPropertyPages> source;
        Check(control->QueryInterface(IID_PPV_ARGS(&source)));
        CAUUID identifiers = {};
        Check(source->GetPages(&identifiers));
        for (ULONG i = 0; i < identifiers.cElems; i++) {
            ComPtr<IPropertyPage> page;
            PROPPAGEINFO info = {.cb = sizeof(info)};
            // A page that fails at any of these steps is left out, and the others are still shown.
            // Title and page are added together below, which keeps their indices equal.
            if (FAILED(CoCreateInstance(identifiers.pElems[i], nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&page))) ||
                FAILED(page->SetPageSite(m_site.Get())) || FAILED(page->SetObjects(1, &control)) ||
                FAILED(page->GetPageInfo(&info))) {
                continue;
            }
            m_pages.push_back(page);
            m_titles.emplace_back(info.pszTitle);
            // Width and height grow separately: pages of 300 by 150 and 200 by 200 need 300 by
            // 200.
            m_pageSize = {std::max(m_pageSize.cx, info.size.cx), std::max(m_pageSize.cy, info.size.cy)};
            // The page allocated these strings for the caller, who must free them; the title has
            // been copied by now.
            for (LPOLESTR text : {info.pszTitle, info.pszDocString, info.pszHelpFile}) CoTaskMemFree(text);
        }
        CoTaskMemFree(identifiers.pElems);
    }

    HWND Add(const wchar_t* kind, const wchar_t* text, const RECT& place, DWORD style, WORD identifier) {
        // For a child window the menu parameter is its identifier, which comes back in WM_COMMAND.
        const HWND control = CreateWindowExW(0, kind, text, WS_CHILD | WS_VISIBLE | WS_TABSTOP | style, place.left,
                                             place.top, Width(place), Height(place), GetWindow(),
                                             reinterpret_cast<HMENU>(UINT_PTR{identifier}), nullptr, nullptr);
        SendMessageW(control, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
        return control;
    }

    void MakeControls() {
        RECT client;
        GetClientRect(GetWindow(), &client);
        InflateRect(&client, -Margin, -Margin);
        RECT button = client;
        button.top = client.bottom - ButtonHeight;
        client.bottom = button.top - Margin;
        m_tabs = Add(WC_TABCONTROLW, L"", client, WS_CLIPSIBLINGS, 100);
        SetWindowPos(m_tabs, HWND_BOTTOM, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);  // below its pages
        for (size_t i = 0; i < m_titles.size(); i++) {
            TCITEMW item = {.mask = TCIF_TEXT, .pszText = m_titles[i].data()};
            SendMessageW(m_tabs, TCM_INSERTITEMW, i, reinterpret_cast<LPARAM>(&item));
        }
        // The three buttons end at the right margin. With a right edge of 318 they start at 318 -
        // 225 - 12 = 81, then at 162 and 243.
        button.left = button.right - 3 * ButtonWidth - 2 * Margin;
        for (const auto& [identifier, text] :
             {std::pair(WORD{IDOK}, L"OK"), {WORD{IDCANCEL}, L"Cancel"}, {ApplyButton, L"&Apply"}}) {
            button.right = button.left + ButtonWidth;
            Add(L"BUTTON", text, button, identifier == IDOK ? BS_DEFPUSHBUTTON : 0, identifier);
            button.left = button.right + Margin;
        }
        m_site->applyButton = GetDlgItem(GetWindow(), ApplyButton);
        EnableWindow(m_site->applyButton, FALSE);
    }

    // A page is opened when it is first shown.
    void ShowPage(size_t shown) {
        m_isOpen.resize(m_pages.size());
        RECT place;
        GetClientRect(m_tabs, &place);
        // Shrinks the rectangle to the area below the tabs. It is then mapped to the frame's
        // coordinates, because the pages are children of the frame and not of the tab control.
        SendMessageW(m_tabs, TCM_ADJUSTRECT, FALSE, reinterpret_cast<LPARAM>(&place));
        MapWindowPoints(m_tabs, GetWindow(), reinterpret_cast<POINT*>(&place), 2);
        for (size_t i = 0; i < m_pages.size(); i++) {
            if (i == shown && !m_isOpen[i]) {
                Check(m_pages[i]->Activate(GetWindow(), &place, TRUE));
                m_isOpen[i] = true;
            }
            // Pages opened earlier are hidden, not deactivated, so what was entered in them
            // survives a change of tab.
            if (m_isOpen[i]) m_pages[i]->Show(i == shown ? SW_SHOW : SW_HIDE);
        }
    }

    void ApplyAll() {
        for (size_t i = 0; i < m_pages.size(); i++) {
            // A page that was never opened can't have been edited. S_OK means dirty, S_FALSE
            // unchanged.
            if (m_isOpen[i] && m_pages[i]->IsPageDirty() == S_OK) Check(m_pages[i]->Apply());
        }
        EnableWindow(m_site->applyButton, FALSE);
    }

    // Pages are deactivated while their parent window still exists. Taking the site away makes
    // them drop their reference to it before they are released.
    void Close() {
        for (size_t i = 0; i < m_pages.size(); i++) {
            if (m_isOpen[i]) m_pages[i]->Deactivate();
            m_pages[i]->SetPageSite(nullptr);
        }
        m_pages.clear();
        DestroyWindow();
    }

    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override {
        if (message == WM_NOTIFY && reinterpret_cast<const NMHDR*>(lParam)->code == static_cast<UINT>(TCN_SELCHANGE)) {
            ShowPage(SendMessageW(m_tabs, TCM_GETCURSEL, 0, 0));
            return 0;
        }
        if (message == WM_ACTIVATE) {  // a dialog above it was opened or closed
            // Remembers the focused control when the frame loses activation and restores it
            // afterwards; at first there is none and the tabs get the focus. Returning 0 keeps the
            // default handling from focusing the frame itself.
            if (LOWORD(wParam) == WA_INACTIVE) m_focus = GetFocus();
            if (LOWORD(wParam) != WA_INACTIVE) SetFocus(m_focus ? m_focus : m_tabs);
            return 0;
        }
        // Closing by the caption counts as Cancel. OK applies and then closes, Apply only applies,
        // and Cancel closes without applying.
        const WORD button = message == WM_CLOSE ? IDCANCEL : message == WM_COMMAND ? LOWORD(wParam) : 0;
        if (button == IDOK || button == ApplyButton) ApplyAll();
        if (button == IDOK || button == IDCANCEL) {
            Close();
            return 0;
        }
        return std::nullopt;
    }

    ComPtr<CPageSite> m_site = MakeObject<CPageSite>();
    std::vector<ComPtr<IPropertyPage>> m_pages;
    std::vector<std::wstring> m_titles;
    std::vector<bool> m_isOpen;
    SIZE m_pageSize = {};
    HWND m_tabs = nullptr;
    HWND m_focus = nullptr;  // while another window is active
};

}  // namespace

void ShowPropertyFrame(HWND owner, IUnknown* control) {
    CPropertyFrame frame(owner, control);
    // Disabling the owner makes the frame modal. Windows won't activate a disabled window, so the
    // owner is enabled again before it is brought to the front.
    EnableWindow(owner, FALSE);
    frame.Run();
    EnableWindow(owner, TRUE);
    SetForegroundWindow(owner);
}
