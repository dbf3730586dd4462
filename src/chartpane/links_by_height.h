// The links on a sheet of paper by the heights that they run past: each part finds its own without going through all.
#pragma once

#include <string>
#include <vector>

class CLinksByHeight {
public:
    struct Run {
        long top, bottom;
        std::wstring link;  // its key: it may be gone since
    };

    explicit CLinksByHeight(std::vector<Run> runs);

    std::vector<std::wstring> Across(long top, long bottom) const;

private:
    static constexpr size_t InBlock = 128;

    std::vector<Run> m_runs;           // from the top
    std::vector<long> m_blockBottoms;  // of the longest run in each block: most blocks end above a part
};
