#include "control/template_runner.h"

#include "platform/com/error.h"
#include "template/object_template.h"

namespace {

// A template may run others, and so itself again.
constexpr int MostAtOnce = 5;

}  // namespace

ComPtr<IDispatch> CTemplateRunner::Control() const {
    ComPtr<IDispatch> control;
    Check(m_control.Controlling()->QueryInterface(IID_PPV_ARGS(control.GetAddressOf())));
    return control;
}

CVariant CTemplateRunner::RunAlone(std::wstring_view text) {
    CTemplateVariables none;
    return Run(text, none);
}

CVariant CTemplateRunner::Run(std::wstring_view text, CTemplateVariables& variables) {
    if (m_running == MostAtOnce) return {};
    m_running++;
    CObjectTemplate scope({m_safety.IsRestricted(), &m_references});
    scope.Variables().TakeFrom(variables);
    Guarded([&] { scope.Run(Control().Get(), text); });
    m_running--;
    variables.TakeFrom(scope.Variables());
    return scope.Result();
}
