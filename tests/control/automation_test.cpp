/*
 * Calls the control late bound through IDispatch, the way scripts do: Get looks up the name of a
 * member and invokes it as a property.
 */
#include <gtest/gtest.h>

#include "control/host.h"

namespace {

// As a script calls it: arguments stand from the last to the first.
HRESULT Get(IDispatch& object, const wchar_t* member, std::vector<VARIANT> arguments, CVariant& result) {
    DISPPARAMS given = {arguments.data(), nullptr, static_cast<UINT>(arguments.size()), 0};
    DISPID id;
    LPOLESTR name = const_cast<LPOLESTR>(member);
    EXPECT_EQ(object.GetIDsOfNames(IID_NULL, &name, 1, 0, &id), S_OK);
    return object.Invoke(id, IID_NULL, 0, DISPATCH_PROPERTYGET, &given, result.Out(), nullptr, nullptr);
}

// The result points into the given value, which must outlive the call; what the control writes
// arrives there.
VARIANT VariableOf(const CVariant& value) {
    VARIANT variable;
    variable.vt = VT_BYREF | VT_VARIANT;
    variable.pvarVal = const_cast<VARIANT*>(&value.Get());
    return variable;
}

}  // namespace

TEST(Automation, FillsTheVariablesThatScriptsPassForNumbers) {
    CHost host;
    host.Activate();
    const CVariant column(5), part, x(10), y(3000);
    CVariant item;
    const std::vector<VARIANT> arguments = {VariableOf(part), VariableOf(column), y.Get(), x.Get()};
    EXPECT_EQ(Get(*host.control.Get(), L"ItemFromPoint", arguments, item), S_OK);
    EXPECT_EQ(column.Get().lVal, -1);
    // An empty variable takes on the type of the number that is written into it.
    EXPECT_EQ(part.Type(), VT_I4);
}

TEST(Automation, PassesNoArgumentsOnToNothing) {
    CHost host;
    CVariant source;
    // The property takes no argument and its value is empty, so there is nothing that the 1 could
    // be passed on to.
    EXPECT_EQ(Get(*host.control.Get(), L"DataSource", {CVariant(1).Get()}, source), DISP_E_NOTACOLLECTION);
}
