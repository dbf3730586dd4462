// The icons at the ends of bars, by the numbers that bar types name them with. All controls of the process share them.
#pragma once

#include <windows.h>

#include <map>
#include <mutex>
#include <set>
#include <tuple>

#include "platform/drawing/icon.h"
#include "platform/drawing/icon_stamp.h"

class CShapeIcons {
public:
    bool Has(long key) const;
    // Keeps a copy of the icon; a key that is taken keeps what it has. False when there is nothing to keep.
    bool Add(long key, HICON icon);
    void Remove(long key);  // the built-in ones too

    // In a box as high as the bar. Black takes the first colour, white the second.
    void Draw(HDC dc, const RECT& box, long key, COLORREF black, COLORREF white);

private:
    using Look = std::tuple<long, int, COLORREF, COLORREF>;  // key, height of the box, colours
    const CIconStamp* StampOf(const Look& look);

    mutable std::recursive_mutex m_lock;
    std::map<long, CIcon> m_added;
    std::set<long> m_removed;  // of the built-in ones
    std::map<Look, CIconStamp> m_stamps;
};

CShapeIcons& CornerIcons();
