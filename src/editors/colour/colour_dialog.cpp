/*
 * Runs the system's colour dialog on a copy of the shared custom colours and stores that copy
 * afterwards.
 */
#include "editors/colour/colour_dialog.h"

#include <commdlg.h>

#include <mutex>

#include "platform/com/host_call.h"

namespace {

// Controls on several threads may ask at once.
struct SharedColours {
    std::mutex lock;
    CustomColours colours;
    SharedColours() { colours.fill(RGB(255, 255, 255)); }
};

SharedColours& Shared() {
    static SharedColours shared;
    return shared;
}

}  // namespace

CustomColours GetCustomColours() {
    const std::lock_guard guard(Shared().lock);
    return Shared().colours;
}

std::optional<COLORREF> AskForColour(HWND owner, COLORREF current) {
    CustomColours custom = GetCustomColours();
    CHOOSECOLORW dialog = {};
    dialog.lStructSize = sizeof(dialog);
    dialog.hwndOwner = owner;
    dialog.rgbResult = current;
    dialog.lpCustColors = custom.data();
    dialog.Flags = CC_RGBINIT | CC_FULLOPEN;
    bool isChosen = false;
    CallLoop([&] { isChosen = ChooseColorW(&dialog); });
    // Locked only after the dialog has closed; otherwise other threads would wait for as long as
    // the user takes. The custom colours are stored even when the user cancels.
    const std::lock_guard guard(Shared().lock);
    Shared().colours = custom;
    return isChosen ? std::optional(dialog.rgbResult) : std::nullopt;
}
