// A list as its painters see it, drawn into memory, without a window.
#pragma once

#include "appearance/caption/html_caption_host.h"
#include "cells/cell_texts.h"
#include "cells/column_area.h"
#include "cells/format_levels/format_levels.h"
#include "cells/list_look.h"
#include "model/list_fixture.h"
#include "model/row_geometry.h"
#include "platform/drawing/icon_list.h"

// Answers the questions of the painters from plain public members, so that a test changes the look
// by assigning to them before it paints or hits.
struct FakeLook : IListLook {
    explicit FakeLook(CWindowListItems& items) : items(items) {
        settings.selBackColor = RGB(0, 0, 255);
        settings.selForeColor = RGB(255, 255, 255);
    }

    CWindowListItems& items;
    ListSettings settings;
    CIconList icons;
    // Members are built in the order of their declaration, so icons and settings have to stay
    // above the host, which is given both.
    CHTMLCaptionHost host{icons, settings.rightToLeft};
    CGdiFont font;
    // Mutable because the const FormatLevels() hands it out for changes.
    mutable CFormatLevels formatLevels;
    // Compared by address in IsSelected, so the pointers must be those of the rows in the list
    // itself.
    std::vector<const CWindowListItem*> selected;
    const CWindowListItem* focusItem = nullptr;
    bool hasFocus = true;
    long focusColumn = 0;

    const ListSettings& Settings() const override { return settings; }
    CWindowListItems& Items() const override { return items; }
    CFormatLevels& FormatLevels() const override { return formatLevels; }
    HFONT Font() const override { return font ? font.Get() : static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)); }
    const CIconList& Icons() const override { return icons; }
    IColourElements* Elements() const override { return nullptr; }
    OLE_COLOR BackgroundOf(BackgroundPartEnum) const override { return 0; }
    long VisualThemes() const override { return 0; }
    IHTMLCaptionHost& CaptionHost() override { return host; }
    bool HasFocus() const override { return hasFocus; }
    bool IsSelected(const CWindowListItem& item) const override {
        return std::find(selected.begin(), selected.end(), &item) != selected.end();
    }
    const CWindowListItem* FocusItem() const override { return focusItem; }
    long FocusColumn() const override { return focusColumn; }
};

struct ListPicture : ListFixture {
    FakeLook look{items};
    CCellTexts texts{look};

    // The owner gets a pointer, not a copy, so a later change of the setting in a test reaches it
    // too.
    ListPicture() { owner.drawGridLines = &look.settings.drawGridLines; }

    // All columns from left to right.
    ColumnArea Area(long width, long height) {
        ColumnArea area;
        area.rect = area.whole = {0, 0, width, height};
        long left = 0;
        // NextVisible(nullptr) starts with the first visible column. Each one begins where the one
        // before ends, so three columns of 100 stand at 0, 100 and 200; they are not cut at the
        // given width.
        for (CWindowListColumnInfo* shown = columns.NextVisible(nullptr); shown; shown = columns.NextVisible(shown)) {
            area.columns.push_back({shown->GetIndex(), shown, left, shown->width});
            left += shown->width;
        }
        return area;
    }
    CRowGeometry Rows(const ColumnArea& area) {
        // Starts at the row that is first at the time of the call, so call it after the rows have
        // been added.
        return CRowGeometry::OfScrolling(area.rect, items.GetFirstItem(), 0);
    }
};
