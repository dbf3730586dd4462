// Half transparent drawing: selections over cells, ghosts of what is dragged.
#pragma once

#include <windows.h>

#include <functional>
#include <memory>

#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern.h"

// Draws into an empty canvas whose pixels then show over anything: their colours multiplied with their alpha, as
// AlphaBlend wants them. `draw` is called twice.
void DrawWithAlpha(CMemoryContext& canvas, const std::function<void(HDC)>& draw);

// 255 for 0 %, 0 for 100 %.
BYTE AlphaOf(long transparencyPercent);

// Draws the source into the destination; 0 % covers it, 100 % leaves it as it is.
bool Blend(HDC to, const RECT& toRect, HDC from, const RECT& fromRect, int transparencyPercent);

// While one exists on this thread, half transparent layers that follow each other share their memory: new memory takes
// longer than all the drawing.
class CSharedLayer {
public:
    CSharedLayer();
    ~CSharedLayer();
    CSharedLayer(const CSharedLayer&) = delete;
    CSharedLayer& operator=(const CSharedLayer&) = delete;

    static std::shared_ptr<CMemoryContext> Take(int width, int height);  // or larger

private:
    std::shared_ptr<CMemoryContext> m_layer;
    CSharedLayer* m_outer;
};

// Whatever is drawn into its context shows through when it is gone: it starts from what the target shows, with the
// target's font and text colour, and is blended over it in the end.
class CAlphaBlend {
public:
    CAlphaBlend(HDC target, const RECT& rect, BYTE alpha);
    ~CAlphaBlend();
    CAlphaBlend(const CAlphaBlend&) = delete;
    CAlphaBlend& operator=(const CAlphaBlend&) = delete;

    HDC Context() const { return *m_copy; }
    RECT Rect() const { return {0, 0, Width(m_rect), Height(m_rect)}; }

private:
    HDC m_target;
    RECT m_rect;
    BYTE m_alpha;
    std::shared_ptr<CMemoryContext> m_copy;
    CFastPatterns m_patterns;
    CSelectObject m_font;
};

// Draws with the target's own coordinates; whatever is drawn within the rectangle shows through. `draw` is called
// several times for metafiles and printers.
void DrawThrough(HDC target, const RECT& rect, BYTE alpha, const std::function<void(HDC)>& draw);
