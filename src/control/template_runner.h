// Runs templates on the control, and keeps their variables from one to the next.
#pragma once

#include "control/ole/object_safety.h"
#include "template/object_references.h"
#include "template/variables.h"

class CTemplateRunner {
public:
    CTemplateRunner(CComIdentity& control, const CObjectSafety& safety) : m_control(control), m_safety(safety) {}

    // The value of the last statement that gave one.
    CVariant Run(std::wstring_view text) { return Run(text, m_variables); }
    CVariant RunAlone(std::wstring_view text);  // without variables from before

    CTemplateVariables& Variables() { return m_variables; }
    CObjectReferences& References() { return m_references; }
    ComPtr<IDispatch> Control() const;

private:
    CVariant Run(std::wstring_view text, CTemplateVariables& variables);

    CComIdentity& m_control;
    const CObjectSafety& m_safety;
    CTemplateVariables m_variables;
    CObjectReferences m_references;
    int m_running = 0;
    int m_runs = 0;  // since the outermost began
};
