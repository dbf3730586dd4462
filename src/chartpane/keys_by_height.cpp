/*
 * Finds the keys of the runs that cross a stretch of heights. The runs are sorted by their tops,
 * so Across stops at the first block that starts below the stretch, and it skips a block whose
 * greatest bottom lies above. A run that only touches an edge doesn't count.
 */
#include "chartpane/keys_by_height.h"

#include <algorithm>

CKeysByHeight::CKeysByHeight(std::vector<Run> runs) : m_runs(std::move(runs)) {
    std::ranges::stable_sort(m_runs, {}, &Run::top);
    for (size_t i = 0; i < m_runs.size(); ++i) {
        if (i % InBlock == 0) m_blockBottoms.push_back(m_runs[i].bottom);
        m_blockBottoms.back() = std::max(m_blockBottoms.back(), m_runs[i].bottom);
    }
}

std::vector<std::wstring> CKeysByHeight::Across(long top, long bottom) const {
    std::vector<std::wstring> keys;
    for (size_t block = 0; block < m_blockBottoms.size(); ++block) {
        const size_t first = block * InBlock, end = std::min(first + InBlock, m_runs.size());
        if (m_runs[first].top >= bottom) break;
        if (m_blockBottoms[block] <= top) continue;
        for (size_t i = first; i < end && m_runs[i].top < bottom; ++i) {
            if (m_runs[i].bottom > top) keys.push_back(m_runs[i].key);
        }
    }
    return keys;
}
