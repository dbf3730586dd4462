#include "listwindow/popup_look.h"

#include <cmath>

#include "cells/cell_texts.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_tooltip.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "platform/dpi.h"

long GetTextHeight(CWindowList& list) { return std::lround(list.Texts().FontOf({})->lineHeight / DPIFactorY()); }

void LookAsPopup(CWindowList& list, CWindowList& dropping) {
    CWindowLook &look = list.Look(), &other = dropping.Look();
    ListSettings& settings = look.settings;
    settings.takesFocus = settings.autoEdit = settings.columnsAllowSizing = settings.showFocusRect = false;
    settings.sameLetters.heedsCapitals = false;
    settings.readOnly = ovReadOnly;
    settings.scrollBars = ovVertical;
    settings.selBackColor = other.settings.selBackColor;
    settings.selForeColor = other.settings.selForeColor;
    settings.rightToLeft = other.settings.rightToLeft;

    look.font = other.font;
    look.icons.Borrow(other.icons.GetHandle());
    look.captions.Pictures() = other.captions.Pictures();
    look.captions.Anchors() = other.captions.Anchors();
    look.elements = other.elements;
    look.visualThemes = other.visualThemes;
    list.ToolTip().LookAsPopup(dropping.ToolTip());
    list.Header().settings.isVisible = false;
}
