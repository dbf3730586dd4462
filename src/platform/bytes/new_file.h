// A file that takes the place of an older one only when it is whole.
#pragma once

#include <windows.h>

#include <span>
#include <string>

// Until then it stands beside the other, which a failure or a full disk leaves as it was. Whoever may not read the
// older one can't read the new one either.
class CNewFile {
public:
    explicit CNewFile(std::wstring path);
    ~CNewFile();
    CNewFile(const CNewFile&) = delete;
    CNewFile& operator=(const CNewFile&) = delete;

    explicit operator bool() const { return m_isSound; }  // false from the first failure on
    void Write(std::span<const BYTE> bytes);
    // Nothing can be written afterwards. False where anything failed since the file was made.
    bool TakePlace();

private:
    std::wstring m_path;
    std::wstring m_written;  // where it stands until it takes its place
    HANDLE m_file = INVALID_HANDLE_VALUE;
    bool m_isSound = false;
};
