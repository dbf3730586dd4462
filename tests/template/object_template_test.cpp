#include "template/object_template.h"

#include <gtest/gtest.h>

#include "platform/com/date.h"
#include "platform/com/safe_array.h"
#include "template/literal.h"
#include "template/recorded_object.h"

namespace {

CVariant RunText(std::wstring_view text, std::wstring& record, const TemplateRights& rights = {}) {
    const auto object = MakeObject<CRecordedObject>(L"Top", record);
    CObjectTemplate scope(rights);
    scope.Run(object.Get(), text);
    return scope.Result();
}

CVariant ValueOf(std::wstring_view text, const TemplateRights& rights = {}) {
    std::wstring record;
    return RunText(L"Dim x; x = " + std::wstring(text), record, rights);
}

}  // namespace

TEST(Template, PathsAreReadAsTheyAreWritten) {
    EXPECT_EQ(ReadQuotedText(L"\"C:\\temp\\\"\"red\"\".png\""), L"C:\\temp\\\"red\".png");
    EXPECT_FALSE(ReadQuotedText(L"C:\\temp"));
}

TEST(Template, DoesWhatItsStatementsSay) {
    struct Case {
        const wchar_t *text, *done;
    };
    const Case cases[] = {
        {L"Width = 5; WIDTH=`a; b' {`\r\n\tWidth(1, `c`) = 2 ' Width = 3; Width = 4",
         L"Top.Width=5; Top.Width=a; b' {; Top.Width 1 c=2; "},
        {L"List.Add(`A`).Width = 1.5", L"Top.List; List.Add A; Added.Width=1.5; "},
        {L"List { `A`, 2; Count\n\n{ Width = 1 } }\nWidth = 2",
         L"Top.List; List.Add A; List.Count; List.Width=1; Top.Width=2; "},
        {L"Child { Child\n{ Width = 1 } Width = 2 } Width = 3 { Width = 4",
         L"Top.Child; Child.Child; Child.Width=1; Child.Width=2; Top.Width=3; Top.Width=4; "},
        {L"{ Width = 1 }", L"Top.Width=1; "},
        {L"Child { Me.Width = 1; Child { Me.Width = 2 } }", L"Top.Child; Top.Width=1; Child.Child; Child.Width=2; "},
        // Variables: of the template, of a block, and none that a member after a point could be taken for.
        {L"Dim a, B , width = 7; a = 1; Child { Dim c; A = 2; c = 3 }; Width(a) = c; Child.Width = a",
         L"Top.Child; Top.Width 2=0; Top.Child; Child.Width=2; "},
        {L"Dim a\na = Child\na { Width = 1 }\nFont = a", L"Top.Child; Child.Width=1; Top.Font=Child; "},
        {L"Dim a; a = 5; Width(1,, a) = 2", L"Top.Width 1 0 5=2; "},
        // What fails is passed over.
        {L"Unknown.Width = 1; Unknown = 2; Broken(Count).Width = 3; Broken { Width = 4 }",
         L"Top.Width=1; Top.Count; Top.Broken 3; Top.Broken; Top.Width=4; "},
        {L"Nothing.Width = 1; Nothing { Width = 2 }", L"Top.Nothing; Top.Nothing; "},
        {L"Width = List.`A`; Width = Broken.Count", L"Top.List; Top.Width=0; Top.Broken; Top.Width=0; "},
        {L"}; Width = }; (; .; =; [; Width(; List.Add(`A\nCount",
         L"Top.Width=0; Top.Width; Top.List; List.Add 0; Top.Count; "},
    };
    for (const Case& test : cases) {
        std::wstring record;
        RunText(test.text, record);
        EXPECT_EQ(record, test.done) << test.text;
    }
}

TEST(Template, ReadsValuesWithTheirTypes) {
    struct Case {
        const wchar_t* text;
        VARTYPE type;
        const wchar_t* value;
    };
    const Case cases[] = {
        {L"100", VT_UI4, L"100"},
        {L"-100", VT_I4, L"-100"},
        {L"+--7", VT_UI4, L"7"},
        {L"0x64", VT_I4, L"100"},
        {L"0xFFFFFFFF", VT_I4, L"-1"},
        {L"0xG", VT_I4, L"0"},
        {L"1.5", VT_R8, L"1.5"},
        {L"-.5", VT_R8, L"-0.5"},
        {L"1.", VT_I4, L"0"},
        {L"99999999999", VT_R8, L"99999999999"},
        {L"\"say \"\"hi\"\"\"", VT_BSTR, L"say \"hi\""},
        {L"`say \"\"hi\"\"`", VT_BSTR, L"say \"\"hi\"\""},
        {L"`a\\r\\nb\\tc\\n`", VT_BSTR, L"a\r\nb\tc\\n"},
        {L"`\u03C8=1`", VT_BSTR, L"\u03C8=1"},
        {L"TRUE", VT_BOOL, L"-1"},
        {L"RGB(255, 1,256)", VT_I4, L"511"},
        {L"rgb(1,2)", VT_I4, L"0"},
        {L"#12/31/1999 23:59:59#", VT_DATE, L"12/31/1999 11:59:59 PM"},
        {L"Count", VT_I4, L"3"},
        {L"[1, `a,b`, [2, Count]]", VT_ARRAY | VT_VARIANT, L"[1,a,b]"},
        {L"[SGk]", VT_ARRAY | VT_UI1, L"[...]"},
        {L"[]", VT_ARRAY | VT_UI1, L"[...]"},
        {L"loadpicture(`none`)", VT_I4, L"0"},
        {L"createobject()", VT_I4, L"0"},
        {L"<1>", VT_I4, L"0"},
        {L"", VT_EMPTY, L""},
    };
    for (const Case& test : cases) {
        const CVariant value = ValueOf(test.text);
        EXPECT_EQ(value.Type(), test.type) << test.text;
        EXPECT_EQ(VariantToText(value), test.value) << test.text;
    }
    EXPECT_NEAR(ValueOf(L"#2/29/2001#").Get().date, CurrentDate(), 1) << "a day that never was is now";
}

TEST(Template, EndsWhereTextsNestWithoutEnd) {
    std::wstring blocks, record;
    for (int i = 0; i < 100000; i++) blocks += L"Child {";
    RunText(blocks + L"Width = 1", record);
    EXPECT_EQ(record.find(L"Width"), record.npos);
    EXPECT_EQ(ValueOf(std::wstring(10000, L'[') + L"," + std::wstring(10000, L']')).Type(), VT_ARRAY | VT_VARIANT);
}

TEST(Template, OfAStrangerCreatesNoObjects) {
    OleInitialize(nullptr);
    const wchar_t text[] = L"CreateObject(`Scripting.Dictionary`)";
    EXPECT_EQ(ValueOf(text).Type(), VT_DISPATCH);
    EXPECT_EQ(ValueOf(text, {.isRestricted = true}).Type(), VT_I4);
    OleUninitialize();
}

TEST(Template, ReachesObjectsByTheNumbersThatWereGivenOut) {
    std::wstring record;
    const auto object = MakeObject<CRecordedObject>(L"Named", record);
    CObjectReferences references;
    const std::wstring name = references.Add(object.Get());
    RunText(name + L".Width = 1; " + name + L" { Width = 2 }; <FFFF>.Width = 3", record, {false, &references});
    EXPECT_EQ(record, L"Named.Width=1; Named.Width=2; Top.Width=3; ");
    references.Clear();
    EXPECT_EQ(references.Find(name), nullptr);
}
