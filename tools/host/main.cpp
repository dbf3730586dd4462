// host.exe [--stay | --picture FILE.png | --read] SCRIPT [ARGUMENT…]: shows the control and lets a script drive it.
//
// --stay leaves the window open when the script has ended, until it is closed; --picture saves it then, and --read
// prints what a screen reader tells of it.
#include <windows.h>

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "host/arguments.h"
#include "host/error_text.h"
#include "host/handler_exception.h"
#include "host/host_object.h"
#include "host/output.h"
#include "host/picture.h"
#include "host/pointer.h"
#include "host/screen_reader.h"
#include "host/script_engine.h"
#include "host/script_file.h"
#include "platform/com/bstr.h"
#include "platform/hosting/control_events.h"

namespace {

struct CommandLine {
    bool stay = false;
    bool read = false;
    std::wstring picture;
    std::wstring script;
    std::vector<std::wstring> arguments;
};

CommandLine CommandLineOf(int count, wchar_t** words) {
    CommandLine line;
    int i = 1;
    for (; i < count && words[i][0] == L'-'; ++i) {
        std::wstring option = words[i];
        if (option == L"--stay") {
            line.stay = true;
        } else if (option == L"--read") {
            line.read = true;
        } else if (option == L"--picture" && i + 1 < count) {
            line.picture = words[++i];
        } else {
            throw ComError(E_INVALIDARG, L"Unknown option " + option);
        }
    }
    if (i == count)
        throw ComError(E_INVALIDARG, L"Use: host [--stay | --picture FILE.png | --read] SCRIPT [ARGUMENT…]");
    line.script = words[i++];
    line.arguments.assign(words + i, words + count);
    return line;
}

// Everything that lives while one script runs.
class CSession final : private IControls {
public:
    explicit CSession(const CommandLine& line)
        : m_file(line.script),
          m_loop([this](MSG& message) { return TakeKey(message); }),
          m_script(LanguageOf(line.script), [this](const ScriptFailure& failure) { Report(failure); }) {
        auto host = MakeObject<CHostObject>(
            static_cast<IControls&>(*this), m_loop, line.arguments,
            [this](const std::wstring& text) {
                Report({0, text});
            },
            [this](const std::wstring& function) { Call(function); },
            [this](const std::wstring& path) { RunAnother(path); });
        m_script.AddObject(L"Host", [host]() -> ComPtr<IDispatch> { return host; });
        m_script.AddObject(L"Trovel", [this] { return Main().Automation(); });
    }
    ~CSession() override {
        if (m_events) m_events->Disconnect();
    }

    // False when anything in the script went wrong.
    bool Run() { return m_script.Run(ReadScript(m_file)) && !m_failed; }
    void Stay() {
        if (!m_windows.empty()) m_loop.HandleAll();
    }
    void Picture(const std::wstring& path) {
        CControlWindow& window = Main();
        window.TakeFocus();  // others may stand before it
        m_loop.HandleWaiting();
        SavePicture(window.GetWindow(), path);
    }
    void Read() {
        const HWND window = Main().Inside();
        m_loop.HandleWaiting();
        Print(STD_OUTPUT_HANDLE, ReadAloud(window));
    }

private:
    CControlWindow& Main() override {
        if (m_windows.empty()) {
            CControlWindow& window = Open();
            m_events = CControlSinkImpl::Connect(window.Control(), [this](const auto& event, DISPPARAMS& values) {
                return OnEvent(event.name, values);
            });
        }
        return *m_windows.front();
    }

    CControlWindow& Add() override {
        Main();  // the first window stays the one that events and input belong to
        return Open();
    }

    CControlWindow& Find(IDispatch* control) override {
        const auto isOf = [&](const auto& window) { return window->Automation().Get() == control; };
        const auto found = std::ranges::find_if(m_windows, isOf);
        return found == m_windows.end() ? Main() : **found;
    }

    CControlWindow& Open() {
        m_windows.push_back(std::make_unique<CControlWindow>());
        return *m_windows.back();
    }

    // The script can't go on below the control's own code, so a failure inside an event ends everything.
    HRESULT OnEvent(const std::wstring& name, DISPPARAMS& values) {
        CReferencedArguments passed(values);
        HRESULT result = m_script.Call(L"Trovel_" + name, passed.Get());
        if (FAILED(result)) {
            if (!m_failed) Report({.message = L"Trovel_" + name + L" failed with " + std::to_wstring(result)});
            TerminateProcess(GetCurrentProcess(), 1);
        }
        result = passed.StoreBack();
        EndHandler();
        return result;
    }
    void Call(const std::wstring& function) {
        DISPPARAMS none = {};
        if (m_script.Call(function, none) != S_OK) TerminateProcess(GetCurrentProcess(), 1);
    }

    void RunAnother(const std::wstring& path) {
        const std::wstring file = std::exchange(m_file, path);
        if (!m_script.Run(ReadScript(path))) TerminateProcess(GetCurrentProcess(), 1);
        m_file = file;
    }

    bool TakeKey(MSG& message) {
        for (const auto& window : m_windows) {
            if (window->TakeKey(message)) return true;
        }
        return false;
    }

    void Report(const ScriptFailure& failure) {
        std::wstring place = failure.line ? L"(" + std::to_wstring(failure.line) + L")" : L"";
        m_failed = true;
        Print(STD_ERROR_HANDLE, m_file + place + L": " + failure.message);
    }

    std::wstring m_file;
    bool m_failed = false;
    CMessageLoop m_loop;
    std::vector<std::unique_ptr<CControlWindow>> m_windows;
    ComPtr<CControlSinkImpl> m_events;
    CScriptEngine m_script;  // goes first: the script holds objects of the controls
};

int Run(const CommandLine& line) {
    // Scripts begin with the mouse beside the control, wherever the one before has left it.
    if (!line.stay) MovePointer({GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)});
    CSession session(line);
    if (!session.Run()) return 1;
    if (!line.picture.empty()) session.Picture(line.picture);
    if (line.read) session.Read();
    if (line.stay) session.Stay();
    return 0;
}

}  // namespace

int wmain(int count, wchar_t** words) {
    OleInitialize(nullptr);
    int result = 1;
    std::wstring about = L"host";
    try {
        CommandLine line = CommandLineOf(count, words);
        about = line.script;
        result = Run(line);
    } catch (const ComError& error) {
        Print(STD_ERROR_HANDLE, about + L": " + TextOfError(error));
    }
    OleUninitialize();
    return result;
}
