// Owners of GDI objects: each frees or restores what it holds when its scope ends.
#pragma once

#include <windows.h>

#include <optional>
#include <span>
#include <utility>

// A font, brush, pen, bitmap or region that is deleted with its owner.
template <class Handle>
class CGdiObject {
public:
    CGdiObject() = default;
    explicit CGdiObject(Handle handle) : m_handle(handle) {}
    CGdiObject(CGdiObject&& other) noexcept : m_handle(other.Detach()) {}
    ~CGdiObject() { Reset(); }

    CGdiObject& operator=(CGdiObject&& other) noexcept {
        Reset(other.Detach());
        return *this;
    }

    Handle Get() const { return m_handle; }
    operator Handle() const { return m_handle; }

    void Reset(Handle handle = nullptr) {
        if (Handle before = std::exchange(m_handle, handle)) DeleteObject(before);
    }
    // The caller deletes what it gets.
    Handle Detach() { return std::exchange(m_handle, nullptr); }

private:
    Handle m_handle = nullptr;
};

using CGdiFont = CGdiObject<HFONT>;
using CGdiBrush = CGdiObject<HBRUSH>;
using CGdiPen = CGdiObject<HPEN>;
using CGdiBitmap = CGdiObject<HBITMAP>;
using CGdiRegion = CGdiObject<HRGN>;

// Selects an object into a context and puts the one before back. Null selects nothing.
class CSelectObject {
public:
    CSelectObject(HDC dc, HGDIOBJ object) : m_dc(dc), m_before(object ? SelectObject(dc, object) : nullptr) {}
    ~CSelectObject() {
        if (m_before) SelectObject(m_dc, m_before);
    }
    CSelectObject(const CSelectObject&) = delete;
    CSelectObject& operator=(const CSelectObject&) = delete;

private:
    HDC m_dc;
    HGDIOBJ m_before;
};

// Keeps clip region, transform, colours and selected objects of a context as they were.
class CSavedContext {
public:
    explicit CSavedContext(HDC dc) : m_dc(dc), m_state(SaveDC(dc)) {}
    ~CSavedContext() { RestoreDC(m_dc, m_state); }
    CSavedContext(const CSavedContext&) = delete;
    CSavedContext& operator=(const CSavedContext&) = delete;

private:
    HDC m_dc;
    int m_state;
};

// Lets nothing be drawn outside a rectangle until the scope ends.
class CIntersectClipRect {
public:
    CIntersectClipRect(HDC dc, const RECT& rect) : m_dc(dc) {
        // Saving takes several times as long, but a metafile or printer plays an empty region as none at all.
        if (GetObjectType(dc) != OBJ_MEMDC) {
            m_saved.emplace(dc);
        } else {
            m_before.Reset(CreateRectRgn(0, 0, 0, 0));
            if (GetClipRgn(dc, m_before) != 1) m_before.Reset();  // nothing was clipped
        }
        IntersectClipRect(dc, rect.left, rect.top, rect.right, rect.bottom);
    }
    ~CIntersectClipRect() {
        if (!m_saved) SelectClipRgn(m_dc, m_before);
    }
    CIntersectClipRect(const CIntersectClipRect&) = delete;
    CIntersectClipRect& operator=(const CIntersectClipRect&) = delete;

private:
    HDC m_dc;
    std::optional<CSavedContext> m_saved;
    CGdiRegion m_before;
};

// The context of the whole screen, to measure with or to read its resolution.
class CScreenContext {
public:
    CScreenContext() : m_dc(GetDC(nullptr)) {}
    ~CScreenContext() {
        if (m_dc) ReleaseDC(nullptr, m_dc);
    }
    CScreenContext(const CScreenContext&) = delete;
    CScreenContext& operator=(const CScreenContext&) = delete;
    operator HDC() const { return m_dc; }

private:
    HDC m_dc;
};

// A context that draws into a bitmap of its own, black at first: to paint without flicker or to read the pixels.
class CMemoryContext {
public:
    CMemoryContext(int width, int height);
    ~CMemoryContext();
    CMemoryContext(const CMemoryContext&) = delete;
    CMemoryContext& operator=(const CMemoryContext&) = delete;

    explicit operator bool() const { return m_pixels != nullptr; }  // false when there was no memory for it
    operator HDC() const { return m_dc; }
    int Width() const { return m_width; }
    int Height() const { return m_height; }

    COLORREF PixelAt(int x, int y) const;
    // 0xAARRGGBB each, row by row from the top. What GDI draws leaves 0 for the alpha.
    std::span<DWORD> Pixels() const;
    // The bitmap, for the caller to own. The context can't be drawn into afterwards.
    CGdiBitmap DetachBitmap();

private:
    HDC m_dc;
    int m_width;
    int m_height;
    DWORD* m_pixels = nullptr;
    CGdiBitmap m_bitmap;
    HGDIOBJ m_bitmapBefore = nullptr;
};

inline HFONT CurrentFont(HDC dc) { return static_cast<HFONT>(GetCurrentObject(dc, OBJ_FONT)); }
inline int Width(const RECT& rect) { return rect.right - rect.left; }
inline int Height(const RECT& rect) { return rect.bottom - rect.top; }

// A bitmap that keeps its pixels in memory (a DIB section), 32 bits each and the top row first.
CGdiBitmap CreateDib(int width, int height, DWORD** pixels);
