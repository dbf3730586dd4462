// The notes of the chart as hosts know them: `Chart.Notes`.
#pragma once

#include "bars/automation/note.h"

namespace COM {

class CNotes final : public CAutomationObject<INotes> {
public:
    CNotes() = default;
    CNotes(std::shared_ptr<CListLink> link, ::CNotes& notes) : m_link(std::move(link)), m_notes(&notes) {}

    ComPtr<INote> ObjectOf(const ::CNote* note) const;  // Nothing for none

    // A number below the count is a place in the order of the IDs. Nothing where no note is.
    STDMETHODIMP get_Item(VARIANT id, INote** note) override;
    STDMETHODIMP get_Count(long* count) override;
    // The key is a date, or that of a bar of the item. Nothing where there is no such item or bar.
    STDMETHODIMP Add(VARIANT id, VARIANT item, VARIANT key, BSTR text, INote** note) override;
    STDMETHODIMP Remove(VARIANT id) override;
    STDMETHODIMP Clear() override;
    STDMETHODIMP get_ClipTo(NotesClipToEnum* clipTo) override;
    STDMETHODIMP put_ClipTo(NotesClipToEnum clipTo) override;
    STDMETHODIMP get__NewEnum(IUnknown** notes) override;

private:
    template <class Body>
    HRESULT Call(Body body);
    template <class Out, class Reading>
    HRESULT Read(Out* out, Reading read);

    const std::shared_ptr<CListLink> m_link = std::make_shared<CListLink>();
    ::CNotes* const m_notes = nullptr;
};

}  // namespace COM
