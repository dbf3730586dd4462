// Shows the cells of a list elsewhere than in its rows: as they look there, but without what belongs to the work on
// screen. Whoever derives from it says what else is different.
#pragma once

#include "cells/list_look.h"

// Passes most questions on to another look, but answers that nothing has the focus or is selected.
// What it doesn't override of IListLook keeps the default there: no hot item or link, no typed
// text, no deeper levels. So a new member with a default in IListLook has to be passed on here too
// if it should show elsewhere.
class CListLookOf : public IListLook {
public:
    explicit CListLookOf(IListLook& look) : m_look(look) {}

    HFONT Font() const override { return m_look.Font(); }
    const CIconList& Icons() const override { return m_look.Icons(); }
    IColourElements* Elements() const override { return m_look.Elements(); }
    OLE_COLOR BackgroundOf(BackgroundPartEnum part) const override { return m_look.BackgroundOf(part); }
    long VisualThemes() const override { return m_look.VisualThemes(); }
    IHTMLCaptionHost& CaptionHost() override { return m_look.CaptionHost(); }

    const ListSettings& Settings() const override { return m_look.Settings(); }
    CWindowListItems& Items() const override { return m_look.Items(); }
    CFormatLevels& FormatLevels() const override { return m_look.FormatLevels(); }
    bool HasFocus() const override { return false; }
    bool IsSelected(const CWindowListItem&) const override { return false; }
    const CWindowListItem* FocusItem() const override { return nullptr; }
    // Still the list's own, though FocusItem() is null.
    long FocusColumn() const override { return m_look.FocusColumn(); }
    IClosedCells& ClosedCells() const override { return m_look.ClosedCells(); }
    bool HasPicture() const override { return m_look.HasPicture(); }
    bool HasChart() const override { return m_look.HasChart(); }
    long GroupColumnOf(const CWindowListItem& item) const override { return m_look.GroupColumnOf(item); }
    const TextFontInfo* FormatOf(const CWindowListItem& item) const override { return m_look.FormatOf(item); }
    const TextFontInfo* FormatOf(const CWindowListCell& cell) const override { return m_look.FormatOf(cell); }

protected:
    // Must outlive this object. Not const, because CaptionHost() can't be called on a const look.
    IListLook& m_look;
};
