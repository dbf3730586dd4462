// The user's mouse and keys on the list: which of its parts acts on them, and what the host hears of it.
#pragma once

#include <optional>

#include "listwindow/input/cell_press.h"
#include "listwindow/input/edit_request.h"
#include "listwindow/input/row_keys.h"
#include "listwindow/input/row_mouse.h"
#include "listwindow/input/typed_ahead.h"

class CWindowList;
struct IListNotifications;
struct IRowDragging;

class CListInput {
public:
    explicit CListInput(CWindowList& list);

    CEditRequest& Editor() { return m_editor; }
    CCellPress Cells() { return {m_list, m_editor}; }
    CTypingSearch& Search() { return m_keys.Search(); }
    CTypedAhead& TypedAhead() { return m_typedAhead; }
    IRowDragging* dragging = nullptr;  // null where nothing can be dragged

    // What an open editor leaves to the list: the host has been told.
    bool LeadsOn(WPARAM key) const { return m_keys.LeadsOn(key, m_input.KeysOfMessage()); }
    void TakeKey(WPARAM key, CKeyAim aim);
    void TakeCharacter(wchar_t character) { m_keys.OnChar(character, m_input.KeysOfMessage()); }

    // Whoever goes to another program, or answers a question of this one, comes back to what he was writing.
    bool ComesBackFrom(HWND window) const;
    // To that window, from the list or one in it; null: to another program. What lies in the list is the list to the
    // host.
    void TellFocus(HWND window);
    void TellMouse(UINT message, POINT point);  // over an editor that covers the list
    void AwaitRelease();                        // of a press that goes on, whatever covers the list by now
    void EndPress();                            // without a release: the list does nothing more for it
    bool HasEndedPress() const { return m_hasEnded; }
    // After Escape the button is still down: until it goes up, the press begins nothing more.
    void KeepGivenUpPress();
    bool IsGivenUp() const;

    // Held while the host hears what a press brings about, and may let messages through. If the button goes up
    // meanwhile, it does so afterwards: whoever follows the mouse then finds the release.
    class CReleaseLater {
    public:
        explicit CReleaseLater(CWindowList& list);
        ~CReleaseLater();
        CReleaseLater(const CReleaseLater&) = delete;
        CReleaseLater& operator=(const CReleaseLater&) = delete;

    private:
        CWindowList& m_list;
        const CWindowWatch m_window;
    };

    // Whether a press of the primary button over an editor is WM_LBUTTONDOWN or WM_LBUTTONDBLCLK for the host.
    UINT KindOfPress(POINT point);

    // Clicks what lies there now, for somebody without a hand on the mouse and once he has his answer.
    void ClickSoon(POINT point);

    // Nothing for what the system shall have.
    std::optional<LRESULT> OnMessage(UINT message, WPARAM wParam, LPARAM lParam);

private:
    void OnMouse(UINT message, const MousePress& press);
    void OnMove(POINT point);
    void OnLeave();
    void OnButtonDown(const MousePress& press);
    void OnButtonUp(const MousePress& press);
    void Release(const MousePress& press);
    bool EndsClick(MouseButton button, POINT point);
    void OnWheel(const WheelTurn& turn);
    HeldKeys KeysOf(WPARAM wParam) const;  // of a mouse message
    bool GiveToEditor(const MSG& key);
    bool OnKey(UINT message, WPARAM key);  // false: the system shall have it too
    bool ActOnKey(WPARAM key, CKeyAim aim);

    struct Target {
        IMouseTarget* part = nullptr;
        POINT origin = {};  // of its points

        POINT Moved(POINT point) const { return {point.x - origin.x, point.y - origin.y}; }
        template <class Input>
        Input Moved(Input input) const {
            input.point = Moved(input.point);
            return input;
        }
    };
    Target TargetAt(POINT point);
    Target PlaceOf(IMouseTarget* part) const;  // where it stands by now
    // What a button went down on.
    struct Pressed {
        IMouseTarget* part = nullptr;
        std::shared_ptr<IPressAim> aim;
    };
    Pressed AimAt(const MousePress& press);
    void ActOnPress(MousePress press, Pressed pressed);
    void ActLater(const MousePress& press, const Pressed& pressed);
    void TellClick(MouseButton button, POINT point, const Pressed& pressed);

    CWindowList& m_list;
    IListNotifications& m_notifications;
    IInput& m_input;
    CTypedAhead m_typedAhead{m_list};
    CEditRequest m_editor{m_list};
    CRowKeys m_keys{m_list, m_editor};
    CRowMouse m_rows{m_list, m_editor};
    IMouseTarget* m_hovered = nullptr;
    Pressed m_aimed;                        // as a button went down last: both halves of a double click mean it
    Pressed m_pressed;                      // the same, from when hosts have heard of it until the release
    std::optional<MouseButton> m_clicking;  // its release in the client area is a click
    bool m_hasEnded = false;                // the last press, before its release
    bool m_isReleasedLater = false;         // the press that is at work
    std::optional<MousePress> m_release;    // that has come meanwhile
    struct Press {
        POINT point;
        DWORD time;
    };
    std::optional<Press> m_first;  // of a double click, perhaps
    // Where the press was, as long as its target follows the mouse: released elsewhere, it was a drag.
    std::optional<POINT> m_followed;
};
