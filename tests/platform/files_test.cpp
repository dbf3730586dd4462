/*
 * Checks which file names may be opened for which origin of the name, and what WriteWholeFile does
 * to a file that is already there. The tests on writing work on real files in the temporary folder
 * and remove them at the end.
 */
#include <gtest/gtest.h>

#include <sddl.h>

#include "platform/bytes/streams.h"
#include "platform/bytes/text_origin.h"

TEST(Files, OfADesignLieOnThisMachine) {
    const std::pair<const wchar_t*, bool> cases[] = {
        {L"C:\\skins\\a.skin", true},
        {L"a.skin", true},
        {L"\\\\?\\C:\\skins\\a.skin", true},
        {L"\\\\server\\share\\a.skin", false},
        {L"//server/share/a.skin", false},
        {L"\\/server/share/a.skin", false},
        {L"\\\\?\\UNC\\server\\share\\a.skin", false},
        {L"\\??\\UNC\\server\\share\\a.skin", false},
        {L"\\\\.\\UNC\\server\\share\\a.skin", false},
        {L"\\\\?\\GLOBALROOT\\Device\\Mup\\server\\share\\a.skin", false},
        {L"file://server/share/a.skin", false},
        {L"", false},
    };
    // The flag in the table counts for Design alone: Host may open each of these names, even the
    // empty one, and Data none of them.
    for (const auto& [name, isHere] : cases) {
        SCOPED_TRACE(name);
        EXPECT_EQ(MayOpen(name, TextOrigin::Design), isHere);
        EXPECT_TRUE(MayOpen(name, TextOrigin::Host));
        EXPECT_FALSE(MayOpen(name, TextOrigin::Data));
    }
}

TEST(Files, AreReadByThoseAloneWhoMightReadTheOnesBefore) {
    wchar_t folder[MAX_PATH], path[MAX_PATH];
    GetTempPathW(MAX_PATH, folder);
    // With 0 as its number the call also creates the file, so WriteWholeFile meets an existing one
    // with rights of its own.
    GetTempFileNameW(folder, L"own", 0, path);
    PSECURITY_DESCRIPTOR rights = nullptr;
    ASSERT_TRUE(
        ConvertStringSecurityDescriptorToSecurityDescriptorW(L"D:P(A;;FA;;;BA)", SDDL_REVISION_1, &rights, nullptr));
    // The list is protected from inheritance and names administrators alone, so an entry for
    // everybody could come only from the write.
    ASSERT_TRUE(SetFileSecurityW(path, DACL_SECURITY_INFORMATION, rights));
    LocalFree(rights);
    EXPECT_TRUE(WriteWholeFile(path, std::vector<BYTE>{1, 2, 3}));

    BYTE now[1000];
    DWORD size = 0;
    LPWSTR text = nullptr;
    ASSERT_TRUE(GetFileSecurityW(path, DACL_SECURITY_INFORMATION, now, sizeof(now), &size));
    ASSERT_TRUE(ConvertSecurityDescriptorToStringSecurityDescriptorW(now, SDDL_REVISION_1, DACL_SECURITY_INFORMATION,
                                                                     &text, nullptr));
    // WD stands for everybody in this notation.
    EXPECT_EQ(std::wstring(text).find(L";;;WD)"), std::wstring::npos) << "everybody may";
    LocalFree(text);
    DeleteFileW(path);
}

TEST(Files, ThatMayNotBeWrittenKeepTheirPlace) {
    wchar_t folder[MAX_PATH], path[MAX_PATH];
    GetTempPathW(MAX_PATH, folder);
    GetTempFileNameW(folder, L"own", 0, path);
    EXPECT_TRUE(WriteWholeFile(path, std::vector<BYTE>{1, 2, 3}));
    SetFileAttributesW(path, FILE_ATTRIBUTE_READONLY);
    EXPECT_FALSE(WriteWholeFile(path, std::vector<BYTE>{4}));
    EXPECT_EQ(ReadWholeFile(path), (std::vector<BYTE>{1, 2, 3}));
    SetFileAttributesW(path, FILE_ATTRIBUTE_NORMAL);
    DeleteFileW(path);

    // The name is free again after the deletion, so a folder can take it. Removing the folder
    // later succeeds only if it is still there and empty.
    CreateDirectoryW(path, nullptr);
    EXPECT_FALSE(WriteWholeFile(path, std::vector<BYTE>{4}));
    EXPECT_TRUE(RemoveDirectoryW(path));
}
