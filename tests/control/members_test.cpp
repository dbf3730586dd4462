/*
 * Tests the properties of the control as a form uses them: set, saved to a stream, loaded into
 * another control and compared. Get and Put go through IDispatch with the ids of the property map,
 * so a row added to the map is covered without a new test. Further tests follow the dirty flag
 * that tells a form to save, the font that a new form offers, and the icon window of the designer.
 * The last one switches on the restrictions for untrusted callers and expects files and handles to
 * be refused.
 */
#include <gtest/gtest.h>

#include <objsafe.h>
#include <olectl.h>
// After the streams, which its declarations depend on.
#include <commctrl.h>

#include "control/host.h"
#include "control/ole/object_safety.h"
#include "control/property_map.h"
#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"

namespace {

// The result of Invoke isn't looked at: a property that can't be read leaves the value empty, and
// IsPlain then keeps it out of the comparison.
CVariant Get(ITrovel& control, DISPID property) {
    CVariant value;
    DISPPARAMS none = {};
    control.Invoke(property, IID_NULL, 0, DISPATCH_PROPERTYGET, &none, value.Out(), nullptr, nullptr);
    return value;
}

void Put(ITrovel& control, DISPID property, CVariant value) {
    // A shallow copy that owns nothing; value keeps a text alive until the call is over.
    VARIANT argument = value.Get();
    // IDispatch wants the new value of a property as a named argument with this id, hence the 1
    // for both counts below.
    DISPID put = DISPID_PROPERTYPUT;
    DISPPARAMS arguments = {&argument, &put, 1, 1};
    control.Invoke(property, IID_NULL, 0, DISPATCH_PROPERTYPUT, &arguments, nullptr, nullptr, nullptr);
}

// Objects and empty values have no text to compare; the font and the icons are therefore checked
// on their own.
bool IsPlain(const CVariant& value) {
    return value.Type() != VT_DISPATCH && !value.IsEmpty();
}

ComPtr<IFontDisp> BoldFont() {
    // A currency value counts in ten-thousandths, so 90000 is a size of 9 points.
    FONTDESC bold = {sizeof(bold), const_cast<LPOLESTR>(L"Arial"), {.int64 = 90000}, FW_BOLD};
    ComPtr<IFontDisp> font;
    OleCreateFontIndirect(&bold, IID_PPV_ARGS(&font));
    return font;
}

// Also false if there is no font at all, so a true answer proves that one was handed out.
bool IsFontBold(CHost& host) {
    ComPtr<IFontDisp> held;
    ComPtr<IFont> font;
    BOOL isBold = FALSE;
    host.control->get_Font(&held);
    if (held && SUCCEEDED(held.As(&font))) font->get_Bold(&isBold);
    return isBold;
}

}  // namespace

TEST(Members, AreSavedWithTheForm) {
    CHost saved, loaded;
    for (const PropertyRow& row : PropertyMap()) {
        const CVariant usual = Get(*saved.control.Get(), row.id);
        // Another value of the same kind, which every member of that kind takes.
        if (usual.Type() == VT_BOOL) Put(*saved.control.Get(), row.id, CVariant(!VariantToBool(usual)));
        // Flipping the lowest bit gives a different number right beside the old one: 0 becomes 1,
        // and 5 becomes 4.
        if (usual.Type() == VT_I4) Put(*saved.control.Get(), row.id, CVariant(VariantToLong(usual) ^ 1));
        // The Chinese character would be lost if the text went through a narrow code page on its
        // way to the stream.
        if (usual.Type() == VT_BSTR) Put(*saved.control.Get(), row.id, CVariant(L"another \x4E2D text"));
    }
    ASSERT_EQ(saved.control->put_Font(BoldFont().Get()), S_OK);
    // Starts at -1, so the 0 below must have been written by the control: the icon is the first of
    // its list.
    long place = -1;
    saved.control->ReplaceIcon(CVariant(HandleToLong(LoadIconW(nullptr, IDI_WARNING))), CVariant::Missing(), &place);
    EXPECT_EQ(place, 0);

    ComPtr<IStream> stream;
    CreateStreamOnHGlobal(nullptr, TRUE, &stream);
    ASSERT_EQ(saved.As<IPersistStreamInit>()->Save(stream.Get(), TRUE), S_OK);
    // Saving leaves the position at the end, where Load would find nothing to read.
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    ASSERT_EQ(loaded.As<IPersistStreamInit>()->Load(stream.Get()), S_OK);

    for (const PropertyRow& row : PropertyMap()) {
        // Compared with what the saved control answers now and not with what was put, so a member
        // may adjust a value that it is given.
        const CVariant before = Get(*saved.control.Get(), row.id), after = Get(*loaded.control.Get(), row.id);
        if (IsPlain(before)) {
            EXPECT_EQ(VariantToText(before), VariantToText(after)) << row.name;
        }
    }
    EXPECT_TRUE(IsFontBold(loaded));
    long icons = 0;
    loaded.control->get_TemplateImages(&icons);
    EXPECT_EQ(ImageList_GetImageCount(static_cast<HIMAGELIST>(LongToHandle(icons))), 1);
}

