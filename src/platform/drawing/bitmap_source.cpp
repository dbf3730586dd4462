#include "platform/drawing/bitmap_source.h"

namespace {

// The system calls back when a thread ends, and for all threads when the module goes.
class CContexts {
public:
    CContexts() : m_slot(FlsAlloc(Delete)) {}
    ~CContexts() { FlsFree(m_slot); }

    HDC OfThisThread() const {
        if (void* known = FlsGetValue(m_slot)) return static_cast<HDC>(known);
        HDC dc = CreateCompatibleDC(nullptr);
        FlsSetValue(m_slot, dc);
        return dc;
    }

private:
    static void WINAPI Delete(void* dc) {
        if (dc) DeleteDC(static_cast<HDC>(dc));
    }

    DWORD m_slot;
};

}  // namespace

CBitmapSource::CBitmapSource(HBITMAP bitmap) {
    static const CContexts contexts;
    m_dc = contexts.OfThisThread();
    m_before = SelectObject(m_dc, bitmap);
}
