// The window in which somebody dresses the control: skins in a list, and beside it a sample of the control, onto whose
// parts they are dragged. Nothing reaches the control itself until the designer's text is put into it.
#pragma once

#include <functional>

#include "platform/track/drag_widget.h"
#include "platform/window/painted_window.h"
#include "platform/window/timer.h"
#include "template/design/design_commands.h"
#include "template/design/design_preview.h"
#include "template/design/skin_list.h"

// What the designer tells its parent, as WM_COMMAND from the identifier below.
enum class DesignNotification : WORD { Changed = 16, Apply = 17, Cancel = 18, Ok = 19 };

class CVisualDesign final : public CPaintedWindow, private ISkinListOwner {
public:
    static constexpr WORD Identifier = 0x8000;

    ~CVisualDesign() override;

    // Fills the parent. False when there is no control to show.
    bool Open(HWND parent, IUnknown* edited);
    std::wstring Save();  // the design as it is now

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    enum Button : WORD { OkButton = IDOK, CancelButton = IDCANCEL, ApplyButton = 0x3021 };

    void OnSkinCommand(DesignCommand command) override;
    void OnSkinMenu(POINT onScreen) override;
    void OnSkinDrag(long identifier) override;
    void OnCopyHandle(const CopyHandle& handle) override;
    void OnFilesDropped(const std::vector<std::wstring>& files) override;

    void Run(const DesignChoice& choice);
    void Changed(long selected);  // the skins or colours of the design
    void ShowPartMenu(POINT onScreen);
    void Tell(DesignNotification notification);

    bool IsStandalone() const;
    void PlaceChildren();
    void Paint(HDC dc, const RECT& client) override;
    void OnMouse(UINT message, POINT onScreen);
    void OnButton(WORD button);
    void ShowFrame(const PartPlace& place);  // hidden beside all parts
    void WatchFrame();

    CDesignPreview m_preview;
    std::unique_ptr<CSkinList> m_list;
    std::unique_ptr<CDesignCommands> m_commands;
    std::unique_ptr<track::CDragWidget> m_frame;  // around the part under the mouse
    CTimer m_watch{[this] { WatchFrame(); }};     // as long as that is shown
    CTimer m_hold{[this] { ShowPartMenu(m_pressed); }};
    POINT m_pressed = {};
    std::wstring m_stored;  // what the control has
    bool m_isInMenu = false;
};
