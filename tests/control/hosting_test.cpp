/*
 * Puts a second instance of the control into a cell of the first as its editor, and tests what
 * happens when the inner one closes, raises events or paints. CEditedByList makes the class known
 * to COM, builds one column with one row and opens the editor; the tests then reach the inner
 * control through Inner and handle messages before they look at the outcome. The painting test
 * replaces the window procedure of the inner control, which reports back through the two globals
 * painted and takes.
 */
#include <gtest/gtest.h>

#include <functional>

#include "control/host.h"
#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"

namespace {

constexpr DISPID UserEditorOleEvent = 108;

// A list whose cell is being edited by another one.
class CEditedByList : public CHost {
public:
    CEditedByList() {
        ComPtr<IClassFactory> factory;
        Check(Export<LPFNGETCLASSOBJECT>("DllGetClassObject")(CLSID_Trovel, IID_PPV_ARGS(factory.GetAddressOf())));
        // COM now finds the class in this process without a registry entry, which the list needs
        // when it creates the editor from the CLSID given below. One registration serves repeated
        // creations.
        Check(CoRegisterClassObject(CLSID_Trovel, factory.Get(), CLSCTX_INPROC_SERVER, REGCLS_MULTIPLEUSE, &m_class));
        ComPtr<IColumns> columns;
        ComPtr<IColumn> column;
        ComPtr<IItems> items;
        CVariant added;
        HITEM item;
        control->get_Columns(&columns);
        columns->Add(CBstr(L"Who").Get(), added.Out());
        // The new column comes back as a plain IDispatch in the variant and has to be asked for
        // IColumn.
        added.Get().pdispVal->QueryInterface(IID_PPV_ARGS(&column));
        column->get_Editor(&editor);
        editor->UserEditor(CBstr(L"{C2B1D944-C3A9-4EF8-A604-BDDA4C493182}").Get(), nullptr);
        editor->put_EditType(UserEditorType);
        control->get_Items(&items);
        items->AddItem(CVariant(L"Old").Get(), &item);
        Activate(OLEIVERB_UIACTIVATE);
        Open();
    }
    // Runs before editor is released and before ~CHost, so this registration can't supply another
    // inner control while the host is being taken down.
    ~CEditedByList() { CoRevokeClassObject(m_class); }

    void Open() {
        HandleMessages();
        // Windows gives the same number to whoever registers the same text, so test and module
        // agree without a shared constant. SendMessageW returns after the message was handled, so
        // IsEditing can be asked right away.
        SendMessageW(ControlWindow(), RegisterWindowMessageW(L"WM_EDITOPEN"), 0, 0);
    }
    // Takes what is queued and returns when the queue is empty; it doesn't wait for later
    // messages.
    static void HandleMessages() {
        MSG message;
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
    }
    bool IsEditing() {
        long window = 0;
        control->get_Editing(&window);
        return window != 0;
    }
    // Null if there is no editor object at the moment or if it lacks the interface.
    template <class Interface>
    ComPtr<Interface> Inner() {
        ComPtr<IDispatch> object;
        ComPtr<Interface> found;
        editor->get_UserEditorObject(&object);
        if (object) object.As(&found);
        return found;
    }

    ComPtr<IEditor> editor;

private:
    DWORD m_class = 0;
};

}  // namespace

TEST(UserEditor, EndsWithTheWindowOfItsControlAndOpensAgain) {
    CEditedByList list;
    ASSERT_TRUE(list.IsEditing());
    list.Inner<IOleInPlaceObject>()->InPlaceDeactivate();
    // Whatever the deactivation has posted is handled before the list is asked.
    CEditedByList::HandleMessages();
    EXPECT_FALSE(list.IsEditing());
    list.Open();
    EXPECT_TRUE(list.IsEditing());
}

