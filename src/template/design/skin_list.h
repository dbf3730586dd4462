// The designer's list of skins, each with its identifier and a picture of it. Copies have arrows that move their sides.
#pragma once

#include <windows.h>

#include <shellapi.h>

#include <optional>

#include "platform/window/window.h"
#include "template/design/copy_handles.h"
#include "template/design/design_menu.h"

namespace APPEARANCE {
class CSkinApps;
}

struct ISkinListOwner {
    virtual ~ISkinListOwner() = default;
    virtual void OnSkinCommand(DesignCommand command) = 0;
    virtual void OnSkinMenu(POINT onScreen) = 0;
    virtual void OnSkinDrag(long identifier) = 0;
    virtual void OnCopyHandle(const CopyHandle& handle) = 0;
    virtual void OnFilesDropped(const std::vector<std::wstring>& files) = 0;
};

// A list box, whose parent passes WM_MEASUREITEM and WM_DRAWITEM on.
class CSkinList final : public CUnkWindowImpl {
public:
    CSkinList(ISkinListOwner& owner, APPEARANCE::CSkinApps& skins) : m_owner(owner), m_skins(skins) {}
    ~CSkinList() override { DestroyWindow(); }

    bool Open(HWND parent, WORD identifier);
    void Fill(long selected);  // anew, with what the design has now
    long Selected() const;     // a skin's identifier, 0 for none
    void Select(long identifier);
    void ShowSelection(bool show);  // not while a skin is dragged

    static void Measure(MEASUREITEMSTRUCT& item);
    void Draw(const DRAWITEMSTRUCT& item) const;

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    LRESULT Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const {
        return SendMessageW(GetWindow(), message, wParam, lParam);
    }
    bool SelectAt(POINT point);  // false where no item is
    std::optional<CopyHandle> HandleAt(POINT point) const;
    void OnPress(POINT point);
    bool OnCharacter(wchar_t character);
    void OnDrop(HDROP drop);

    ISkinListOwner& m_owner;
    APPEARANCE::CSkinApps& m_skins;
    bool m_showsSelection = true;
};
