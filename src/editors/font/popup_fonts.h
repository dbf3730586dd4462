// The list of the fonts on this screen that drops down from a font editor.
#pragma once

#include "editors/popup/popup_list.h"

class CPopupFontFamilyListBox final : public CPopupWindowList {
public:
    explicit CPopupFontFamilyListBox(IDropDownHost& host);
    void Show(const VARIANT& value) override;
};
