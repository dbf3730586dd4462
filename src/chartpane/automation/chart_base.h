// What the members of Chart share: the way to the chart, and what a change refreshes. One interface has them all; each
// topic beside this file adds its own, and chart.h lists the topics.
#pragma once

#include <memory>

#include "chartpane/chart_host.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/automation/list_link.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/property.h"
#include "platform/com/variant_text.h"
#include "platform/refresh.h"

namespace COM {

class CChartBase : public CAutomationObject<IChart>, protected CMembers {
public:
    // Without a chart it is the object that a host made by itself: nothing answers there.
    CChartBase() : m_link(std::make_shared<CListLink>()) {}
    CChartBase(std::shared_ptr<CListLink> link, CWindowPane& pane) : m_link(std::move(link)), m_pane(&pane) {}

protected:
    // For use in bodies of `Call`, `Read` and `Change`.
    CWindowPane& Pane() const { return *m_pane; }
    ChartSettings& Settings() const { return Pane().settings; }
    CTimeAxis& Time() const { return Pane().time; }
    const std::shared_ptr<CListLink>& Link() const { return m_link; }

    HRESULT Run(const std::function<HRESULT()>& body) override {
        return m_link->Call([&](IListView&) { return Guarded(body); });
    }
    void Changed(::Refresh refresh) override {
        if (refresh == Scale) Time().scale.Changed();
        if (refresh != Nothing) const CRefreshScope refreshed(Pane().Host().RefreshLock(), refresh);
    }

    // A colour that follows the usual one until it is given another.
    static void SetUnless(OLE_COLOR usual, std::optional<OLE_COLOR>& own, OLE_COLOR colour) {
        own = colour == usual ? std::nullopt : std::optional(colour);
    }

    // A point as hosts name it, in client pixels of the list, or -1 and -1 for the cursor. It becomes one of the chart.
    POINT PointInChart(long x, long y) const;

private:
    std::shared_ptr<CListLink> m_link;
    CWindowPane* m_pane = nullptr;
};

}  // namespace COM
