/*
 * Offers its members to scripts by name: GetIDsOfNames finds the place in a table, and Invoke
 * checks the number of arguments and calls the function that stands there. Members that play input
 * call Ready first, turn their positions into places on the screen and hand a CInput to Play. Play
 * waits until the input is done, except within a function called by Later: there a thread plays
 * it, so that the control's own loop can go on. That case is marked by m_isLater, and
 * m_quiet.players counts the input still being played.
 */
#include "host/host_object.h"

#include <oleacc.h>

#include <cstdlib>
#include <iterator>

#include "host/check.h"
#include "host/handler_exception.h"
#include "host/output.h"
#include "host/picture.h"
#include "host/property_frame.h"
#include "host/screen_reader.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/host_value.h"

// Invoke lets through both bounds and what lies between them, so a member can count on `least`
// arguments being there.
struct CHostObject::Member {
    const wchar_t* name;
    size_t least;  // arguments
    size_t most;
    CVariant (CHostObject::*call)(const CArguments&);
};

// A member's identifier is its place here, from 1.
const CHostObject::Member CHostObject::kMembers[] = {
    {L"Echo", 0, SIZE_MAX, &CHostObject::Echo},
    {L"Check", 3, 3, &CHostObject::Check},
    {L"Args", 1, 1, &CHostObject::Args},
    {L"ArgCount", 0, 0, &CHostObject::ArgCount},
    {L"Wait", 1, 1, &CHostObject::Wait},
    {L"Later", 2, 2, &CHostObject::Later},
    {L"Run", 1, 1, &CHostObject::Run},
    {L"Shot", 1, 2, &CHostObject::Shot},
    {L"Pixel", 2, 2, &CHostObject::Pixel},
    {L"Picture", 0, 1, &CHostObject::Picture},
    {L"Click", 2, 3, &CHostObject::Click},
    {L"Drag", 4, 5, &CHostObject::Drag},
    {L"Move", 2, 2, &CHostObject::Move},
    {L"Wheel", 3, 3, &CHostObject::Wheel},
    {L"Type", 1, 1, &CHostObject::Type},
    {L"Read", 0, 0, &CHostObject::Read},
    {L"ReadAt", 2, 2, &CHostObject::ReadAt},
    {L"Heard", 0, 0, &CHostObject::Heard},
    {L"SelectPart", 1, 2, &CHostObject::SelectPart},
    {L"PressPart", 1, 1, &CHostObject::PressPart},
    {L"Resize", 2, 3, &CHostObject::Resize},
    {L"Place", 3, 3, &CHostObject::Place},
    {L"NewControl", 0, 0, &CHostObject::NewControl},
    {L"Properties", 0, 0, &CHostObject::Properties},
    {L"Country", 1, 1, &CHostObject::Country},
    {L"Deactivate", 0, 0, &CHostObject::Deactivate},
    {L"Activate", 0, 0, &CHostObject::Activate},
    {L"Raise", 0, 0, &CHostObject::Raise},
    {L"Caught", 0, 0, &CHostObject::Caught},
};

STDMETHODIMP CHostObject::GetTypeInfoCount(UINT* count) {
    if (!count) return E_POINTER;
    *count = 0;
    return S_OK;
}

STDMETHODIMP CHostObject::GetIDsOfNames(REFIID, LPOLESTR* names, UINT count, LCID, DISPID* ids) {
    // Further names would be those of named arguments, which no member has.
    if (count != 1) return DISP_E_UNKNOWNNAME;
    for (const Member& member : kMembers) {
        if (_wcsicmp(member.name, names[0]) == 0) {
            // "Echo" gives 1 and "Check" 2. Zero stays free, since Automation uses it for an
            // object's default member; Invoke turns it down.
            ids[0] = static_cast<DISPID>(&member - kMembers) + 1;
            return S_OK;
        }
    }
    return DISP_E_UNKNOWNNAME;
}

STDMETHODIMP CHostObject::Invoke(DISPID id, REFIID, LCID, WORD, DISPPARAMS* passed, VARIANT* result,
                                 EXCEPINFO* exception, UINT*) {
    if (id < 1 || id > static_cast<DISPID>(std::size(kMembers))) return DISP_E_MEMBERNOTFOUND;
    const Member& member = kMembers[id - 1];
    CArguments arguments(*passed);
    if (arguments.Count() < member.least || arguments.Count() > member.most) return DISP_E_BADPARAMCOUNT;
    HRESULT code = Guarded([&] {
        // The result is handed over after the member has returned, so one that throws leaves the
        // caller's variable alone. Detach gives the value's ownership to the caller.
        CVariant value = (this->*member.call)(arguments);
        if (result) *result = value.Detach();
    });
    if (SUCCEEDED(code) || !exception) return code;
    ComPtr<IErrorInfo> information;
    // Takes the thread's error object and clears it. Without one, the bare code has to do; with
    // one, DISP_E_EXCEPTION tells the script engine to read the description.
    if (GetErrorInfo(0, &information) != S_OK) return code;
    *exception = {};
    exception->scode = code;
    information->GetDescription(&exception->bstrDescription);
    // The caller frees the strings in EXCEPINFO, so this one must not be freed here.
    exception->bstrSource = CBstr(L"Host").Detach();
    return DISP_E_EXCEPTION;
}

