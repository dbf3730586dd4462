// Arranges the runs of a caption in lines and finds their places in a rectangle, for painter and hit test alike.
#pragma once

#include <windows.h>

#include <array>
#include <optional>
#include <span>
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
    int top = 0;    // below the top of the line
    int level = 0;  // an odd one is written from right to left, as Hebrew words are
};

struct PlacedLine {
    std::vector<PlacedRun> runs;
    int width = 0;
    int height = 0;
};

// What stands together: the leading runs, those between, and those from the first right-aligned one on.
std::array<std::span<const PlacedRun>, 3> GroupsOf(const PlacedLine& line);

// A part of the text of a run.
PlacedRun PieceOf(const PlacedRun& run, size_t from, size_t count, ICaptionMeasure& measure);

struct CaptionLayout {
    bool isFromRight = false;
    std::vector<TextFontInfo> fonts;
    std::vector<PlacedLine> lines;
    SIZE size = {};
};

struct IHTMLCaptionHost;

struct CaptionLook {
    const TextFontInfo* baseFont = nullptr;
    IHTMLCaptionHost* host = nullptr;
    std::optional<int> wrapWidth;
    bool isFromRight = false;  // sentences begin at the right
};

// The layout refers to the lines, which must outlive it.
CaptionLayout LayOutCaption(const std::vector<HTMLLine>& lines, ICaptionMeasure& measure, const CaptionLook& look);

struct RunSpot {
    const PlacedRun* run;
    RECT rect;               // as wide as the run, or as what is left for its beginning; as high as the line
    int textEnd;             // its letters may lean out so far
    int lineStart, lineEnd;  // of a line drawn under or over the run

    bool IsFromRight() const { return run->level & 1; }
    RECT Whole() const;  // as wide as the run
};

enum class CaptionAlign { Left, Centre, Right };

// Where the runs stand in a rectangle: lower captions in its middle, higher ones from its top. What is read from the
// right begins there, unless it is aligned to the left.
// Runs that have no room behind the others and lines below the bottom edge are left out.
std::vector<RunSpot> SpotRuns(const CaptionLayout& layout, const RECT& rect, CaptionAlign align);
