#include "platform/bytes/text_origin.h"

#include <windows.h>

namespace {

// On a drive, and that one is no server's. Devices and whatever else a name may lead to are not.
bool IsOnThisMachine(const std::wstring& path) {
    constexpr std::wstring_view AsItStands = L"\\\\?\\", Root = L"C:\\";
    std::wstring whole(GetFullPathNameW(path.c_str(), 0, nullptr, nullptr), L'\0');
    whole.resize(GetFullPathNameW(path.c_str(), static_cast<DWORD>(whole.size()), whole.data(), nullptr));
    if (whole.starts_with(AsItStands)) whole.erase(0, AsItStands.size());
    const bool isOnDrive = whole.size() > Root.size() && whole.compare(1, 2, Root.substr(1)) == 0;
    if (!isOnDrive || whole.find_first_of(L"?:", Root.size()) != whole.npos) return false;
    return GetDriveTypeW(whole.substr(0, Root.size()).c_str()) != DRIVE_REMOTE;
}

}  // namespace

bool MayOpen(const std::wstring& path, TextOrigin origin) {
    return origin == TextOrigin::Host || (origin == TextOrigin::Design && IsOnThisMachine(path));
}
