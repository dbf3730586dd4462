/*
 * Looks a text up, parses it on first use and keeps the result, even a null one, so that a text
 * without a level isn't parsed again. LayOut adds a ring of layouts per text, told apart by size
 * and screen DPI. Callers get shared pointers, which outlive the entries.
 */
#include "cells/format_levels/format_levels.h"

#include <algorithm>

#include "platform/dpi.h"

CFormatLevels::Entry& CFormatLevels::Find(std::wstring_view text) {
    constexpr size_t MaxTexts = 200;  // hosts may give each cell its own
    const auto found = m_entries.find(text);
    if (found != m_entries.end()) return found->second;
    // This ends references that Find returned earlier, so they mustn't be kept across calls.
    if (m_entries.size() >= MaxTexts) m_entries.clear();
    return m_entries[std::wstring(text)] = {ParseFormatLevel(text)};
}

std::shared_ptr<const FormatLevel> CFormatLevels::Parse(std::wstring_view text) {
    return text.empty() ? nullptr : Find(text).level;
}

std::shared_ptr<const FormatLayout> CFormatLevels::LayOut(std::wstring_view text, SIZE size) {
    if (text.empty() || size.cx <= 0 || size.cy <= 0) return nullptr;
    Entry& entry = Find(text);
    if (!entry.level) return nullptr;
    const SIZE dpi = {ProcessDPI().CurrentX(), ProcessDPI().CurrentY()};
    const auto isSame = [](SIZE a, SIZE b) { return a.cx == b.cx && a.cy == b.cy; };
    const auto known = std::ranges::find_if(entry.layouts, [&](const Sized& sized) {
        return sized.layout && isSame(sized.layout->size, size) && isSame(sized.dpi, dpi);
    });
    if (known != entry.layouts.end()) return known->layout;
    // With 8 slots, the ninth layout overwrites the first.
    Sized& oldest = entry.layouts[entry.next++ % entry.layouts.size()];
    oldest = {dpi, std::make_shared<const FormatLayout>(LayOutFormatLevel(entry.level, size))};
    return oldest.layout;
}
