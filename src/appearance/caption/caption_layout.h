// Arranges the runs of a caption in lines and finds their places in a rectangle, for painter and hit test alike.
#pragma once

#include <windows.h>

#include <optional>
#include <string_view>
#include <vector>

#include "appearance/caption/html_element.h"

struct TextHeight {
    int height = 0;
    int descent = 0;
    int Ascent() const { return height - descent; }
};

// What a layout asks of the device that the caption is shown on.
struct ICaptionMeasure {
    virtual ~ICaptionMeasure() = default;
    virtual TextHeight HeightOf(const TextFontInfo& font) = 0;
    virtual int WidthOf(std::wstring_view text, const TextFontInfo& font) = 0;
    // How many characters from the start of the text are no wider than that.
    virtual size_t CountWithin(int width, std::wstring_view text, const TextFontInfo& font) = 0;
    virtual SIZE SizeOf(const CHTMLElement& image) = 0;
};

// A run, or the part of one that stands on a line.
struct PlacedRun {
    const CHTMLElement* element;
    const TextFontInfo* font;  // the run's own over the link's over the caption's
    std::wstring_view text;
    size_t start;  // of the text in the caption's plain text
    TextHeight textHeight;
    bool hasOwnHeight = false;  // not that of the caption's font
    int width = 0;
    int height = 0;
    int top = 0;  // below the top of the line
};

struct PlacedLine {
    std::vector<PlacedRun> runs;
    int width = 0;
    int height = 0;
};

struct CaptionLayout {
    std::vector<TextFontInfo> fonts;
    std::vector<PlacedLine> lines;
    SIZE size = {};
};

struct IHTMLCaptionHost;

struct CaptionLook {
    const TextFontInfo* baseFont = nullptr;
    IHTMLCaptionHost* host = nullptr;
    std::optional<int> wrapWidth;
};

// The layout refers to the lines, which must outlive it.
CaptionLayout LayOutCaption(const std::vector<HTMLLine>& lines, ICaptionMeasure& measure, const CaptionLook& look);

struct RunSpot {
    const PlacedRun* run;
    RECT rect;    // from the run's left edge to the right one of its line, as high as the line
    int lineEnd;  // where a line drawn under or over the run ends
};

enum class CaptionAlign { Left, Centre, Right };

// Where the runs stand in a rectangle: lower captions in its middle, higher ones from its top.
// Runs beyond the right edge and lines below the bottom edge are left out.
std::vector<RunSpot> SpotRuns(const CaptionLayout& layout, const RECT& rect, CaptionAlign align);
