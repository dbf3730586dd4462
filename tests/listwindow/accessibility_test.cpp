/*
 * Asks a real list window for its accessibility objects as a screen reader would, through
 * oleacc.dll, and checks names, steps, selection, focus and lifetime. The fixture opens a list and
 * keeps two entry points, the root and its child for the rows, from which tests reach single rows
 * as further objects. Events take the opposite way: a hook records the name of the object that an
 * event points to. They arrive while messages are pumped, so a test acts first and then calls
 * Take.
 */
#include "listwindow/accessibility/list_tree.h"

#include <gtest/gtest.h>

#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/com/bstr.h"
#include "platform/com/variant.h"
#include "platform/libraries.h"
#include "platform/refresh.h"

namespace {

CVariant Child(long number) { return CVariant(number); }

// A failure reads as none, so it can't be taken for an empty name.
std::wstring NameOf(IAccessible& object, long child = CHILDID_SELF) {
    CBstr name;
    return SUCCEEDED(object.get_accName(Child(child), name.Out())) ? name.Text() : L"none";
}

// A list of three rows and two columns, as a program knows it that the system leads there.
struct ScreenReader : testing::Test {
    // Declared before root and rows, so it is destroyed after them and outlasts the objects it
    // helped to get.
    const CSystemLibrary library{L"oleacc.dll"};
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 300, 300, nullptr, nullptr, nullptr, nullptr);
    IListNotifications host;
    CWindowList list{host};
    CListModel& model = list.Model();
    ComPtr<IAccessible> root, rows;

    ScreenReader() {
        CoInitialize(nullptr);
        {
            const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
            model.items.Selection().SetSingleSel(false);
            for (const wchar_t* caption : {L"Task", L"Owner"}) model.columns.NewColumn(caption);
            for (const wchar_t* name : {L"Roof", L"Walls", L"Garden"}) {
                model.items.InsertItem(nullptr)->GetCell(0)->PutValue(CVariant(name));
            }
        }
        list.Open(parent, {0, 0, 200, 180});
        const auto find = library.Find<decltype(&AccessibleObjectFromWindow)>("AccessibleObjectFromWindow");
        // The system sends WM_GETOBJECT to the window for this, so the window's own answer is
        // tested too.
        find(list.GetWindow(), static_cast<DWORD>(OBJID_CLIENT), __uuidof(IAccessible),
             reinterpret_cast<void**>(root.GetAddressOf()));
        rows = Object(*root.Get(), 2);  // behind the header
    }
    // Runs before the members are destroyed, so the window goes while its list still exists.
    ~ScreenReader() override { DestroyWindow(parent); }

    static ComPtr<IAccessible> Object(IAccessible& holder, long child) {
        ComPtr<IDispatch> found;
        ComPtr<IAccessible> object;
        // Without S_OK there is no object for the child and the result is null, which callers must
        // not dereference.
        if (holder.get_accChild(Child(child), &found) == S_OK) found.As(&object);
        return object;
    }
};

// What the system tells screen readers, by the name that each then asks for.
struct CHeardEvents {
    // Static because the system calls OnEvent without a pointer to an instance; two of these at a
    // time would share the text.
    static inline std::wstring heard;
    // An out-of-context hook runs OnEvent on this thread while it fetches messages. The range
    // includes focus, selection and state changes, and the process id keeps other programs out.
    HWINEVENTHOOK hook = SetWinEventHook(EVENT_OBJECT_SHOW, EVENT_OBJECT_NAMECHANGE, nullptr, &OnEvent,
                                         GetCurrentProcessId(), 0, WINEVENT_OUTOFCONTEXT);

    CHeardEvents() { heard.clear(); }
    ~CHeardEvents() { UnhookWinEvent(hook); }

    static void CALLBACK OnEvent(HWINEVENTHOOK, DWORD event, HWND window, LONG object, LONG child, DWORD, DWORD) {
        static const CSystemLibrary library{L"oleacc.dll"};
        const auto find = library.Find<decltype(&AccessibleObjectFromEvent)>("AccessibleObjectFromEvent");
        ComPtr<IAccessible> found;
        CVariant part;
        // Numbers from 0 down name standard parts, such as the window or its client area, and are
        // passed over.
        if (object <= 0 || FAILED(find(window, object, child, &found, part.Out()))) return;
        const wchar_t* word = event == EVENT_OBJECT_FOCUS         ? L"focus "
                              : event == EVENT_OBJECT_SELECTION   ? L"selected "
                              : event == EVENT_OBJECT_STATECHANGE ? L"state "
                                                                  : L"other ";
        heard += word + NameOf(*found.Get()) + L"; ";
    }
    std::wstring Take() {
        MSG message;
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
        return std::exchange(heard, {});
    }
};

}  // namespace

TEST_F(ScreenReader, StepsFromChildToChild) {
    // Start 0 is the rows object itself, whose next step leads to its first child. Past either end
    // the answer is S_FALSE without an object, and 9 lies beyond the last defined direction.
    const struct {
        long direction, start;
        HRESULT result;
        const wchar_t* name;
    } cases[] = {
        {NAVDIR_FIRSTCHILD, 0, S_OK, L"Roof"},   {NAVDIR_LASTCHILD, 0, S_OK, L"Garden"},
        {NAVDIR_NEXT, 0, S_OK, L"Roof"},         {NAVDIR_DOWN, 2, S_OK, L"Garden"},
        {NAVDIR_PREVIOUS, 3, S_OK, L"Walls"},    {NAVDIR_UP, 1, S_FALSE, L""},
        {NAVDIR_NEXT, 3, S_FALSE, L""},          {NAVDIR_FIRSTCHILD, 2, S_FALSE, L""},
        {9, 0, DISP_E_MEMBERNOTFOUND, L""},
    };
    for (const auto& step : cases) {
        SCOPED_TRACE(testing::Message() << "direction " << step.direction << " from " << step.start);
        CVariant end;
        EXPECT_EQ(rows->accNavigate(step.direction, Child(step.start), end.Out()), step.result);
        ComPtr<IAccessible> row;
        if (end.Type() == VT_DISPATCH) end.Get().pdispVal->QueryInterface(row.GetAddressOf());
        EXPECT_EQ(row ? NameOf(*row.Get()) : L"", step.name);
    }
}

