// What hosts ask of a list beyond its data: its refresh, where it is scrolled to, and what holds where they set
// nothing.
#pragma once

#include <windows.h>
#include <olectl.h>

#include <string>
#include <vector>

#include "model/editor/cell_editing.h"
#include "model/handle_table.h"
#include "platform/bytes/text_origin.h"
#include "platform/drawing/system_colour.h"

class CLockRefresh;
class CWindowListColumnInfo;
class CWindowListItem;
struct CListModel;

enum class RowPlace { Outside, PartlyInside, Inside };

// The list window implements it. The default answers are those of a list that nobody shows.
struct IListView {
    virtual ~IListView() = default;

    virtual CListModel& Model() = 0;
    virtual CLockRefresh& RefreshLock() = 0;

    virtual TextOrigin OriginOfTexts() const { return TextOrigin::Host; }  // whether they may name files

    virtual OLE_COLOR GetBackColor() const { return SystemColour(COLOR_WINDOW); }
    virtual OLE_COLOR GetForeColor() const { return SystemColour(COLOR_WINDOWTEXT); }
    virtual bool AllowsSizingItems() const { return false; }
    virtual bool AutoResizesColumns() const { return false; }
    virtual bool DoColumnsFillWindow() const { return false; }

    virtual CWindowListItem* GetTopItem() { return nullptr; }  // the first one that is shown
    virtual RowPlace GetRowPlace(const CWindowListItem& item) { return RowPlace::Outside; }
    // Of those that scroll, from the top. Rows without height are never in view.
    virtual std::vector<CWindowListItem*> GetRowsInView(RowPlace least) { return {}; }
    virtual bool IsFilterOn() const { return false; }
    virtual void EnsureVisible(CWindowListItem& item) {}  // with its parents expanded, unless the host refuses
    virtual void ScrollToTop() {}
    virtual void ScrollAfterSort() {}  // to the top, or to the focus (EnsureOnSort)

    // Where the options say, as "x,y,width,height" of the screen, or below the header.
    virtual void ShowFilter(CWindowListColumnInfo& column, const VARIANT& options) {}

    virtual ICellEditing& Editing() { return ICellEditing::Nobody(); }
    virtual bool FinishEdit() { return true; }               // false when the user has to stay in the editor
    virtual void FinishRecord() {}                           // before all rows go: a record gets what is being typed
    virtual bool AreEditorsLocked() const { return false; }  // they open, but nothing can be typed

    virtual void LoadControl(CWindowListItem& item, const std::wstring& license) {}  // that the item names
    virtual HWND GetControlHost(const CWindowListItem& item) { return nullptr; }     // the window around it
};
