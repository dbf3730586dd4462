// The members by which a host fills the whole list at once: arrays and templates.
#include "control/trovel.h"
#include "exchange/arrays/get_items.h"
#include "exchange/arrays/put_items.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/refresh.h"

HRESULT CTrovel::PutItems(VARIANT* items, VARIANT parent) {
    // A null pointer stands for an empty variant. The temporary lives until the whole call has
    // ended, so the reference to it holds.
    return Call([&] { ::PutItems(m_list, items ? *items : CVariant().Get(), VariantToLong(CHostValue(parent))); });
}

HRESULT CTrovel::GetItems(VARIANT options, VARIANT* result) {
    if (!result) return E_POINTER;
    return Call([&] {
        // Has to stay in scope while the items are read, as it governs how their values come out.
        const CTypedReading typed(m_list.Model().items.captions, m_list.Editing());
        CVariant array = ::GetItems(m_list.Model().items, VariantToLong(CHostValue(options)));
        // Nothing to return: the caller's variant keeps what it held.
        if (array.IsEmpty()) return;
        VariantClear(result);
        *result = array.Detach();
    });
}

HRESULT CTrovel::get_Template(BSTR* text) {
    return Read(text, [&] { return m_template; });
}

HRESULT CTrovel::put_Template(BSTR text) {
    return Call([&] {
        m_template = ViewOf(text);
        m_core.SetDirty(true);
        // Forgets what the earlier text added. With the record empty, the new text can also run
        // when a window is opened later.
        m_design.templateFill = {};
        if (RunsTemplate()) RunOwnTemplate([&] { m_templates.Run(m_template); });
    });
}

bool CTrovel::RunsTemplate() const { return !m_template.empty() && m_list.GetWindow() && !m_core.IsDesignMode(); }

void CTrovel::RunTemplateOnOpening() {
    // What it added for an earlier window is still there, with all that the host has made of it.
    if (!RunsTemplate() || !m_design.templateFill.IsEmpty()) return;
    // Runs without variables from before, unlike a template put while the window is open. The
    // result of Call is dropped, so a faulty template doesn't keep the window from opening.
    Call([&] { RunOwnTemplate([&] { m_templates.RunAlone(m_template); }); });
}

template <class Running>
void CTrovel::RunOwnTemplate(Running run) {
    // Holds back refreshing until the template has ended, so that all it adds is laid out
    // together.
    const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Layout);
    m_design.templateFill.Record(m_list.Model(), run);
}

HRESULT CTrovel::ExecuteTemplate(BSTR text, VARIANT* result) {
    return Call([&] {
        const std::wstring_view name = ViewOf(text);
        const CVariant* variable = m_templates.Variables().Find(name);
        // "me" comes before a variable of that name, and a variable before a template: with x = 5,
        // the text "x" gives 5 and runs nothing.
        const CVariant value = name == L"me" ? CVariant(m_templates.Control().Get())
                               : variable    ? *variable
                                             : m_templates.Run(name);
        // A caller that wants no result still has its template run.
        if (result) Answer(result, value);
    });
}

HRESULT CTrovel::put_TemplateDef(VARIANT value) {
    return Call([&] {
        CTemplateVariables& variables = m_templates.Variables();
        // A waiting variable takes the value as it is, an object too; otherwise the value is
        // turned into text and run.
        if (variables.IsWaiting()) {
            variables.SetNext(CVariant(value));
        } else if (m_list.GetWindow()) {
            const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Layout);
            m_templates.Run(VariantToText(CHostValue(value)));
        }
    });
}
