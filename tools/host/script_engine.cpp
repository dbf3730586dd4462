/*
 * Hosts an Active Scripting engine: it loads script texts, lends them named objects and calls
 * their procedures. CScriptEngine drives the engine, and the engine calls back into CSite for
 * objects, for errors and when a script starts to run. Failures from both sides go through
 * CSite::Fail, whose count tells Run and Call whether an error has been told already. AddObject
 * must come before the text that uses the name, and Run before a Call to what it declares.
 */
#include "host/script_engine.h"

#include <servprov.h>

#include "host/declared_names.h"
#include "host/error_text.h"
#include "platform/com/bstr.h"
#include "platform/com/object.h"
#include "platform/com/variant.h"

// Frees the texts that a failed call leaves.
class CException {
public:
    ~CException() {
        SysFreeString(m_information.bstrSource);
        SysFreeString(m_information.bstrDescription);
        SysFreeString(m_information.bstrHelpFile);
    }
    EXCEPINFO* Out() { return &m_information; }
    HRESULT Code() const { return m_information.scode; }
    std::wstring Description() {
        // An engine may put off writing the texts until they are wanted; without this call the
        // description could be missing.
        if (m_information.pfnDeferredFillIn) m_information.pfnDeferredFillIn(&m_information);
        return std::wstring(ViewOf(m_information.bstrDescription));
    }

private:
    EXCEPINFO m_information = {};
};

// The engine refuses to create some objects for a site without IServiceProvider.
class CScriptEngine::CSite final : public CComObject<IActiveScriptSite, IActiveScriptSiteWindow, IServiceProvider> {
public:
    explicit CSite(std::function<void(const ScriptFailure&)> onFailure) : m_onFailure(std::move(onFailure)) {}

    void Add(const std::wstring& name, std::function<ComPtr<IDispatch>()> find) { m_objects[name] = std::move(find); }
    void ForgetObjects() { m_objects.clear(); }
    // Counts before it tells, so the count is right even while the callback runs.
    void Fail(const ScriptFailure& failure) {
        ++m_failures;
        m_onFailure(failure);
    }
    int Failures() const { return m_failures; }
    void StartReading() { m_isRunning = false; }  // of another text, which the one that runs wants

    STDMETHODIMP GetLCID(LCID* locale) override {
        *locale = GetUserDefaultLCID();
        return S_OK;
    }
    STDMETHODIMP GetItemInfo(LPCOLESTR name, DWORD wanted, IUnknown** object, ITypeInfo** type) override {
        if (wanted & SCRIPTINFO_ITYPEINFO) *type = nullptr;
        if (!(wanted & SCRIPTINFO_IUNKNOWN)) return TYPE_E_ELEMENTNOTFOUND;
        *object = nullptr;
        auto known = m_objects.find(name);
        if (known == m_objects.end()) return TYPE_E_ELEMENTNOTFOUND;
        // The function may throw, and no C++ exception may pass into the engine: Guarded turns it
        // into a code. Detach hands our reference over to the engine, which releases it.
        HRESULT result = Guarded([&] { *object = known->second().Detach(); });
        if (FAILED(result)) m_reason = ReasonOf(result);
        return result;
    }
    STDMETHODIMP GetDocVersionString(BSTR*) override { return E_NOTIMPL; }
    STDMETHODIMP OnScriptTerminate(const VARIANT*, const EXCEPINFO*) override { return S_OK; }
    STDMETHODIMP OnStateChange(SCRIPTSTATE) override { return S_OK; }
    STDMETHODIMP OnScriptError(IActiveScriptError* error) override {
        return Guarded([&] {
            CException exception;
            DWORD context;
            ULONG line = 0;
            LONG column;
            Check(error->GetExceptionInfo(exception.Out()));
            bool placed = SUCCEEDED(error->GetSourcePosition(&context, &line, &column));
            std::wstring message = exception.Description();
            // The reason from GetItemInfo goes before the engine's own words. Without either, an
            // error before OnEnterScript came from reading the text, a later one from running it.
            if (!m_reason.empty()) {
                message = m_reason;
            } else if (message.empty()) {
                message = m_isRunning ? TextOfCode(exception.Code()) : L"Syntax error";
            }
            // The engine counts lines from 0: its 4 is told as 5, which leaves 0 free for an
            // unknown place.
            Fail({placed ? line + 1 : 0, message});
        });
    }
    STDMETHODIMP OnEnterScript() override {
        m_isRunning = true;
        return S_OK;
    }
    STDMETHODIMP OnLeaveScript() override { return S_OK; }

    STDMETHODIMP GetWindow(HWND* window) override {
        *window = GetActiveWindow();
        return S_OK;
    }
    STDMETHODIMP EnableModeless(BOOL) override { return S_OK; }

