// What a tooltip shows, measured and drawn: a bold title above a caption, a picture or an object.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/com/com_ptr.h"
#include "platform/drawing/caption.h"
#include "platform/drawing/colour.h"

struct ToolTipContent {
    std::wstring title = {};        // plain text
    std::wstring caption = {};      // may hold markup
    ComPtr<IUnknown> picture = {};  // or an OLE object; shown in place of the caption

    bool IsEmpty() const { return title.empty() && caption.empty() && !picture; }
    bool operator==(const ToolTipContent&) const = default;
};

struct ToolTipLook {
    int maxWidth = 196;  // in pixels at 96 DPI; texts wrap there, and pictures and objects fill
    int maxHeight = 96;  // this space
    ComPtr<IFont> font;
    // What the host set up, by BackgroundPartEnum. Where that is nothing, it looks as the system's tooltips do.
    std::function<OLE_COLOR(int part)> backgroundOf;
    OLE_COLOR BackgroundOf(int part) const { return backgroundOf ? backgroundOf(part) : 0; }
    IColourElements* elements = nullptr;  // that colours can name
    bool hasShadow = true;
    ICaptionMaker* captionMaker = nullptr;  // without one captions are plain text
};

// One content as it is shown with one look; both must outlive it.
class CToolTipPicture {
public:
    CToolTipPicture(const ToolTipContent& content, const ToolTipLook& look);

    SIZE Measure() const;
    void Draw(HDC dc, RECT rect);
    std::wstring AnchorAt(POINT point) const;  // as last drawn
    std::wstring PlainText() const;            // the title and what stands below it

private:
    std::vector<std::wstring> TitleLines(HDC dc) const;
    void DrawPictureOrObject(HDC dc, const RECT& rect) const;

    const ToolTipContent& m_content;
    const ToolTipLook& m_look;
    SIZE m_maxSize;                       // in pixels of the screen
    std::unique_ptr<ICaption> m_caption;  // none when a picture takes its place
};