CVariant CHostObject::Echo(const CArguments& values) {
    std::wstring line;
    for (size_t i = 0; i < values.Count(); ++i) line += (i ? L" " : L"") + TextOf(values[i]);
    Print(STD_OUTPUT_HANDLE, line);
    return {};
}

// Goes on after a difference, and isn't silenced by "On Error Resume Next".
CVariant CHostObject::Check(const CArguments& arguments) {
    auto difference = DifferenceOf(arguments[1], arguments[2]);
    if (difference) m_onFailedCheck(arguments.Text(0) + L": " + *difference);
    return {};
}

CVariant CHostObject::Args(const CArguments& index) {
    size_t wanted = static_cast<size_t>(index.Number(0));
    // Counted from 0: with two arguments, 2 is already out of range.
    if (wanted >= m_arguments.size()) throw ComError(DISP_E_BADINDEX, L"There is no such argument");
    return CVariant(m_arguments[wanted]);
}

CVariant CHostObject::ArgCount(const CArguments&) { return CVariant(static_cast<long>(m_arguments.size())); }

CVariant CHostObject::Wait(const CArguments& milliseconds) {
    m_loop.HandleFor(static_cast<DWORD>(milliseconds.Number(0)));
    return {};
}

// Calls a function of the script after a while, also when the control waits for the user in a loop of its own, as a
// drop-down does. Input that the function plays is for that loop: it returns at once.
CVariant CHostObject::Later(const CArguments& arguments) {
    CallLater(static_cast<DWORD>(arguments.Number(0)), arguments.Text(1));
    return {};
}

void CHostObject::CallLater(DWORD milliseconds, const std::wstring& name) {
    // Holds the name by value, since CallLater returns long before the timer calls.
    const auto call = [this, milliseconds, name] {
        // What is being played may open the loop that the function is for.
        if (m_quiet.players) return CallLater(milliseconds, name);
        // The former value is put back rather than false, as one later call may run inside another
        // that handles messages.
        const bool before = std::exchange(m_isLater, true);
        m_call(name);
        m_isLater = before;
    };
    // A list doesn't move its elements, so a call that puts itself off can add a timer while its
    // own is still running.
    m_timers.emplace_back(call).Start(milliseconds);
}

CVariant CHostObject::Run(const CArguments& path) {
    m_run(path.Text(0));
    return {};
}

void CHostObject::Play(const CInput& input) {
    if (m_isLater) {
        // Waiting here would hold up the loop that the input is for. The new player takes over the
        // one before it and lets it finish, which keeps the input in order. It also leaves
        // m_player empty: assigning to a running jthread would stop it.
        m_player = input.Start(m_quiet, std::move(m_player));
    } else {
        input.Play(m_loop, m_quiet);
    }
}

HWND CHostObject::Dialog() const {
    // A disabled main window is the sign of a modal dialog. The active window is this thread's, so
    // it can be null while another program is in front.
    return IsWindowEnabled(m_controls.Main().GetWindow()) ? nullptr : GetActiveWindow();
}

CControlWindow& CHostObject::ControlIn(const CArguments& arguments, size_t index) {
    // An index past the end is allowed, so members with an optional control needn't count their
    // arguments. A value that is no object gives the main control too.
    if (index >= arguments.Count()) return m_controls.Main();
    const CHostValue given(arguments[index]);
    return given->vt == VT_DISPATCH ? m_controls.Find(given->pdispVal) : m_controls.Main();
}

HWND CHostObject::Ready(CControlWindow& window) {
    // In a later call input stays in the queue for the control's own loop.
    const auto handleWaiting = [this] { m_isLater ? m_loop.HandleAllButInput() : m_loop.HandleWaiting(); };
    if (Dialog()) {
        handleWaiting();
        // Asked again, since the dialog may have closed while the messages were handled. If it is
        // still there, it takes the place of whatever window was asked for.
        if (const HWND dialog = Dialog()) return dialog;
    }
    window.TakeFocus();
    handleWaiting();
    return window.GetWindow();
}

POINT CHostObject::OnScreen(const CArguments& arguments, size_t first) {
    POINT position = {arguments.Number(first), arguments.Number(first + 1)};
    // Counts from the dialog or else from the main control, also when a member is given another
    // control. With the inside's corner at (100, 200), (5, 7) becomes (105, 207).
    ClientToScreen(Dialog() ? Dialog() : m_controls.Main().Inside(), &position);
    return position;
}

void CHostObject::Press(POINT position, const CInput& input) {
    // Unsigned, so the difference stays right when the tick count starts again from zero.
    DWORD since = GetTickCount() - m_lastPressTime;
    bool isNear = std::abs(position.x - m_lastPress.x) <= GetSystemMetrics(SM_CXDOUBLECLK) &&
                  std::abs(position.y - m_lastPress.y) <= GetSystemMetrics(SM_CYDOUBLECLK);
    // With a double-click time of 500 and 200 passed, this waits 301 milliseconds, just past the
    // limit. A press further away can't make a double click and needs no wait.
    if (isNear && since <= GetDoubleClickTime()) m_loop.HandleFor(GetDoubleClickTime() - since + 1);
    Play(input);
    m_lastPress = position;
    // Taken anew, because playing the input may have lasted a while.
    m_lastPressTime = GetTickCount();
}

