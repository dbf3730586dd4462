// What drops down from a colour editor: a grid of colours, the colours of the system, or both on two pages.
#pragma once

#include <memory>

#include "editors/colour/palette_window.h"
#include "editors/popup/drop_down_content.h"
#include "editors/popup/popup_list.h"

class CPopupColorWindowList final : public IDropDownContent, private IDropDownHost, private CUnkWindowImpl {
public:
    explicit CPopupColorWindowList(IDropDownHost& host) : m_host(host) {}
    ~CPopupColorWindowList() override { DestroyWindow(); }

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    void OnShow() override { m_palette.AnnounceFocus(); }
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    // What the list of the system's colours asks and tells.
    IEditorHost& Editor() override { return m_host.Editor(); }
    void Choose(const CVariant& value) override { m_host.Choose(value); }
    bool IsChanged() const override { return m_host.IsChanged(); }
    void Tell(std::wstring_view message) override { m_host.Tell(message); }
    void Accept() override { m_host.Accept(); }
    void Cancel() override { m_host.Cancel(); }

    void Pick(int cell, bool isLast);
    void MixColour();
    void ShowPage(int page);
    bool IsPaletteShown() const;

    IDropDownHost& m_host;
    HWND m_tabs = nullptr;  // only for two pages
    CPaletteColorWindow m_palette{m_host, [this](int cell, bool isLast) { Pick(cell, isLast); }};
    std::unique_ptr<CPopupWindowList> m_system;
    HWND m_systemWindow = nullptr;
    long m_colour = 0;
};
