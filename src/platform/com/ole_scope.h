// Dragging between programs needs more of COM than hosts have to start: it is there until the scope ends.
#pragma once

#include <windows.h>
#include <ole2.h>

class COleScope {
public:
    COleScope() : m_result(OleInitialize(nullptr)) {}
    ~COleScope() {
        if (SUCCEEDED(m_result)) OleUninitialize();
    }
    COleScope(const COleScope&) = delete;
    COleScope& operator=(const COleScope&) = delete;

    HRESULT Result() const { return m_result; }

private:
    HRESULT m_result;
};
