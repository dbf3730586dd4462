// The colours that users choose in the system's settings, by their names: they change with it.
#pragma once

#include "editors/popup/popup_list.h"

class CSystemColorListBox final : public CPopupWindowList {
public:
    explicit CSystemColorListBox(IDropDownHost& host);

private:
    void SetUp(CWindowListColumnInfo& column) override;
    void DrawBeside(HDC dc, CWindowListCell& cell, RECT& room) override;
};
