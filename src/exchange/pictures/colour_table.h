// The 256 colours that stand for all of a picture.
#pragma once

#include <windows.h>

#include <span>
#include <unordered_map>
#include <vector>

// Texts, lines and grounds have few colours, which it keeps as they are. The others get the nearest one.
class CColourTable {
public:
    explicit CColourTable(std::span<const DWORD> pixels);  // 0xRRGGBB each

    const std::vector<UINT32>& Colours() const { return m_colours; }
    BYTE IndexOf(DWORD pixel);

private:
    BYTE FindNearest(DWORD pixel) const;

    std::vector<UINT32> m_colours;
    std::unordered_map<DWORD, BYTE> m_indexes;  // as far as they were asked for
};
