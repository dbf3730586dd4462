// How the list looks as its host set it up: settings, font, icons, pictures, colours of single parts.
#pragma once

#include <map>

#include "appearance/caption/html_caption_host.h"
#include "cells/format_levels/format_levels.h"
#include "cells/list_look.h"
#include "chartpane/chart_room.h"
#include "model/editor/cell_editing.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/font_object.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/picture_display.h"
#include "platform/drawing/system_colour.h"

class CTypingSearch;
class CUnkWindowImpl;
struct CListModel;

// Whoever changes something asks the list for the refresh that it needs.
class CWindowLook final : public IListLook {
public:
    // Only references are kept, so the window and the model have to outlive this object.
    CWindowLook(const CUnkWindowImpl& window, CListModel& model) : m_window(window), m_model(model) {}

    ListSettings settings;
    ComPtr<IFont> font = CreateFontObject(L"Arial", 8);
    CIconList icons;
    // Has to stand below icons and settings: members are initialised in the order of their
    // declaration, and both are handed over here.
    CHTMLCaptionHost captions{icons, settings.rightToLeft};
    IColourElements* elements = nullptr;
    std::map<BackgroundPartEnum, OLE_COLOR> backgrounds;
    long visualThemes = 0x1FF;  // everything that has a theme
    // The function holds `this`, so the object has to stay at its address. It reads elements and
    // backColor when it is called, and so follows later changes.
    CPictureDisplay picture{[this](HDC dc, const RECT& rect) {
        DrawGround(elements, settings.backColor, SystemColour(COLOR_WINDOW), dc, rect);
    }};

    // What the mouse and the keys show for the while.
    IChartRoom* chart = nullptr;
    // Null while there is none. The pointers here don't own what they name.
    const CWindowListItem* hotItem = nullptr;
    const CWindowListCell* hotLink = nullptr;  // only compared: the cell may be gone
    RECT dragFrame = {};                       // around the rows that are being selected
    const CTypingSearch* search = nullptr;
    // ClosedCells and HasFocus use this pointer and the next without a test for null. So they
    // begin with objects that stand for nobody, and have to be set back to those, not to null.
    IClosedCells* closedCells = &IClosedCells::WithoutEditors();
    ICellEditing* editing = &ICellEditing::Nobody();

    const ListSettings& Settings() const override { return settings; }
    CWindowListItems& Items() const override;
    CFormatLevels& FormatLevels() const override { return m_formatLevels; }
    // Asked of the font object at each call, so that another font takes effect at once.
    HFONT Font() const override { return FontHandle(font.Get()); }
    const CIconList& Icons() const override { return icons; }
    IColourElements* Elements() const override { return elements; }
    OLE_COLOR BackgroundOf(BackgroundPartEnum part) const override;
    long VisualThemes() const override { return visualThemes; }
    IHTMLCaptionHost& CaptionHost() override { return captions; }

    bool HasFocus() const override;
    bool IsSelected(const CWindowListItem& item) const override;
    const CWindowListItem* FocusItem() const override;
    long FocusColumn() const override;
    const CWindowListItem* HotItem() const override { return hotItem; }
    IClosedCells& ClosedCells() const override { return *closedCells; }
    bool HasPicture() const override { return picture.GetPicture(); }
    // A chart that is set but has no width counts as none.
    bool HasChart() const override { return chart && chart->Extent().width > 0; }
    bool IsHotLink(const CWindowListCell& cell) const override { return &cell == hotLink; }
    std::wstring_view TypedText(const CWindowListCell& cell) const override;
    long GroupColumnOf(const CWindowListItem& item) const override;
    const TextFontInfo* FormatOf(const CWindowListItem& item) const override;
    const TextFontInfo* FormatOf(const CWindowListCell& cell) const override;

private:
    const CUnkWindowImpl& m_window;
    // Not const, so that const methods such as Items can hand out parts of the model that may be
    // changed.
    CListModel& m_model;
    // Mutable because FormatLevels is const and still returns it for changing.
    mutable CFormatLevels m_formatLevels;
};
