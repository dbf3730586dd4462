#include <gtest/gtest.h>

#include "control/host.h"
#include "control/ole/object_safety.h"
#include "platform/com/bstr.h"

namespace {

long CountColumns(CHost& host) {
    ComPtr<IColumns> columns;
    long count = -1;
    host.control->get_Columns(&columns);
    columns->get_Count(&count);
    return count;
}

CVariant Execute(CHost& host, const wchar_t* text) {
    CVariant result;
    EXPECT_EQ(host.control->ExecuteTemplate(CBstr(text).Get(), result.Out()), S_OK);
    return result;
}

}  // namespace

TEST(ControlTemplate, RunsOnceForEachWindowThatAUserWorksWith) {
    CHost host;
    host.site->isDesigner = true;
    host.control->put_Template(CBstr(L"Columns.Add(`A`)").Get());
    host.Activate();
    EXPECT_EQ(CountColumns(host), 0) << "in a form designer";

    host.site->isDesigner = false;
    for (int window = 1; window <= 2; window++) {
        host.As<IOleInPlaceObject>()->InPlaceDeactivate();
        host.Activate();
        EXPECT_EQ(CountColumns(host), 1) << "window " << window;
    }
}

TEST(ControlTemplate, CreatesNoObjectsForStrangers) {
    CHost host;
    const wchar_t text[] = L"CreateObject(`Scripting.Dictionary`)";
    EXPECT_EQ(Execute(host, text).Type(), VT_DISPATCH);
    host.As<IObjectSafety>()->SetInterfaceSafetyOptions(IID_IDispatch, INTERFACESAFE_FOR_UNTRUSTED_DATA,
                                                        INTERFACESAFE_FOR_UNTRUSTED_DATA);
    EXPECT_EQ(Execute(host, text).Type(), VT_EMPTY);
}

TEST(ControlTemplate, MayKeepTheControlInAVariable) {
    ASSERT_TRUE(CanUnload());
    {
        CHost host;
        Execute(host, L"Dim control; control = Me");
        EXPECT_EQ(Execute(host, L"control").Type(), VT_DISPATCH);
    }
    EXPECT_TRUE(CanUnload()) << "the control ended with its host";
}
