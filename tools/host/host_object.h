// `Host` in a script: output, the command line, time, pictures and real input.
#pragma once

#include <functional>
#include <list>
#include <string>
#include <thread>
#include <vector>

#include "host/arguments.h"
#include "host/control_window.h"
#include "host/input.h"
#include "host/message_loop.h"
#include "host/regional_settings.h"
#include "platform/com/object.h"
#include "platform/window/timer.h"

// The controls that a script works with.
struct IControls {
    virtual ~IControls() = default;
    virtual CControlWindow& Main() = 0;  // made when it is first asked for
    virtual CControlWindow& Add() = 0;
    virtual CControlWindow& Find(IDispatch* control) = 0;  // the main one for a stranger
};

class CHostObject final : public CComObject<IDispatch> {
public:
    CHostObject(IControls& controls, CMessageLoop& loop, std::vector<std::wstring> arguments,
                std::function<void(const std::wstring&)> onFailedCheck, std::function<void(const std::wstring&)> call,
                std::function<void(const std::wstring&)> run)
        : m_controls(controls),
          m_loop(loop),
          m_arguments(std::move(arguments)),
          m_onFailedCheck(std::move(onFailedCheck)),
          m_call(std::move(call)),
          m_run(std::move(run)) {}

    STDMETHODIMP GetTypeInfoCount(UINT* count) override;
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR* names, UINT count, LCID, DISPID* ids) override;
    STDMETHODIMP Invoke(DISPID member, REFIID, LCID, WORD, DISPPARAMS* arguments, VARIANT* result, EXCEPINFO* exception,
                        UINT*) override;

private:
    struct Member;
    static const Member kMembers[];

    CVariant Echo(const CArguments& values);
    CVariant Check(const CArguments& caseAndValues);
    CVariant Args(const CArguments& index);
    CVariant ArgCount(const CArguments&);
    CVariant Wait(const CArguments& milliseconds);
    CVariant Later(const CArguments& millisecondsAndName);
    CVariant Run(const CArguments& path);
    CVariant Shot(const CArguments& pathAndControl);
    CVariant Pixel(const CArguments& position);
    CVariant Picture(const CArguments& control);
    CVariant Click(const CArguments& positionAndKeys);
    CVariant Drag(const CArguments& positionsAndKeys);
    CVariant Move(const CArguments& position);
    CVariant Wheel(const CArguments& positionAndNotches);
    CVariant Type(const CArguments& keys);
    CVariant Read(const CArguments&);
    CVariant ReadAt(const CArguments& position);
    CVariant Heard(const CArguments&);
    CVariant SelectPart(const CArguments& lineAndFlags);
    CVariant PressPart(const CArguments& line);
    CVariant Resize(const CArguments& sizeAndControl);
    CVariant Place(const CArguments& positionAndControl);
    CVariant NewControl(const CArguments&);
    CVariant Properties(const CArguments&);
    CVariant Country(const CArguments& name);
    CVariant Deactivate(const CArguments&);
    CVariant Activate(const CArguments&);
    CVariant Raise(const CArguments&);
    CVariant Caught(const CArguments&);

    // The dialog that the control shows, or null. Input, positions and pictures are about it then.
    HWND Dialog() const;
    // That, or the control's window, with nothing left to paint and in front of the others.
    HWND Ready() { return Ready(m_controls.Main()); }
    HWND Ready(CControlWindow& window);
    CControlWindow& ControlIn(const CArguments& arguments, size_t index);  // the main one where none is given
    HWND WindowToRead();
    POINT OnScreen(const CArguments& arguments, size_t first);
    void CallLater(DWORD milliseconds, const std::wstring& name);
    void Play(const CInput& input);
    // Plays input that presses a button there, not so soon after the last time that both make a double click.
    void Press(POINT position, const CInput& input);

    IControls& m_controls;
    CRegionalSettings m_settings;
    CMessageLoop& m_loop;
    std::vector<std::wstring> m_arguments;
    POINT m_lastPress = {-1, -1};
    DWORD m_lastPressTime = 0;
    std::function<void(const std::wstring&)> m_onFailedCheck;
    std::function<void(const std::wstring&)> m_call;  // a function of the script
    std::function<void(const std::wstring&)> m_run;   // another script, by its file
    std::list<CTimer> m_timers;
    CQuiet m_quiet;
    std::jthread m_player;  // of what a later call plays
    bool m_isLater = false;
};
