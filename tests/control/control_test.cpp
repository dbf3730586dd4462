/*
 * Drives the control through the COM interfaces that containers, scripts and designers use, with a
 * CHost in the place of the form. A test activates the control only where it needs a window, then
 * asks it, its window or its site what came of that. Saved state passes through a stream from one
 * host to a second one, so that nothing can be left over in the object that loads it. Return codes
 * are compared exactly, because callers choose their next step by them.
 */
#include <gtest/gtest.h>

#include <objsafe.h>
#include <olectl.h>

#include "control/host.h"
#include "model/automation/host_array.h"
#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/icon_list.h"

TEST(Control, LivesInTheWindowOfItsContainer) {
    CHost host;
    EXPECT_EQ(host.ControlWindow(), nullptr);

    host.Activate(OLEIVERB_UIACTIVATE);
    EXPECT_EQ(GetParent(host.ControlWindow()), host.window);
    EXPECT_EQ(GetFocus(), host.ControlWindow());
    long handle = 0;
    host.control->get_hWnd(&handle);
    EXPECT_EQ(LongToHandle(handle), host.ControlWindow());

    // Set while the first window still exists. That window is gone before the next activation, so
    // the new one can learn of it only from the control.
    host.control->put_Enabled(VARIANT_FALSE);
    ASSERT_EQ(host.As<IOleInPlaceObject>()->InPlaceDeactivate(), S_OK);
    EXPECT_EQ(host.ControlWindow(), nullptr);
    host.Activate();
    EXPECT_FALSE(IsWindowEnabled(host.ControlWindow())) << "a new window takes on what was set before";
    host.As<IOleObject>()->Close(OLECLOSE_NOSAVE);
    // The site notes a letter for each step: "iu" for the activation with user interface, "UI" for
    // the deactivation, then "iI" for the plain activation and the closing.
    EXPECT_EQ(host.site->calls, "iuUIiI");
}

// A form knows the control's window alone: after a message it gives the focus to that.
TEST(Control, LetsWhoeverFiltersGoOnAfterAMessageUnlessHeClicksARow) {
    CHost host;
    host.Activate(OLEIVERB_UIACTIVATE);
    host.control->put_FilterBarPromptVisible(VARIANT_TRUE);
    const HWND list = host.ControlWindow();
    // What the calls above have posted is handled before the prompt is looked up.
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
    const HWND prompt = FindWindowExW(list, nullptr, L"Kimbaret.Trovel.FilterPrompt", nullptr);
    ASSERT_TRUE(prompt);
    // Plays a message box: the focus leaves the prompt for no window at all, and only then comes
    // to the form. Going straight from the prompt to the form would tell the prompt of a different
    // successor.
    const auto showMessage = [&] {
        SetFocus(prompt);
        SetFocus(nullptr);
        SetFocus(host.window);
    };
    showMessage();
    SetFocus(list);
    EXPECT_EQ(GetFocus(), prompt);
    showMessage();
    // This time a click on a row comes between, so the list has to keep the focus instead of
    // passing it on to the prompt.
    SendMessageW(list, WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(40, 45));
    SendMessageW(list, WM_LBUTTONUP, 0, MAKELPARAM(40, 45));
    EXPECT_EQ(GetFocus(), list);
}

TEST(Control, MovesToAnotherContainerThatOnlySitesItAnew) {
    CHost host, other;
    host.Activate();
    // Nobody deactivates the control first. It has to leave the old window by itself, which the
    // old site hears as "I".
    host.As<IOleObject>()->SetClientSite(other.site.Get());
    EXPECT_EQ(host.site->calls, "iI");
    host.Activate();
    EXPECT_EQ(GetParent(host.ControlWindow()), other.window);
    // The other host is destroyed first, being declared last, and its window would take the
    // control's window with it. So the control leaves that window here.
    host.As<IOleObject>()->Close(OLECLOSE_NOSAVE);
}

