// Lets the host draw a bar or the histogram itself, or add to it: it is asked before and told afterwards.
#pragma once

#include <windows.h>

#include "platform/com/error.h"
#include "typelib/ovtrovel.h"

struct IDrawPartProvider {
    virtual ~IDrawPartProvider() = default;

    virtual bool BeforeDrawPart(DrawPartEnum part, HDC dc, RECT& rect) = 0;  // true when nothing more is to be drawn
    virtual void AfterDrawPart(DrawPartEnum part, HDC dc, const RECT& rect) = 0;
};

// Lives while the part is drawn. What the host makes of the rectangle is where the part goes.
class CDrawPart {
public:
    CDrawPart(IDrawPartProvider* provider, DrawPartEnum part, HDC dc, RECT& rect)
        : m_provider(provider), m_part(part), m_dc(dc), m_rect(rect) {
        m_isCancelled = provider && provider->BeforeDrawPart(part, dc, rect);
    }
    ~CDrawPart() {
        if (m_provider) Guarded([this] { m_provider->AfterDrawPart(m_part, m_dc, m_rect); });
    }
    CDrawPart(const CDrawPart&) = delete;
    CDrawPart& operator=(const CDrawPart&) = delete;

    bool IsCancelled() const { return m_isCancelled; }

private:
    IDrawPartProvider* m_provider;
    DrawPartEnum m_part;
    HDC m_dc;
    RECT m_rect;  // as it was before the host could change it
    bool m_isCancelled;
};
