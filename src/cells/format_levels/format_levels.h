// The format levels that a list uses, each parsed once, with the layouts of the sizes that were used last.
#pragma once

#include <array>
#include <map>

#include "cells/format_levels/format_layout.h"

class CFormatLevels {
public:
    // Null where the text arranges nothing: what has it looks as if it had none.
    std::shared_ptr<const FormatLevel> Parse(std::wstring_view text);
    std::shared_ptr<const FormatLayout> LayOut(std::wstring_view text, SIZE size);

private:
    struct Sized {
        SIZE dpi = {};  // of the screen, as sizes in the text follow it
        std::shared_ptr<const FormatLayout> layout = {};
    };
    struct Entry {
        std::shared_ptr<const FormatLevel> level;
        std::array<Sized, 8> layouts = {};  // the next one replaces the oldest
        size_t next = 0;
    };
    Entry& Find(std::wstring_view text);

    std::map<std::wstring, Entry, std::less<>> m_entries;
};
