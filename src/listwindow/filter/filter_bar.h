// The band below the rows that says what is filtered. Its button shows all rows again; above the words may stand a
// field for typing others.
#pragma once

#include <string>

#include "listwindow/filter/filter_prompt.h"
#include "listwindow/list_band.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/system_colour.h"
#include "typelib/ovtrovel.h"

class CHTMLCaption;
class CWindowList;

struct FilterBarSettings {
    long height = -1;  // pixels at 96 DPI; below 0 as many as its texts need
    OLE_COLOR foreColor = SystemColour(COLOR_WINDOWTEXT);
    OLE_COLOR backColor = SystemColour(COLOR_BTNFACE);
    ComPtr<IFont> font = CreateFontObject(L"Arial", 8);
    double dropDownHeight = 0.5;  // of the columns' filters: a part of the rows' height, or pixels below 0
    std::wstring caption;         // in place of what is filtered
    std::wstring promptCaption = L"<i><fgcolor=808080>Start Filter...</fgcolor></i>";  // where nothing is typed
};

class CFilterBar final : public IListBand {
public:
    explicit CFilterBar(CWindowList& list) : m_list(list) {
        if (settings.font) settings.font->put_Bold(TRUE);
    }

    FilterBarSettings settings;  // whoever changes them asks the list for the refresh that it needs
    CFilterPrompt& Prompt() { return m_prompt; }

    int GetHeight() override;
    void Paint(HDC dc, const RECT& band, const ColumnAreas& columns) override;
    int GetPaperHeight() override;
    void PaintOnPaper(HDC dc, const RECT& band, const ColumnAreas& columns) override;
    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;

    std::wstring GetDescription() const;
    void PaintBackground(HDC dc, const RECT& band) const;
    RECT TakeButton(RECT& band) const;  // cuts it off, on the side where reading starts
    RECT GetCloseRect(RECT band) const;

private:
    CHTMLCaption MakeCaption(int width) const;
    void PaintCloseButton(HDC dc, const RECT& rect, bool isPressed) const;
    void PressCloseButton(const RECT& rect);

    CWindowList& m_list;
    CFilterPrompt m_prompt{m_list, *this};
};
