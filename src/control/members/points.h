// The members that say what lies under a point of the control. -1 stands for where the cursor is. On an edge that
// resizes a column the column is -256 less its index.
#pragma once

#include "control/members/members.h"

class CTrovelPoints : public virtual CTrovelMembers {
public:
    STDMETHODIMP get_ItemFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column, HitTestInfoEnum* part,
                                   HITEM* item) override;
    // In the header or the sort bar.
    STDMETHODIMP get_ColumnFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column) override;
    STDMETHODIMP get_AnchorFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, BSTR* anchor) override;
    STDMETHODIMP get_WordFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT_BOOL highlight, VARIANT areas,
                                   BSTR* word) override;
};
