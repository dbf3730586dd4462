// A page on which the property frame of a form designer edits the control.
#pragma once

#include <ocidl.h>

#include <optional>

#include "platform/com/object.h"

struct PageTexts {
    const wchar_t* title;
    const wchar_t* description;
    WORD dialog;  // its resource
};

class CPropertyPage : public CComObject<IPropertyPage> {
public:
    STDMETHODIMP SetPageSite(IPropertyPageSite* site) override;
    STDMETHODIMP Activate(HWND parent, LPCRECT place, BOOL modal) override;
    STDMETHODIMP Deactivate() override;
    STDMETHODIMP GetPageInfo(PROPPAGEINFO* info) override;
    STDMETHODIMP SetObjects(ULONG count, IUnknown** objects) override;
    STDMETHODIMP Show(UINT command) override;
    STDMETHODIMP Move(LPCRECT place) override;
    STDMETHODIMP IsPageDirty() override { return m_isDirty ? S_OK : S_FALSE; }
    STDMETHODIMP Apply() override;
    STDMETHODIMP Help(LPCOLESTR) override { return E_NOTIMPL; }
    STDMETHODIMP TranslateAccelerator(LPMSG) override { return S_FALSE; }  // the frame moves the focus

protected:
    explicit CPropertyPage(const PageTexts& texts) : m_texts(texts) {}
    // Also in the destructor of each page, whose OnClose is gone later: a frame may release one that is still shown.
    void Close();

    HWND Window() const { return m_window; }             // null while the page isn't shown
    IUnknown* Object() const { return m_object.Get(); }  // the first that the page edits; null for none
    bool EditsSeveral() const { return m_editsSeveral; }
    void SetDirty(bool isDirty);

    virtual void OnOpen() = 0;
    virtual void OnClose() = 0;  // the window is still there
    virtual void OnNewObject() {}
    virtual void OnSize(int width, int height) {}
    virtual void ApplyChanges() = 0;
    virtual bool OnCommand(WORD control, WORD notification) { return false; }

private:
    static INT_PTR CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    const PageTexts m_texts;
    ComPtr<IPropertyPageSite> m_site;
    ComPtr<IUnknown> m_object;
    bool m_editsSeveral = false;
    HWND m_window = nullptr;
    bool m_isDirty = false;
};
