// The members of the control that show a plan from the side of its people, in another control.
#pragma once

#include "bars/resources/resource_chart.h"
#include "control/members/members.h"

class CTrovelResources : public virtual CTrovelMembers {
public:
    STDMETHODIMP get_ResHandle(long* handle) override {
        return Read(handle, [&] { return Resources().GetHandle(); });
    }
    // The handle is that of the plan to load, or of the control in which a loaded one was changed.
    STDMETHODIMP PutRes(long handle, PutResEnum type) override {
        return Call([&] {
            CResourceChart* other = CResourceChart::Find(handle);
            if (!other || other == &Resources()) return;
            const ComPtr<IUnknown> holder = other->Holder();
            if (type == ovPutResLoad) Resources().Load(*other);
            if (type == ovPutResSave) other->SaveTo(Resources());
        });
    }

private:
    virtual CResourceChart& Resources() = 0;
};