TEST(Control, OffersEveryInterfaceThatContainersUse) {
    CHost host;
    const IID* interfaces[] = {&IID_IDispatch, &IID_IPersist, &IID_IPersistStreamInit, &IID_IPersistStorage,
                               &IID_IOleControl, &IID_IOleObject, &IID_IOleWindow, &IID_IOleInPlaceObject,
                               &IID_IOleInPlaceObjectWindowless, &IID_IOleInPlaceActiveObject, &IID_IViewObject,
                               &IID_IViewObject2, &IID_IViewObjectEx, &IID_IDataObject, &IID_ISupportErrorInfo,
                               &IID_IConnectionPointContainer, &IID_IProvideClassInfo, &IID_IProvideClassInfo2,
                               &IID_ISpecifyPropertyPages, &IID_IPerPropertyBrowsing, &IID_IObjectSafety};
    // COM tells objects apart by their IUnknown: asked for it through whichever interface, one
    // object must give the same pointer. An interface that is missing leaves "same" null and so
    // fails the second check, too.
    ComPtr<IUnknown> identity;
    host.control.As(&identity);
    for (size_t i = 0; i < std::size(interfaces); ++i) {
        ComPtr<IUnknown> found, same;
        EXPECT_EQ(host.control->QueryInterface(*interfaces[i], reinterpret_cast<void**>(found.GetAddressOf())), S_OK)
            << "interface " << i;
        if (found) found.As(&same);
        EXPECT_EQ(same.Get(), identity.Get()) << "interface " << i;
    }
}

TEST(Control, AnswersScriptsByTheNamesOfItsMembers) {
    CHost host;
    // Goes the way of a script engine: first the name to a number, then the number to a value. A
    // name that isn't known returns before Invoke, so that error comes from GetIDsOfNames. No
    // arguments are ever passed.
    auto invoke = [&](const wchar_t* name, VARIANT* result, EXCEPINFO* failure) {
        ComPtr<IDispatch> script = host.As<IDispatch>();
        auto* member = const_cast<LPOLESTR>(name);
        DISPID id = 0;
        DISPPARAMS none = {};
        HRESULT known = script->GetIDsOfNames(IID_NULL, &member, 1, LOCALE_USER_DEFAULT, &id);
        if (FAILED(known)) return known;
        return script->Invoke(id, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_PROPERTYGET, &none, result, failure, nullptr);
    };
    CVariant enabled;
    EXPECT_EQ(invoke(L"eNABLED", enabled.Out(), nullptr), S_OK);
    EXPECT_EQ(enabled.Get().boolVal, VARIANT_TRUE);

    EXCEPINFO failure = {};
    // EventParam needs an index and gets none. TemplateDef is called rightly but fails itself,
    // which Invoke reports as an exception with the real code in scode.
    EXPECT_EQ(invoke(L"EventParam", enabled.Out(), &failure), DISP_E_BADPARAMCOUNT);
    EXPECT_EQ(invoke(L"TemplateDef", enabled.Out(), &failure), DISP_E_EXCEPTION);
    EXPECT_EQ(failure.scode, E_NOTIMPL);
    EXPECT_EQ(invoke(L"Nonsense", enabled.Out(), nullptr), DISP_E_UNKNOWNNAME);
}