TEST(UserEditor, LetsHostsDoAnythingInAnEventOfItsControl) {
    // Each deed runs inside the handler, so the list and its inner control still have calls on the
    // stack that must survive it.
    const std::function<void(CEditedByList&)> deeds[] = {
        [](CEditedByList& list) { list.editor->UserEditor(nullptr, nullptr); },
        [](CEditedByList& list) { list.editor->put_EditType(SpinType); },
        [](CEditedByList& list) { list.Inner<IOleInPlaceObject>()->InPlaceDeactivate(); },
        [](CEditedByList& list) {
            ComPtr<IItems> items;
            list.control->get_Items(&items);
            items->RemoveAllItems();
        },
        [](CEditedByList& list) {
            list.As<IOleObject>()->Close(OLECLOSE_NOSAVE);
            list.As<IOleObject>()->SetClientSite(nullptr);
            // Drops the reference of the host, so ~CHost later runs with a null control.
            list.control.Reset();
        },
    };
    for (const auto& deed : deeds) {
        SCOPED_TRACE(&deed - deeds);
        CEditedByList list;
        int told = 0;
        const auto sink = list.Listen([&](DISPID event, DISPPARAMS&) {
            // The count goes up before the deed runs, so events that the deed itself raises find 1
            // and don't start it again.
            if (event == UserEditorOleEvent && told++ == 0) deed(list);
        });
        ComPtr<IColumns> columns;
        list.Inner<ITrovel>()->get_Columns(&columns);
        CVariant added;
        // Makes the inner control raise an event, which the list passes on. The test holds the
        // columns in a pointer of its own, so they outlast a deed that ends the control.
        columns->Add(CBstr(L"Name").Get(), added.Out());
        CEditedByList::HandleMessages();
        EXPECT_GT(told, 0);
    }
}

namespace {

// What a control that paints closed cells knows of one.
struct ClosedCell {
    // lParam is the address of such a record, so the order and types of the fields must stay. The
    // rectangle works both ways: what the painter cuts off is its own, the rest is left to the
    // list.
    HDC dc;
    RECT rect;
    VARIANT value;
};
std::wstring painted;
long takes;  // pixels at the left

LRESULT CALLBACK PaintCells(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != RegisterWindowMessageW(L"OV_USEREDITORPAINTINPLACE")) {
        // The stored value may be a handle instead of an address, so it has to go through
        // CallWindowProcW and not be called directly.
        return CallWindowProcW(reinterpret_cast<WNDPROC>(GetPropW(window, L"before")), window, message, wParam, lParam);
    }
    auto& cell = *reinterpret_cast<ClosedCell*>(lParam);
    painted += VariantToText(cell.value) + L";";
    RECT rect = cell.rect;
    // With a left edge of 10 and takes at 5, both become 15: the brush fills 10 to 15 and the list
    // gets the cell from 15 on. At 0 the whole cell is filled and the rectangle stays.
    if (takes) rect.right = cell.rect.left += takes;
    SetDCBrushColor(cell.dc, RGB(1, 2, 3));
    FillRect(cell.dc, &rect, static_cast<HBRUSH>(GetStockObject(DC_BRUSH)));
    return 1;
}

}  // namespace

TEST(UserEditor, LetsItsControlPaintTheClosedCells) {
    CEditedByList list;
    // The constructor has opened the editor, and a cell is painted as a closed one only after that
    // has ended.
    list.control->EditClose();
    ComPtr<IItems> items;
    HITEM item;
    list.control->get_Items(&items);
    items->get_ItemByIndex(0, &item);
    items->put_CellEditorVisible(CVariant(item).Get(), CVariant(0).Get(), ovEditorVisible);
    HWND control = nullptr;
    ASSERT_EQ(list.Inner<IOleWindow>()->GetWindow(&control), S_OK);
    // Stored before the procedure is replaced, because PaintCells reads it for the very next
    // message.
    SetPropW(control, L"before", reinterpret_cast<HANDLE>(GetWindowLongPtrW(control, GWLP_WNDPROC)));
    SetWindowLongPtrW(control, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&PaintCells));

    // Counts the pixels in the marker colour of PaintCells within the top left 100 by 60.
    // RDW_UPDATENOW has the painting done before the first pixel is read.
    const auto pixels = [&] {
        RedrawWindow(list.ControlWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
        const HDC dc = GetDC(list.ControlWindow());
        int count = 0;
        for (int y = 0; y < 60; y++) {
            for (int x = 0; x < 100; x++) count += GetPixel(dc, x, y) == RGB(1, 2, 3);
        }
        ReleaseDC(list.ControlWindow(), dc);
        return count;
    };
    const int whole = pixels();
    EXPECT_GT(whole, 0);
    EXPECT_EQ(painted.substr(0, 4), L"Old;");
    takes = 5;
    const int part = pixels();
    EXPECT_GT(part, 0);
    EXPECT_LT(part, whole / 2);
}
