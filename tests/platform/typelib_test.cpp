/*
 * Checks the built type library against what callers of the control rely on. The fixture loads the
 * file anew for each test, and ForEachFunction walks through the functions of one type and lends
 * each description to a callback. One test compares chosen members with a table of ids, kinds and
 * parameters, one looks after default values, and the last reads the names in all the types. A
 * change to a member in the table has to be made there as well.
 */
#include <gtest/gtest.h>

#include <windows.h>
#include <oleauto.h>

#include <filesystem>
#include <functional>

#include "platform/com/com_ptr.h"
#include "platform/module.h"
#include "typelib/ovtrovel.h"

namespace {

// The library lies where the build makes it, beside the tests.
class TypeLibrary : public testing::Test {
protected:
    void SetUp() override {
        // Goes up two levels from the test program, so the program has to lie one folder below the
        // build folder.
        const auto build = std::filesystem::path(ModulePath()).parent_path().parent_path();
        const auto file = build / "src/typelib/typelib/ovtrovel.tlb";
        // REGKIND_NONE loads the library without registering it, so a test run leaves the registry
        // as it was. If loading fails, the test's body doesn't run and never meets an empty
        // library.
        ASSERT_EQ(S_OK, LoadTypeLibEx(file.c_str(), REGKIND_NONE, &library)) << file;
    }

    ComPtr<ITypeLib> library;
};

// Returns nothing because ASSERT_EQ needs a void function. A failed assertion leaves only this
// helper and the caller goes on, so callers that count what they visited also notice a walk cut
// short.
void ForEachFunction(ITypeInfo* type, const std::function<void(const FUNCDESC&)>& visit) {
    TYPEATTR* attributes;
    ASSERT_EQ(S_OK, type->GetTypeAttr(&attributes));
    // Copied first, as the attributes may not be read once they are released.
    const WORD count = attributes->cFuncs;
    type->ReleaseTypeAttr(attributes);
    for (WORD i = 0; i < count; ++i) {
        FUNCDESC* function;
        ASSERT_EQ(S_OK, type->GetFuncDesc(i, &function)) << "function " << i;
        // The description is released right after the visit, so the callback must not keep a
        // pointer into it.
        visit(*function);
        type->ReleaseFuncDesc(function);
    }
}

}  // namespace

TEST_F(TypeLibrary, DescribesEachMemberAsHostsCallIt) {
    struct Case {
        const IID& type;
        const wchar_t* name;
        DISPID id;
        INVOKEKIND kind;
        // The returned value isn't counted: reading _NewEnum has 0 parameters, and reading
        // ItemByIndex only its index.
        int parameters;
        int leftOut;  // how many of them a caller may leave out
    };
    const Case cases[] = {
        {IID_ITrovel, L"PutItems", 0, INVOKE_FUNC, 2, 1},
        {IID_ITrovel, L"Font", -512, INVOKE_PROPERTYPUTREF, 1, 0},
        {IID_ITrovel, L"ScrollPartCaption", 122, INVOKE_PROPERTYPUT, 3, 0},
        {IID_ITrovel, L"ItemFromPoint", 29, INVOKE_PROPERTYGET, 4, 0},
        {IID_IItems, L"ItemByIndex", 0, INVOKE_PROPERTYGET, 1, 0},
        {IID_IItems, L"InsertItem", 2, INVOKE_FUNC, 3, 3},
        {IID_IItems, L"RootItem", 120, INVOKE_PROPERTYGET, 1, 1},
        {IID_IItems, L"CellValue", 210, INVOKE_PROPERTYPUT, 3, 2},
        {IID_IItems, L"_NewEnum", -4, INVOKE_PROPERTYGET, 0, 0},
        {IID_IColumn, L"Def", 40, INVOKE_PROPERTYGET, 1, 0},
        {IID_IChart, L"MarkTimeZone", 113, INVOKE_FUNC, 5, 4},
        {IID_IEditor, L"AddButton", 10, INVOKE_FUNC, 6, 5},
        {IID_IOvDataObject, L"Files", 1745027072, INVOKE_PROPERTYGET, 0, 0},
        {DIID__ITrovelEvents, L"ToolTip", 22, INVOKE_FUNC, 7, 0},
        {DIID__ITrovelEvents, L"Event", 0x8FFF, INVOKE_FUNC, 1, 0},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(testing::Message() << expected.name);
        ComPtr<ITypeInfo> type;
        ASSERT_EQ(S_OK, library->GetTypeInfoOfGuid(expected.type, &type));
        DISPID id = DISPID_UNKNOWN;
        // The cast is there because the call takes names that aren't const.
        ASSERT_EQ(S_OK, type->GetIDsOfNames(const_cast<LPOLESTR*>(&expected.name), 1, &id));
        EXPECT_EQ(expected.id, id);

        // One id can have separate entries for reading, putting and putting by reference, so the
        // kind has to match too. Exactly one entry may remain; 0 would mean that the checks inside
        // never ran.
        int found = 0;
        ForEachFunction(type.Get(), [&](const FUNCDESC& function) {
            if (function.memid != id || function.invkind != expected.kind) return;
            ++found;
            int leftOut = 0;
            for (int i = 0; i < function.cParams; ++i)
                if (function.lprgelemdescParam[i].paramdesc.wParamFlags & PARAMFLAG_FOPT) ++leftOut;
            EXPECT_EQ(expected.parameters, function.cParams);
            EXPECT_EQ(expected.leftOut, leftOut);
        });
        EXPECT_EQ(1, found);
    }
}

// A parameter that is left out reaches the member as its default value, so losing that breaks callers silently.
TEST_F(TypeLibrary, KeepsDefaultValues) {
    ComPtr<ITypeInfo> items;
    ASSERT_EQ(S_OK, library->GetTypeInfoOfGuid(IID_IItems, &items));
    int withDefault = 0;
    ForEachFunction(items.Get(), [&](const FUNCDESC& function) {
        for (int i = 0; i < function.cParams; ++i) {
            const PARAMDESC& parameter = function.lprgelemdescParam[i].paramdesc;
            // Only with this flag does pparamdescex point to a default value, so it must be tested
            // before the pointer is used.
            if (!(parameter.wParamFlags & PARAMFLAG_FHASDEFAULT)) continue;
            ++withDefault;
            EXPECT_EQ(VT_I4, V_VT(&parameter.pparamdescex->varDefaultValue));
            EXPECT_EQ(0, V_I4(&parameter.pparamdescex->varDefaultValue));
        }
    });
    // Without the count the test would also pass if all the defaults were lost, since the loop
    // would then compare nothing.
    EXPECT_EQ(3, withDefault);  // InsertItem, RootItem and SelectedItem
}

TEST_F(TypeLibrary, LoadsEveryType) {
    for (UINT i = 0; i < library->GetTypeInfoCount(); ++i) {
        ComPtr<ITypeInfo> type;
        ASSERT_EQ(S_OK, library->GetTypeInfo(i, &type));
        ForEachFunction(type.Get(), [&](const FUNCDESC& function) {
            // The member's own name comes first and its parameters' names follow, so 16 places are
            // enough for 15 parameters.
            BSTR names[16];
            // Stays 0 if GetNames fails, and then nothing is freed below. The strings it does
            // return belong to the caller.
            UINT count = 0;
            EXPECT_EQ(S_OK, type->GetNames(function.memid, names, 16, &count)) << "type " << i;
            while (count > 0) SysFreeString(names[--count]);
        });
    }
}
