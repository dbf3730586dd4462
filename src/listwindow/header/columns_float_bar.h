// The Columns float bar: a small window beside the list with the columns that are hidden. The user drags them into the
// column header to see them, and headers onto it to hide them.
#pragma once

#include <optional>
#include <string>

#include "listwindow/header/float_bar_layout.h"
#include "listwindow/header/header_surroundings.h"
#include "platform/accessibility/element.h"
#include "platform/window/painted_window.h"
#include "typelib/ovtrovel.h"

class CHeaderBar;
class CWindowListColumnInfo;

class CWindowListFloatBar final : public CPaintedWindow {
public:
    CWindowListFloatBar(const HeaderSurroundings& list, CHeaderBar& header) : m_list(list), m_header(header) {}
    ~CWindowListFloatBar() override { DestroyWindow(); }

    // It comes with the list's window, and stands again where the user left it.
    bool IsWanted() const { return m_isWanted; }
    void Want(bool isWanted);
    void Update();  // after the list's window came, or anything of the columns changed

    SortOrderEnum GetOrder() const { return m_order; }
    void SetOrder(SortOrderEnum order);

    void HideColumn(CWindowListColumnInfo& column);  // that was dropped here

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void Open();
    void ShowTitle();
    RECT FirstPlace() const;
    std::vector<CWindowListColumnInfo*> Entries() const;
    RECT CaptionBand() const;
    RECT CloseButton() const;
    FloatBarSizes Sizes() const;
    FloatBarLayout Layout() const { return LayOutFloatBar(Sizes(), m_top); }

    std::vector<CElement::Ptr> Elements() const;
    void Paint(HDC dc, const RECT& client) override;
    void PaintCaptionBand(HDC dc) const;
    void PaintScrollButton(HDC dc, const RECT& rect, bool isUp) const;
    void OnPress(POINT point);
    void PressEntry(CWindowListColumnInfo& column, RECT rect);
    void HoldScrollButton(const RECT& rect, bool isUp);
    void OnKey(WPARAM key);
    void OnChar(wchar_t character);
    void ScrollTo(long top);
    void MarkNext(bool backwards);

    HeaderSurroundings m_list;
    CHeaderBar& m_header;
    bool m_isWanted = false;
    SortOrderEnum m_order = SortNone;
    std::optional<RECT> m_place;  // on the screen, as it was closed
    std::wstring m_typed;         // only the columns that begin so are shown
    long m_top = 0;
    SharedColumn m_marked;
    SharedColumn m_pressed;
    std::optional<bool> m_heldButton;  // true is the upper one
    RECT m_scrolledAt = {};            // around the last press on one of them
};
