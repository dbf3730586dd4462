// The members of Chart for the histogram below the rows.
#pragma once

#include "chartpane/automation/chart_base.h"
#include "chartpane/chart_settings.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/histogram/histogram_settings.h"

namespace COM {

// The settings are read and written in place through Look, while values are asked of the pane's
// histogram.
class CChartHistogram : public virtual CChartBase {
public:
    // Visibility and height refresh the rows, because both change the room that is left for them.
    // A height of -5 is stored as 0. A new view asks for Scale, which also tells the time scale
    // that it has changed before the refresh.
    PROPERTY(VARIANT_BOOL, HistogramVisible, Look().isVisible, Accept(Look().isVisible, value), Rows)
    PROPERTY(long, HistogramHeight, Look().height, Look().height = std::max(value, 0L), Rows)
    PROPERTY(OLE_COLOR, HistogramBackColor, Look().backColor, Look().backColor = value, Paint)
    PROPERTY(HistogramViewEnum, HistogramView, Look().view, Look().view = value, Scale)
    PROPERTY(VARIANT_BOOL, HistogramHeaderVisible, Look().hasHeader, Accept(Look().hasHeader, value), Paint)

    STDMETHODIMP get_HistogramValue(VARIANT date, VARIANT types, VARIANT groups, double* value) override {
        return Read(value, [&] {
            return Pane().Histogram().GetValue(CHostValue(date), CHostValue(types), CHostValue(groups));
        });
    }
    STDMETHODIMP get_HistogramValueFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, double* value) override {
        // The histogram expects pixels of the chart, so the host's point is converted first.
        return Read(value, [&] { return Pane().Histogram().GetValueAt(PointInChart(x, y)); });
    }

private:
    HistogramSettings& Look() const { return Settings().histogram; }
};

}  // namespace COM