TEST(Control, DrawsItselfWhereItHasNoWindow) {
    CHost host;
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_PaneWidth(VARIANT_TRUE, 0);
    SIZEL extent;
    ASSERT_EQ(host.As<IOleObject>()->GetExtent(DVASPECT_CONTENT, &extent), S_OK);
    // Extents are in hundredths of a millimetre, 2540 to the inch, so this is two inches.
    EXPECT_EQ(extent.cx, 5080);

    HDC screen = GetDC(nullptr), dc = CreateCompatibleDC(screen);
    HBITMAP bitmap = CreateCompatibleBitmap(screen, 20, 20);
    SelectObject(dc, bitmap);
    // Covers 5 up to 15 of a bitmap of 20 by 20. The pixel at 10, 10 lies inside and takes the
    // window's colour, the one at 2, 2 lies outside and has to stay black.
    RECTL bounds = {5, 5, 15, 15};
    auto view = host.As<IViewObject>();
    EXPECT_EQ(view->Draw(DVASPECT_CONTENT, -1, nullptr, nullptr, nullptr, dc, &bounds, nullptr, nullptr, 0), S_OK);
    EXPECT_EQ(GetPixel(dc, 10, 10), GetSysColor(COLOR_WINDOW));
    EXPECT_EQ(GetPixel(dc, 2, 2), 0u);
    EXPECT_EQ(view->Draw(DVASPECT_ICON, -1, nullptr, nullptr, nullptr, dc, &bounds, nullptr, nullptr, 0),
              DV_E_DVASPECT);

    FORMATETC format = {CF_METAFILEPICT, nullptr, DVASPECT_CONTENT, -1, TYMED_MFPICT};
    STGMEDIUM medium;
    ASSERT_EQ(host.As<IDataObject>()->GetData(&format, &medium), S_OK);
    // The medium holds a block of global memory with the METAFILEPICT in it, which must be locked
    // to be read and unlocked before it is released.
    auto* picture = static_cast<METAFILEPICT*>(GlobalLock(medium.hMetaFilePict));
    EXPECT_EQ(picture->xExt, 5080);
    // This mode lets the viewport stretch the picture over the whole bitmap. The pixel at 10, 18
    // lay below the bounds of the first drawing, so only the metafile can have painted it.
    SetMapMode(dc, MM_ANISOTROPIC);
    SetViewportExtEx(dc, 20, 20, nullptr);
    PlayMetaFile(dc, picture->hMF);
    EXPECT_EQ(GetPixel(dc, 10, 18), GetSysColor(COLOR_WINDOW));
    GlobalUnlock(medium.hMetaFilePict);
    ReleaseStgMedium(&medium);
    format.tymed = TYMED_HGLOBAL;
    EXPECT_EQ(host.As<IDataObject>()->GetData(&format, &medium), DV_E_TYMED);
    // The context goes first, since a bitmap can't be deleted while it is selected into one.
    DeleteDC(dc);
    DeleteObject(bitmap);
    ReleaseDC(nullptr, screen);
}

TEST(Control, KeepsTheKeysThatItUses) {
    CHost host;
    host.Activate(OLEIVERB_UIACTIVATE);
    auto active = host.As<IOleInPlaceActiveObject>();
    // S_OK means that the control has used the key up. Otherwise the container may treat it as its
    // own, as with Tab when it moves between controls.
    auto takes = [&](WPARAM key) {
        MSG message = {};
        message.hwnd = host.ControlWindow();
        message.message = WM_KEYDOWN;
        message.wParam = key;
        return active->TranslateAccelerator(&message) == S_OK;
    };
    EXPECT_TRUE(takes(VK_DOWN));
    EXPECT_FALSE(takes('C')) << "only with Ctrl";
    EXPECT_FALSE(takes(VK_F5));
    EXPECT_TRUE(takes(VK_TAB));
    host.control->put_UseTabKey(VARIANT_FALSE);
    EXPECT_FALSE(takes(VK_TAB));
}

TEST(Control, LetsAProgramEndWhileACellIsBeingEdited) {
    CHost host;
    ComPtr<IColumns> columns;
    ComPtr<IItems> items;
    HITEM item = 0;
    host.control->get_Columns(&columns);
    host.control->get_Items(&items);
    columns->Add(CBstr(L"Task").Get(), CVariant().Out());
    items->AddItem(CVariant(L"one").Get(), &item);
    ComPtr<IEditor> editor;
    items->get_CellEditor(CVariant(item).Get(), CVariant(0L).Get(), &editor);
    editor->put_EditType(EditType);
    host.Activate(OLEIVERB_UIACTIVATE);
    host.control->Edit(CVariant().Get());
    // Without an open editor, which shows by the focus lying in a child window, the rest would
    // prove nothing.
    ASSERT_TRUE(IsChild(host.ControlWindow(), GetFocus()));

    // The window goes while the editor is open and the program has already been told to end. If
    // closing the editor ran through the queue and took WM_QUIT out, the program would never hear
    // of it.
    PostQuitMessage(7);
    DestroyWindow(host.window);
    MSG message = {};
    // Ends at an empty queue as well, so a lost WM_QUIT fails the test instead of hanging it.
    while (message.message != WM_QUIT && PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) {
    }
    EXPECT_EQ(message.message, WM_QUIT);
    EXPECT_EQ(message.wParam, 7);
}

