// Draws a caption that has been laid out.
#pragma once

#include "appearance/caption/caption_device.h"
#include "platform/drawing/draw_text.h"

struct CaptionPaint {
    const TextFontInfo* baseFont = nullptr;  // what the markup leaves open
    TextState state = TextState::Enabled;
    bool ownColours = true;  // false: everything in the context's colours, as on a selection

    // A part of the plain text to make stand out, as what a search has found.
    size_t markStart = 0;
    size_t markLength = 0;
};

// The flags are those of DrawText and concern each run for itself.
void PaintCaption(CCaptionDevice& device, IHTMLCaptionHost* host, const std::vector<RunSpot>& spots, UINT flags,
                  const CaptionPaint& paint);

// For a text that needs no layout: the flags align it in the rectangle.
void PaintPlainText(CCaptionDevice& device, std::wstring_view text, const RECT& rect, UINT flags,
                    const CaptionPaint& paint);
