// Keeps skins as they were drawn, so that showing one again at the same size is a mere copy.
#pragma once

#include <map>
#include <memory>
#include <tuple>

#include "appearance/skin/skin_rendering.h"

namespace APPEARANCE {

class CRenderingCache {
public:
    using Key = std::tuple<long, int, int, Tint>;  // the element, width and height, and its tint

    // What is larger is drawn anew each time, and only as far as it is seen.
    static bool CanKeep(SIZE size) {
        return size.cx <= LongestSide && size.cy <= LongestSide && PixelsOf(size) <= MostPixels;
    }

    const CSkinRendering* Find(const Key& key) const {
        const auto found = m_renderings.find(key);
        return found == m_renderings.end() ? nullptr : found->second.get();
    }

    const CSkinRendering& Keep(const Key& key, std::unique_ptr<CSkinRendering> rendering) {
        const size_t pixels = PixelsOf(rendering->Size());
        if (m_renderings.size() >= MostRenderings || m_pixels + pixels > MostPixels) Clear();
        m_pixels += pixels;
        return *(m_renderings[key] = std::move(rendering));
    }

    void Clear() {
        m_renderings.clear();
        m_pixels = 0;
    }

private:
    static constexpr size_t MostRenderings = 256;
    static constexpr size_t MostPixels = 16 << 20;
    static constexpr LONG LongestSide = 8192;

    static size_t PixelsOf(SIZE size) { return static_cast<size_t>(size.cx) * size.cy; }

    std::map<Key, std::unique_ptr<CSkinRendering>> m_renderings;
    size_t m_pixels = 0;
};

}  // namespace APPEARANCE
