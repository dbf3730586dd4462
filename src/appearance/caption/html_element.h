// The parts that a caption consists of: lines of runs, each a stretch of text with one look, or a picture.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/drawing/text_font_info.h"

// What an <a> tag says about the run under the mouse.
struct CaptionLink {
    std::wstring id;
    std::wstring options;
};

enum class RunAlign { Left, Centre, Right };
enum class RunLine { None, Solid, Dotted };

struct CHTMLElement {
    std::wstring text;
    size_t start = 0;    // where the run begins in the caption's plain text
    std::wstring field;  // when set, names a text that is only known when the caption is shown

    TextFontInfo font;
    int offset = 0;  // pixels down from the line of the text
    RunAlign align = RunAlign::Left;
    RunLine line = RunLine::None;
    bool lineAbove = false;
    std::shared_ptr<const CaptionLink> link;

    int icon = 0;          // from 1; 0 is none
    std::wstring picture;  // key of a named picture; with an icon's number too, it stands in the icon's place
    int imageWidth = 0;    // 0 is the image's own

    bool IsImage() const { return icon > 0 || !picture.empty(); }
};

using HTMLLine = std::vector<CHTMLElement>;
