// Prints the control: a print component, which has printer and preview, asks for one page after the other.
#pragma once

#include <memory>

#include "model/automation/list_link.h"
#include "platform/com/object.h"
#include "typelib/ovtrovel.h"

class CPrintJob;
class CListWithChart;

class CPrintPages final : public CComPart<IPrintExt> {
public:
    CPrintPages(CComIdentity& control, CListWithChart& view, CListLink& link)
        : CComPart(control), m_view(view), m_link(link) {}

    // Ends a job that was broken off. Pages aren't counted in advance: the count is -1.
    STDMETHODIMP StartPrint(VARIANT options, long* pageCount) override;
    // Fails where a page can't be drawn, and after the last one: no page is printed blank for it.
    STDMETHODIMP PrintPage(VARIANT options, long dc, long, VARIANT_BOOL* more) override;

private:
    CListWithChart& m_view;
    CListLink& m_link;
    std::shared_ptr<CPrintJob> m_job;
};
