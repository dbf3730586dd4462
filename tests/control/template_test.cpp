/*
 * Runs template text in a hosted control and checks the objects it leaves, when it runs, and how
 * the control is written back as such text. A test starts from its own CHost, sets the site's
 * state before Activate, and then looks at the control through its interfaces. Execute passes on
 * the value of the last expression, whose type tells whether an object came out.
 */
#include <gtest/gtest.h>

#include "control/host.h"
#include "control/ole/object_safety.h"
#include "platform/com/bstr.h"
#include "template/editor/members.h"
#include "template/generator.h"

namespace {

// Starts at -1, so that a call which leaves the count alone can't pass for an empty collection.
long CountColumns(CHost& host) {
    ComPtr<IColumns> columns;
    long count = -1;
    host.control->get_Columns(&columns);
    columns->get_Count(&count);
    return count;
}

// An EXPECT is used because an ASSERT returns without a value and so compiles in void functions
// alone.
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
        // Each round ends the window before it, the first one that of the designer. The count must
        // be 1 in the second round too: columns don't pile up to 2.
        host.As<IOleInPlaceObject>()->InPlaceDeactivate();
        host.Activate();
        EXPECT_EQ(CountColumns(host), 1) << "window " << window;
    }
}

TEST(ControlTemplate, CreatesNoObjectsForStrangers) {
    CHost host;
    const wchar_t text[] = L"CreateObject(`Scripting.Dictionary`)";
    EXPECT_EQ(Execute(host, text).Type(), VT_DISPATCH);
    // The first argument names the bits to change, the second their new values. The refusal is
    // silent: Execute still expects S_OK, and just the result turns from an object to empty.
    host.As<IObjectSafety>()->SetInterfaceSafetyOptions(IID_IDispatch, INTERFACESAFE_FOR_UNTRUSTED_DATA,
                                                        INTERFACESAFE_FOR_UNTRUSTED_DATA);
    EXPECT_EQ(Execute(host, text).Type(), VT_EMPTY);
}

TEST(ControlTemplate, MayKeepTheControlInAVariable) {
    // Were an object of another test still alive, the check at the end would say nothing about
    // this one.
    ASSERT_TRUE(CanUnload());
    {
        CHost host;
        // The control now holds a reference to itself through its own variable. The variable
        // outlasts the call, since the next Execute reads it; the host's end has to break the
        // circle.
        Execute(host, L"Dim control; control = Me");
        EXPECT_EQ(Execute(host, L"control").Type(), VT_DISPATCH);
    }
    EXPECT_TRUE(CanUnload()) << "the control ended with its host";
}

TEST(ControlTemplate, IsWrittenAsItReads) {
    // Tabs nest members as braces do in the text. A value after = is the one at which a member is
    // left out: column B keeps Width 64 and gets no line for it, while A with 100 does.
    constexpr const wchar_t* Members =
        L"BackColor\nHeaderVisible = True\nSortBarCaption\nColumns\n"
        L"\t_NewEnum = Add(`%Caption`)\n\t\tWidth = 64\n\t\tToolTip = `...`\n\t\tAllowSort = True\n\t\tData\n"
        L"Chart\n\tPaneWidth(True)\n\tFirstVisibleDate\n\tUnitWidth = 18\n";
    // Compared letter by letter after the round trip, so it must be in the very form that the
    // generator writes: CRLF, tabs, doubled backticks, and no line end after the last brace.
    constexpr const wchar_t* Text =
        L"BackColor = 255\r\n"
        L"SortBarCaption = `a \"quoted\" ``word``\\r\\nbelow`\r\n"
        L"Columns\r\n{\r\n"
        L"\tAdd(`Tasks ``A```)\r\n\t{\r\n\t\tWidth = 100\r\n\t\tAllowSort = False\r\n\t\tData = [AQI=]\r\n\t}\r\n"
        L"\tAdd(`B`)\r\n}\r\n"
        L"Chart\r\n{\r\n\tPaneWidth(True) = 150\r\n\tFirstVisibleDate = #3/2/2026 00:00:00#\r\n}";
    CHost host;
    host.Activate();
    Execute(host, Text);
    EXPECT_EQ(GenerateTemplate(host.control.Get(), Members), Text);
    // The two columns exist, but with no known member to write, not even an empty block may
    // remain.
    EXPECT_EQ(GenerateTemplate(host.control.Get(), L"Columns\n\tUnknown\nNothing"), L"");
    EXPECT_EQ(GenerateTemplate(nullptr, Members), L"");
}

TEST(TemplateMembers, AreDescribedToWhoeverLooksThemUp) {
    CHost host;
    CTemplateMembers members;
    members.Load(*host.control.Get());
    // An empty list would let the loop below pass without a single check.
    ASSERT_FALSE(members.All().empty());
    for (const TemplateMember& member : members.All()) {
        EXPECT_FALSE(member.description.empty()) << member.classes << L"." << member.name;
    }
}