TEST_F(ScreenReader, KeepsItsRowUntilThatIsGone) {
    const ComPtr<IAccessible> walls = Object(*rows.Get(), 2);
    // The object follows its item to the new place, while child number 1 means whichever row comes
    // first.
    model.items.SetChildPosition(*model.items.GetItemAt(1), 0);
    EXPECT_EQ(NameOf(*walls.Get()), L"Walls");
    EXPECT_EQ(NameOf(*rows.Get(), 1), L"Walls");

    // This is still Walls: the index of an item doesn't change with its position.
    model.items.RemoveItem(*model.items.GetItemAt(1));
    long count = 0;
    EXPECT_EQ(walls->get_accChildCount(&count), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(rows->get_accChildCount(&count), S_OK);
    EXPECT_EQ(count, 2);
    CBstr name;
    EXPECT_EQ(rows->get_accName(Child(3), name.Out()), E_INVALIDARG);
}

TEST_F(ScreenReader, OutlivesTheWindow) {
    const ComPtr<IAccessible> row = Object(*rows.Get(), 1);
    list.DestroyWindow();
    // References keep the objects alive after the window, so at each level they have to answer
    // with an error instead of reaching for the list.
    for (IAccessible* object : {root.Get(), rows.Get(), row.Get()}) {
        CBstr name;
        CVariant found;
        EXPECT_EQ(object->get_accName(Child(0), name.Out()), CO_E_OBJNOTCONNECTED);
        EXPECT_EQ(object->accHitTest(0, 0, found.Out()), CO_E_OBJNOTCONNECTED);
    }
}

TEST_F(ScreenReader, HearsOfAllThatIsSelected) {
    CVariant selection;
    EXPECT_EQ(rows->get_accSelection(selection.Out()), E_INVALIDARG);
    EXPECT_EQ(rows->accSelect(SELFLAG_TAKESELECTION, Child(3)), S_OK);
    EXPECT_EQ(rows->get_accSelection(selection.Out()), S_OK);
    EXPECT_EQ(selection.Type(), VT_DISPATCH);
    EXPECT_EQ(rows->accSelect(SELFLAG_ADDSELECTION, Child(1)), S_OK);
    EXPECT_EQ(rows->get_accSelection(selection.Out()), S_OK);
    // One selected row came as its own object; several come as an enumerator, which a client tells
    // by the type.
    ASSERT_EQ(selection.Type(), VT_UNKNOWN);
    ComPtr<IEnumVARIANT> all;
    selection.Get().punkVal->QueryInterface(all.GetAddressOf());
    VARIANT found[3] = {};
    ULONG count = 0;
    // Three are asked for and two exist, hence S_FALSE. The third entry stays VT_EMPTY, which
    // VariantClear accepts.
    EXPECT_EQ(all->Next(3, found, &count), S_FALSE);
    EXPECT_EQ(count, 2u);
    for (VARIANT& each : found) VariantClear(&each);
}

TEST_F(ScreenReader, FollowsTheKeyboard) {
    SetForegroundWindow(parent);
    SetFocus(list.GetWindow());
    CHeardEvents events;
    events.Take();
    SendMessageW(list.GetWindow(), WM_KEYDOWN, VK_DOWN, 0);
    const std::wstring heard = events.Take();
    EXPECT_NE(heard.find(L"focus Walls; "), heard.npos) << CBstr(heard).Get();
    EXPECT_NE(heard.find(L"selected Walls; "), heard.npos) << CBstr(heard).Get();
}

TEST_F(ScreenReader, FindsTheFocusInWhatDropsDown) {
    const HWND popUp =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 200, 100, 100, nullptr, nullptr, nullptr, nullptr);
    CWindowList dropped{host};
    dropped.Change(Refresh::Layout).takesFocus = false;
    dropped.Model().columns.NewColumn(L"");
    dropped.Model().items.InsertItem(nullptr)->GetCell(0)->PutValue(CVariant(L"Ines"));
    dropped.Open(popUp, {0, 0, 100, 100});
    SetForegroundWindow(parent);
    SetFocus(list.GetWindow());
    const auto nameOfFocus = [&] {
        ComPtr<IAccessible> holder = root;
        CVariant focus;
        while (holder->get_accFocus(focus.Out()) == S_OK && focus.Type() == VT_DISPATCH) {
            ComPtr<IAccessible> inner;
            focus.Get().pdispVal->QueryInterface(inner.GetAddressOf());
            // An object may name itself as the focus; without this the loop would not end.
            if (NameOf(*inner.Get()) == NameOf(*holder.Get())) break;
            holder = inner;
        }
        return NameOf(*holder.Get(), focus.Type() == VT_I4 ? focus.Get().lVal : CHILDID_SELF);
    };
    // The keyboard focus stays in the outer list from here on, so the answers below depend on what
    // was announced last.
    AnnounceFocus(list);
    EXPECT_EQ(nameOfFocus(), L"Roof");
    AnnounceFocus(dropped);
    EXPECT_EQ(nameOfFocus(), L"Ines");
    // Hiding the window is enough to bring the focus back to the list, without another
    // announcement.
    ShowWindow(popUp, SW_HIDE);
    EXPECT_EQ(nameOfFocus(), L"Roof");
    DestroyWindow(popUp);
}
