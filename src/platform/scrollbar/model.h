// Everything that a scroll bar shows. Its layout, its painting and its answers to the mouse follow from here.
#pragma once

#include <windows.h>
#include <ocidl.h>
#include <wrl/client.h>

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "platform/drawing/caption.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/system_colour.h"
#include "platform/scrollbar/part_order.h"
#include "platform/scrollbar/parts.h"
#include "platform/scrollbar/range.h"

namespace OVSCROLLBAR {

enum class Kind { Vertical, Horizontal, SizeBox };

struct PartCaption {
    std::wstring text;
    int alignment = 1;  // 0 left, 1 centre, 2 right
    int offsetX = 0;
    int offsetY = 0;
};

// What a press of the mouse changes while it lasts.
struct PressState {
    unsigned hotPart = 0;
    unsigned pressedPart = 0;
    std::optional<int> thumbOffset;       // pixels from the track's start, while the thumb is dragged
    std::optional<int> trackingPosition;  // where the thumb is dragged to
};

struct ScrollBarModel {
    Kind kind = Kind::Vertical;
    bool isFilled = false;  // the thumb fills the track up to the position, as a progress bar does
    RECT area = {};         // the window's client area

    CScrollRange range;
    CPartOrder order;
    unsigned visibleParts = UsualParts;
    unsigned enabledParts = UsualParts;
    unsigned ownerDrawnParts = 0;
    bool isEnabled = true;
    bool disablesAtLimits = false;  // a button greys out where it leads no further

    // In pixels at 96 DPI; -1 is the system's size, and for the thumb the one that tells how much is in view.
    int buttonWidth = -1;
    int buttonHeight = -1;
    int thumbSize = -1;
    DWORD repeatDelay = 500;  // milliseconds until a held button repeats

    std::map<unsigned, PartCaption> captions;
    std::wstring toolTipTitle;
    std::wstring toolTip;  // shown beside the thumb while it is dragged
    Microsoft::WRL::ComPtr<IFont> font;
    OLE_COLOR backColour = SystemColour(COLOR_SCROLLBAR);
    OLE_COLOR foreColour = SystemColour(COLOR_WINDOWTEXT);

    // The owner's skins and captions, as long as the bar lives; none of them must be there.
    IColourElements* elements = nullptr;
    std::function<OLE_COLOR(int part)> backgroundOf;  // by BackgroundPartEnum; 0 is none
    ICaptionMaker* captionMaker = nullptr;
    const Microsoft::WRL::ComPtr<IFont>* toolTipFont = nullptr;

    PressState press;

    bool IsHorizontal() const { return kind != Kind::Vertical; }
    bool IsPartVisible(unsigned part) const;
    bool IsPartEnabled(unsigned part) const;
    void ShowPart(unsigned parts, bool show);  // a part that is shown is enabled too
    void EnablePart(unsigned parts, bool enable);
    int ButtonWidth() const;  // in pixels of the screen
    int ButtonHeight() const;
    int ThumbSize() const;  // -1 when it follows from the range
};

}  // namespace OVSCROLLBAR
