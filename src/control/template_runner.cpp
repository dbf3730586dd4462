#include "control/template_runner.h"

#include "platform/com/error.h"
#include "template/object_template.h"

namespace {

// A template may run others, and so itself again: so deep, and so often before the first one ends.
constexpr int MostAtOnce = 5, MostTogether = 10000;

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
    if (m_running == 0) m_runs = 0;
    if (m_running == MostAtOnce || m_runs == MostTogether) return {};
    m_running++;
    m_runs++;
    CObjectTemplate scope({m_safety.IsRestricted(), &m_references});
    scope.Variables().TakeFrom(variables);
    Guarded([&] { scope.Run(Control().Get(), text); });
    m_running--;
    variables.TakeFrom(scope.Variables());
    return scope.Result();
}
