// What hosts hold of a time scale: a level, an inside zoom or its format. They may hold it longer than the chart has
// it; all but levels then answer with a failure.
#pragma once

#include <memory>

#include "model/automation/list_link.h"
#include "platform/com/automation_object.h"
#include "platform/com/property.h"
#include "platform/refresh.h"
#include "timescale/scale/time_scale.h"

namespace COM {

// The way from the objects of a time scale to it.
struct ScaleLink {
    std::shared_ptr<CListLink> list;  // none for an object that a host made by itself
    CViewTimeScaleLevels* scale = nullptr;
};

template <class Dual, class Part>
class CScalePart : public CAutomationObject<Dual>, protected CMembers {
public:
    CScalePart() = default;
    CScalePart(ScaleLink link, const std::shared_ptr<Part>& part) : m_link(std::move(link)), m_part(part) {}

protected:
    // For use in what is handed to `Read` and `Change`.
    Part& Get() const { return *m_part.lock(); }
    CViewTimeScaleLevels& TimeScale() const { return *m_link.scale; }
    const ScaleLink& Link() const { return m_link; }

private:
    void Changed(::Refresh refresh) override {
        if (refresh == ::Refresh::Scale) TimeScale().Changed();
        IListView* list = m_link.list->List();
        if (list && refresh != ::Refresh::Nothing) const CRefreshScope refreshed(list->RefreshLock(), refresh);
    }
    HRESULT Run(const std::function<HRESULT()>& body) override {
        const std::shared_ptr<Part> part = m_part.lock();
        if (!part || !m_link.list) return E_POINTER;
        return m_link.list->Call([&](IListView&) { return Guarded(body); });
    }

    ScaleLink m_link;
    std::weak_ptr<Part> m_part;
};

}  // namespace COM
