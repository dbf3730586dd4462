// The grid of colours that drops down from a colour editor.
#pragma once

#include <functional>

#include "editors/colour/colour_palette.h"
#include "platform/window/painted_window.h"

struct IDropDownHost;

class CPaletteColorWindow final : public CPaintedWindow {
public:
    // `isLast` when the button went up: keys only lead past a colour.
    using Pick = std::function<void(int cell, bool isLast)>;
    CPaletteColorWindow(IDropDownHost& host, Pick pick) : m_host(host), m_pick(std::move(pick)) {}

    bool Create(HWND parent, const RECT& rect);
    void Select(int cell);  // None for a colour that isn't there
    void OnArrowKey(WPARAM key);
    void AnnounceFocus() const;  // to screen readers: the keyboard stays with the field in the cell
    bool IsOnEmptyCell() const;  // where a colour that the user mixes may go

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void Paint(HDC dc, const RECT& client) override;
    void OnPress();

    IDropDownHost& m_host;
    Pick m_pick;
    int m_selected = palette::None;
};
