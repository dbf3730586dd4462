/*
 * Calls an automation object through Invoke, as a script does, with a small list class behind it
 * whose members record or refuse the call. One test passes variables by reference and looks at
 * what comes back in them, and the other gives an argument to a property that takes none.
 */
#include "platform/com/automation_object.h"

#include <gtest/gtest.h>
#include <olectl.h>

#include "typelib/not_implemented.h"

namespace {

class CList final : public CAutomationObject<ITrovel, NotImplementedITrovel> {
public:
    STDMETHODIMP get_ItemFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* column, HitTestInfoEnum* part,
                                   HITEM* item) override {
        calls++;
        *column += x;
        *part = ovHTCellIcon;
        *item = y;
        // The same code is used for an argument of the wrong type, so Invoke has to tell a
        // member's own failure from that.
        return y < 0 ? DISP_E_TYPEMISMATCH : S_OK;
    }
    STDMETHODIMP get_Font(IFontDisp** font) override {
        *font = nullptr;
        return S_OK;
    }
    int calls = 0;
};

}  // namespace

TEST(AutomationObject, FillsTheVariablesThatScriptsPassForNumbers) {
    auto list = MakeObject<CList>();
    CVariant column(5), part;
    const auto call = [&](long y) {
        // Holds part, column, y and x. The first two refer to the variants above, so results land
        // in them, and part is filled although it starts out empty.
        VARIANT arguments[4] = {};  // the last one first
        arguments[0].vt = arguments[1].vt = VT_BYREF | VT_VARIANT;
        arguments[0].pvarVal = const_cast<VARIANT*>(&part.Get());
        arguments[1].pvarVal = const_cast<VARIANT*>(&column.Get());
        arguments[2] = CVariant(y).Get();
        arguments[3] = CVariant(10).Get();
        DISPPARAMS given = {arguments, nullptr, 4, 0};
        CVariant item;
        DISPID member;
        LPOLESTR name = const_cast<LPOLESTR>(L"ItemFromPoint");
        EXPECT_EQ(list->GetIDsOfNames(IID_NULL, &name, 1, 0, &member), S_OK);
        return list->Invoke(member, IID_NULL, 0, DISPATCH_PROPERTYGET, &given, item.Out(), nullptr, nullptr);
    };
    EXPECT_EQ(call(20), S_OK);
    // The 5 that went in plus the x of 10.
    EXPECT_EQ(column.Get().lVal, 15);
    EXPECT_EQ(part.Get().lVal, ovHTCellIcon);

    // A failure of the member itself isn't taken for arguments that don't fit.
    EXPECT_EQ(call(-1), DISP_E_EXCEPTION);
    // The failed call ran once and wasn't tried again with converted arguments.
    EXPECT_EQ(list->calls, 2);
}

TEST(AutomationObject, PassesNoArgumentsOnToNothing) {
    // The getter takes no argument, so this one is meant for the default member of the object
    // returned. The getter succeeds with a null font, which leaves nothing to pass it to.
    VARIANT argument = CVariant(1).Get();
    DISPPARAMS given = {&argument, nullptr, 1, 0};
    CVariant font;
    EXPECT_EQ(MakeObject<CList>()->Invoke(DISPID_FONT, IID_NULL, 0, DISPATCH_PROPERTYGET, &given, font.Out(), nullptr,
                                          nullptr),
              DISP_E_NOTACOLLECTION);
}
