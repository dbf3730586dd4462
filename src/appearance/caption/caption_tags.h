// The tags of the caption language: which one a text begins with, and what each does to the runs inside it.
#pragma once

#include <optional>
#include <string_view>

#include "appearance/caption/html_element.h"

enum class TagKind {
    Format,     // until it is closed
    Line,       // the same, and seen without a text too
    Alignment,  // until the end of its line
    Image,      // what stands inside is its argument and names the picture
    LineBreak,
};

struct CaptionTag {
    std::wstring_view opening;  // up to the argument, when it takes one
    std::wstring_view closing;  // empty: it has none
    TagKind kind = TagKind::Format;
    void (*apply)(CHTMLElement& run, std::wstring_view argument) = nullptr;
    bool hasArgument = false;
};

struct OpeningTag {
    const CaptionTag* tag;
    std::wstring_view argument;
    size_t length;
};

// The tag that the text begins with, or none. Letter case doesn't matter.
std::optional<OpeningTag> FindOpeningTag(std::wstring_view text);
const CaptionTag* FindClosingTag(std::wstring_view text);

struct Entity {
    std::wstring text;
    size_t length;
};
// The character that a text such as "&amp;" begins with, or none.
std::optional<Entity> FindEntity(std::wstring_view text);

bool StartsWithNoCase(std::wstring_view text, std::wstring_view lowerCasePrefix);
