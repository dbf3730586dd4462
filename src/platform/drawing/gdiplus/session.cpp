/*
 * Starts GDI+ with the first session object and shuts it down with the last, counting them under a
 * lock that also guards the token. A token of 0 means that GDI+ isn't running. The encoder lookup
 * asks GDI+ for its codecs and so finds nothing without a running session.
 */
#include "platform/drawing/gdiplus/session.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "platform/text_case.h"

namespace gdiplus {

namespace {

std::mutex sessionLock;
int sessions = 0;
ULONG_PTR token = 0;

// The list reads "*.JPG;*.JPEG;*.JPE".
bool ListsExtension(std::wstring_view list, std::wstring_view extension) {
    while (!list.empty()) {
        std::wstring_view pattern = list.substr(0, list.find(L';'));
        // The last pattern has no semicolon after it, so the step is limited to what is left.
        list.remove_prefix(std::min(list.size(), pattern.size() + 1));
        if (EqualsIgnoringCase(pattern.substr(pattern.rfind(L'.') + 1), extension)) return true;
    }
    return false;
}

}  // namespace

CGDIPlus::CGDIPlus() {
    std::lock_guard lock(sessionLock);
    // The count rises even if the start fails, to match the destructor. Another try comes only
    // once it has dropped back to 0.
    if (sessions++ || token) return;
    Gdiplus::GdiplusStartupInput input;
    if (Gdiplus::GdiplusStartup(&token, &input, nullptr) != Gdiplus::Ok) token = 0;
}

CGDIPlus::~CGDIPlus() {
    std::lock_guard lock(sessionLock);
    if (--sessions || !token) return;
    Gdiplus::GdiplusShutdown(token);
    token = 0;
}

bool CGDIPlus::IsLoaded() {
    std::lock_guard lock(sessionLock);
    return token != 0;
}

std::optional<CLSID> FindEncoder(std::wstring_view extension) {
    // Without a dot rfind gives npos, and npos + 1 is 0: "png", ".png" and "a.png" all end up as
    // "png".
    extension.remove_prefix(extension.rfind(L'.') + 1);
    UINT count = 0, size = 0;
    if (Gdiplus::GetImageEncodersSize(&count, &size) != Gdiplus::Ok || !size) return {};
    // The records and the texts that they point to share one block.
    std::vector<BYTE> block(size);
    auto encoders = reinterpret_cast<Gdiplus::ImageCodecInfo*>(block.data());
    if (Gdiplus::GetImageEncoders(count, size, encoders) != Gdiplus::Ok) return {};
    for (UINT i = 0; i < count; ++i) {
        const wchar_t* list = encoders[i].FilenameExtension;
        if (list && ListsExtension(list, extension)) return encoders[i].Clsid;
    }
    return {};
}

}  // namespace gdiplus
