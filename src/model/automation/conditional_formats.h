// The conditional formats of the list as hosts know them: `ConditionalFormats` of the control.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "model/automation/conditional_format.h"
#include "model/automation/list_link.h"
#include "model/observers.h"

namespace COM {

// Where two formats set the same, the one with the later key wins.
class CConditionalFormats final : public CAutomationObject<IConditionalFormats>, private IColumnObserver {
public:
    // Without a list it is a collection that nobody shows.
    explicit CConditionalFormats(std::shared_ptr<CListLink> link = {});
    ~CConditionalFormats() override;

    STDMETHODIMP get_Count(long* count) override;
    STDMETHODIMP get_Item(VARIANT key, IConditionalFormat** format) override;
    STDMETHODIMP get__NewEnum(IUnknown** formats) override;
    STDMETHODIMP Add(BSTR expression, VARIANT key, IConditionalFormat** format) override;
    STDMETHODIMP Remove(VARIANT key) override;
    STDMETHODIMP Clear() override;

    void FormatChanged();  // one of them, or which ones there are

private:
    void ColumnAdded() override {}
    void ColumnRemoved(long) override {}
    void ColumnsRenumbered(long removed) override;

    std::shared_ptr<CListLink> m_link;
    std::map<std::wstring, ComPtr<CConditionalFormat>> m_formats;
};

}  // namespace COM
