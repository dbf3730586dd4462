#include "template/pages/property_page.h"

#include <uxtheme.h>

#include <cstring>
#include <cwchar>

#include "platform/com/error.h"
#include "platform/drawing/gdi.h"
#include "platform/module.h"

namespace {

LPOLESTR CopyForCaller(const wchar_t* text) {
    const size_t size = (std::wcslen(text) + 1) * sizeof(wchar_t);
    void* copy = CoTaskMemAlloc(size);
    return copy ? static_cast<LPOLESTR>(std::memcpy(copy, text, size)) : nullptr;
}

}  // namespace

void CPropertyPage::Close() {
    if (m_window) DestroyWindow(m_window);
}

HRESULT CPropertyPage::SetPageSite(IPropertyPageSite* site) {
    if (site && m_site) return E_UNEXPECTED;
    m_site = site;
    return S_OK;
}

INT_PTR CALLBACK CPropertyPage::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_INITDIALOG) {
        SetWindowLongPtrW(window, DWLP_USER, lParam);
        return FALSE;
    }
    auto* page = reinterpret_cast<CPropertyPage*>(GetWindowLongPtrW(window, DWLP_USER));
    if (!page || !page->m_window) return FALSE;
    const ComPtr<IPropertyPage> alive(page);
    bool isHandled = false;
    Guarded([&] {
        if (message == WM_COMMAND) isHandled = page->OnCommand(LOWORD(wParam), HIWORD(wParam));
        if (message == WM_SIZE) page->OnSize(LOWORD(lParam), HIWORD(lParam));
        if (message != WM_DESTROY) return;
        page->OnClose();
        page->m_window = nullptr;
    });
    return isHandled;
}

HRESULT CPropertyPage::Activate(HWND parent, LPCRECT place, BOOL) {
    if (!place) return E_POINTER;
    if (m_window) return E_UNEXPECTED;
    m_window = CreateDialogParamW(ModuleInstance(), MAKEINTRESOURCEW(m_texts.dialog), parent, Procedure,
                                  reinterpret_cast<LPARAM>(this));
    if (!m_window) return E_FAIL;
    EnableThemeDialogTexture(m_window, ETDT_ENABLETAB);
    Move(place);
    return Guarded([&] { OnOpen(); });
}

HRESULT CPropertyPage::Deactivate() {
    if (!m_window) return E_UNEXPECTED;
    Close();
    return S_OK;
}

HRESULT CPropertyPage::GetPageInfo(PROPPAGEINFO* info) {
    if (!info) return E_POINTER;
    *info = {.cb = sizeof(*info),
             .pszTitle = CopyForCaller(m_texts.title),
             .pszDocString = CopyForCaller(m_texts.description)};
    const HWND measured =
        CreateDialogParamW(ModuleInstance(), MAKEINTRESOURCEW(m_texts.dialog), GetDesktopWindow(), Procedure, 0);
    RECT rect = {};
    GetWindowRect(measured, &rect);
    info->size = {Width(rect), Height(rect)};
    if (measured) DestroyWindow(measured);
    return S_OK;
}

HRESULT CPropertyPage::SetObjects(ULONG count, IUnknown** objects) {
    if (count && !objects) return E_POINTER;
    m_object = count ? objects[0] : nullptr;
    m_editsSeveral = count > 1;
    return Guarded([&] { OnNewObject(); });
}

HRESULT CPropertyPage::Show(UINT command) {
    if (!m_window) return E_UNEXPECTED;
    ShowWindow(m_window, static_cast<int>(command));
    return S_OK;
}

HRESULT CPropertyPage::Move(LPCRECT place) {
    if (!place) return E_POINTER;
    if (!m_window) return E_UNEXPECTED;
    MoveWindow(m_window, place->left, place->top, Width(*place), Height(*place), TRUE);
    return S_OK;
}

HRESULT CPropertyPage::Apply() {
    if (!m_object || !m_window) return S_OK;
    const ComPtr<IPropertyPage> alive(this);
    const HRESULT result = Guarded([&] { ApplyChanges(); });
    if (SUCCEEDED(result)) SetDirty(false);
    return result;
}

void CPropertyPage::SetDirty(bool isDirty) {
    if (isDirty == std::exchange(m_isDirty, isDirty) || !m_site) return;
    m_site->OnStatusChange(isDirty ? PROPPAGESTATUS_DIRTY : PROPPAGESTATUS_CLEAN);
}
