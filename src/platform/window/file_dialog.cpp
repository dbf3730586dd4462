#include "platform/window/file_dialog.h"

#include <commdlg.h>

#include "platform/com/host_call.h"

namespace {

// The dialog takes the whole program along to the folder that the user opens.
class CKeepFolder {
public:
    CKeepFolder() { m_folder.resize(GetCurrentDirectoryW(static_cast<DWORD>(m_folder.size()), m_folder.data())); }
    ~CKeepFolder() { SetCurrentDirectoryW(m_folder.c_str()); }
    CKeepFolder(const CKeepFolder&) = delete;
    CKeepFolder& operator=(const CKeepFolder&) = delete;

private:
    std::wstring m_folder = std::wstring(1 << 15, L'\0');
};

}  // namespace

std::vector<std::wstring> AskForFiles(HWND owner, const FileQuestion& question) {
    const CKeepFolder folder;
    std::wstring names(1 << 20, L'\0');  // room for thousands of long ones
    OPENFILENAMEW dialog = {};
    dialog.lStructSize = sizeof(dialog);
    dialog.hwndOwner = owner;
    dialog.lpstrFilter = question.filter;
    dialog.lpstrFile = names.data();
    dialog.nMaxFile = static_cast<DWORD>(names.size());
    dialog.lpstrTitle = question.title;
    dialog.Flags = OFN_EXPLORER | OFN_PATHMUSTEXIST | OFN_FILEMUSTEXIST | OFN_HIDEREADONLY |
                   (question.severalFiles ? OFN_ALLOWMULTISELECT : 0);
    bool isChosen = false;
    CallLoop([&] { isChosen = GetOpenFileNameW(&dialog); });
    if (!isChosen) return {};

    // A single one comes whole; of several the folder comes first.
    const std::wstring first = names.c_str();
    std::vector<std::wstring> files;
    for (const wchar_t* name = names.c_str() + first.size() + 1; *name; name += wcslen(name) + 1) {
        files.push_back(first + (first.ends_with(L'\\') ? L"" : L"\\") + name);
    }
    if (files.empty()) files.push_back(first);
    return files;
}
