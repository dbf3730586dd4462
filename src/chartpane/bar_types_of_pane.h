// The types of the chart's bars, with those that every chart begins with. Hosts may hold them longer than the chart.
#pragma once

#include <memory>

#include "bars/types/view_bars.h"

struct IChartHost;

class CBarTypesOfPane final : private IBarTypesOwner {
public:
    explicit CBarTypesOfPane(IChartHost& host) : m_host(host) { m_types->AddDefaults(); }
    ~CBarTypesOfPane() override { m_types->Leave(); }
    CBarTypesOfPane(const CBarTypesOfPane&) = delete;
    CBarTypesOfPane& operator=(const CBarTypesOfPane&) = delete;

    CViewBars* operator->() const { return m_types.get(); }
    CViewBars& operator*() const { return *m_types; }
    const std::shared_ptr<CViewBars>& Share() const { return m_types; }

private:
    void BarTypesChanged() override;
    CIcon IconOf(const VARIANT& icon) override;

    IChartHost& m_host;
    std::shared_ptr<CViewBars> m_types = std::make_shared<CViewBars>(static_cast<IBarTypesOwner*>(this));
};
