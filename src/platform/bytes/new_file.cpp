#include "platform/bytes/new_file.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {

// Who may do what with the file; empty where there is none.
std::vector<BYTE> RightsOf(const std::wstring& path) {
    DWORD size = 0;
    GetFileSecurityW(path.c_str(), DACL_SECURITY_INFORMATION, nullptr, 0, &size);
    std::vector<BYTE> rights(size);
    if (!GetFileSecurityW(path.c_str(), DACL_SECURITY_INFORMATION, rights.data(), size, &size)) rights.clear();
    return rights;
}

// A folder, and a file that may not be written, keep their place.
bool MayReplace(const std::wstring& path) {
    const DWORD attributes = GetFileAttributesW(path.c_str());
    return attributes == INVALID_FILE_ATTRIBUTES ||
           !(attributes & (FILE_ATTRIBUTE_DIRECTORY | FILE_ATTRIBUTE_READONLY));
}

}  // namespace

CNewFile::CNewFile(std::wstring path) : m_path(std::move(path)) {
    constexpr int MostAttempts = 1000;
    if (!MayReplace(m_path)) return;
    std::vector<BYTE> rights = RightsOf(m_path);
    SECURITY_ATTRIBUTES security = {sizeof(security), rights.empty() ? nullptr : rights.data(), FALSE};
    for (int number = 1; number <= MostAttempts; ++number) {
        m_written = m_path + L"." + std::to_wstring(number) + L".tmp";
        m_file =
            CreateFileW(m_written.c_str(), GENERIC_WRITE, 0, &security, CREATE_NEW, FILE_ATTRIBUTE_NORMAL, nullptr);
        if (m_file != INVALID_HANDLE_VALUE || GetLastError() != ERROR_FILE_EXISTS) break;
    }
    m_isSound = m_file != INVALID_HANDLE_VALUE;
}

CNewFile::~CNewFile() {
    if (m_file == INVALID_HANDLE_VALUE) return;
    CloseHandle(m_file);
    DeleteFileW(m_written.c_str());
}

void CNewFile::Write(std::span<const BYTE> bytes) {
    constexpr size_t Piece = size_t{64} << 20;
    while (m_isSound && !bytes.empty()) {
        const std::span<const BYTE> piece = bytes.first(std::min(bytes.size(), Piece));
        DWORD written = 0;
        m_isSound = WriteFile(m_file, piece.data(), static_cast<DWORD>(piece.size()), &written, nullptr) &&
                    written == piece.size();
        bytes = bytes.subspan(piece.size());
    }
}

bool CNewFile::TakePlace() {
    if (!m_isSound) return false;
    m_isSound = false;
    const bool isWhole = CloseHandle(std::exchange(m_file, INVALID_HANDLE_VALUE));
    const wchar_t *written = m_written.c_str(), *path = m_path.c_str();
    // The first one keeps the attributes of a file that is there.
    if (isWhole && (ReplaceFileW(path, written, nullptr, REPLACEFILE_IGNORE_MERGE_ERRORS, nullptr, nullptr) ||
                    MoveFileExW(written, path, MOVEFILE_REPLACE_EXISTING))) {
        return true;
    }
    DeleteFileW(m_written.c_str());
    return false;
}
