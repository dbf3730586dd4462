/*
 * Keeps the two looks of links and the ids of the visited ones. Both setters raise the version, so
 * that a change can be noticed by comparing numbers.
 */
#include "appearance/caption/anchor_formats.h"

#include "appearance/caption/caption_parser.h"

CAnchorFormats::CAnchorFormats() {
    SetFormatAnchor(L"<u><fgcolor=0000FF>#", true);
    SetFormatAnchor(L"<u><fgcolor=000080>#", false);
}

void CAnchorFormats::SetFormatAnchor(const std::wstring& format, bool isNew) {
    const std::vector<HTMLLine> lines = ParseCaption(format);
    const bool hasRun = !lines.empty() && !lines.front().empty();
    // Index 0 is for new links, 1 for visited ones. A format without a run keeps its text but gets
    // a default font.
    m_formats[!isNew] = {format, hasRun ? lines.front().front().font : TextFontInfo()};
    ++m_version;
}

void CAnchorFormats::MarkVisited(const std::wstring& id) {
    if (!id.empty()) m_visited.insert(id);  // else all that have none would look so
    ++m_version;
}

const TextFontInfo* CAnchorFormats::FormatOf(const std::wstring& id) const {
    const auto& [fresh, visited] = m_formats;
    if (IsVisited(id) && !visited.text.empty()) return &visited.font;
    return fresh.text.empty() ? nullptr : &fresh.font;
}