TEST(Control, ComesBackAsItWasSaved) {
    CHost saved, loaded;
    SIZEL extent = {9000, 7000};
    saved.As<IOleObject>()->SetExtent(DVASPECT_CONTENT, &extent);
    saved.control->put_UseTabKey(VARIANT_FALSE);
    saved.control->put_FilterBarPromptColumns(MakeArray({CVariant(2), CVariant(0)}));
    ComPtr<IStream> stream;
    CreateStreamOnHGlobal(nullptr, TRUE, &stream);
    // TRUE tells the control that it now counts as saved, which is why IsDirty answers S_FALSE
    // afterwards.
    ASSERT_EQ(saved.As<IPersistStreamInit>()->Save(stream.Get(), TRUE), S_OK);
    EXPECT_EQ(saved.As<IPersistStreamInit>()->IsDirty(), S_FALSE);

    // Saving leaves the stream at its end, where a load would find nothing.
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    ASSERT_EQ(loaded.As<IPersistStreamInit>()->Load(stream.Get()), S_OK);
    // Starts with the opposite of what is expected, so a call that sets nothing is noticed.
    VARIANT_BOOL usesTab = VARIANT_TRUE;
    loaded.control->get_UseTabKey(&usesTab);
    EXPECT_EQ(usesTab, VARIANT_FALSE);
    CVariant columns;
    loaded.control->get_FilterBarPromptColumns(columns.Out());
    EXPECT_EQ(VariantToText(columns), L"2,0");
    loaded.As<IOleObject>()->GetExtent(DVASPECT_CONTENT, &extent);
    EXPECT_EQ(extent.cy, 7000);
}

TEST(Control, OpensOlderFormsAndTellsOfDamagedOnes) {
    CHost saved;
    saved.control->put_ColumnAutoResize(VARIANT_FALSE);
    const ComPtr<IStream> stream = StreamOf();
    ASSERT_EQ(saved.As<IPersistStreamInit>()->Save(stream.Get(), TRUE), S_OK);
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    const std::vector<BYTE> whole = ReadStream(stream.Get()).value();
    // An empty icon list written by itself gives the length of the part that the saved form begins
    // with. The extent takes the next 12 bytes.
    CIconList icons;
    const ComPtr<IStream> images = StreamOf();
    icons.WriteStream(images.Get());
    images->Seek({}, STREAM_SEEK_SET, nullptr);
    const size_t afterImages = ReadStream(images.Get())->size(), afterExtent = afterImages + 12;

    // A stream may end where a part ends, but not within one. If the icons take n bytes, then n, n
    // + 12 and the whole length open, while n - 1, n + 2 and n + 13 give a read fault.
    const struct {
        size_t size;
        HRESULT result;
    } cases[] = {{afterImages - 1, STG_E_READFAULT}, {afterImages, S_OK},           {afterImages + 2, STG_E_READFAULT},
                 {afterExtent, S_OK},                {afterExtent + 1, STG_E_READFAULT}, {whole.size(), S_OK}};
    for (const auto& [size, result] : cases) {
        CHost loaded;
        EXPECT_EQ(loaded.As<IPersistStreamInit>()->Load(StreamOf({whole.data(), size}).Get()), result) << size;
        VARIANT_BOOL resizes = VARIANT_FALSE;
        loaded.control->get_ColumnAutoResize(&resizes);
        // Only the whole stream gets as far as the stored FALSE. A shorter one, opened or refused,
        // leaves the TRUE of a new control.
        EXPECT_EQ(resizes, size == whole.size() ? VARIANT_FALSE : VARIANT_TRUE) << size;
    }
}

TEST(Control, TellsDesignersThePageOfAProperty) {
    CHost host;
    auto pages = host.As<IPerPropertyBrowsing>();
    CLSID page;
    // Three answers: a property with a page, one that exists without a page, and a number that
    // belongs to no property.
    EXPECT_EQ(pages->MapPropertyToPage(DISPID_BACKCOLOR, &page), S_OK);
    EXPECT_EQ(pages->MapPropertyToPage(1, &page), PERPROP_E_NOPAGEAVAILABLE);
    EXPECT_EQ(pages->MapPropertyToPage(-9999, &page), E_INVALIDARG);
    CAUUID all;
    ASSERT_EQ(host.As<ISpecifyPropertyPages>()->GetPages(&all), S_OK);
    EXPECT_EQ(all.cElems, 4u);
    // The array is allocated by the control and freed by whoever asked for it.
    CoTaskMemFree(all.pElems);
}
