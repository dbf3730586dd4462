// An event of a control that the list shows, as the host gets it: with its name, its number and its arguments.
#pragma once

#include <functional>
#include <memory>

#include "platform/com/automation_object.h"
#include "platform/hosting/interface_information.h"
#include "typelib/ovtrovel.h"

namespace COM {

// What is known of one event while it lasts. Afterwards the objects that a host kept are empty.
class COleEventCall {
public:
    COleEventCall() = default;  // of no event
    COleEventCall(const CMethodInformation& event, DISPPARAMS& arguments) : m_event(&event), m_arguments(&arguments) {}

    const CMethodInformation& Event() const { return *m_event; }
    std::optional<size_t> Find(const VARIANT& item) const;  // by its number from 0, or its name
    VARIANT* ValueOf(size_t argument) const;                // null for one that the control left out
    std::wstring ToText() const;

private:
    static const CMethodInformation Nothing;
    const CMethodInformation* m_event = &Nothing;
    DISPPARAMS* m_arguments = nullptr;
};

class COleEvent final : public CAutomationObject<IOleEvent> {
public:
    explicit COleEvent(std::shared_ptr<const COleEventCall> call = std::make_shared<COleEventCall>())
        : m_call(std::move(call)) {}

    STDMETHODIMP get_Param(VARIANT item, IOleEventParam** parameter) override;
    STDMETHODIMP get_Name(BSTR* name) override;
    STDMETHODIMP get_CountParam(long* count) override;
    STDMETHODIMP get_ToString(BSTR* text) override;
    STDMETHODIMP get_ID(long* id) override;

private:
    std::shared_ptr<const COleEventCall> m_call;
};

class COleEventParam final : public CAutomationObject<IOleEventParam> {
public:
    COleEventParam() = default;
    COleEventParam(std::shared_ptr<const COleEventCall> call, size_t argument)
        : m_call(std::move(call)), m_argument(argument) {}

    STDMETHODIMP get_Name(BSTR* name) override;
    STDMETHODIMP get_Value(VARIANT* value) override;
    STDMETHODIMP put_Value(VARIANT value) override;

private:
    std::shared_ptr<const COleEventCall> m_call = std::make_shared<COleEventCall>();
    size_t m_argument = 0;
};

}  // namespace COM

// Has the event told, described by an object that is empty afterwards.
void TellOleEvent(const CMethodInformation& event, DISPPARAMS& arguments, const std::function<void(IDispatch*)>& tell);
