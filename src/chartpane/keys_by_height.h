// What runs past the rows of a sheet of paper, links and notes, by its heights: each part of the sheet finds its own
// without going through all.
#pragma once

#include <string>
#include <vector>

class CKeysByHeight {
public:
    struct Run {
        long top, bottom;
        std::wstring key;
    };

    explicit CKeysByHeight(std::vector<Run> runs);

    std::vector<std::wstring> Across(long top, long bottom) const;

private:
    static constexpr size_t InBlock = 128;

    std::vector<Run> m_runs;           // from the top
    std::vector<long> m_blockBottoms;  // of the longest run in each block: most blocks end above a part
};
