// Runs one script in the system's script engine and hears of its errors.
#pragma once

#include <activscp.h>

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "platform/com/com_ptr.h"

// Where a script failed, and why.
struct ScriptFailure {
    unsigned long line;  // from 1; 0 when the engine doesn't know
    std::wstring message;
};

class CScriptEngine {
public:
    // `language` is the engine's registered name: "VBScript", "JScript".
    explicit CScriptEngine(const wchar_t* language, std::function<void(const ScriptFailure&)> onFailure);
    ~CScriptEngine();

    // The object is asked for when the script first uses the name.
    void AddObject(const std::wstring& name, std::function<ComPtr<IDispatch>()> find);
    // False when the script failed; the failure has been told then.
    bool Run(const std::wstring& text);
    // Calls a procedure of the script. S_FALSE when it has none of that name.
    HRESULT Call(const std::wstring& name, DISPPARAMS& arguments);

private:
    class CSite;
    struct Named {
        ComPtr<IDispatch> script;
        DISPID id;
    };
    std::optional<Named> FindName(const std::wstring& name) const;  // none that the scripts have declared

    ComPtr<CSite> m_site;
    ComPtr<IActiveScript> m_script;
};
