// The chart beside a list, as the list knows it: it takes room of the window and of each row, and hears what happens to
// both.
#pragma once

#include <windows.h>

#include <memory>

#include "platform/window/mouse_target.h"

class CChartUndoRedoManager;
class CElement;
class CWindowListItem;
struct CaptionLink;

// Pixels of the screen.
struct ChartExtent {
    long width = 0;             // with the splitter between list and chart
    bool hasScrollBar = false;  // in the strip at the bottom, whether the list scrolls there or not
};

// Where bars stand above each other.
struct RowNeed {
    long height = 0;     // 0: texts and host alone decide about the row
    bool isNew = false;  // told once; what the host or the user makes of the row later stays
    long ownHeight = 0;  // that the row had before they needed any
};

// A part of the chart that reaches across the list. Points are client pixels of the chart.
struct IChartStrip : IMouseTarget {
    virtual long Height() const = 0;  // 0 while it is hidden
    // Wherever it stands in the context, which has the font of the chart.
    virtual void Paint(HDC dc, const RECT& strip) = 0;
    // For screen readers, in client pixels of the list; null where there is nothing to read.
    virtual std::shared_ptr<CElement> MakeElement() { return nullptr; }
};

// The chart implements it. The defaults are those of a list that stands alone.
struct IChartRoom {
    virtual ~IChartRoom() = default;
    static IChartRoom& Nobody() {
        static IChartRoom nobody;
        return nobody;
    }

    // Asked before the list lays out.
    virtual ChartExtent Extent() { return {}; }
    virtual RowNeed TakeNeedOf(const CWindowListItem& item) { return {}; }
    virtual IChartStrip* Overview() { return nullptr; }         // above both
    virtual IChartStrip* ScalesBelowList() { return nullptr; }  // beside the histogram, and as high

    virtual bool Open(HWND list) { return true; }  // its window, a child of the list's
    virtual void Place(const RECT& rect) {}        // in client pixels of the list
    // Of list and chart together, 0 before the first size. False where the list takes or gives the difference.
    virtual bool Widen(long before, long now) { return false; }
    virtual void LaidOut() {}  // everything stands in its place: hosts may be told
    virtual void SkinsChanged() {}

    // Both are laid out before either is drawn, and drawn before either is shown, so that nobody sees them apart.
    virtual void Invalidate(const RECT* part = nullptr) {}
    virtual void RowsScrolled() {}
    virtual void ArrangeRows() {}  // in view: their bars may need them to be higher, which lays the list out anew
    virtual void Prepare() {}
    virtual void Show() {}

    virtual void RowChanged(const CWindowListItem& item) {}                   // the plan may reach further
    virtual void RepaintRow(const CWindowListItem& item) {}                   // with the links that lead there
    virtual bool ShowsCellsOf(const CWindowListItem& item) { return false; }  // or what depends on them

    // The mouse and the keys are the list's. Points are client pixels of the chart.
    virtual IMouseTarget* Mouse() { return nullptr; }
    virtual std::shared_ptr<const CaptionLink> LinkAt(POINT point) { return {}; }
    virtual HWND ScrollBar() const { return nullptr; }
    virtual void OnKey(bool isDown) {}
    virtual CChartUndoRedoManager* UndoQueue() { return nullptr; }  // none while nothing is recorded
};
