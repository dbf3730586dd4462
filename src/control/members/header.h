// The members for the column header and the sort bar above it.
#pragma once

#include "control/members/members.h"
#include "listwindow/header/header_bar.h"
#include "model/list_model.h"

// Passes the settings of the column header, its floating bar, its level picture and the sort bar
// between the host and the list's header. Each property names what it reads, what it writes and
// how much is refreshed afterwards. The heights of the header and of the sort bar are cut off at
// zero, so -5 is stored as 0, while the column width of the sort bar is stored as given.
class CTrovelHeader : public virtual CTrovelMembers {
public:
    // Showing, hiding or resizing a bar asks for Rows, because the space left for the rows
    // changes; a colour asks only for Paint.
    PROPERTY(VARIANT_BOOL, HeaderVisible, Header().isVisible, Header().isVisible = value, Rows)
    PROPERTY(long, HeaderHeight, Header().height, Header().height = std::max(value, 0L), Rows)
    PROPERTY(VARIANT_BOOL, HeaderSingleLine, Header().isSingleLine, Header().isSingleLine = value, Layout)
    PROPERTY(AppearanceEnum, HeaderAppearance, Header().appearance, Header().appearance = value, Layout)
    PROPERTY(OLE_COLOR, BackColorHeader, Header().backColor, Header().backColor = value, Paint)
    PROPERTY(OLE_COLOR, ForeColorHeader, Header().foreColor, Header().foreColor = value, Paint)

    PROPERTY(VARIANT_BOOL, ColumnsFloatBarVisible, List().Header().FloatBar().IsWanted(),
             List().Header().FloatBar().Want(value), Nothing)
    PROPERTY(SortOrderEnum, ColumnsFloatBarSortOrder, List().Header().FloatBar().GetOrder(),
             List().Header().FloatBar().SetOrder(value), Nothing)

    // Behind the headers that have several levels
    PROPERTY(OLE_COLOR, BackColorLevelHeader, Header().levelBackColor, Header().levelBackColor = value, Paint)
    PROPERTY(IPictureDisp*, PictureLevelHeader, ComPtr<IPictureDisp>(LevelPicture().GetPicture()),
             LevelPicture().SetPicture(value), Paint)
    STDMETHODIMP putref_PictureLevelHeader(IPictureDisp* picture) override { return put_PictureLevelHeader(picture); }
    // Kept in the same object as the picture, so the two can be set in either order.
    PROPERTY(PictureDisplayEnum, PictureDisplayLevelHeader, LevelPicture().GetDisplay(),
             LevelPicture().SetDisplay(value), Paint)

    PROPERTY(VARIANT_BOOL, SortBarVisible, Header().sortBar.isVisible, ShowSortBar(value), Rows)
    PROPERTY(long, SortBarHeight, Header().sortBar.height, Header().sortBar.height = std::max(value, 0L), Rows)
    PROPERTY(long, SortBarColumnWidth, Header().sortBar.columnWidth, Header().sortBar.columnWidth = value, Paint)
    PROPERTY(BSTR, SortBarCaption, Header().sortBar.caption, Header().sortBar.caption = ViewOf(value), Paint)
    PROPERTY(OLE_COLOR, BackColorSortBar, Header().sortBar.backColor, Header().sortBar.backColor = value, Paint)
    PROPERTY(OLE_COLOR, ForeColorSortBar, Header().sortBar.foreColor, Header().sortBar.foreColor = value, Paint)
    PROPERTY(OLE_COLOR, BackColorSortBarCaption, Header().sortBar.captionBackColor,
             Header().sortBar.captionBackColor = value, Paint)

private:
    // A reference, so that the setters above write into the header's own settings and not into a
    // copy.
    HeaderSettings& Header() { return List().Header().settings; }
    CPictureDisplay& LevelPicture() { return List().Header().levelPicture; }
    // Hiding the bar doesn't bring single sorting back: after True and then False, the list still
    // sorts by several columns.
    void ShowSortBar(bool show) {
        Header().sortBar.isVisible = show;
        if (show) List().Model().items.SortKeys().SetSingleSort(false);  // or it would take no columns
    }
};
