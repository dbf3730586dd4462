// The members that say what lies under a point of the control. -1 stands for where the cursor is.
#pragma once

#include "control/members/scrolling.h"

class CTrovelPoints : public CTrovelScrolling {
public:
    STDMETHODIMP get_ItemFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column, HitTestInfoEnum* part,
                                   HITEM* item) override;
    // In the header or the sort bar. On an edge that resizes a column it is -256 less the column.
    STDMETHODIMP get_ColumnFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column) override;
    STDMETHODIMP get_AnchorFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, BSTR* anchor) override;
};
