// The bar types of the chart as hosts know them: `Chart.Bars`.
#pragma once

#include <memory>
#include <vector>

#include "bars/automation/bar.h"
#include "bars/types/view_bars.h"

namespace COM {

class CBars final : public CAutomationObject<IBars> {
public:
    explicit CBars(std::shared_ptr<CViewBars> types = std::make_shared<CViewBars>()) : m_types(std::move(types)) {}

    // A text is a name, a number a place in their order.
    STDMETHODIMP get_Item(VARIANT name, IBar** bar) override;
    STDMETHODIMP get_Count(long* count) override;
    STDMETHODIMP Add(BSTR name, IBar** bar) override;
    STDMETHODIMP Remove(VARIANT name) override;
    STDMETHODIMP Clear() override;
    STDMETHODIMP AddShapeCorner(VARIANT key, VARIANT icon) override;
    STDMETHODIMP RemoveShapeCorner(VARIANT key) override;
    STDMETHODIMP Copy(BSTR name, BSTR newName, IBar** bar) override;
    STDMETHODIMP get__NewEnum(IUnknown** bars) override;

private:
    // The same object for the same type, as long as that is in the chart.
    ComPtr<IBar> ObjectOf(const std::shared_ptr<CViewBar>& type);
    void PaintChart();

    std::shared_ptr<CViewBars> m_types;
    std::vector<ComPtr<CBar>> m_objects;  // those that a host has asked for
};

}  // namespace COM
