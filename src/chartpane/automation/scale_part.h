// What hosts hold of a time scale: a level, an inside zoom or its format. They may hold it longer than the chart has
// it; it then answers with a failure.
#pragma once

#include <memory>

#include "model/automation/list_link.h"
#include "platform/com/automation_object.h"
#include "platform/com/member_value.h"
#include "platform/com/property.h"
#include "timescale/scale/time_scale.h"

namespace COM {

// The way from the objects of a time scale to it.
struct ScaleLink {
    std::shared_ptr<CListLink> list;  // none for an object that a host made by itself
    CViewTimeScaleLevels* scale = nullptr;
};

template <class Dual, class Part>
class CScalePart : public CAutomationObject<Dual> {
public:
    CScalePart() = default;
    CScalePart(ScaleLink link, const std::shared_ptr<Part>& part) : m_link(std::move(link)), m_part(part) {}

protected:
    enum Refreshing { Nothing, Scale };

    // For use in what is handed to `Read` and `Change`.
    Part& Get() const { return *m_part.lock(); }
    CViewTimeScaleLevels& TimeScale() const { return *m_link.scale; }
    const ScaleLink& Link() const { return m_link; }

    template <class Out, class Reading>
    HRESULT Read(Out* out, Reading read) {
        if (!out) return E_POINTER;
        return Call([&] { Answer(out, read()); });
    }
    template <class Changing>
    HRESULT Change(Refreshing refresh, Changing change) {
        return Call([&] {
            change();
            if (refresh == Scale) TimeScale().Changed();
        });
    }

private:
    template <class Body>
    HRESULT Call(Body body) {
        const std::shared_ptr<Part> part = m_part.lock();
        if (!part || !m_link.list) return E_POINTER;
        return m_link.list->Call([&](IListView&) { return Guarded(body); });
    }

    ScaleLink m_link;
    std::weak_ptr<Part> m_part;
};

}  // namespace COM
