// How the list looks on a sheet: as in its window, without what the screen shows of the user's work.
#pragma once

#include <optional>

#include "cells/list_look_of.h"
#include "listwindow/sheet.h"
#include "listwindow/window_look.h"

class CPaperLook final : public CListLookOf {
public:
    CPaperLook(CWindowLook& look, const SheetContent& content, bool hasChart)
        : CListLookOf(look),
          m_showsSelection(content.showsSelection),
          m_hasPicture(content.size && !content.backColor),
          m_hasChart(hasChart),
          m_levelsDeeper(content.levelsDeeper) {
        if (!content.backColor && !content.foreColor) return;
        ListSettings& recoloured = m_recoloured.emplace(look.settings);
        if (content.backColor) {
            recoloured.backColor = recoloured.backColorLock = content.backColor;
            recoloured.backColorAlternate = 0;
        }
        if (content.foreColor) recoloured.foreColor = recoloured.foreColorLock = content.foreColor;
    }

    const ListSettings& Settings() const override { return m_recoloured ? *m_recoloured : m_look.Settings(); }
    bool HasFocus() const override { return m_showsSelection && m_look.HasFocus(); }
    bool IsSelected(const CWindowListItem& item) const override { return m_showsSelection && m_look.IsSelected(item); }
    const CWindowListItem* FocusItem() const override { return m_showsSelection ? m_look.FocusItem() : nullptr; }
    long LevelsDeeper() const override { return m_levelsDeeper; }
    bool HasPicture() const override { return m_hasPicture && m_look.HasPicture(); }
    bool HasChart() const override { return m_hasChart; }

private:
    const bool m_showsSelection, m_hasPicture, m_hasChart;
    const long m_levelsDeeper;
    std::optional<ListSettings> m_recoloured;
};
