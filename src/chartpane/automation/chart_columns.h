// The members of Chart for the cells of the list that its rows show.
#pragma once

#include "chartpane/automation/chart_base.h"
#include "chartpane/chart_settings.h"
#include "chartpane/columns/columns_settings.h"
#include "model/automation/font_copy.h"

namespace COM {

class CChartOfColumns : public virtual CChartBase {
public:
    PROPERTY(BSTR, ColumnsFormatLevel, Columns().format, Accept(Columns().format, value), Paint)
    PROPERTY(long, ColumnsTransparent, Columns().transparency, Columns().transparency = value, Paint)
    PROPERTY(IFontDisp*, ColumnsFont, Columns().font, Columns().font = CopyFont(value), Paint)
    STDMETHODIMP putref_ColumnsFont(IFontDisp* font) override {
        return Change(Paint, [&] { Columns().font = font; });
    }

private:
    ColumnsSettings& Columns() const { return Settings().columns; }
};

}  // namespace COM
