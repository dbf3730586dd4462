// What hosts ask of a list beyond its data: its refresh, where it is scrolled to, and what holds where they set
// nothing.
#pragma once

#include <olectl.h>
#include <windows.h>

#include <string>

#include "model/handle_table.h"
#include "platform/bytes/text_origin.h"

class CEditorSettings;
class CLockRefresh;
class CWindowListCell;
class CWindowListColumnInfo;
class CWindowListItem;
struct CListModel;

enum class RowPlace { Outside, PartlyInside, Inside };

// The list window implements it. The default answers are those of a list that nobody shows.
struct IListView {
    virtual ~IListView() = default;

    virtual CListModel& Model() = 0;
    virtual CLockRefresh& RefreshLock() = 0;  // flags: 0 paints again, 1 lays out too

    virtual TextOrigin OriginOfTexts() const { return TextOrigin::Host; }  // whether they may name files

    virtual OLE_COLOR GetBackColor() const { return 0x80000005; }
    virtual OLE_COLOR GetForeColor() const { return 0x80000008; }
    virtual bool AllowsSizingItems() const { return false; }
    virtual bool AutoResizesColumns() const { return false; }
    virtual bool DoColumnsFillWindow() const { return false; }

    virtual CWindowListItem* GetTopItem() { return nullptr; }  // the first one that is shown
    virtual RowPlace GetRowPlace(const CWindowListItem& item) { return RowPlace::Outside; }
    virtual bool IsFilterOn() const { return false; }
    virtual void EnsureVisible(CWindowListItem& item) {}  // with its parents expanded, unless the host refuses
    virtual void ScrollToTop() {}
    virtual void ScrollAfterSort() {}  // to the top, or to the focus (EnsureOnSort)

    // Where the options say, as "x,y,width,height" of the screen, or below the header.
    virtual void ShowFilter(CWindowListColumnInfo& column, const VARIANT& options) {}

    virtual bool FinishEdit() { return true; }  // false when the user has to stay in the editor
    // What was typed into the cell's editor and isn't stored yet; null when there is nothing.
    virtual const VARIANT* GetTypedValue(const CWindowListCell& cell) { return nullptr; }
    virtual void CloseEditor(CWindowListCell& cell) {}  // if it is open on this cell
    virtual bool AreEditorsLocked() const { return false; }  // they open, but nothing can be typed
    virtual void EditTypeChanged(const CEditorSettings& editor) {}  // if it is open, it can't stay
    // The controls that an item and a user editor name.
    virtual void LoadControl(CWindowListItem& item, const std::wstring& license) {}
    virtual void LoadControl(CEditorSettings& editor) {}
    virtual void DropDown(const CEditorSettings& editor) {}  // opens that of the focused cell first
};