    // Having the interface is what counts; no service is offered behind it.
    STDMETHODIMP QueryService(REFGUID, REFIID, void** found) override {
        *found = nullptr;
        return E_NOINTERFACE;
    }

private:
    static std::wstring ReasonOf(HRESULT code) {
        ComPtr<IErrorInfo> information;
        CBstr text;
        // GetErrorInfo takes the error object off the thread, so it can be read once only, and
        // before other COM calls replace it.
        if (GetErrorInfo(0, &information) == S_OK) information->GetDescription(text.Out());
        return text.View().empty() ? TextOfCode(code) : text.Text();
    }

    std::function<void(const ScriptFailure&)> m_onFailure;
    std::map<std::wstring, std::function<ComPtr<IDispatch>()>> m_objects;
    std::wstring m_reason;     // why an object couldn't be made: the engine would only say that its name is unknown
    bool m_isRunning = false;  // before, the engine only reads the text
    int m_failures = 0;
};

CScriptEngine::CScriptEngine(const wchar_t* language, std::function<void(const ScriptFailure&)> onFailure)
    : m_site(MakeObject<CSite>(std::move(onFailure))) {
    CLSID engine;
    Check(CLSIDFromProgID(language, &engine));
    Check(CoCreateInstance(engine, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&m_script)));
    // The site comes first, then InitNew, which the parser needs before it takes any text. A
    // language that isn't registered has thrown above.
    Check(m_script->SetScriptSite(m_site.Get()));
    ComPtr<IActiveScriptParse> parser;
    Check(m_script.As(&parser));
    Check(parser->InitNew());
}

CScriptEngine::~CScriptEngine() {
    // Closed first, the engine runs no more script that could ask for an object after the
    // functions are gone.
    m_script->Close();
    m_site->ForgetObjects();  // what the script made may still hold the site
}

void CScriptEngine::AddObject(const std::wstring& name, std::function<ComPtr<IDispatch>()> find) {
    // The site knows the name before the engine does, so a request for it finds the function at
    // once. Adding a name again replaces its function.
    m_site->Add(name, std::move(find));
    Check(m_script->AddNamedItem(name.c_str(), SCRIPTITEM_ISVISIBLE));
}

bool CScriptEngine::Run(const std::wstring& text) {
    // The scripts of one engine share their global names. A name that is already there stops this
    // text before any of it runs, and the failure gives the line of the new declaration.
    for (const DeclaredName& declared : DeclaredNames(text)) {
        if (!FindName(declared.name)) continue;
        m_site->Fail({declared.line, declared.name + L" is declared in another script too"});
        return false;
    }
    m_site->StartReading();
    ComPtr<IActiveScriptParse> parser;
    Check(m_script.As(&parser));
    // Connected first, the text runs as soon as it has been read, also one that another script runs.
    CException exception;
    HRESULT result = m_script->SetScriptState(SCRIPTSTATE_CONNECTED);
    if (SUCCEEDED(result)) {
        result = parser->ParseScriptText(text.c_str(), nullptr, nullptr, nullptr, 0, 0, SCRIPTTEXT_ISVISIBLE, nullptr,
                                         exception.Out());
    }
    if (FAILED(result) && !m_site->Failures()) m_site->Fail({0, TextOfCode(result)});
    return !m_site->Failures();
}

// A null item name asks for the global names. The id means something only to the dispatch object
// that gave it, so both are returned together. The name is cast because the parameter isn't const;
// it is only read.
std::optional<CScriptEngine::Named> CScriptEngine::FindName(const std::wstring& name) const {
    Named found;
    Check(m_script->GetScriptDispatch(nullptr, &found.script));
    LPOLESTR wanted = const_cast<LPOLESTR>(name.c_str());
    const HRESULT result = found.script->GetIDsOfNames(IID_NULL, &wanted, 1, LOCALE_USER_DEFAULT, &found.id);
    return SUCCEEDED(result) ? std::optional(found) : std::nullopt;
}

// The arguments lie in DISPPARAMS from last to first, and what a function returns is dropped.
// S_FALSE passes SUCCEEDED, so a caller who must know that the procedure exists has to compare.
HRESULT CScriptEngine::Call(const std::wstring& name, DISPPARAMS& arguments) {
    const std::optional<Named> procedure = FindName(name);
    if (!procedure) return S_FALSE;
    CException exception;
    int failures = m_site->Failures();
    HRESULT result = procedure->script->Invoke(procedure->id, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_METHOD,
                                               &arguments, nullptr, exception.Out(), nullptr);
    // The engine may have told the error through the site during Invoke. With 2 failures before
    // and 3 after, nothing is added; with 2 and still 2, it is told here.
    if (FAILED(result) && m_site->Failures() == failures) {
        std::wstring why = exception.Description();
        // DISP_E_EXCEPTION only says that there was an exception; its cause is the code inside.
        // Other results speak for themselves.
        if (why.empty()) why = TextOfCode(result == DISP_E_EXCEPTION ? exception.Code() : result);
        m_site->Fail({0, name + L": " + why});
    }
    return result;
}