CVariant CHostObject::Shot(const CArguments& pathAndControl) {
    SavePicture(Ready(ControlIn(pathAndControl, 1)), pathAndControl.Text(0));
    return {};
}

CVariant CHostObject::Picture(const CArguments& control) { return CVariant(PictureSum(Ready(ControlIn(control, 0)))); }

CVariant CHostObject::Country(const CArguments& name) {
    m_settings.UseThoseOf(name.Text(0));
    return {};
}

CVariant CHostObject::Pixel(const CArguments& position) {
    HWND window = Ready();
    POINT place = OnScreen(position, 0);
    // The picture is that of the whole form or dialog, while the position may count from the
    // control's own window within it.
    ScreenToClient(window, &place);
    return CVariant(static_cast<long>(PixelAt(window, place)));
}

CVariant CHostObject::Click(const CArguments& arguments) {
    Ready();
    // Only after Ready: a dialog that closes there changes what positions count from.
    POINT position = OnScreen(arguments, 0);
    Press(position, CInput().Click(position, MouseMannerOf(arguments.Text(2))));
    return {};
}

CVariant CHostObject::Drag(const CArguments& arguments) {
    Ready();
    POINT from = OnScreen(arguments, 0);
    // The start is what Press compares and remembers, as that is where the button goes down.
    Press(from, CInput().Drag(from, OnScreen(arguments, 2), MouseMannerOf(arguments.Text(4))));
    return {};
}

CVariant CHostObject::Move(const CArguments& position) {
    Ready();
    Play(CInput().MoveTo(OnScreen(position, 0)));
    return {};
}

CVariant CHostObject::Wheel(const CArguments& arguments) {
    Ready();
    Play(CInput().Wheel(OnScreen(arguments, 0), arguments.Number(2)));
    return {};
}

CVariant CHostObject::Type(const CArguments& keys) {
    auto strokes = KeyStrokesOf(keys.Text(0));
    Ready();
    Play(CInput().Type(strokes));
    return {};
}

// What has dropped down from the control stands in a window of its own.
HWND CHostObject::WindowToRead() {
    const HWND popup = FindWindowW(L"Kimbaret.Trovel.PopupWindow", nullptr);
    // Ready is passed over here, as it could move the focus away from what has dropped down.
    if (popup && IsWindowVisible(popup)) return GetWindow(popup, GW_CHILD);
    Ready();
    return m_controls.Main().Inside();
}

CVariant CHostObject::Read(const CArguments&) { return CVariant(::ReadAloud(WindowToRead())); }

CVariant CHostObject::ReadAt(const CArguments& position) {
    Ready();
    // The colons pick the free function; without them the name would mean this member.
    return CVariant(::ReadAt(OnScreen(position, 0)));
}

CVariant CHostObject::Heard(const CArguments&) {
    Ready();
    return CVariant(TakeHeard());
}

CVariant CHostObject::SelectPart(const CArguments& arguments) {
    const long flags = arguments.Count() > 1 ? arguments.Number(1) : SELFLAG_TAKEFOCUS | SELFLAG_TAKESELECTION;
    return CVariant(::SelectPart(WindowToRead(), arguments.Text(0), flags));
}

CVariant CHostObject::PressPart(const CArguments& line) {
    const bool isPressed = ::PressPart(WindowToRead(), line.Text(0));
    // In a later call the messages are left to the loop that is already running.
    if (!m_isLater) m_loop.HandleWaiting();
    return CVariant(isPressed);
}

CVariant CHostObject::Resize(const CArguments& sizeAndControl) {
    ControlIn(sizeAndControl, 2).Resize(sizeAndControl.Number(0), sizeAndControl.Number(1));
    return {};
}

CVariant CHostObject::Place(const CArguments& positionAndControl) {
    // The position is the main control's even if another control is moved, so controls can be
    // placed in relation to the main one.
    ControlIn(positionAndControl, 2).MoveTo(OnScreen(positionAndControl, 0));
    return {};
}

CVariant CHostObject::NewControl(const CArguments&) { return CVariant(m_controls.Add().Automation().Get()); }

CVariant CHostObject::Properties(const CArguments&) {
    ShowPropertyFrame(m_controls.Main().GetWindow(), m_controls.Main().Control());
    return {};
}

CVariant CHostObject::Deactivate(const CArguments&) {
    // Positions count from the form after this, until Activate gives the control a window again.
    m_controls.Main().Deactivate();
    return {};
}

CVariant CHostObject::Activate(const CArguments&) {
    m_controls.Main().Activate();
    return {};
}

CVariant CHostObject::Raise(const CArguments&) {
    RaiseWithHandler();
    return {};
}

CVariant CHostObject::Caught(const CArguments&) { return CVariant(CountOfCaughtExceptions()); }