TEST(Members, TakeTheFontOfANewForm) {
    CHost host;
    host.site->font = BoldFont();
    // The site's font isn't taken up when it appears there but when InitNew starts a new form.
    EXPECT_FALSE(IsFontBold(host));
    ASSERT_EQ(host.As<IPersistStreamInit>()->InitNew(), S_OK);
    EXPECT_TRUE(IsFontBold(host));
}

TEST(Members, ShowDesignersTheIconsAndSaveThemWithTheForm) {
    CHost host;
    host.site->isDesigner = true;
    ASSERT_EQ(host.control->put_ShowImageList(VARIANT_TRUE), S_OK);
    const HWND icons = FindWindowW(nullptr, L"Plan1"), list = FindWindowExW(icons, nullptr, L"LISTBOX", nullptr);
    // Showing the window alone changes nothing that a form would save; the icon added next does.
    EXPECT_EQ(host.As<IPersistStreamInit>()->IsDirty(), S_FALSE);
    host.control->ReplaceIcon(CVariant(HandleToLong(LoadIconW(nullptr, IDI_WARNING))), CVariant::Missing(), nullptr);
    EXPECT_EQ(SendMessageW(list, LB_GETCOUNT, 0, 0), 1);
    EXPECT_EQ(host.As<IPersistStreamInit>()->IsDirty(), S_OK);
    host.As<IOleObject>()->SetClientSite(nullptr);
    EXPECT_FALSE(IsWindow(icons)) << "it goes with the form";
}

TEST(Members, AreSavedWithTheFormThatSetsThem) {
    using Put = HRESULT (*)(ITrovel&);
    // The alias hides the helper function Put within this test. The lambdas capture nothing, so
    // they convert to plain function pointers.
    const Put puts[] = {
        [](ITrovel& control) { return control.put_BackColor(255); },
        [](ITrovel& control) { return control.put_Enabled(VARIANT_FALSE); },
        [](ITrovel& control) { return control.put_UseTabKey(VARIANT_FALSE); },
        [](ITrovel& control) { return control.put_FilterInclude(ovItemsWithChilds); },
        [](ITrovel& control) { return control.put_FilterCriteria(CBstr(L"%0 or %1").Get()); },
        [](ITrovel& control) { return control.put_Template(CBstr(L"BackColor = 255").Get()); },
    };
    for (const Put& put : puts) {
        // A new host for each member, so that the dirty flag can come from this one change alone.
        CHost host;
        ASSERT_EQ(host.As<IPersistStreamInit>()->IsDirty(), S_FALSE);
        EXPECT_EQ(put(*host.control.Get()), S_OK);
        EXPECT_EQ(host.As<IPersistStreamInit>()->IsDirty(), S_OK) << &put - puts;
    }
}

TEST(Members, OpenNoFilesForScriptsOfStrangers) {
    CHost host;
    ComPtr<IAppearance> appearance;
    // Fetched before the restrictions are switched on, so they have to reach objects that were
    // handed out earlier, too.
    ASSERT_EQ(host.control->get_VisualAppearance(&appearance), S_OK);
    CVariant column;
    HITEM item = 0;
    // The first flag says which option is meant and the second switches it on; with 0 as the
    // second it would be switched off.
    host.As<IObjectSafety>()->SetInterfaceSafetyOptions(IID_IDispatch, INTERFACESAFE_FOR_UNTRUSTED_CALLER,
                                                        INTERFACESAFE_FOR_UNTRUSTED_CALLER);
    const CBstr name(L"flag");
    const CVariant path(L"examples/icons/flag.ico"), skin(L"examples/skins/button.obn");
    EXPECT_EQ(host.control->Images(CVariant(0x10000)), E_ACCESSDENIED) << "a number may be any address";
    host.control->put_HTMLPicture(name.Get(), path);
    CVariant picture;
    // The picture is read back, because a refusal shows in what the control holds afterwards and
    // not just in the result of the put.
    host.control->get_HTMLPicture(name.Get(), picture.Out());
    EXPECT_EQ(picture.Get().pdispVal, nullptr);

    ComPtr<IColumns> columns;
    ComPtr<IItems> items;
    host.control->get_Columns(&columns);
    host.control->get_Items(&items);
    columns->Add(name.Get(), column.Out());
    items->AddItem(CVariant(L"item"), &item);
    items->put_CellPicture(CVariant(item), CVariant(0), path);
    items->get_CellPicture(CVariant(item), CVariant(0), picture.Out());
    EXPECT_TRUE(picture.IsEmpty());

    // Starts as true, so that the false below must come from Add.
    VARIANT_BOOL isAdded = VARIANT_TRUE;
    appearance->Add(1, skin, &isAdded);
    EXPECT_EQ(isAdded, VARIANT_FALSE);

    // Starts at 1, so the 0 below shows that the refusal also clears the place for the result.
    long address = 1;
    EXPECT_EQ(host.control->get_TemplateImages(&address), E_ACCESSDENIED);
    EXPECT_EQ(address, 0);
}
